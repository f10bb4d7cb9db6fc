#pragma once

#include "events/NewDay.h"
#include "imsocket/IMSocket.h"
#include "model/Config.h"
#include "mvc/BeanBase.h"
#include "platform/PlatformManager.h"
#include "ui/component/ViewNavigator.h"
#include "ui/core/ApplicationInfo.h"
#include "utils/TimeShift.h"

namespace velmora {

// Tells the IM server every half minute that we are still there, and sees whether it is. When he comes back to the app,
// the line may have gone in his pocket without a word: that is seen at once. So is that another day has begun.
class KeepLive : public AbstractLogicModel {
 public:
  static constexpr qint64 ANSWER_MS = 5000;

  void startKeepLive() {
    PlatformManager::instance().timer()->add(Config::KEEP_LIVE_GAP, {this, &KeepLive::send});
    ApplicationInfo::stage()->addEventListener(Stage::ACTIVATE, listener(this, &KeepLive::onBack));
    IMSocket::echo();
  }
  void stopKeepLive() {
    PlatformManager::instance().timer()->remove(Config::KEEP_LIVE_GAP, {this, &KeepLive::send});
    ApplicationInfo::stage()->removeEventListener(Stage::ACTIVATE, listener(this, &KeepLive::onBack));
    missed_.stop();
  }

 private:
  void send() {
    IMSocket::keepLive();
    IMSocket::echo();
    if (ViewNavigator::instance().appIsActivate) seeDay();
  }
  void onBack(EventObject&) {
    IMSocket::echo();
    missed_.start(ANSWER_MS, [] { IMSocket::echo(); });
    seeDay();
  }
  void seeDay() {
    if (const QDate former = std::exchange(day_, TimeShift::today()); former != day_) broadcast(NEW_DAY);
  }

  QDate day_ = TimeShift::today();  // on which he last looked
  Timer missed_;
};

// Has the IM client settle the requests that nobody answered. Once started it goes on for the life of the process.
class KeepPollingTime : public AbstractLogicModel {
 public:
  void start() { PlatformManager::instance().timer()->add(Config::KEEP_POOLLING_GAP, {this, &KeepPollingTime::poll}); }

 private:
  void poll() { IMSocket::pollingTimeOut(); }
};

}  // namespace velmora
