#pragma once

#include "chat/leads/list/LeadsModel.h"
#include "model/Footprint.h"

namespace velmora {

using Footprints = std::vector<std::shared_ptr<FootprintData>>;

namespace ChatListEvent {
inline constexpr ReadRequest<Nothing, Footprints> INIT_FANGKEZUJI_LIST_DATA{"init_fangKeZuJi_list_data"};
inline constexpr Request<std::shared_ptr<FootprintData>> CLICK_FANGKEZUJI_LIST{"click_fangKeZuJi_list"};
inline constexpr Request<std::shared_ptr<FootprintData>> DELETE_ZUJI_INFO{"delete_zuji_info"};
inline constexpr Request<> CLICK_FANGKEZUJI_HELP{"click_fangKeZuJi_help"};
}  // namespace ChatListEvent

// Serves the list of visitors: users who have viewed the merchant's posts, latest first. Each visitor appears once,
// with their latest visit.
class FangKeZuJiListModel : public LeadsModel {
 public:
  FangKeZuJiListModel();

 private:
  Footprints load();
  bool isOnline(const QString& uid) const;
  Outcome<Nothing> chatWith(const std::shared_ptr<FootprintData>& visitor);
  static Outcome<Nothing> remove(const std::shared_ptr<FootprintData>& visitor);
};

}  // namespace velmora
