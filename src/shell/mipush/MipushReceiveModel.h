#pragma once

#include "model/UserInfo.h"
#include "model/ZPUserInfo.h"

namespace velmora {

// Opens what a push message is about when the merchant has tapped the message. If there is no main screen yet, the tap
// waits for it. The end of the session drops a waiting tap.
class MipushReceiveModel : public AbstractLogicModel {
 public:
  struct Click {
    QString from;
    QString messageType;  // the push type as received; may be empty
  };

  std::shared_ptr<UserInfo> userInfo;
  std::shared_ptr<ZPUserInfo> zpUserInfo;

  void addListener();
  // Returns the merchant's tap on a push message, if this tap still waits for the main screen; otherwise nullopt.
  const std::optional<Click>& held() const { return held_; }
  // Call it when the main screen is ready. If the merchant has tapped a push message before that, opens what the
  // message is about and returns true.
  bool checkPushHandler();
  // Call it when the login form replaces or covers the main screen: further taps on push messages wait until
  // checkPushHandler() is called.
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
