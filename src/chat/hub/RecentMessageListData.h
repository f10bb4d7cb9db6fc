#pragma once

#include "model/Chat.h"
#include "runtime/Subscription.h"

namespace velmora {

// The rows of the message list, newest first. All screens that show the list share these rows. They are complete only
// after RecentMessageListModel has built them, which it does when a screen asks for the list.
class RecentMessageListData {
 public:
  using Row = std::shared_ptr<RecentMessageListVo>;

  static RecentMessageListData& getInstance();

  const std::shared_ptr<ListOf<RecentMessageListVo>> recentMessageListArrC =
      std::make_shared<ListOf<RecentMessageListVo>>();

  // Replaces all rows of the list. `rows` need not be sorted.
  void setRows(std::vector<Row> rows);
  // Updates the row of the same partner or feed (such as the visitors). If there is none, adds `row` only for a chat
  // partner, the recommended customers or the selected customers. All other rows come with setRows(), and are never
  // deleted.
  void updateListData(const Row& row);
  // Each of these functions deletes only rows of the type in its name, and ignores others.
  void deleteItem_chatMessage(const Row& row);
  void deleteItem_zhiNengTuiJiang(const Row& row);
  void deleteItem_YonghuTuiJian(const Row& row);

  // Whether a notice about visitors, or about customers whom the site has selected for the merchant, has come since the
  // merchant last opened the list of these customers. The notice may only have corrected a name. Also true after a
  // login, until the list is opened; always false for other types.
  bool isNeedNewMsgRmaind(int type) const;
  void updataNewMsgRmaind(int type, bool on);

  // The id of the newest stored row that the merchant has seen in a feed's list. Only rows with higher ids can be new.
  static void setSeen(int type, qint64 id);
  static qint64 seen(int type);

 private:
  RecentMessageListData();
  Row sameAs(const RecentMessageListVo& row) const;
  void place(const Row& row);
  void remove(const Row& row, int type);

  bool newFootprints_ = false, newSelected_ = false;
  Subscription userGone_;
};

}  // namespace velmora
