#pragma once

#include "platform/IIMTimer.h"
#include "platform/android/Extensions.h"

namespace velmora {

// Gets its ticks from the phone's alarm, which also runs in the phone's doze mode.
class AndroidTimer : public IIMTimer {
 public:
  explicit AndroidTimer(int periodMs) : periodMs_(periodMs) {}

  bool isSupported() const { return alarm_.isSupported(); }
  void start() override { alarm_.start(periodMs_); }
  void stop() override { alarm_.stop(); }
  void addListener(const Listener& listener, bool useCapture, int priority) override {
    alarm_.addEventListener(PlatformConstant::ALARM_ONTIME, listener, useCapture, priority);
  }
  void removeListener(const Listener& listener, bool useCapture) override {
    alarm_.removeEventListener(PlatformConstant::ALARM_ONTIME, listener, useCapture);
  }
  bool hasEventListener(const QString& type) const override { return alarm_.hasEventListener(type); }

 private:
  int periodMs_;
  AlarmManager alarm_;
};

}  // namespace velmora
