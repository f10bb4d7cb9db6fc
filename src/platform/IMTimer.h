#pragma once

#include "platform/IIMTimer.h"

namespace velmora {

// The one-second scheduler. A callback is a method of an object; it is called every that many seconds until it is
// removed or its object is gone.
//
//   timer->add(30, {this, &KeepLive::send});
//
// Adding it again starts its period afresh. It counts ticks, not time: while the device sleeps, periods stretch.
class IMTimer : public CallbackOwner {
 public:
  static constexpr quint32 TIMER_GAP = 1000;  // ms between two ticks
  static constexpr int WATCHDOG_GAP = 3000;   // ms that the first tick may take

  explicit IMTimer(std::unique_ptr<IIMTimer> source);

  // What ticks on this kind of device.
  static std::unique_ptr<IIMTimer> sourceFor(const QString& platformType);

  // A delay of 0 never calls, yet keeps the source running.
  void add(quint32 delay, const RemovableCallback<>& callback);
  void remove(quint32 delay, const RemovableCallback<>& callback);

 private:
  struct Entry {
    quint32 delay;
    RemovableCallback<> callback;
    quint32 count;  // the ticks when it was added
    bool removed = false;
  };

  void stopIfIdle();
  void tick(EventObject& event);
  void pass();
  void watchdog();

  std::unique_ptr<IIMTimer> timer;
  std::vector<std::shared_ptr<Entry>> timerData;
  quint32 count = 0;
  bool running = false;
  bool isNeedSimplerTimer = true;  // no tick since the last start
  Timer timerIndex;                // the watchdog
  qint64 lastTime = 0;
};

}  // namespace velmora
