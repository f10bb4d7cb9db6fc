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

// Keeps the connection to the IM server alive. Checks it every half minute, and at once when the user returns to the
// app. Also broadcasts NEW_DAY when the date has changed, but only while the app is active, and after an answer of the
// server: over a lost connection, the screens could not load the new day's data.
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

  QDate day_ = TimeShift::today();  // the date when the server last answered while the app was active
  Timer missed_;
  const Subscription lineChanged_ = UserSession::instance().onLine([](bool isUp) {
    if (isUp) IMSocket::echo();
  });
};

// Makes the IM client resend or end requests that have had no answer in time. Once started, it runs until the app ends.
class KeepPollingTime : public AbstractLogicModel {
 public:
  void start() { PlatformManager::instance().timer()->add(Config::KEEP_POOLLING_GAP, {this, &KeepPollingTime::poll}); }

 private:
  void poll() { IMSocket::pollingTimeOut(); }
};

}  // namespace velmora
