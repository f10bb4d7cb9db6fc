#pragma once

#include "model/Chat.h"
#include "model/UserInfo.h"
#include "sql/SQLManager.h"

namespace velmora {

// Makes the rows of the recent messages from what is stored and known of the user, and counts what is unread in the
// feeds.
class RecentMessageRows {
 public:
  using Row = std::shared_ptr<RecentMessageListVo>;

  RecentMessageRows(const UserInfo& user, SQLManager& sql) : user_(user), sql_(sql) {}

  // Every row, in no order.
  std::vector<Row> all() const;
  // The row of a feed. Null for recommended and selected customers while there are none, and for any other type.
  Row feed(int type) const;
  static Row chat(const std::shared_ptr<Friend>& partner);
  // What came before this login, and was never seen, is news still.
  void countStored() const;

  // The posts that the partner has looked at.
  static std::optional<ChatViewInfo::Footprints> visitsOf(const QString& uid);

 private:
  void fillTeam(RecentMessageListVo& row) const;
  void fillSystem(RecentMessageListVo& row) const;
  void fillFootprints(RecentMessageListVo& row) const;
  bool fillRecommended(RecentMessageListVo& row) const;
  bool fillSelected(RecentMessageListVo& row) const;

  const UserInfo& user_;
  SQLManager& sql_;
};

}  // namespace velmora
