#pragma once

#include "contacts/NotificationExtentionManager.h"
#include "imsocket/friend/FriendItems.h"
#include "model/UserInfo.h"
#include "sql/SQLManager.h"

namespace velmora {

// Stores the merchant's contacts in memory (UserInfo) and in the database. Change contacts and groups only through this
// class: it keeps all lists up to date, and each group sorted, with the online contacts first.
//
// A contact whose friendship is not confirmed belongs to UNVERIFIED, except for strangers and the black list. A contact
// whose group does not exist belongs to FRIENDS.
class UserInfoManager : public AbstractLogicModel {
 public:
  // Groups with other numbers were created by the user.
  enum Group : int { FRIENDS = 1, STRANGERS = 2, BLACK_LIST = 3, UNVERIFIED = 4 };
  using Contact = std::shared_ptr<Friend>;
  using Contacts = std::vector<Contact>;
  using Message = std::shared_ptr<SystemMessage>;

  std::shared_ptr<NotificationExtentionManager> notificationManager;
  std::shared_ptr<SQLManager> sqlManager;
  std::shared_ptr<UserInfo> userInfo;

  // --- The user
  void saveSelfData(const QString& uid, const QString& account, const QString& password, int status,
                    const QString& nickName, const QString& signature, int isHonestBroker, const QString& realName);
  // Copies the merchant's settings from the database row to UserInfo. A field that is 0 or empty does not change the
  // setting.
  void saveSystemSetting(const std::optional<LocaluserRow>& row);
  void userStatusChange(int status) { userInfo->status = status; }
  const QString& getSelfUid() const { return userInfo->selfUid; }
  const QString& getMyShowName() const { return userInfo->nickName.isEmpty() ? userInfo->account : userInfo->nickName; }
  bool isHonestBroker() const { return userInfo->isHonestBroker == 1; }

  // --- Groups and contacts. With `merge`, the next two functions only add new records. Without it, they replace all
  // existing ones: call createFriendListData() after that.
  void saveTeamData(const Contacts& groups, bool merge);
  void saveFriendData(const Contacts& friends, bool merge);
  // Rebuilds the contact tree. Groups that were open stay open.
  void createFriendListData();
  void addFriend(const Contact& contact, std::optional<bool> flag = {});
  void addFriends(const QList<FriendListDataItem>& items);
  void deleteFriends(const Contacts& friends);
  // Updates a contact with the fields that the received record contains. The presence and the timestamp are always
  // copied, even if they are 0.
  void updataFriend(const Contact& received);
  // Updates a contact at the login, but does not store it or sort its group. When all contacts are updated, store them
  // and call sortAllFriend(). Returns null if the user is not a contact.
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
  // Returns the contact with this uid; null if there is none.
  Contact getFriend(const QString& uid) const;
  bool hasFriend(const QString& uid) const { return userInfo->friendMap.contains(uid); }
  // Returns a record for a user who is about to become a contact. If the user is a recent contact, returns their
  // existing record, because a list or a chat may show it.
  Contact newcomer(const QString& uid) const;
  void saveFriendToSQL(const Contact& contact);

  // --- Recent contacts
  // Returns the recent contact with this uid; null if there is none.
  Contact getRecent(const QString& uid) const {
    return userInfo->RecentContactsListData->find([&](const Friend& one) { return one.uid == uid; });
  }
  void createrRecentContactsData(const Contacts& rows);
  void addRecentContacts(const Contact& contact);
  // Like addRecentContacts(), for a contact whose database row is stored already.
  void showAsMostRecent(const Contact& contact);
  void deleteRecentContacts(const Contacts& friends);
  // Call it when the merchant has read the contact's messages. Lowers the unread counts.
  void markRead(const Contact& contact);

  // --- System messages
  // `rows` must be sorted, oldest first.
  void createSystemMessage(const std::vector<Message>& rows);
  [[nodiscard]] bool addSystemMessage(const Message& message);
  void deleteSystemMessage(const Message& message);
  void upadateSystamMessageMarked(const Message& message);

  // --- Profiles of strangers, recommended customers, unread counters, and clearing the data
  void updataFriendTempInfo(const std::shared_ptr<SimpleFriend>& one);
  ListOf<SimpleFriend>& getFriendTempInfo() const { return userInfo->friendTempInfo; }
  void saveRecommendInfo(const std::shared_ptr<RecommendState>& state);
  const std::shared_ptr<RecommendState>& getRecommendInfo() const { return userInfo->recommendInfo; }
  // The next three functions reset the unread counters of visitors, recommended customers and selected customers. Call
  // each of them when the merchant has seen the list of these customers.
  void cleanFootprintMsgNum();
  void cleanRecommendMsgNum();
  void cleanUserRecommendMsgNum();

  // Clears the contacts, the system messages and the unread counts in memory. The database keeps them.
  void cleanLocalData();
  // Clears the user's own data and settings in memory. The database keeps them.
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
