#pragma once

#include "chat/leads/list/LeadsModel.h"
#include "model/EditableItem.h"

namespace velmora {

// A customer whom the site selected for the merchant, and the words that came with him.
struct YHTJListData : EditableItem {
  QString fromUid;
  QString showName;
  bool isOnline = false;
  QString message;
  qint64 time = 0;    // when he came, in milliseconds since 1970: the key of his row
  int markread = -1;  // -1 unread, 1 read
};

using SelectedCustomers = std::vector<std::shared_ptr<YHTJListData>>;

namespace ChatListEvent {
inline constexpr ReadRequest<Nothing, SelectedCustomers> INIT_YONGHUTUIJIAN_LIST_DATA{"init_yongHuTuiJian_list_data"};
inline constexpr Request<std::shared_ptr<YHTJListData>> CLICK_YONGHUTUIJIAN_LIST{"click_yonghutuijian_list"};
inline constexpr Request<std::shared_ptr<YHTJListData>> DELETE_YHTJ_INFO{"delete_yhtj_info"};
}  // namespace ChatListEvent

// The selected customers that the chat has stored, the latest first. One who was selected twice has two records.
class YongHuTuiJianListModel : public LeadsModel {
 public:
  YongHuTuiJianListModel();

 private:
  SelectedCustomers load();
  Outcome<Nothing> chatWith(const std::shared_ptr<YHTJListData>& customer);
};

}  // namespace velmora
