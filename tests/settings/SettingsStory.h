#pragma once

#include "driver/Story.h"
#include "mvc/Configuration.h"

namespace velmora {

// Base of the tests that begin on the settings tab.
class SettingsStory : public Story {
 protected:
  void openSettings(const Merchant& merchant) {
    logIn(merchant);
    tap("设置");
  }
  // Returns a counter of this event's broadcasts from now on.
  const int& countOf(const EventName& event) {
    struct Counter : BroadcastBean {
      void broadcastHandle(const QString&, const Args&) override { ++count; }
      int count = 0;
    };
    const QString id = "counter of " + event.string();
    Configuration document;
    document.bean<Counter>(id).on(event);
    document.init();
    return Framework::getInstance().bean<Counter>(id)->count;
  }
};

}  // namespace velmora
