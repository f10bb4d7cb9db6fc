#pragma once

#include "chat/leads/list/LeadsModel.h"
#include "chat/leads/recommended/ZNTJListData.h"
#include "model/VipUserInfo.h"
#include "services/calls/LineCalls.h"

namespace velmora {

using Recommendations = std::vector<std::shared_ptr<ZNTJListData>>;

namespace ChatListEvent {
using RecommendationRequest = Request<std::shared_ptr<ZNTJListData>>;

inline constexpr ReadRequest<Nothing, Recommendations> INIT_ZHINENGTUIJIAN_LIST_DATA{"init_zhiNengTuiJian_list_data"};
inline constexpr RecommendationRequest CLICK_ZHINENGTUIJIAN_LIST{"click_zhinengtuijian_list"};
inline constexpr RecommendationRequest ENTER_CHAT_VIEW{"enter_chat_view"};
inline constexpr RecommendationRequest DELETE_ZNTJ_INFO{"delete_zntj_info"};
inline constexpr Request<> CLICK_ZHINENGTUIJIAN_SET{"click_zhinengtuijian_set"};
inline constexpr Request<> CLICK_ZHINENGTUIJIAN_HELP{"click_zhinengtuijian_help"};
// Asks whether to show the guide (a picture that explains the list) now: true only once for each merchant.
inline constexpr Request<Nothing, bool> CHECK_ZNTJ_GUIDE_STATE{"check_zntj_guide_state"};
// Returns whether the merchant receives recommended customers, and how many each day. Null if the server has not
// answered since the login.
inline constexpr ReadRequest<Nothing, std::shared_ptr<RecommendState>> GET_ZHINENGTUIJIAN_PEIZHI{
    "get_zhiNengTuiJian_peizhi"};
// The name of the area for which the broker wants customers.
inline constexpr ReadRequest<Nothing, QString> GET_BUSINESS_AREA{"get_business_area"};
}  // namespace ChatListEvent

// Loads the stored recommended customers, latest first, and serves the requests of their list.
class ZhiNengTuiJianListModel : public LeadsModel {
 public:
  std::shared_ptr<VipUserInfo> vipInfo;

  ZhiNengTuiJianListModel();

 private:
  Recommendations load();
  void askForBusinessArea(const Answer<QString>& answer);

  LineCalls line_;
};

}  // namespace velmora
