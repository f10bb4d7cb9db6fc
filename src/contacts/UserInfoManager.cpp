/*
 * Holds each contact as one shared Friend object that can appear in several lists at once:
 * friendData, the children of its group, the rows of the contact tree and the recent contacts. The
 * tree, friendListData, is flat: a group's row is followed by the rows of its members while the
 * group is open. friendMap and teamMap give positions in friendData and teamData, so they must
 * follow every shift in those lists. A change of a contact's group, name or presence goes through
 * remove() and place(), which keep the members sorted and the group's counts right. Bulk loads set
 * whole lists, then sort and recount.
 */
#include "contacts/UserInfoManager.h"

#include <QtCore/QCollator>

#include "contacts/ContactEvents.h"
#include "contacts/CustomerName.h"
#include "events/Reports.h"
#include "model/Config.h"
#include "model/UnReadNews.h"
#include "model/WorkBenchData.h"
#include "runtime/Clock.h"
#include "runtime/DLogger.h"
#include "sql/proxy/ContactsProxy.h"
#include "utils/ReportLog.h"
#include "utils/URLLoaderAutoOperatePPU.h"

namespace velmora {
namespace {

// Built on the first call and then shared, so that all sort keys come from the same collator and
// can be compared with each other.
const QCollator& collator() {
  static const QCollator collator = [] {
    QCollator made(QLocale(QLocale::Chinese, QLocale::China));  // by pinyin, whatever the system's language
    made.setIgnorePunctuation(true);
    return made;
  }();
  return collator;
}

// A member of a group, with the keys by which the group is sorted.
struct Ranked {
  // Must stay the first field: fields are initialized in the order of declaration, and the two
  // below read `member` after `one` has been moved into it.
  std::shared_ptr<Friend> member;
  bool online;
  // Computed once per member, so that the comparisons in a sort need not collate the names again.
  QCollatorSortKey name;

  explicit Ranked(std::shared_ptr<Friend> one)
      : member(std::move(one)), online(member->isOnline()), name(collator().sortKey(member->showName)) {}
  // If just one of the two is online, that one comes first whatever the names: an online "Z"
  // precedes an offline "A". Names decide only between members with equal presence.
  bool operator<(const Ranked& other) const { return online != other.online ? online : name.compare(other.name) < 0; }
};

// Picks the first of these names that is not empty. With an empty monicker, the nickname "Li" and
// the account "li88", the contact is shown as "Li". Call it before sorting or placing a contact,
// since the sort key is made from showName.
void nameIt(Friend& contact) {
  for (const QString& name : {contact.monicker, contact.nickName(), contact.account()})
    if (!name.isEmpty()) {
      contact.showName = name;
      return;
    }
  // Without any of the three names, a showName that is already there is kept.
  if (contact.showName.value().isEmpty()) contact.showName = NAMELESS;
}

// The time is kept as decimal text. Null or unreadable text gives 0, which puts the contact below
// those with a time.
qint64 timeOf(const std::shared_ptr<Friend>& contact) {
  return contact->reserve1.value().toLongLong();
}

// Null means that the field was not received, while an empty string is a real value and clears the
// field.
void take(QString& field, const QString& value) {
  if (!value.isNull()) field = value;
}

}  // namespace

// --- The user

void UserInfoManager::saveSelfData(const QString& uid, const QString& account, const QString& password, int status,
                                   const QString& nickName, const QString& signature, int isHonestBroker,
                                   const QString& realName) {
  userInfo->selfUid = uid;
  userInfo->account = account;
  userInfo->password = password;
  userInfo->status = status;
  userInfo->nickName = nickName;
  userInfo->signature = signature;
  userInfo->isHonestBroker = isHonestBroker;
  userInfo->realName = realName;
  // A static copy of the uid, set together with selfUid so that the two agree.
  URLLoaderAutoOperatePPU::uidString = uid;
  LocaluserRow row;
  row.uid = uid;
  row.account = account;
  row.nickname = nickName;
  row.signature = signature;
  row.realName = realName;
  // cleanSelfData() calls this function with an empty uid to reset the memory, and that must not
  // write a row.
  if (!uid.isEmpty()) sqlManager->localuser_insert(row);
}

void UserInfoManager::saveSystemSetting(const std::optional<LocaluserRow>& row) {
  if (!row) return;
  // Text that is not a number also converts to 0, and so leaves the setting as it was.
  const auto set = [](int& field, int value) {
    if (value != 0) field = value;
  };
  set(userInfo->soundSwitch, row->isopensound);
  set(userInfo->vibrateSwitch, row->vibration.toInt());
  set(userInfo->footprintTip, row->footprintTip.toInt());
  if (!row->quietHours.isEmpty()) userInfo->isnotdisturb = row->quietHours;
}

// --- Groups and contacts

UserInfoManager::Contact UserInfoManager::group(int tid) const {
  // An unknown tid becomes position -1, for which the list returns null. Callers therefore test
  // the result.
  return userInfo->teamData.value(userInfo->teamMap.value(tid, -1));
}

// The check of the friendship comes first, so its result must also pass the check that the group
// exists. An unconfirmed contact for group 7 goes to UNVERIFIED, or to FRIENDS if UNVERIFIED is
// not among the groups. While no groups are loaded the number is kept, and createFriendListData()
// corrects it later.
int UserInfoManager::fittingGroup(int tid, int validated) const {
  if (tid != STRANGERS && tid != BLACK_LIST && validated != FriendVerificationType::VALIDAT) tid = UNVERIFIED;
  return userInfo->teamMap.empty() || userInfo->teamMap.contains(tid) ? tid : int(FRIENDS);
}

// Needed after each change that moves existing contacts. Appending moves none, so addFriend() and
// addFriends() just insert the new positions.
void UserInfoManager::mapFriends() {
  userInfo->friendMap.clear();
  for (int i = 0; i < userInfo->friendData.count(); ++i) userInfo->friendMap.insert(userInfo->friendData[i]->uid, i);
}

void UserInfoManager::mapTeams() {
  userInfo->teamMap.clear();
  for (int i = 0; i < userInfo->teamData.count(); ++i) userInfo->teamMap.insert(userInfo->teamData[i]->tid, i);
}

void UserInfoManager::saveTeamData(const Contacts& groups, bool merge) {
  auto& teams = userInfo->teamData;
  // Received groups take over the open state before the old records are replaced, because group()
  // still finds the old ones here.
  for (const Contact& one : groups)
    if (const Contact former = group(one->tid)) one->isOpen = former->isOpen.value();
  // With no groups in memory there is nothing to merge into, so the received list is taken whole.
  if (!merge || teams.empty()) {
    teams.setItems(groups);
    return mapTeams();
  }
  Contacts added;
  for (const Contact& one : groups)
    if (!userInfo->teamMap.contains(one->tid)) added.push_back(one);
  const int before = userInfo->teamMap.value(UNVERIFIED, 0);
  if (added.empty() || before <= 0) return;
  // Insert the new groups above UNVERIFIED, in the contact tree and in the list of groups.
  const int row = userInfo->friendListData->indexOf(teams[before].get());
  // The row was looked up before teams changes: after the insertion below, teams[before] is one of
  // the new groups. The row is negative while the tree does not show the group.
  if (row >= 0) userInfo->friendListData->insertAt(row, added);
  teams.insertAt(before, added);
  // Groups behind the insertion have moved. With groups 1, 5, 4 and a new group 6, `before` is 2,
  // the result is 1, 5, 6, 4, and UNVERIFIED is now at position 3.
  mapTeams();
}

void UserInfoManager::saveFriendData(const Contacts& friends, bool merge) {
  if (merge) {
    // addFriend() skips known contacts, and places and stores each new one.
    for (const Contact& one : friends) addFriend(one);
    return;
  }
  // Copy the unread counts from the old records, since the new ones have none.
  for (const Contact& one : friends)
    if (const Contact former = getFriend(one->uid)) one->msgNum = former->msgNum.value();
  // Must follow the loop above, which finds the old records through friendMap. The map is wrong
  // from here until mapFriends() has run.
  userInfo->friendData.setItems(friends);
  mapFriends();
}

void UserInfoManager::createFriendListData() {
  Contacts rows;
  QHash<int, Contacts> members;
  for (const Contact& one : userInfo->friendData.toVector()) {
    nameIt(*one);
    // The group may have vanished since the contact was saved. Without this, the contact would be
    // in no group and so not in the tree.
    if (!userInfo->teamMap.empty() && !userInfo->teamMap.contains(one->tid)) one->tid = FRIENDS;
    members[one->tid].push_back(one);
  }
  for (const Contact& one : userInfo->teamData.toVector()) {
    one->children.setItems(members.value(one->tid));
    sort(*one);
    rows.push_back(one);
    // Copies the members after sort() has ordered them. An open group A with members a and b,
    // followed by a closed group B, gives the rows A, a, b, B.
    if (one->isOpen) std::ranges::copy(one->children.toVector(), std::back_inserter(rows));
  }
  userInfo->friendListData->setItems(rows);
  // Runs last because it counts by tid, which the first loop may have changed.
  countUnread();
}

void UserInfoManager::addFriend(const Contact& contact, std::optional<bool>) {
  if (!contact || hasFriend(contact->uid)) return;
  // Must precede place(), which finds the group by tid.
  contact->tid = fittingGroup(contact->tid, contact->validated);
  nameIt(*contact);
  // The count before the append is the position that the contact is about to get.
  userInfo->friendMap.insert(contact->uid, userInfo->friendData.count());
  userInfo->friendData.append(contact);
  // Adds the contact's unread messages to its group, but leaves the total in UnReadNews alone.
  place(contact);
  saveFriendToSQL(contact);
}

// Adds many contacts with one insertion and one sort per group, instead of placing each one.
// Unlike addFriend(), it does not write the contacts to the database.
void UserInfoManager::addFriends(const QList<FriendListDataItem>& items) {
  Contacts added;
  QHash<int, Contacts> members;
  for (const FriendListDataItem& item : items) {
    // Also skips a uid that occurs twice in `items`, since the first occurrence is already in
    // friendMap.
    if (hasFriend(item.uid)) continue;
    const Contact contact = newcomer(item.uid);
    contact->monicker = item.monicker;
    contact->validated = item.validated;
    contact->tid = fittingGroup(item.tid, item.validated);
    nameIt(*contact);
    // friendData grows only after the loop, so the contacts collected so far are added to its
    // count. With 10 contacts stored, the third new one gets position 12.
    userInfo->friendMap.insert(item.uid, userInfo->friendData.count() + int(added.size()));
    added.push_back(contact);
    members[contact->tid].push_back(contact);
  }
  userInfo->friendData.append(added);
  for (const auto& [tid, contacts] : members.asKeyValueRange()) {
    const Contact team = group(tid);
    if (!team) continue;
    // The new rows go below the group's present members, so children.count() must be read before
    // the append. For a group at row 5 with 3 members, they start at row 9.
    if (const int row = team->isOpen ? userInfo->friendListData->indexOf(team.get()) : -1; row >= 0)
      userInfo->friendListData->insertAt(row + 1 + team->children.count(), contacts);
    team->children.append(contacts);
    // Needs the rows and the children to be equal in number, since it overwrites the rows in
    // place.
    sort(*team);
    userInfo->friendListData->itemUpdated(team.get());
  }
  countUnread();
}

void UserInfoManager::deleteFriends(const Contacts& friends) {
  if (friends.empty()) return;
  QSet<QString> gone;
  for (const Contact& one : friends) {
    if (!one) continue;
    if (const Contact stored = getFriend(one->uid)) {
      // Must come before the two changes below: remove() finds the group by tid and subtracts
      // msgNum from the group's count.
      remove(*stored);
      stored->msgNum = 0;
      // Make the user a stranger, so that a chat with them queries their presence: the server reports it only for
      // friends.
      stored->tid = STRANGERS;
    }
    gone.insert(one->uid);
  }
  auto left = userInfo->friendData.toVector();
  // Compares uids, because the records passed in may be other objects than the stored ones.
  std::erase_if(left, [&](const Contact& one) { return gone.contains(one->uid); });
  userInfo->friendData.setItems(left);
  mapFriends();
  countUnread();
  sqlManager->friend_delete(friends);
}

void UserInfoManager::updataFriend(const Contact& received) {
  const Contact stored = received ? getFriend(received->uid) : nullptr;
  if (!stored) return;
  // The name and the presence decide the position in the group, so the contact has to move only if
  // one of these differs afterwards.
  const auto look = [&] {
    return std::tuple(stored->showName.value(), stored->status.value(), stored->mobileStatus.value());
  };
  const auto before = look();
  // The caller may pass the stored record itself, and then there is nothing to copy.
  if (received != stored) {
    if (!received->showName.value().isNull()) stored->showName = received->showName.value();
    if (!received->account().isNull()) stored->setAccount(received->account());
    if (!received->nickName().isNull()) stored->setNickName(received->nickName());
    take(stored->monicker, received->monicker);
    take(stored->friendLevel, received->friendLevel);
    take(stored->recentChatMessage, received->recentChatMessage);
    take(stored->businessData, received->businessData);
    if (!received->reserve1.value().isNull()) stored->reserve1 = received->reserve1.value();
    if (received->validated != 0) stored->validated = received->validated;
    stored->status = received->status.value();
    stored->mobileStatus = received->mobileStatus.value();
    stored->timestamp = received->timestamp;
  }
  nameIt(*stored);
  // Uses stored->validated, which was updated above, so a record that brings both a group and a
  // new verification state is judged by the new state. Without a received group, the contact stays
  // where it is.
  const int tid = received->tid > 0 ? fittingGroup(received->tid, stored->validated) : stored->tid;
  if (tid != stored->tid) {
    // Moving to another group already finds the right position there, so the branch below is not
    // needed as well.
    friendTeamChange(stored, tid);
  } else if (look() != before) {
    // Works even though the name or presence has already changed, because remove() searches by
    // address and not by sort order.
    remove(*stored);
    place(stored);
  }
  saveFriendToSQL(stored);
}

UserInfoManager::Contact UserInfoManager::loginUpdataFriends(const Contact& received) {
  const Contact stored = received ? getFriend(received->uid) : nullptr;
  if (!stored) return nullptr;
  if (!received->account().isEmpty()) stored->setAccount(received->account());
  if (!received->nickName().isEmpty()) stored->setNickName(received->nickName());
  // Here 0 leaves the presence unchanged, whereas updataFriend() copies it.
  if (received->status != 0) stored->status = received->status.value();
  if (received->mobileStatus != 0) stored->mobileStatus = received->mobileStatus.value();
  if (received->timestamp != 0) stored->timestamp = received->timestamp;
  nameIt(*stored);
  if (received->tid != 0) friendTeamChange(stored, received->tid);
  return stored;
}

void UserInfoManager::friendTeamChange(const Contact& contact, int tid) {
  if (!contact || tid <= 0) return;
  if (!group(tid)) tid = FRIENDS;  // an unknown group, such as the server's default one
  // The second test matters when even FRIENDS does not exist: the contact then stays in its
  // present group.
  if (contact->tid == tid || !group(tid)) return;
  remove(*contact);
  contact->tid = tid;
  place(contact);
  saveFriendToSQL(contact);
}

// `field` selects which of the two presence values changes, so both share the same steps.
void UserInfoManager::changeStatus(const Contact& contact, QProperty<int> Friend::*field, int status) {
  if (!contact || (*contact).*field == status) return;
  if (!group(contact->tid)) return DLogger::log("好友状态改变收到不认识的好友");
  // The contact leaves the list before its presence changes, and place() then searches among
  // members that are still in order.
  remove(*contact);
  (*contact).*field = status;
  place(contact);
}

void UserInfoManager::updateFriendState(const QString& uid, int status) {
  // A status of 0 is ignored here, although friendStatusChange() accepts it. An unknown uid gives
  // null, which changeStatus() ignores.
  if (status != 0) friendStatusChange(getFriend(uid), status);
}

void UserInfoManager::updateFriendMobileState(const QString& uid, int status) {
  if (status != 0) friendMobileStatusChange(getFriend(uid), status);
}

void UserInfoManager::frinedNickNameChange(const Contact& contact, const QString& nickName) {
  if (!contact || contact->nickName() == nickName) return;
  remove(*contact);
  contact->setNickName(nickName);
  // A monicker takes precedence, so the shown name may stay the same despite the new nickname.
  nameIt(*contact);
  place(contact);
}

void UserInfoManager::sortAllFriend() {
  for (const Contact& one : userInfo->teamData.toVector()) sort(*one);
}

UserInfoManager::Contact UserInfoManager::getFriend(const QString& uid) const {
  return userInfo->friendData.value(userInfo->friendMap.value(uid, -1));
}

UserInfoManager::Contact UserInfoManager::newcomer(const QString& uid) const {
  const Contact recent = getRecent(uid), contact = recent ? recent : std::make_shared<Friend>();
  contact->uid = uid;
  return contact;
}

void UserInfoManager::saveFriendToSQL(const Contact& contact) {
  if (contact) sqlManager->friend_save({contact});
}

// Recalculates the unread counts of all groups, and the total, from the counts of the contacts.
void UserInfoManager::countUnread() {
  int total = 0;
  QHash<int, int> byGroup;
  for (const Contact& one : userInfo->friendData.toVector()) {
    total += one->msgNum;
    // A contact whose tid matches no group still counts in the total, though in no group's count.
    byGroup[one->tid] += one->msgNum;
  }
  for (const Contact& one : userInfo->teamData.toVector()) one->msgNum = byGroup.value(one->tid);
  // The list of recent contacts may have strangers whom friendData lacks, since the device stores only a limited number
  // of strangers. Also count their messages.
  for (const Contact& one : userInfo->RecentContactsListData->toVector())
    if (!hasFriend(one->uid)) total += one->msgNum;
  UnReadNews::getInstance().msgNewsNum = total;
}

// Counts only up to the first offline member, which is enough because online members come first.
// In an unsorted group the result would be too low.
void UserInfoManager::countOnline(Friend& group) {
  int online = 0;
  while (online < group.children.count() && group.children[online]->isOnline()) ++online;
  group.onLineNum = online;
}

void UserInfoManager::sort(Friend& group) {
  std::vector<Ranked> members;
  for (const Contact& one : group.children.toVector()) members.emplace_back(one);
  // When the order is already right, neither the children nor the tree is touched.
  if (!std::is_sorted(members.begin(), members.end())) {
    std::stable_sort(members.begin(), members.end());
    Contacts sorted;
    for (const Ranked& one : members) sorted.push_back(one.member);
    // The rows right below the group are its members, equal in number before and after, so they
    // can be overwritten one by one. A closed group has no such rows.
    const int row = group.isOpen ? userInfo->friendListData->indexOf(&group) : -1;
    for (int i = 0; row >= 0 && i < int(sorted.size()); ++i)
      if (userInfo->friendListData->value(row + 1 + i) != sorted[size_t(i)])
        userInfo->friendListData->setAt(row + 1 + i, sorted[size_t(i)]);
    group.children.setItems(sorted);
  }
  countOnline(group);
}

// Takes the contact out of its group and the tree, but not out of friendData. Pass the stored
// object, since it is found by address, and call this before changing its tid or msgNum.
void UserInfoManager::remove(const Friend& contact) {
  const Contact team = group(contact.tid);
  const int at = team ? team->children.indexOf(&contact) : -1;
  if (at < 0) return;
  if (contact.msgNum > 0) team->msgNum = team->msgNum - contact.msgNum;
  team->children.removeAt(at);
  countOnline(*team);
  if (!team->isOpen) return;
  if (const int row = userInfo->friendListData->indexOf(&contact); row >= 0) userInfo->friendListData->removeAt(row);
}

// Counterpart of remove(). The contact must not be in the group at this time, or it would be
// listed and counted twice.
void UserInfoManager::place(const Contact& contact) {
  const Contact team = group(contact->tid);
  if (!team) return;
  if (contact->msgNum > 0) team->msgNum = team->msgNum + contact->msgNum;
  const Ranked own(contact);
  // Binary search for the position behind all members that do not sort after the contact. For D
  // among B, C, E: the middle is C, so `at` becomes 2; then it is E, so `end` becomes 2, and D
  // goes between C and E.
  int at = 0, end = team->children.count();
  while (at < end) {
    const int middle = (at + end) / 2;
    if (own < Ranked(team->children[middle]))
      end = middle;
    else
      at = middle + 1;
  }
  team->children.insertAt(at, contact);
  countOnline(*team);
  const int row = team->isOpen ? userInfo->friendListData->indexOf(team.get()) : -1;
  // The first member is one row below the group, so position 2 in a group at row 10 is row 13.
  if (row >= 0) userInfo->friendListData->insertAt(row + 1 + at, contact);
}

// --- Recent contacts

void UserInfoManager::createrRecentContactsData(const Contacts& rows) {
  Contacts recent;
  for (const Contact& row : rows) {
    const Contact known = getFriend(row->uid);
    // A known contact is listed with its own record, so that the recent contacts and the contact
    // tree show the same object. Only what the recent row knows better is copied to it.
    if (known) {
      known->reserve1 = row->reserve1.value();
      known->recentChatMessage = row->recentChatMessage;
      known->businessData = row->businessData;
      known->msgNum = row->msgNum.value();
    } else {
      nameIt(*row);
    }
    recent.push_back(known ? known : row);
  }
  // Newest first. Contacts with equal times keep the order of `rows`.
  std::ranges::stable_sort(recent, std::greater(), &timeOf);
  userInfo->RecentContactsListData->setItems(recent);
  countRecentContacts();
}

void UserInfoManager::addRecentContacts(const Contact& contact) {
  if (!contact) return;
  // Comes before the insert because it fills in a missing time, which then belongs to the stored
  // row.
  showAsMostRecent(contact);
  sqlManager->contacts_insert(*contact);
}

void UserInfoManager::showAsMostRecent(const Contact& contact) {
  auto& recent = *userInfo->RecentContactsListData;
  // Searches by uid, as the listed record may be another object for the same user.
  if (const Contact same = getRecent(contact->uid)) recent.removeAt(recent.indexOf(same.get()));
  // Makes room for one more, starting with the oldest. Going backwards keeps the remaining
  // positions valid after a removal. Contacts with unread messages or in use are kept, so the list
  // can exceed the limit.
  for (int at = recent.count() - 1; at >= Config::MAX_CONTACTS_COUNT - 1; --at)
    if (recent[at]->msgNum <= 0 && !recent[at]->isUse) recent.removeAt(at);
  if (contact->reserve1.value().isNull()) contact->reserve1 = QString::number(Clock::instance().now());
  // Insert the contact below those whose newest message has a later time.
  int at = 0;
  while (at < recent.count() && timeOf(recent[at]) > timeOf(contact)) ++at;
  recent.insertAt(at, contact);
  countRecentContacts();
}

void UserInfoManager::deleteRecentContacts(const Contacts& friends) {
  auto& recent = *userInfo->RecentContactsListData;
  for (const Contact& gone : friends)
    if (const Contact same = getRecent(gone->uid)) recent.removeAt(recent.indexOf(same.get()));
  // Another contact may now be first or last, and those two carry the count.
  countRecentContacts();
  sqlManager->contacts_delete(friends);
}

void UserInfoManager::markRead(const Contact& contact) {
  const int count = contact->msgNum;
  if (count <= 0) return;
  contact->msgNum = 0;
  // Stops at 0, so a counter of 3 that is lowered by 5 does not become negative.
  const auto lower = [count](QProperty<int>& counter) { counter = std::max(0, counter - count); };
  lower(UnReadNews::getInstance().msgNewsNum);
  // A user outside friendData is not part of any group's count, even if the record has the tid of
  // a group.
  if (const Contact team = hasFriend(contact->uid) ? group(contact->tid) : nullptr) lower(team->msgNum);
  ContactsProxy::getInstance().markRead(contact->uid);
}

// Gives the first and last contact the length of the list and the others 0: three contacts get 3,
// 0, 3. All are set again, because a former first or last one may now be in the middle.
void UserInfoManager::countRecentContacts() {
  const auto& recent = *userInfo->RecentContactsListData;
  for (int i = 0; i < recent.count(); ++i)
    recent[i]->contactsnum = i == 0 || i == recent.count() - 1 ? recent.count() : 0;
}

// --- System messages

void UserInfoManager::createSystemMessage(const std::vector<Message>& rows) {
  // Reversed, so that the newest message is on top, where addSystemMessage() also puts new ones.
  userInfo->systemMsgListData->setItems({rows.rbegin(), rows.rend()});
}

bool UserInfoManager::addSystemMessage(const Message& message) {
  // If saving fails, the list, the counter and the notifications stay unchanged.
  if (!sqlManager->friendrequest_save(*message)) return false;
  userInfo->systemMsgListData->prepend(message);
  UnReadNews::getInstance().systemNewsNum = UnReadNews::getInstance().systemNewsNum + 1;
  // If only the sender's uid is known, the notification is shown later: FriendManager first fetches the name.
  if (message->fromUid.isEmpty() || message->showname != message->fromUid)
    notificationManager->showNotification(message->summary(), NotificationExtentionManager::SYSTEM_MESSAGE);
  ReportLog::report(ReportLogData::RECV_SYSTEMMSG);
  return true;
}

void UserInfoManager::deleteSystemMessage(const Message& message) {
  const int at = userInfo->systemMsgListData->indexOf(message.get());
  if (at < 0) return;
  auto& unread = UnReadNews::getInstance().systemNewsNum;
  // A markread of -1 marks a message that still counts as unread.
  if (message->markread == -1 && unread > 0) unread = unread - 1;
  sqlManager->friendrequest_delete({message});
  userInfo->systemMsgListData->removeAt(at);
}

void UserInfoManager::upadateSystamMessageMarked(const Message& message) {
  if (message) sqlManager->friendrequest_update(message->id, "reserve1", message->markread);
}

// --- Profiles of strangers, recommended customers, unread counters, and clearing the data

void UserInfoManager::updataFriendTempInfo(const std::shared_ptr<SimpleFriend>& one) {
  auto& known = userInfo->friendTempInfo;
  // An older profile with the same uid is dropped first, so each user has at most one entry, and
  // the newest is at the end.
  if (const auto old = known.find([&](const SimpleFriend& other) { return other.uid == one->uid; }))
    known.removeAt(known.indexOf(old.get()));
  known.append(one);
}

void UserInfoManager::saveRecommendInfo(const std::shared_ptr<RecommendState>& state) {
  if (!state) return;
  // Stored before the broadcast, so that a listener that calls getRecommendInfo() gets the new
  // state.
  userInfo->recommendInfo = state;
  broadcast(IMEvent::RECOMMEND_INFO_UPDATE_COMPLETE, state);
}

void UserInfoManager::seen(QProperty<int>& counter, int channel) {
  // With a counter at 0, the notifications of the channel are not cleared either.
  if (counter <= 0) return;
  counter = 0;
  notificationManager->clearAllNotification(channel);
}

void UserInfoManager::cleanFootprintMsgNum() {
  // Reset outside seen(), so it happens even when the counter is already 0.
  WorkBenchData::getInstance().isHaveNewFangKe = false;
  seen(UnReadNews::getInstance().footPrintNewsNum, NotificationExtentionManager::FOOTPRINT);
}

void UserInfoManager::cleanRecommendMsgNum() {
  WorkBenchData::getInstance().isHaveNewTuiJianMessage = false;
  seen(UnReadNews::getInstance().recommendNewsNum, NotificationExtentionManager::RECOMMENDATION);
}

void UserInfoManager::cleanUserRecommendMsgNum() {
  seen(UnReadNews::getInstance().userRecommendNewsNum, NotificationExtentionManager::SELECTED_CUSTOMER);
}

void UserInfoManager::cleanLocalData() {
  // Clear the lists on the screen first: they must not show a group whose members are gone.
  userInfo->friendListData->clear();
  userInfo->RecentContactsListData->clear();
  userInfo->systemMsgListData->clear();
  userInfo->friendTempInfo.clear();
  userInfo->friendData.clear();
  userInfo->friendMap.clear();
  userInfo->teamData.clear();
  userInfo->teamMap.clear();
  userInfo->yesterdayNews = userInfo->yesterdayPageView = 0;
  UnReadNews& news = UnReadNews::getInstance();
  for (auto* counter :
       {&news.msgNewsNum, &news.systemNewsNum, &news.footPrintNewsNum, &news.recommendNewsNum,
        &news.userRecommendNewsNum, &news.velmoraTeamNewsNum, &news.baseDeskPrintNum, &news.baseDeskRecommendNum})
    *counter = 0;
}

void UserInfoManager::cleanSelfData() {
  // The empty uid keeps the database untouched.
  saveSelfData({}, {}, {}, 0, {}, {}, 0, {});
  userInfo->recommendInfo.reset();
  userInfo->soundSwitch = userInfo->vibrateSwitch = userInfo->footprintTip = 0;
  userInfo->isnotdisturb.clear();
  userInfo->chatViewStatus = "text";
  userInfo->outStatus = 0;
  userInfo->setIsOffline(true);
}

}  // namespace velmora
