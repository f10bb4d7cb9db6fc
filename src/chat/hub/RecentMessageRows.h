#pragma once

#include "model/Chat.h"
#include "model/UserInfo.h"
#include "sql/SQLManager.h"

namespace velmora {

// Makes the rows of the message list from the database and the user's data. The list has a row for each chat partner
// and for each feed, such as the visitors or the system messages. This class also counts what is unread in the feeds.
class RecentMessageRows {
 public:
  using Row = std::shared_ptr<RecentMessageListVo>;

  RecentMessageRows(const UserInfo& user, SQLManager& sql) : user_(user), sql_(sql) {}

  // Returns all rows, unsorted.
  std::vector<Row> all() const;
  // Returns the row of a feed, such as the visitors, and also updates the unread counters of some feeds. Returns null
  // if `type` is not a feed, or if it stands for recommended or selected customers and there are none.
  Row feed(int type) const;
  static Row chat(const std::shared_ptr<Friend>& partner);
  // Sets the unread counters of the system messages, the visitors, and the recommended and selected customers at a
  // login. Their entries in the database count as unread if the merchant has never seen them.
  void countStored() const;

  // Returns the posts that the partner has viewed; nullopt if there are none.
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
