#pragma once

#include "model/UserInfo.h"
#include "model/ZPUserInfo.h"

namespace velmora {

// Turns a tap on a push message into the broadcast that opens what it told of. A tap that comes while there is no main
// screen waits for the next one; while a merchant is known, only for his.
class MipushReceiveModel : public AbstractLogicModel {
 public:
  struct Click {
    QString from;
    QString messageType;  // a push type as it came, perhaps none
  };

  std::shared_ptr<UserInfo> userInfo;
  std::shared_ptr<ZPUserInfo> zpUserInfo;

  void addListener();
  // The tap that waits, if any.
  const std::optional<Click>& held() const { return held_; }
  // The main screen is ready. True when a tap had waited for it.
  bool checkPushHandler();
  // The main screen is gone.
  void holdTaps() { delivers_ = false; }

 private:
  void onInvoke(const QStringList& arguments);
  void deliver(const Click& click);
  QString mapped(const QString& type) const;

  std::optional<Click> held_;
  bool delivers_ = false;
  Subscription invocations_, userGone_;
};

}  // namespace velmora
