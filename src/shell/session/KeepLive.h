#pragma once

#include "imsocket/IMSocket.h"
#include "model/Config.h"
#include "mvc/BeanBase.h"
#include "platform/PlatformManager.h"

namespace velmora {

// Tells the IM server every half minute that we are still there, and sees whether it is.
class KeepLive : public AbstractLogicModel {
 public:
  void startKeepLive() {
    PlatformManager::instance().timer()->add(Config::KEEP_LIVE_GAP, {this, &KeepLive::send});
    IMSocket::echo();
  }
  void stopKeepLive() { PlatformManager::instance().timer()->remove(Config::KEEP_LIVE_GAP, {this, &KeepLive::send}); }

 private:
  void send() {
    IMSocket::keepLive();
    IMSocket::echo();
  }
};

// Has the IM client settle the requests that nobody answered. Once started it goes on for the life of the process.
class KeepPollingTime : public AbstractLogicModel {
 public:
  void start() { PlatformManager::instance().timer()->add(Config::KEEP_POOLLING_GAP, {this, &KeepPollingTime::poll}); }

 private:
  void poll() { IMSocket::pollingTimeOut(); }
};

}  // namespace velmora
