#pragma once

#include "model/UserInfo.h"
#include "platform/DeviceEvents.h"
#include "platform/NotificationVo.h"
#include "runtime/Clock.h"

namespace velmora {

// The one notification of the app: what came last of all that is unread, and how much that is. It is silent in the
// user's quiet hours, and a tap on it opens what it told of.
class NotificationExtentionManager : public AbstractLogicModel {
 public:
  // What it tells of.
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
  static constexpr int ALERT_GAP_MS = 2000;  // between two sounds, and between two vibrations

  std::shared_ptr<UserInfo> userInfo;

  void onCreated() override;

  // A chat message comes with the uid of its sender; a system message may have a SkipSubType.
  void showNotification(const QString& text, int type, const QString& uid = {}, int subType = -1);
  // Says it in silence with other words, if this is the writer of whom it tells.
  void correct(const QString& text, const QString& uid);
  // Says in silence that the app runs, unless the notification says so already.
  void showOngoingNotification(const QString& title = {});
  // The user has seen it: it goes in five seconds, unless another one has come by then; with false it goes at once.
  void clearAllNotification(int type, std::optional<bool> flag = {});

  // While the merchant's main screen is gone a tap waits for the next one, if that is his.
  void holdTaps() { holds_ = true; }
  void releaseTaps();

 private:
  struct Alert {
    bool sound, vibration;
  };
  // What a tap opens.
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
  int shown_ = 0;  // how many so far
  Timer sound_, vibration_;
  Subscription userGone_;
};

}  // namespace velmora
