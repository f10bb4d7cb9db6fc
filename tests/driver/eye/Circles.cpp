/*
 * Counts identical requests within windows of about five seconds and complains when one of them
 * reaches thirty.
 */
#include "driver/eye/Circles.h"

#include "runtime/Clock.h"

namespace velmora {
namespace {

constexpr qint64 A_WHILE_MS = 5'000;
constexpr int TOO_OFTEN = 30;

}  // namespace

void Circles::hear(const localserver::Call& call) {
  const qint64 now = Clock::instance().ticks();
  if (now - since_ > A_WHILE_MS) {
    asked_.clear();
    since_ = now;
  }
  QString request = call.name + ' ' + QString::fromUtf8(call.body.toHex());
  for (auto value = call.values.begin(); value != call.values.end(); ++value)
    request += ' ' + value.key() + '=' + *value;
  // Equality reports the 30th sending but not the 31st, so a loop causes one complaint per window.
  if (++asked_[request] == TOO_OFTEN)
    complain_(QString("the same request goes out again and again: %1").arg(call.name));
}

}  // namespace velmora
