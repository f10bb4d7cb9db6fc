#pragma once

#include "driver/Story.h"
#include "localserver/web/WebServices.h"
#include "mvc/Configuration.h"
#include "utils/ReportLog.h"

namespace velmora {

// A story that begins on the settings tab.
class SettingsStory : public Story {
 protected:
  void openSettings(const Merchant& merchant) {
    logIn(merchant);
    tap("设置");
  }
  // The usage reports with that key.
  QStringList reported(const QString& key) {
    // Each new report takes the oldest one that waits along.
    const QStringList& arrived = server.get<localserver::WebServices>().reports;
    const QString last = "last" + QString::number(arrived.size());
    waitUntil([&] {
      settle();
      ReportLog::startReport({}, last);
      return !arrived.filter(last).isEmpty();
    });
    return arrived.filter("&k=" + key + "&");
  }
  // Counts the broadcasts of an event from now on.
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
