/*
 * Carries chat messages between merchants, who write with an IM client, and customers, who are
 * reached through onCustomer and write through the public methods. A merchant's message enters
 * through send(), which checks it, records it in sent_ and passes it on. tellSender() later looks
 * up that record to report the arrival, whether the news comes from acknowledge(), the mailbox's
 * onSettled or delivered(). Customers' messages go from write() to the mailbox with ids from
 * nextId(), and get no record in sent_.
 */
#include "localserver/chat/MsgService.h"

#include "localserver/line/LoggedIn.h"

namespace localserver {

using namespace velmora::proto;
using namespace velmora::proto::msg;

namespace {

constexpr char MSG[] = "msg";
constexpr qint64 ON_ITS_WAY_MS = 50;  // how long a message takes from the phone to this server
constexpr quint32 PHONE = 8;          // the type of client that customers write with (EConstSourceTypes)
// The value {input: true} in the AMF3 format.
constexpr char INPUT_STATE[] = "\x0A\x0B\x01\x0Binput\x03\x01";

}  // namespace

MsgService::MsgService(IMServer& server, UserService& users, FriendService& friends, Mailbox& mailbox)
    : server_(server), users_(users), friends_(friends), mailbox_(mailbox) {
  onLoggedIn<CMsgPBContent, CMsgSendResp>(
      server, MSG, "send", [this](auto& session, const auto& request, auto&) { return send(session, request, false); });
  onLoggedIn<CMsgPBContent, CMsgSendTmpResp>(
      server, MSG, "send_tmp",
      [this](auto& session, const auto& request, auto&) { return send(session, request, true); });
  // Both commands can share a handler, because sent_ remembers whether the message went to a
  // stranger and tellSender() picks the notice's name from that.
  for (const char* const subCmd : {"ack", "ack_tmp"})
    onLoggedIn<CMsgAckContent, CMsgCommonResp>(server, MSG, subCmd, [this](auto& session, const auto& request, auto&) {
      return acknowledge(session, request);
    });
  onLoggedIn<CMsgCommonReq, CMsgCommonResp>(
      server, MSG, "cm", [this](auto& session, const auto& request, auto&) { return control(session, request); });
  // The mailbox names the receiver first, but tellSender() wants the sender first, so the two
  // change places here.
  mailbox.onSettled = [this](quint64 to, quint64 from, quint64 id) { tellSender(from, to, id); };
}

quint32 MsgService::send(const IMSession& session, const CMsgPBContent& request, bool toStranger) {
  const quint64 from = session.uid, to = request.to_uid(), id = request.msgid();
  if (to == 0 || id == 0) return PB_RESP_CLIENT_LACK_PARAM;
  // The request states its sender itself. Comparing that with the session keeps a user from
  // writing in another's name.
  if (request.from_uid() != from) return PB_RESP_CLIENT_OP_NOT_PERMIT;
  const Person* const receiver = users_.people.find(to);
  if (!receiver || to == from) return PB_RESP_CLIENT_ERROR;
  if (friends_.areApart(from, to)) return PB_MSG_SEND_RESP_BLOCK_UIDB;
  if (!toStranger && !friends_.areFriends(from, to)) return PB_MSG_SEND_RESP_USER_NOT_FRIEND;

  // Clients send a message again if it is not acknowledged. Do not pass it on twice, but tell the sender again that it
  // has arrived.
  const auto [sent, isNew] = sent_.try_emplace({from, to, id}, Sent{toStranger});
  // A refused message has returned before this point and left no entry, so it can be sent again
  // under the same id. For a repeat, try_emplace keeps the first entry with its toStranger flag,
  // even if the other command is used now.
  if (!isNew) {
    if (sent->second.delivered) tellSender(from, to, id);
    return PB_RESP_SUCCESS;
  }
  CMsgPBContent message = request;
  // What the client put into these three fields does not reach the receiver, and the time and
  // source type are overwritten with the server's own values.
  message.clear_vcode_session();
  message.clear_vcode_ustring();
  message.clear_notice_msg();
  message.set_time32(quint32(World::clock() / 1000));
  message.set_from_source_type(session.sourceType);
  if (receiver->isMerchant())
    mailbox_.post(to, toStranger ? "tmp_notify" : "notify", message, from, id);
  else if (onCustomer)
    onCustomer(message);
  // Success means that the message was accepted, not that it has arrived. The sender learns of the
  // arrival from tellSender().
  return PB_RESP_SUCCESS;
}

quint32 MsgService::acknowledge(const IMSession& session, const CMsgAckContent& request) {
  if (request.from_uid() != session.uid) return PB_RESP_CLIENT_OP_NOT_PERMIT;
  mailbox_.settle(session.uid, request.to_uid(), request.ack_msgid());
  // If the message came from write(), it has no entry in sent_, and no notice goes out.
  tellSender(request.to_uid(), session.uid, request.ack_msgid());
  return PB_RESP_SUCCESS;
}

void MsgService::tellSender(quint64 from, quint64 to, quint64 id) {
  const auto found = sent_.find({from, to, id});
  if (found == sent_.end()) return;
  // send() reads this flag when the same message comes again, and then repeats the notice.
  found->second.delivered = true;
  CMsgAckContent message;
  // The notice travels against the message, so the message's receiver is its from_uid.
  message.set_from_uid(to);
  message.set_to_uid(from);
  message.set_ack_msgid(id);
  server_.notify(from, MSG, found->second.toStranger ? "ack_tmp_notify" : "ack_notify", message);
}

quint32 MsgService::control(const IMSession& session, const CMsgCommonReq& request) {
  const quint64 to = request.to_uid();
  if (request.from_uid() != session.uid) return PB_RESP_CLIENT_OP_NOT_PERMIT;
  if (to == 0 || !users_.people.find(to)) return PB_RESP_CLIENT_ERROR;
  if (friends_.areApart(session.uid, to)) return PB_MSG_SEND_RESP_BLOCK_UIDB;
  // If users address their own uid, the session that sent the request is left out, and just their
  // other sessions are told.
  for (const auto& other : server_.sessions(to))
    if (other.get() != &session) other->notify(MSG, "cm_notify", request);
  return PB_RESP_SUCCESS;
}

quint64 MsgService::write(quint64 from, quint64 to, const QString& body, qint64 time) {
  if (friends_.areApart(from, to)) return 0;
  CMsgPBContent message;
  message.set_from_uid(from);
  message.set_to_uid(to);
  // The time in seconds as the phone shows it. With the server's clock at 1,700,000,000,000 ms, no
  // `time` given and a phone that is 60 seconds slow, it is 1,699,999,940.
  message.set_time(quint64((time ? time : World::clock() / 1000) + phones_[from].fastBy));
  message.set_msgid(nextId(from));
  message.set_msg_data(body.toStdString());
  message.set_msg_type(MSG_TYPE_NORMAL);
  message.set_time32(quint32(message.time()));
  message.set_from_source_type(PHONE);
  mailbox_.post(to, friends_.isFriend(to, from) ? "notify" : "tmp_notify", message, from, message.msgid(), time != 0);
  return message.msgid();
}

quint64 MsgService::nextId(quint64 sender) {
  Phone& phone = phones_[sender];
  // Ids follow the phone's clock in milliseconds but must keep growing for each sender. At
  // 1,000,000 ms with fastBy 5 the id is 1,004,950; a second one in the same millisecond is
  // 1,004,951. If the clock is set back, ids go on in steps of one until it catches up.
  return phone.lastId = std::max(phone.lastId + 1, quint64(World::clock() - ON_ITS_WAY_MS + 1000 * phone.fastBy));
}

void MsgService::typing(quint64 from, quint64 to) {
  CMsgCommonReq message;
  message.set_from_uid(from);
  message.set_to_uid(to);
  message.set_time(quint64(World::clock() / 1000));
  message.set_type(MSG_CM_TYPE_INPUT_STATE);
  // sizeof also counts the zero byte that ends the string literal, which is not part of the 11
  // bytes of the AMF3 value.
  message.set_data(INPUT_STATE, sizeof INPUT_STATE - 1);
  if (!friends_.areApart(from, to)) server_.notify(to, MSG, "cm_notify", message);
}

void MsgService::delivered(const CMsgPBContent& message) {
  tellSender(message.from_uid(), message.to_uid(), message.msgid());
}

void MsgService::read(const CMsgPBContent& read) {
  CMsgCommonReq message;
  message.set_from_uid(read.to_uid());
  message.set_to_uid(read.from_uid());
  message.set_time(quint64(World::clock() / 1000));
  message.set_type(MSG_CM_TYPE_READ);
  message.set_data(std::to_string(read.msgid()));
  server_.notify(read.from_uid(), MSG, "cm_notify", message);
}

void MsgService::push(quint64 to, quint32 type, const QString& body, quint32 ttl) {
  CPushMsgPBContent message;
  message.set_time(quint32(World::clock() / 1000));
  message.set_msg_ttl(ttl);
  message.set_msg_type(type);
  // Pushes take their ids from the entry of sender 0, so they do not use up ids of any customer.
  message.set_msgid(nextId(0));
  message.set_msg_data(body.toStdString());
  mailbox_.tell(to, MSG, "push_notify", message);
}

}  // namespace localserver
