#pragma once

#include "events/NewDay.h"
#include "imsocket/IMSocket.h"
#include "imsocket/SocketErrorCode.h"
#include "model/Config.h"
#include "model/UserSession.h"
#include "mvc/BeanBase.h"
#include "platform/PlatformManager.h"
#include "ui/component/ViewNavigator.h"
#include "ui/core/ApplicationInfo.h"
#include "utils/TimeShift.h"

namespace velmora {

// Tells the IM server every half minute that we are still there, and sees whether it is. When he comes back to the app,
// the line may have gone in his pocket without a word: that is seen at once. A new day is told once the line has
// answered, or all that is read anew would go with it.
class KeepLive : public AbstractLogicModel {
 public:
  static constexpr qint64 ANSWER_MS = 5000;

  void startKeepLive() {
    PlatformManager::instance().timer()->add(Config::KEEP_LIVE_GAP, {this, &KeepLive::send});
    ApplicationInfo::stage()->addEventListener(Stage::ACTIVATE, listener(this, &KeepLive::onBack));
    IMSocket::socket().addListener(SocketManage::SOCKET_ERROR, {this, &KeepLive::onNotice});
    IMSocket::echo();
  }
  void stopKeepLive() {
    PlatformManager::instance().timer()->remove(Config::KEEP_LIVE_GAP, {this, &KeepLive::send});
    ApplicationInfo::stage()->removeEventListener(Stage::ACTIVATE, listener(this, &KeepLive::onBack));
    IMSocket::socket().removeListener(SocketManage::SOCKET_ERROR, {this, &KeepLive::onNotice});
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
  void onNotice(const SocketDataAgent& agent) {
    const bool isAnswer = agent.code == SocketErrorCode::SOCKET_ECHO_TEST && !UserSession::instance().hasLostLine();
    if (!isAnswer || !ViewNavigator::instance().appIsActivate) return;
    if (const QDate former = std::exchange(day_, TimeShift::today()); former != day_) broadcast(NEW_DAY);
  }

  QDate day_ = TimeShift::today();  // on which he last looked
  Timer missed_;
  const Subscription lineChanged_ = UserSession::instance().onLine([](bool isUp) {
    if (isUp) IMSocket::echo();
  });
};

// Has the IM client settle the requests that nobody answered. Once started it goes on for the life of the process.
class KeepPollingTime : public AbstractLogicModel {
 public:
  void start() { PlatformManager::instance().timer()->add(Config::KEEP_POOLLING_GAP, {this, &KeepPollingTime::poll}); }

 private:
  void poll() { IMSocket::pollingTimeOut(); }
};

}  // namespace velmora
