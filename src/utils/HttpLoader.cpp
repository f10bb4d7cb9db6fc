/*
 * Sends one request per object and hands its progress and outcome to the listeners, which are
 * dropped once the answer comes.
 */
#include "utils/HttpLoader.h"

#include "runtime/Guard.h"

namespace velmora {

void HttpLoader::removeListener() {
  complete_ = nullptr;
  progress_ = nullptr;
  error_ = nullptr;
}

void HttpLoader::load(const QString& url) {
  if (used_) throw Error("HttpLoader 不能重复发送请求");
  if (url.isEmpty()) throw Error("HttpLoader 请求的地址不能为空");
  used_ = true;
  send({.url = QUrl(url)});
}

void HttpLoader::answered(const HttpReply& reply) {
  // The copies outlast removeListener(), which runs first so that a listener added during the call
  // is kept.
  const auto complete = complete_;
  const auto error = error_;
  removeListener();
  if (reply.ok() && complete) complete(QString::fromUtf8(reply.body));
  if (!reply.ok() && error) error();
}

void HttpLoader::progressed(qint64 done, qint64 total) {
  if (const auto progress = progress_) progress(total, done);
}

}  // namespace velmora
