#pragma once

#include "model/UserInfo.h"
#include "platform/DeviceEvents.h"
#include "platform/NotificationVo.h"
#include "runtime/Clock.h"

namespace velmora {

// Shows the latest news in the app's only notification; a tap opens them. The notification makes no sound and no
// vibration in the user's quiet hours. There is one exception: for visits to a car dealer's posts, both depend only on
// the setting `footprintTip`.
class NotificationExtentionManager : public AbstractLogicModel {
 public:
  // The subject of the notification.
  enum Channel : int {
    CHAT_MESSAGE = 1,
    FOOTPRINT = 2,
    RECOMMENDATION = 3,
    SYSTEM_MESSAGE = 4,
    NONE = 5,
    SELECTED_CUSTOMER = 8,
  };
  static constexpr char CODE[] = "MY_CUSTOM_NOTIFICATION";
  static constexpr char ACTION[] = "actiondata_msg";
  static constexpr char ONGOING_ACTION[] = "actiondata_ongoing";
  static constexpr int CLEAR_MS = 5000;
  static constexpr int ALERT_GAP_MS = 2000;  // least time between two sounds, and likewise between two vibrations

  std::shared_ptr<UserInfo> userInfo;

  void onCreated() override;

  // Pass the sender's uid with a chat message, and a SkipSubType with a system message that has one.
  void showNotification(const QString& text, int type, const QString& uid = {}, int subType = -1);
  // Call it when the name of a message's sender has arrived. If the notification is about a message from this sender,
  // replaces its text without a sound or vibration.
  void correct(const QString& text, const QString& uid);
  // Shows silently that the app is running, unless the notification says so already.
  void showOngoingNotification(const QString& title = {});
  // Call it when the user has seen something new. Removes the notification, whatever it is about: at once if `flag` is
  // false, else after five seconds, unless a newer one has replaced it by then. `type` is only logged.
  void clearAllNotification(int type, std::optional<bool> flag = {});

  // Call holdTaps() when the login screen is shown again, for example because the login has failed. A tap on the
  // notification is then not carried out until releaseTaps() is called. The tap is forgotten if the merchant's session
  // ends before that.
  void holdTaps() { holds_ = true; }
  void releaseTaps();

 private:
  struct Alert {
    bool sound, vibration;
  };
  // The screen that a tap on the notification opens.
  struct Subject {
    int type = NONE;
    QString uid;
    int subType = -1;
  };
  Alert alertFor(int type) const;
  void show(const QString& text, std::optional<Alert> news = {}) const;
  void cancel();
  void onTap(NotificationEvent& event);
  void open(const Subject& subject);

  bool saysOngoing_ = false;
  Subject last_, tapped_;
  bool holds_ = false;
  int shown_ = 0;  // number of notifications so far
  Timer sound_, vibration_;
  Subscription userGone_;
};

}  // namespace velmora
