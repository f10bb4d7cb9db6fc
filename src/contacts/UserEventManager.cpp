/*
 * Fetches profiles from the IM server and passes changes of names and presence on to
 * userInfoManager. Changes arrive through the listeners that startUserListener() registers.
 * Queries about one person are sent directly, whereas queryFriendInfo() puts its queries into
 * `queue_` and has them sent one after another. askNext() sends the front one; settle() answers
 * it, tryAgain() repeats or drops it, and without a connection a timer calls askNext() later. The
 * end of the session empties the queue.
 */
#include "contacts/UserEventManager.h"

#include "contacts/ContactEvents.h"
#include "contacts/Disposers.h"
#include "events/ChatListEvent.h"
#include "imsocket/IMSocket.h"
#include "imsocket/user/IUser.h"
#include "model/Chat.h"
#include "model/Config.h"
#include "model/UserSession.h"
#include "runtime/DLogger.h"

namespace velmora {
namespace {

using namespace QueryFields;

// Returns the only user of an answer; null if the request failed or nobody was found.
const QueryUserInfo* onlyOne(const Outcome<UserQueryResp>& found) {
  // The pointer leads into `found`, so it must not be kept longer than that outcome.
  return found && !found->infos.empty() ? &found->infos.front() : nullptr;
}

}  // namespace

UserQueryReq profileQuery(const QList<QueryUserInfo>& people) {
  UserQueryReq request = repeated(UserQueryReq());
  request.users = people;
  request.fields = {std::begin(Config::friendQueryDefine), std::end(Config::friendQueryDefine)};
  request.queryType = UserQueryType::USER_QUERY_TYPE_OTHER;
  return request;
}

// Overwrites the profile data, also with empty text or 0 where the answer lacks a field. `tid` and
// `validated` are left alone, so whoever fills a new Friend must set them.
void takeProfile(Friend& contact, const QueryUserInfo& profile) {
  contact.uid = profile.uid;
  contact.setNickName(profile.infos.value(USER_FIELD_NICK_NAME));
  // Set the account after the nickname: if there is no nickname, setAccount() makes the account the shown name.
  contact.setAccount(profile.infos.value(USER_FIELD_USER_NAME));
  contact.status = profile.infos.value(USER_FIELD_STATUS_NEW).toInt();
  contact.mobileStatus = profile.infos.value(USER_FIELD_MOBILE_STATUS).toInt();
  contact.timestamp = profile.timestamp;
}

void UserEventManager::onCreated() {
  userGone_ = UserSession::instance().onEnd([this] {
    queue_.clear();
    // A timer left running could send the first query of the next session a second time.
    lineBack_.stop();
  });
}

void UserEventManager::startUserListener() {
  IMSocket::user().addListener(IUser::USER_CHANGENOTIFY, {this, &UserEventManager::onChange});
  IMSocket::user().addListener(IUser::USER_SELF_CHANGENOTIFY, {this, &UserEventManager::onSelfChange});
}

void UserEventManager::onChange(const SocketDataAgent& agent) {
  const auto* const change = agent.as<UserChangeNotify>();
  const Contact contact = change ? userInfoManager->getFriend(change->uid) : nullptr;
  // Changes of people who are not among the contacts are dropped.
  if (!contact) return;
  switch (change->field) {
    case USER_FIELD_STATUS_NEW:
      userInfoManager->friendStatusChange(contact, change->value.toInt());
      break;
    case USER_FIELD_MOBILE_STATUS:
      userInfoManager->friendMobileStatusChange(contact, change->value.toInt());
      break;
    case USER_FIELD_NICK_NAME:
      userInfoManager->frinedNickNameChange(contact, change->value);
      break;
    default:
      // Returns instead of breaking, so that other fields do not cause the broadcast below.
      return;
  }
  // Also update the lists of messages and visitors, which show the contact's name and presence.
  broadcast(ChatListEvent::RECEIVE_NEW_MESSAGE,
            NewMessageNotice{RecentMessageType::RECENT_MESSAGE_CHATMESSAGE, contact->uid});
}

void UserEventManager::onSelfChange(const SocketDataAgent& agent) {
  const auto* const change = agent.as<UserSelfChangeNotify>();
  if (!change || change->infos.empty() || change->infos.front().field != USER_FIELD_MOBILE_STATUS) return;
  // alterStatue() broadcasts the same event, so one listener covers both cases.
  broadcast(IMEvent::USER_STATUS_CHANGE, change->infos.front().value.toInt());
}

void UserEventManager::recvStrangerMsg(const MsgSendNotify& notify,
                                       std::function<void(const MsgSendNotify&)> callback) {
  const Contact stranger = userInfoManager->newcomer(notify.fromUid);
  stranger->tid = UserInfoManager::STRANGERS;
  // The stranger joins the contacts before the profile is known. The callback has to wait for the
  // profile.
  userInfoManager->addFriend(stranger);
  userQueryFroUid(stranger, [notify, callback = std::move(callback)] {
    if (callback) callback(notify);
  });
}

void UserEventManager::userQueryFroUid(const Contact& contact, std::function<void()> callback) {
  query({contact->uid}, [this, contact, callback](const Found& found) {
    const QueryUserInfo* const info = onlyOne(found);
    // The callback is not called in this case.
    if (!info) return DLogger::log("没有查询到好友信息");
    // Must come before `tid` is copied into `received` below. A contact that already has another
    // `tid` keeps it.
    if (contact->tid == 0) contact->tid = UserInfoManager::STRANGERS;
    // Do not write into the contact itself: updataFriend() compares it with the received record, to see whether the
    // contact must move within its group.
    const auto received = std::make_shared<Friend>();
    takeProfile(*received, *info);
    received->tid = contact->tid;
    received->validated = contact->validated;
    userInfoManager->updataFriend(received);
    // The list may hold a different object for this uid than the caller does. Then the caller's
    // object is filled too, so that the callback finds the profile in it.
    if (userInfoManager->getFriend(info->uid) != contact) takeProfile(*contact, *info);
    if (callback) callback();
  });
}

// Calls the callback even if the query fails or finds nobody; `showname` then stays as it was. The
// callback must not be empty.
void UserEventManager::userQueryForSysmsgAndCallBack(const Message& message,
                                                     std::function<void(const Message&)> callback) {
  query({message->fromUid}, [message, callback](const Found& found) {
    if (const QueryUserInfo* const info = onlyOne(found)) {
      const QString nickName = info->infos.value(USER_FIELD_NICK_NAME);
      message->showname = nickName.isEmpty() ? info->infos.value(USER_FIELD_USER_NAME) : nickName;
    }
    callback(message);
  });
}

void UserEventManager::alterStatue(int status) {
  UserSetInfoReq request;
  request.infos = {{.field = USER_FIELD_MOBILE_STATUS, .value = QString::number(status)}};
  line_.ask<Nothing>(IMSocket::user(), &IUser::setInfo, request, [this, status](const auto& done) {
    // The new status is announced only after the server has accepted it. A failure is not
    // reported.
    if (done) broadcast(IMEvent::USER_STATUS_CHANGE, status);
  });
}

void UserEventManager::query(const QStringList& uids, const Reply<UserQueryResp>& reply) {
  QList<QueryUserInfo> people;
  for (const QString& uid : uids) people.append({.uid = uid});
  line_.ask(IMSocket::user(), &IUser::query, profileQuery(people), reply);
}

// --- The queue of profile queries

void UserEventManager::queryFriendInfo(const QStringList& uids, Profiles callback) {
  if (uids.empty() || !callback) return;
  QStringList people = uids;
  people.sort();  // sorted, so that settle() recognises queries for the same people
  queue_.push_back(std::make_shared<Query>(Query{people, std::move(callback)}));
  // A size of 1 means that the queue was empty and nothing is under way. Otherwise the new query
  // gets its turn when those before it are done.
  if (queue_.size() == 1) askNext();
}

void UserEventManager::askNext() {
  if (queue_.empty()) return;
  // The query stays at the front until it is answered or given up, which is how queryFriendInfo()
  // can tell that one is under way.
  query(queue_.front()->uids, [this](const Found& found) {
    if (found) return settle(found->infos);
    // Being offline does not count as a try: the same query is sent again after LINE_BACK_MS,
    // however often that happens.
    if (found.failure().code != ResultCode::FAIL_OFFLINE && !userInfo->isOffline()) return tryAgain();
    lineBack_.start(LINE_BACK_MS, [this] { askNext(); });
  });
}

void UserEventManager::tryAgain() {
  // After TRIES failures the query is dropped without a call of its callback, so that it can't
  // block those behind it.
  if (++queue_.front()->tries >= TRIES) queue_.pop_front();
  askNext();
}

void UserEventManager::settle(const Infos& infos) {
  // All queries for the same people get this answer.
  const auto same = [ask = queue_.front()](const Ask& other) { return other->uids == ask->uids; };
  // With queries for {1,2}, {3} and {2,1} in the queue, the answer to the first settles the third
  // as well, since both were sorted to {1,2}. Only {3} remains to be sent.
  std::vector<Ask> settled;
  std::copy_if(queue_.begin(), queue_.end(), std::back_inserter(settled), same);
  // `same` holds its own pointer to the front query, so the comparison stays valid while that
  // query is erased.
  std::erase_if(queue_, same);
  // Must come before the callbacks. A callback that adds a query to an empty queue has it sent at
  // once, and calling askNext() after that would send it twice.
  askNext();
  for (const Ask& one : settled) one->callback(infos);
}

}  // namespace velmora
