#pragma once

#include "imsocket/IMSocket.h"
#include "model/Config.h"
#include "mvc/BeanBase.h"
#include "platform/PlatformManager.h"
#include "ui/core/ApplicationInfo.h"

namespace velmora {

// Tells the IM server every half minute that we are still there, and sees whether it is. When he comes back to the app,
// the line may have gone in his pocket without a word: that is seen at once.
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
  }
  void onBack(EventObject&) {
    IMSocket::echo();
    missed_.start(ANSWER_MS, [] { IMSocket::echo(); });
  }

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
