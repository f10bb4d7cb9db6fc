#include "pictures/ImgUpload.h"

#include "model/Config.h"
#include "pictures/ChatPictureUrl.h"
#include "pictures/NetSessionDispose.h"
#include "runtime/DLogger.h"

namespace velmora {

void ImgUpload::startImageUpload(const ImageUploadData& item, Callback callback) {
  if (item.data.isNull()) return;
  queue_.push_back({.item = item, .callback = std::move(callback)});
  if (queue_.size() == 1) enter();
}

void ImgUpload::enter() {
  if (session_.isEmpty() || sessionUid_ != queue_.front().item.selfUid)
    askTicket();
  else
    showTicket();
}

void ImgUpload::askTicket() {
  session_.clear();
  // If the merchant who sent the picture has logged out, request no ticket: it would belong to the next merchant.
  if (queue_.front().session.expired()) return finish(REFUSED);
  // The request for a ticket is not answered if the merchant logs out meanwhile. The timer notices that.
  timer_.repeat(TICKET_TIMEOUT, [this] {
    if (queue_.front().session.expired()) finish(REFUSED);
  });
  NetSessionDispose::check(line_, [this](const Outcome<UserGetSessionResp>& ticket) {
    const int code = ticket ? int(ResultCode::SUCCESS) : ticket.failure().code;
    // Wait before the next try: the IM connection may be back by then.
    if (code == ResultCode::FAIL_OFFLINE)
      return timer_.start(TICKET_TIMEOUT, [this] { tryAgain(&ImgUpload::refuseOne); });
    timer_.stop();
    if (code == ResultCode::TIMEOUT) return refuseOne();  // do not try again: LineCalls itself repeats the request
    if (ticket) session_ = ticket->session;
    if (session_.isEmpty()) return tryAgain(&ImgUpload::refuseOne);
    sessionUid_ = queue_.front().item.selfUid;
    showTicket();
  });
}

void ImgUpload::showTicket() {
  HttpRequest request{
      .url = QUrl(Config::IMAGE_UPLOAD_URL() + "/auth?uid=" + sessionUid_), .method = "POST", .followRedirects = false};
  request.body = session_;
  request.timeoutMs = ENTRY_TIMEOUT;
  call_ = sendHttp(request, [this](const HttpReply& reply) {
    if (reply.ok()) return upload();
    session_.clear();
    tryAgain(&ImgUpload::refuseAll);
  });
}

void ImgUpload::upload() {
  const ImageUploadData& item = queue_.front().item;
  HttpRequest request{.method = "POST", .headers = {{"Content-Type", "application/octet-stream"}}, .body = item.data};
  request.url = chatPictureUrl(item.selfUid, item.toUid, Clock::instance().now(), item.md5, item.data.size());
  call_ = sendHttp(request, [this](const HttpReply& reply) { finish(reply.ok() ? SENT : REFUSED); });
}

void ImgUpload::tryAgain(void (ImgUpload::*refuse)()) {
  if (++tries_ >= MAX_TRIES) return (this->*refuse)();
  timer_.start(FIRST_PAUSE << (tries_ - 1), [this] { enter(); });
}

void ImgUpload::refuseAll() {
  tries_ = 0;
  for (const Waiting& one : std::exchange(queue_, {})) {
    DLogger::log(QString("chat picture %1: not sent").arg(one.item.md5));
    if (one.callback) one.callback(REFUSED, one.item);
  }
}

void ImgUpload::finish(int code) {
  const Waiting done = std::move(queue_.front());
  queue_.pop_front();
  timer_.stop();
  tries_ = 0;
  DLogger::log(QString("chat picture %1: %2").arg(done.item.md5, code == SENT ? "sent" : "not sent"));
  if (!queue_.empty()) enter();
  if (done.callback) done.callback(code, done.item);
}

}  // namespace velmora
