/*
 * Relays what users send each other outside the chat, in three groups of handlers that the
 * constructor registers. Most handlers first pass the two users to check(). Web reminders,
 * recommendations to merchants and files then go through the mailbox, while call signals go
 * directly to the other user's sessions with server_.notify(). Calls have a state of their own:
 * "start" enters the pair of users in calls_, and "ack" needs that entry and removes it.
 */
#include "localserver/chat/PeerServices.h"

#include <QtCore/QUuid>

#include "file/File.pb.h"
#include "localserver/line/LoggedIn.h"
#include "media/Media.pb.h"
#include "web/Web.pb.h"

namespace localserver {

using namespace velmora::proto;
using namespace velmora::proto::web;
using namespace velmora::proto::media;
using namespace velmora::proto::file;

namespace {

// Returns where a stream would be, if there were a media server.
CMediaInfoData stream(quint64 uid, const std::string& call) {
  CMediaInfoData info;
  info.set_ip("127.0.0.1");
  info.set_port("1935");
  info.set_app_name("call");
  // The call id consists of raw bytes, so it is written as hex digits. The uid after it gives the
  // two sides of a call different streams: 32 digits and "-5" for user 5, the same digits and "-9"
  // for user 9.
  info.set_stream_id(QByteArray::fromStdString(call).toHex().toStdString() + '-' + std::to_string(uid));
  return info;
}

}  // namespace

PeerServices::PeerServices(IMServer& server, UserService& users, Mailbox& mailbox)
    : server_(server), users_(users), mailbox_(mailbox) {
  serveWeb();
  serveMedia();
  serveFiles();
}

// Handlers whose request does not name its sender pass session.uid as `from`, which makes the
// first test pass. After a success, people.find(to) is known to return a person.
quint32 PeerServices::check(const IMSession& session, quint64 from, quint64 to) {
  if (from != session.uid) return PB_RESP_CLIENT_OP_NOT_PERMIT;
  return users_.people.find(to) && to != from ? PB_RESP_SUCCESS : PB_RESP_CLIENT_ERROR;
}

void PeerServices::visit(quint64 visitor, quint64 merchant, const Post& post, const QString& url, qint64 secondsAgo) {
  // Despite its name, this is the moment of the visit, in milliseconds.
  const qint64 now = World::clock() - secondsAgo * 1000;
  // The merchant must be known to the server, since the result of find() is used without a test.
  auto& counts = users_.people.find(merchant)->counts;
  // Compares calendar days, not hours. At 00:30, a visit from 3600 seconds ago happened at 23:30
  // the day before: the merchant is still told of it, but the count stays the same.
  if (QDateTime::fromMSecsSinceEpoch(now).date() == World::now().date())
    counts.set_remind_count(counts.remind_count() + 1);
  CWebRemindContent message;
  message.set_from_uid(visitor);
  message.set_to_uid(merchant);
  message.set_time(quint64(now));
  message.set_remind_type(WEB_REMIND_ACCESS);
  // The title and url are escaped because the data is XML. Passing all values to one arg() call
  // matters too: a "%2" in a post's text is then left alone, whereas chained calls would replace
  // it.
  message.set_remind_data(
      QString("<remind><title>%1</title><postTime>%2</postTime><url>%3</url><postID>%4</postID></remind>")
          .arg(post.text.toHtmlEscaped(), QString::number(now), url.toHtmlEscaped(), QString::number(post.id))
          .toStdString());
  mailbox_.tell(merchant, "web", "remind_notify", message);
}

void PeerServices::serveWeb() {
  onLoggedIn<CWebRemindContent, CWebRemindResp>(
      server_, "web", "remind", [this](auto& session, const auto& request, auto&) {
        const quint32 code = check(session, request.from_uid(), request.to_uid());
        if (code == PB_RESP_SUCCESS) mailbox_.tell(request.to_uid(), "web", "remind_notify", request);
        return code;
      });
  onLoggedIn<CWebRecommendPostContent, CWebRecommendPostResp>(
      server_, "web", "recommend_post", [this](auto& session, const auto& request, auto&) {
        const quint32 code = check(session, request.from_uid(), request.to_uid());
        if (code != PB_RESP_SUCCESS) return code;
        // A customer has no client that could get the notice, so the recommendation goes to
        // onRecommended, with the customer first and the merchant second.
        if (users_.people.find(request.to_uid())->isMerchant())
          mailbox_.tell(request.to_uid(), "web", "recommend_post_notify", request);
        else if (onRecommended)
          onRecommended(request.to_uid(), session.uid, QString::fromStdString(request.recommend_data()));
        return code;
      });
}

void PeerServices::serveMedia() {
  onLoggedIn<CMediaStartReq, Nothing>(server_, "media", "start", [this](auto& session, const auto& request, auto&) {
    const quint32 code = check(session, session.uid, request.to_uid());
    if (code != PB_RESP_SUCCESS) return code;
    // 16 random bytes, which may include zero bytes. The string must be handled with its length,
    // not as a C string.
    const std::string call = QUuid::createUuid().toRfc4122().toStdString();
    // The caller comes first. "ack" relies on this order to tell the two sides apart.
    calls_[call] = {session.uid, request.to_uid()};
    CMediaStartNotify message;
    message.set_from_uid(session.uid);
    message.set_media_type(request.media_type());
    message.set_session(call);
    server_.notify(request.to_uid(), "media", "start_notify", message);
    return code;
  });
  onLoggedIn<CMediaAckReq, CMediaAckResp>(
      server_, "media", "ack", [this](auto& session, const auto& request, auto& reply) {
        const auto call = calls_.find(request.session());
        // Only the person called can answer, and must name the right caller. If user 5 calls user
        // 9, the entry is {5, 9}, which fits a request from session 9 with to_uid 5 and no other.
        if (call == calls_.end() || call->second != std::pair<quint64, quint64>(request.to_uid(), session.uid))
          return PB_RESP_CLIENT_OP_NOT_PERMIT;
        *reply.mutable_peer_info() = stream(request.to_uid(), call->first);
        *reply.mutable_self_info() = stream(session.uid, call->first);
        // The caller sees the call from the other end, so the caller's peer is what the reply
        // calls self, and the other way round.
        CMediaAckNotify message;
        message.set_from_uid(session.uid);
        message.set_ack_code(request.ack_code());
        *message.mutable_peer_info() = reply.self_info();
        *message.mutable_self_info() = reply.peer_info();
        server_.notify(request.to_uid(), "media", "ack_notify", message);
        // Each call can be acknowledged once, whatever the ack_code; a second "ack" for it is
        // refused. The erase must come after the last use of call->first.
        calls_.erase(call);
        return PB_RESP_SUCCESS;
      });
  onLoggedIn<CMediaTerminateReq, Nothing>(server_, "media", "terminate",
                                          [this](auto& session, const auto& request, auto&) {
                                            const quint32 code = check(session, session.uid, request.to_uid());
                                            if (code != PB_RESP_SUCCESS) return code;
                                            CMediaTerminateNotify message;
                                            message.set_from_uid(session.uid);
                                            message.set_media_type(request.media_type());
                                            // The notice carries no session id, so the other
                                            // client can go only by the user and the media type.
                                            server_.notify(request.to_uid(), "media", "terminate_notify", message);
                                            return code;
                                          });
}

void PeerServices::serveFiles() {
  onLoggedIn<CFileSendContent, CFileSendResp>(
      server_, "file", "send", [this](auto& session, const auto& request, auto&) {
        const quint32 code = check(session, request.from_uid(), request.to_uid());
        // The request is passed on unchanged, as its from_uid has just been checked against the
        // session.
        if (code == PB_RESP_SUCCESS) mailbox_.tell(request.to_uid(), "file", "notify", request);
        return code;
      });
}

}  // namespace localserver
