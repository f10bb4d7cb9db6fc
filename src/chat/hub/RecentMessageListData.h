#pragma once

#include "model/Chat.h"
#include "runtime/Subscription.h"

namespace velmora {

// The rows of the recent messages, newest first: one list for every tab that shows them. It is empty until it is first
// built, and again when the user changes.
class RecentMessageListData {
 public:
  using Row = std::shared_ptr<RecentMessageListVo>;

  static RecentMessageListData& getInstance();

  const std::shared_ptr<ListOf<RecentMessageListVo>> recentMessageListArrC =
      std::make_shared<ListOf<RecentMessageListVo>>();

  // Takes these rows, in any order, for all that were there.
  void setRows(std::vector<Row> rows);
  // Takes over what the row tells into the one of the same partner or feed, and moves that one to its place. Partners,
  // recommended and selected customers who have no row get this one; the other feeds must have theirs.
  void updateListData(const Row& row);
  // Each ignores a row of another kind.
  void deleteItem_chatMessage(const Row& row);
  void deleteItem_zhiNengTuiJiang(const Row& row);
  void deleteItem_YonghuTuiJian(const Row& row);

  // Whether visitors or selected customers have come since their list was last opened. Other kinds are ignored.
  bool isNeedNewMsgRmaind(int type) const;
  void updataNewMsgRmaind(int type, bool on);

  // The last stored row of a feed that he has seen in its list. Later ones are the news.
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
