#include "utils/LoadURL.h"

namespace velmora {

void LoadURL::startLoadEx(const QString& url, const QString& format) {
  isBinary_ = format == BINARY;
  send({.url = QUrl(url), .onlyReads = true});
}

void LoadURL::answered(const HttpReply& reply) {
  text_ = isBinary_ ? QString() : QString::fromUtf8(reply.body);
  bytes_ = isBinary_ ? reply.body : QByteArray();
  dispatchEvent(EventObject(reply.ok() ? COMPLETE : ERROR));
}

void LoadURL::progressed(qint64 done, qint64 total) {
  progress_ = {done, total};
  dispatchEvent(EventObject(PROGRESS));
}

}  // namespace velmora
