#pragma once

#include "chat/leads/list/LeadsModel.h"
#include "model/EditableItem.h"

namespace velmora {

// A customer whom the site has selected for the merchant, with the customer's message.
struct YHTJListData : EditableItem {
  QString fromUid;
  QString showName;
  bool isOnline = false;
  QString message;
  qint64 time = 0;    // when the message arrived, in ms since 1970; the key of the row
  int markread = -1;  // -1 unread, 1 read
};

using SelectedCustomers = std::vector<std::shared_ptr<YHTJListData>>;

namespace ChatListEvent {
inline constexpr ReadRequest<Nothing, SelectedCustomers> INIT_YONGHUTUIJIAN_LIST_DATA{"init_yongHuTuiJian_list_data"};
inline constexpr Request<std::shared_ptr<YHTJListData>> CLICK_YONGHUTUIJIAN_LIST{"click_yonghutuijian_list"};
inline constexpr Request<std::shared_ptr<YHTJListData>> DELETE_YHTJ_INFO{"delete_yhtj_info"};
}  // namespace ChatListEvent

// Serves the list of selected customers, whom the site has chosen for the merchant, latest first. A customer who was
// selected twice appears twice.
class YongHuTuiJianListModel : public LeadsModel {
 public:
  YongHuTuiJianListModel();

 private:
  SelectedCustomers load();
  Outcome<Nothing> chatWith(const std::shared_ptr<YHTJListData>& customer);
};

}  // namespace velmora
