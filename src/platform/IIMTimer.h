#pragma once

#include "runtime/Clock.h"
#include "runtime/EventDispatcher.h"

namespace velmora {

// The source of ticks for the scheduler, IMTimer.
class IIMTimer {
 public:
  virtual ~IIMTimer() = default;
  virtual void start() = 0;
  virtual void stop() = 0;
  virtual void addListener(const Listener& listener, bool useCapture = false, int priority = 0) = 0;
  virtual void removeListener(const Listener& listener, bool useCapture = false) = 0;
  virtual bool hasEventListener(const QString& type) const = 0;
};

// A timer for iOS and the desktop, which uses the app's own Timer. On Android, it only replaces an AndroidTimer that
// sends no ticks.
class IosTimer : public IIMTimer {
 public:
  static constexpr char TIMER[] = "timer";

  // Stops after repeatCount ticks; never if that is 0.
  explicit IosTimer(int periodMs, int repeatCount = 0) : periodMs_(periodMs), repeatCount_(repeatCount) {}

  void start() override {
    timer_.repeat(periodMs_, [this] {
      if (++count_ == repeatCount_) timer_.stop();
      ticks_.dispatchEvent(EventObject(TIMER));
    });
  }
  void stop() override { timer_.stop(); }
  void addListener(const Listener& listener, bool useCapture, int priority) override {
    ticks_.addEventListener(TIMER, listener, useCapture, priority);
  }
  void removeListener(const Listener& listener, bool useCapture) override {
    ticks_.removeEventListener(TIMER, listener, useCapture);
  }
  bool hasEventListener(const QString& type) const override { return ticks_.hasEventListener(type); }

 private:
  int periodMs_, repeatCount_, count_ = 0;
  EventDispatcher ticks_;
  Timer timer_;
};

}  // namespace velmora
