#include "utils/LoadURL.h"

namespace velmora {

void LoadURL::answered(const HttpReply& reply) {
  text_ = QString::fromUtf8(reply.body);
  dispatchEvent(EventObject(reply.ok() ? COMPLETE : ERROR));
}

void LoadURL::progressed(qint64 done, qint64 total) {
  progress_ = {done, total};
  dispatchEvent(EventObject(PROGRESS));
}

}  // namespace velmora
