/*
 * Sends the merchant's friend requests and answers over the IM socket, and turns those of other
 * users into system messages. Outgoing calls go through line_, and their failures through
 * inWords(), which supplies texts for known server codes. Both directions use file() to put a user
 * into a contact group. An incoming notice passes through keep() and store() into the database; if
 * it shows a uid for lack of a name, fetchName() corrects it later. Notices are heard once
 * startFriendListener() has run.
 */
#include "chat/friends/FriendManager.h"

#include "chat/friends/FriendEvents.h"
#include "contacts/CustomerName.h"
#include "events/ChatEvent.h"
#include "events/ChatListEvent.h"
#include "imsocket/IMSocket.h"
#include "imsocket/friend/IFriend.h"
#include "imsocket/user/IUser.h"
#include "model/Chat.h"
#include "model/Config.h"
#include "model/UnReadNews.h"
#include "runtime/DLogger.h"
#include "runtime/Limits.h"
#include "sql/proxy/FriendrequestProxy.h"

namespace velmora {
namespace {

using namespace EConstPBFriendAddRespCodes;
using namespace FriendAddAckVal;
using EConstPBFriendFindRespCodes::PB_FRINED_FIND_RESP_USER_NOT_EXIST;

constexpr int ADDED_AT_ONCE = 1;  // the addState if no answer by the other user is needed

// Codes from adding and from finding share this table, and inWords() lets the last match win, so
// two rows must not have the same code.
constexpr std::pair<int, const char*> REFUSALS[] = {
    {PB_FRIEND_ADD_RESP_ALREADY_FRIEND, "对方已经是您的好友，不能重复添加！"},
    {PB_FRIEND_ADD_RESP_TOO_MANY_FRIEND, "对不起，您的好友已经达到上限，不能继续添加好友！"},
    {PB_FRIEND_ADD_RESP_BLOCK_PEER, "您添加的好友在您的黑名单内，请将其在黑名单内移除！"},
    {PB_FRIEND_ADD_RESP_PEER_DENY, "对不起，对方拒绝任何人添加其为好友！"},
    {PB_FRIEND_ADD_NOT_ADD_SELF, "对不起，不允许添加自己为好友！"},
    {PB_FRIEND_ADD_NOT_ADD_ANONYM, "不能添加访客"},
    {PB_FRINED_FIND_RESP_USER_NOT_EXIST, "您查找的好友不存在"},
};

// A failure with a code that is not in the table keeps the text it came with.
Failure inWords(Failure failure) {
  for (const auto& [code, text] : REFUSALS)
    if (code == failure.serverCode) failure.text = text;
  return failure;
}

// Gives an answer without a user the same code and words as the server's own refusal, so that
// callers need to handle just one kind of "not found".
Failure nobody() {
  return inWords({ResultCode::FAIL_SERVER, {}, PB_FRINED_FIND_RESP_USER_NOT_EXIST});
}

std::shared_ptr<Friend> contactOf(const QueryUserInfo& profile) {
  const auto contact = std::make_shared<Friend>();
  takeProfile(*contact, profile);
  contact->friendLevel = profile.infos.value(QueryFields::USER_FIELD_FRIEND_LEVEL);
  return contact;
}

// Returns a note as it is stored: never null, because a database query for a null text finds no row.
QString noteOf(const QString& words) {
  return words.isEmpty() ? "" : limits::cut(words, limits::TEXT_LENGTH);
}

// keep() and fetchName() fill an empty name with the uid, so a name equal to the uid means that
// the real one is still wanted. A message without a sender has no name to fetch.
bool lacksName(const SystemMessage& message) {
  return !message.fromUid.isEmpty() && message.showname == message.fromUid;
}

}  // namespace

void FriendManager::onCreated() {
  serve(FriendEvent::FIND_FRIEND, [this](const QString& account, auto answer) { friendFind(account, answer); });
  Changes::instance()
      .define(FriendEvent::ADD, [this](const FriendWish& wish, const auto& reply) { addFriend(wish, reply); })
      .to([this](const FriendWish& wish) {
        const Contact known = userInfoManager->getFriend(wish.uid);
        // The name stays empty if the user is not among the merchant's contacts.
        return ChangeTarget{wish.uid, known ? known->showName.value() : QString()};
      })
      .harmless()
      .saying([](auto&, auto&) { return QString("请求已发送,等待对方同意！"); });
}

void FriendManager::startFriendListener() {
  IMSocket::friends().addListener(IFriend::FRIEND_ADD_NOTIFY, {this, &FriendManager::onRequest});
  IMSocket::friends().addListener(IFriend::FRIEND_ADD_ACK_NOTIFY, {this, &FriendManager::onAnswer});
  // Messages from an earlier run may still show a uid, for example because the app ended before
  // the name arrived. Their names are requested again, but not as news.
  for (const Message& message : userInfo->systemMsgListData->toVector())
    if (lacksName(*message)) fetchName(message);
}

// --- Finding users, and the merchant's friend requests and answers

void FriendManager::friendFind(const QString& account, const Reply<Contact>& reply) {
  // Two calls in a row: this one turns the account into a uid, and lookUp() then fetches the
  // profile that the caller gets.
  FriendFindReq request;
  request.account = account;
  line_.ask<FriendFindResp>(IMSocket::friends(), &IFriend::find, request, [=, this](const auto& found) {
    if (!found) return reply(inWords(found.failure()));
    // The call can succeed without finding anyone: an empty uid and "0" both count as nobody.
    if (found->uid.isEmpty() || found->uid == "0") return reply(nobody());
    lookUp(found->uid, reply);
  });
}

void FriendManager::lookUp(const QString& uid, const Reply<Contact>& reply) {
  UserQueryReq request = profileQuery({{.uid = uid}});
  request.fields = {std::begin(Config::friendLevelQueryDefine), std::end(Config::friendLevelQueryDefine)};
  line_.ask<UserQueryResp>(IMSocket::user(), &IUser::query, request, [=](const auto& profiles) {
    if (!profiles) return reply(inWords(profiles.failure()));
    // The profile is picked by its uid and not by its position, so an answer that lacks the wanted
    // user ends in nobody().
    for (const QueryUserInfo& profile : profiles->infos)
      if (profile.uid == uid) return reply(contactOf(profile));
    reply(nobody());
  });
}

void FriendManager::addFriend(const FriendWish& wish, const Reply<Nothing>& reply) {
  const auto& [uid, note] = wish;
  FriendAddReq request;
  request.timeOut = Changes::LISTENING_MS;
  request.uid = uid;
  request.tid = UserInfoManager::FRIENDS;
  request.note = note.isNull() ? "" : note;  // a null text would not be sent
  // `uid` is a name for a part of `wish`, which may be gone when the answer arrives, so the
  // callback takes a copy of its own.
  line_.ask<FriendAddResp>(IMSocket::friends(), &IFriend::add, request, [=, this, uid = uid](const auto& added) {
    if (!added) return reply(inWords(added.failure()));
    // File the user before replying: AddFriendViewController::ended() looks up the contact as soon
    // as it hears of the success. With an addState of 1 the user joins FRIENDS at once; with
    // another value they stay in UNVERIFIED until onAnswer() moves them.
    file(uid, added->addState == ADDED_AT_ONCE ? UserInfoManager::FRIENDS : UserInfoManager::UNVERIFIED);
    reply(Nothing{});
  });
}

void FriendManager::agreeAddFriend(const QString& uid, int ackVal, const QString& reason, const Reply<Nothing>& reply) {
  FriendAddAckReq request;
  request.timeOut = Changes::LISTENING_MS;
  request.uid = uid;
  request.ackVal = ackVal;
  // The group goes along just when the merchant adds the other user in return, and the reason just
  // with a refusal.
  if (ackVal == VAL_AGREEADD) request.tid = UserInfoManager::FRIENDS;
  if (ackVal == VAL_DONTAGREE) request.rejectReason = reason.isNull() ? "" : reason;
  line_.ask<Nothing>(IMSocket::friends(), &IFriend::addAck, request, [=, this](const auto& done) {
    if (!done) return reply(inWords(done.failure()));
    // The groups change after the server has accepted the answer. VAL_AGREEADD makes the other
    // user a friend, VAL_AGREED files them under STRANGERS, and a refusal moves nobody.
    if (ackVal == VAL_AGREEADD) file(uid, UserInfoManager::FRIENDS);
    if (ackVal == VAL_AGREED) file(uid, UserInfoManager::STRANGERS);
    reply(done);
  });
}

// --- Requests and answers of other users

void FriendManager::onRequest(const SocketDataAgent& agent) {
  DLogger::log("收到加好友系统消息");
  const auto* const notify = agent.as<FriendAddNotify>();
  if (!notify) return;
  // Only a user who is a contact already is moved here. A request from someone else creates no
  // contact, it just leaves a message.
  if (notify->addState == ADDED_AT_ONCE && userInfoManager->hasFriend(notify->fromUid))
    file(notify->fromUid, UserInfoManager::FRIENDS);
  const auto message = std::make_shared<SystemMessage>();
  message->type = SystemMessageType::FRIEND_ADD;
  message->fromUid = notify->fromUid;
  message->addState = QString::number(notify->addState);
  // Shortened before store() compares it with the stored notes. With the full text, a repeated
  // request with a long note would not equal its stored, cut form and would appear twice.
  message->note = noteOf(notify->note);
  // Show the sender's own nickname, as fetchName() does, and not the name that the merchant has given them.
  if (const Contact known = userInfoManager->getFriend(notify->fromUid)) message->showname = known->nickName();
  keep(message);
}

void FriendManager::onAnswer(const SocketDataAgent& agent) {
  DLogger::log("收到好友添加ack系统消息");
  const auto* const notify = agent.as<FriendAddAckNotify>();
  if (!notify) return;
  const int value = int(notify->ackVal);
  // VAL_AGREED leads to FRIENDS here but to STRANGERS in agreeAddFriend(): here the other user has
  // accepted the merchant's request, there the merchant has accepted theirs without adding them.
  if (value == VAL_AGREED || value == VAL_AGREEADD) file(notify->uid, UserInfoManager::FRIENDS);
  if (value == VAL_DONTAGREE || value == VAL_BLACKADD) file(notify->uid, UserInfoManager::UNVERIFIED);
  const auto message = std::make_shared<SystemMessage>();
  message->type = SystemMessageType::FRIEND_ADD_ACK;
  message->fromUid = notify->uid;
  message->ackVal = value;
  message->note = noteOf(notify->rejectReason);
  message->showname = customerName(*userInfo, notify->uid);
  keep(message);
}

void FriendManager::file(const QString& uid, int group) {
  const Contact known = userInfoManager->getFriend(uid);
  const Contact contact = known ? known : userInfoManager->newcomer(uid);
  // Follows from the group alone: UNVERIFIED makes the contact invalid, and another group makes it
  // valid again. It is set before the contact is moved or announced, so that listeners find it up
  // to date.
  contact->validated =
      group == UserInfoManager::UNVERIFIED ? FriendVerificationType::INVALID : FriendVerificationType::VALIDAT;
  if (known) {
    userInfoManager->friendTeamChange(contact, group);
  } else {
    // A newcomer is in no group yet, so there is nothing to move: it gets its group first and is
    // then announced with it.
    contact->tid = group;
    broadcast(IMEvent::ADD_FRIEND, contact, true);
  }
  userEventManager->userQueryFroUid(contact);
}

// Stores the notice at once, without waiting for the sender's name: if the app ended while it waits, the notice would
// be lost, since the server does not send it again.
void FriendManager::keep(const Message& message) {
  if (message->showname.isEmpty()) message->showname = message->fromUid;
  // Set here and not in store(), so that the message keeps its time of arrival even if it is
  // stored later.
  message->recvTime = Clock::instance().now();
  // Holds what the server has sent, without the name and the time of arrival, as these may differ
  // when the same notice comes again.
  const QStringList content{QString::number(message->type), message->fromUid, message->addState,
                            QString::number(message->ackVal), message->note};
  notices_.keep(content, [this, message] { return store(message); });
}

// Stores the message. Returns false only if that has failed.
// A message from the server has no id, so one that equals an unread one is ignored as a duplicate. If too many from the
// sender are unread, a further one is ignored, too.
bool FriendManager::store(const Message& message) {
  FriendrequestProxy& stored = FriendrequestProxy::getInstance();
  if (stored.has_many_unread(message->fromUid, limits::UNREAD_REQUESTS) ||
      stored.has_unread(message->type, message->fromUid, message->note, message->addState, message->ackVal))
    return true;
  // Must come before the next two steps: fetchName() gives up on a message that is not in
  // systemMsgListData when the name arrives. If storing fails, nothing is announced.
  if (!userInfoManager->addSystemMessage(message)) return false;
  tellHub();
  if (lacksName(*message)) fetchName(message, true);
  return true;
}

void FriendManager::fetchName(const Message& message, bool isNews) {
  userEventManager->userQueryForSysmsgAndCallBack(
      message, bound([this, isNews](const Message& named) {
        // The query may bring no name. The uid then stays in its place, and the lacksName() check
        // below ends the method before anything is written.
        if (named->showname.isEmpty()) named->showname = named->fromUid;
        // The message may have left the list while the query was under way; it then gets neither a
        // notification nor an update.
        const int place = userInfo->systemMsgListData->indexOf(named.get());
        if (place < 0) return;
        // Stays silent if no system message is unread any more. This comes before the check for
        // the name, so a new message is notified even if its sender can only be shown by uid.
        if (isNews && UnReadNews::getInstance().systemNewsNum > 0)
          userInfoManager->notificationManager->showNotification(named->summary(),
                                                                 NotificationExtentionManager::SYSTEM_MESSAGE);
        if (lacksName(*named)) return;
        // The row was stored with the uid as its name, so the database needs the correction as
        // well as the object in memory.
        userInfoManager->sqlManager->friendrequest_update(named->id, "showname", named->showname);
        broadcast(FriendEvent::SENDER_NAMED, named);
        tellHub();
      }));
}

// Runs when a message is stored, and once more if its sender's name arrives later, so that the hub
// can replace the uid.
void FriendManager::tellHub() {
  broadcast(ChatListEvent::RECEIVE_NEW_MESSAGE, NewMessageNotice{RecentMessageType::RECENT_MESSAGE_SYSTEMMESSAGE, ""});
}

}  // namespace velmora
