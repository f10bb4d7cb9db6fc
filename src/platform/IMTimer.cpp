#include "platform/IMTimer.h"

#include "platform/NativeBridge.h"
#include "platform/android/AndroidTimer.h"
#include "runtime/DLogger.h"
#include "runtime/Guard.h"

namespace velmora {

IMTimer::IMTimer(std::unique_ptr<IIMTimer> source) : timer(std::move(source)) {
  timer->addListener(listener(this, &IMTimer::tick));
}

std::unique_ptr<IIMTimer> IMTimer::sourceFor(const QString& platformType) {
  if (platformType != PlatformConstant::TYPE_IOS && NativeBridge::installed())
    return std::make_unique<AndroidTimer>(TIMER_GAP);
  return std::make_unique<IosTimer>(TIMER_GAP);
}

void IMTimer::add(quint32 delay, const RemovableCallback<>& callback) {
  remove(delay, callback);
  timerData.push_back(std::make_shared<Entry>(Entry{delay, callback, count}));
  if (running) return;
  DLogger::log("开始计时", DLogger::DEBUG);
  lastTime = Clock::instance().ticks();
  isNeedSimplerTimer = running = true;
  timerIndex.start(WATCHDOG_GAP, [this] { watchdog(); });
  timer->start();
}

void IMTimer::remove(quint32 delay, const RemovableCallback<>& callback) {
  std::erase_if(timerData, [&](const auto& entry) {
    return entry->removed = entry->delay == delay && entry->callback == callback;
  });
  stopIfIdle();
}

void IMTimer::stopIfIdle() {
  if (!running || !timerData.empty()) return;
  DLogger::log("停止计时", DLogger::DEBUG);
  timer->stop();
  timerIndex.stop();
  running = false;
}

void IMTimer::tick(EventObject&) {
  const qint64 now = Clock::instance().ticks();
  const bool counts = now - lastTime >= TIMER_GAP / 2;
  isNeedSimplerTimer = false;
  timerIndex.stop();
  if (!counts) return;
  lastTime = now;
  ++count;
  pass();
}

void IMTimer::pass() {
  const auto present = timerData;
  for (const auto& entry : present)
    if (!entry->removed && entry->delay && (count - entry->count) % entry->delay == 0)
      guarded("scheduler", entry->callback);
  std::erase_if(timerData, [](const auto& entry) { return entry->callback.expired(); });
  stopIfIdle();
}

void IMTimer::watchdog() {
  DLogger::log(QString("检测计时器到时，是否需要启动普通时钟：%1").arg(isNeedSimplerTimer ? "true" : "false"),
               DLogger::DEBUG);
  if (!isNeedSimplerTimer) return;
  timer->removeListener(listener(this, &IMTimer::tick));
  timer->stop();
  DLogger::log("启动普通时钟", DLogger::DEBUG);
  timer = std::make_unique<IosTimer>(TIMER_GAP);
  timer->addListener(listener(this, &IMTimer::tick));
  lastTime = Clock::instance().ticks();
  timer->start();
}

}  // namespace velmora
