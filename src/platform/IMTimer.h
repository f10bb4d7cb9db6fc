#pragma once

#include "platform/IIMTimer.h"

namespace velmora {

// Calls a method of an object at regular intervals, until the callback is removed or the object is destroyed:
//
//   timer->add(30, {this, &KeepLive::send});  // every 30 seconds
//
// Adding a callback again with the same delay restarts its interval. An interval gets longer if the device sleeps
// meanwhile.
class IMTimer : public CallbackOwner {
 public:
  static constexpr quint32 TIMER_GAP = 1000;  // ms between two ticks
  static constexpr int WATCHDOG_GAP = 3000;   // if no tick has come after these ms, a plain timer takes over

  explicit IMTimer(std::unique_ptr<IIMTimer> source);

  // Returns the source of ticks for this kind of device: the phone's alarm on Android, else a plain timer.
  static std::unique_ptr<IIMTimer> sourceFor(const QString& platformType);

  // Calls the callback every `delay` seconds. Do not pass 0: the callback would never be called, but the scheduler
  // would run.
  void add(quint32 delay, const RemovableCallback<>& callback);
  void remove(quint32 delay, const RemovableCallback<>& callback);

 private:
  struct Entry {
    quint32 delay;
    RemovableCallback<> callback;
    quint32 count;  // the scheduler's count of ticks when the callback was added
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
  bool isNeedSimplerTimer = true;  // whether no tick has come since the last start
  Timer timerIndex;                // replaces `timer` by a plain one if no tick comes in time
  qint64 lastTime = 0;
};

}  // namespace velmora
