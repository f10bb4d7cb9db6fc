#include "chat/leads/recommended/ZNTJListData.h"

#include "model/Config.h"
#include "runtime/Clock.h"

namespace velmora {
namespace {

qint64 millisecondsLeft(const ZNTJListData& customer) {
  // Never more than the full time, even if the device's clock was set back.
  return Config::RECOMMEND_TIME_LIMIT - std::max<qint64>(0, Clock::instance().now() - customer.time);
}

}  // namespace

ZNTJListData::State ZNTJListData::state() const {
  if (isPush) return RECOMMENDED;
  return millisecondsLeft(*this) > 0 ? OPEN : EXPIRED;
}

QString ZNTJListData::timeLeft() const {
  const qint64 seconds = std::max<qint64>(0, millisecondsLeft(*this)) / 1000, minutes = (seconds + 30) / 60;
  return minutes > 0 ? QString("%1分钟").arg(minutes) : QString("%1秒").arg(seconds);
}

}  // namespace velmora
