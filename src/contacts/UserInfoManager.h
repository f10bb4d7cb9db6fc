#pragma once

#include "contacts/NotificationExtentionManager.h"
#include "imsocket/friend/FriendItems.h"
#include "model/UserInfo.h"
#include "sql/SQLManager.h"

namespace velmora {

// The contact store of the logged-in merchant, and the only one that changes the contacts in UserInfo. It keeps the
// members of each group in their order (who is online first, then by name), the maps and the flat list of the contact
// tree in step, and the database behind them.
//
// A contact that is neither a stranger nor on the black list and is not validated belongs to UNVERIFIED; one of a group
// that does not exist belongs to FRIENDS.
class UserInfoManager : public AbstractLogicModel {
 public:
  enum Group : int { FRIENDS = 1, STRANGERS = 2, BLACK_LIST = 3, UNVERIFIED = 4 };  // others are the user's own
  using Contact = std::shared_ptr<Friend>;
  using Contacts = std::vector<Contact>;
  using Message = std::shared_ptr<SystemMessage>;

  std::shared_ptr<NotificationExtentionManager> notificationManager;
  std::shared_ptr<SQLManager> sqlManager;
  std::shared_ptr<UserInfo> userInfo;

  // --- The user
  void saveSelfData(const QString& uid, const QString& account, const QString& password, int status,
                    const QString& nickName, const QString& signature, int isHonestBroker, const QString& realName);
  // What the row does not tell stays as it is.
  void saveSystemSetting(const std::optional<LocaluserRow>& row);
  void userStatusChange(int status) { userInfo->status = status; }
  const QString& getSelfUid() const { return userInfo->selfUid; }
  const QString& getMyShowName() const { return userInfo->nickName.isEmpty() ? userInfo->account : userInfo->nickName; }
  bool isHonestBroker() const { return userInfo->isHonestBroker == 1; }

  // --- Groups and contacts. With merge, only what is not there yet is taken.
  void saveTeamData(const Contacts& groups, bool merge);
  void saveFriendData(const Contacts& friends, bool merge);
  // Builds the contact tree anew, with every group closed.
  void createFriendListData();
  void addFriend(const Contact& contact, std::optional<bool> flag = {});
  void addFriends(const QList<FriendListDataItem>& items);
  void deleteFriends(const Contacts& friends);
  // Takes over what the received record tells of a contact.
  void updataFriend(const Contact& received);
  // The same for a short record, without sorting: sortAllFriend() follows after the last one. Null for a stranger.
  Contact loginUpdataFriends(const Contact& received);
  void friendTeamChange(const Contact& contact, int tid);
  void friendStatusChange(const Contact& contact, int status) { changeStatus(contact, &Friend::status, status); }
  void friendMobileStatusChange(const Contact& contact, int status) {
    changeStatus(contact, &Friend::mobileStatus, status);
  }
  void updateFriendState(const QString& uid, int status);
  void updateFriendMobileState(const QString& uid, int status);
  void frinedNickNameChange(const Contact& contact, const QString& nickName);
  void sortAllFriend();
  // Null for a stranger.
  Contact getFriend(const QString& uid) const;
  bool hasFriend(const QString& uid) const { return userInfo->friendMap.contains(uid); }
  // The record for somebody who joins them: his row in the messages and his open chat may hold it already.
  Contact newcomer(const QString& uid) const;
  void saveFriendToSQL(const Contact& contact);

  // --- Recent contacts
  // Null for somebody else.
  Contact getRecent(const QString& uid) const {
    return userInfo->RecentContactsListData->find([&](const Friend& one) { return one.uid == uid; });
  }
  void createrRecentContactsData(const Contacts& rows);
  void addRecentContacts(const Contact& contact);
  // The same for one whose row is stored already.
  void showAsMostRecent(const Contact& contact);
  void deleteRecentContacts(const Contacts& friends);
  // The user has read what the contact wrote.
  void markRead(const Contact& contact);

  // --- System messages
  // The rows come oldest first.
  void createSystemMessage(const std::vector<Message>& rows);
  [[nodiscard]] bool addSystemMessage(const Message& message);
  void deleteSystemMessage(const Message& message);
  void upadateSystamMessageMarked(const Message& message);

  // --- Everything else
  void updataFriendTempInfo(const std::shared_ptr<SimpleFriend>& one);
  ListOf<SimpleFriend>& getFriendTempInfo() const { return userInfo->friendTempInfo; }
  void saveRecommendInfo(const std::shared_ptr<RecommendState>& state);
  const std::shared_ptr<RecommendState>& getRecommendInfo() const { return userInfo->recommendInfo; }
  // What was unread has been seen.
  void cleanFootprintMsgNum();
  void cleanRecommendMsgNum();
  void cleanUserRecommendMsgNum();

  // Forgets the contacts, the messages and what is unread.
  void cleanLocalData();
  // Forgets who the user is.
  void cleanSelfData();

 private:
  Contact group(int tid) const;
  int fittingGroup(int tid, int validated) const;
  void mapFriends();
  void mapTeams();
  void remove(const Friend& contact);
  void place(const Contact& contact);
  void sort(Friend& group);
  void countUnread();
  void countOnline(Friend& group);
  void changeStatus(const Contact& contact, QProperty<int> Friend::*field, int status);
  void countRecentContacts();
  void seen(QProperty<int>& counter, int channel);
};

}  // namespace velmora
