/*
 * Keeps a single platform notification up to date and turns taps on it into broadcasts that open a
 * screen. Each display uses the same CODE, while `last_` remembers what the news was about, both
 * for correct() and for a tap. onTap() either opens that subject at once or, while taps are held,
 * parks it in `tapped_` for releaseTaps(). The counter `shown_` lets a delayed removal notice that
 * something newer has been shown.
 */
#include "contacts/NotificationExtentionManager.h"

#include "contacts/ContactEvents.h"
#include "contacts/QuietHours.h"
#include "events/MainScreenEvents.h"
#include "model/UnReadNews.h"
#include "model/UserSession.h"
#include "platform/PlatformManager.h"
#include "runtime/DLogger.h"

namespace velmora {
namespace {

// Returns null, after logging it, if the platform can't show notifications. Callers must check for
// this.
INotificationManager* service() {
  INotificationManager& manager = PlatformManager::instance().notificationManager();
  if (manager.isSupported()) return &manager;
  DLogger::log("Notifications can't be dispatched on this platform.");
  return nullptr;
}

// Limits the alerts: returns `wanted`, but false for ALERT_GAP_MS after the last alert.
bool throttled(bool wanted, Timer& timer) {
  // A suppressed alert does not restart the timer, so steady news still alerts. With news at 0,
  // 1500 and 2100 ms, the first and the third make a sound.
  if (!wanted || timer.running()) return false;
  // The callback is empty because only running() matters.
  timer.start(NotificationExtentionManager::ALERT_GAP_MS, [] {});
  return true;
}

NotificationVo noticeOf(const QString& title, const QString& text, const char* action) {
  NotificationVo vo;
  vo.title = title;
  vo.body = vo.tickerText = text;
  vo.actionLabel = "Open";
  vo.cancelOnSelect = true;
  vo.actionData = action;
  return vo;
}

}  // namespace

void NotificationExtentionManager::onCreated() {
  PlatformManager::instance().notificationManager().addEventListeners(
      PlatformConstant::NOTIFICATION_ACTION, listener(this, &NotificationExtentionManager::onTap));
  userGone_ = UserSession::instance().onEnd([this] {
    // A tap held for this merchant must not open a screen in the next session. A later
    // releaseTaps() then finds the type NONE, which opens nothing.
    tapped_ = {};
    cancel();
  });
}

void NotificationExtentionManager::showNotification(const QString& text, int type, const QString& uid, int subType) {
  const Alert alert = alertFor(type);
  last_ = {type, uid, subType};
  // The news replace the ongoing notice. Resetting the flag lets correct() change their text and
  // lets the ongoing notice be shown again later.
  saysOngoing_ = false;
  ++shown_;
  // Sound and vibration have separate timers, so one can be suppressed while the other is due.
  show(text, Alert{throttled(alert.sound, sound_), throttled(alert.vibration, vibration_)});
}

void NotificationExtentionManager::correct(const QString& text, const QString& uid) {
  // The ongoing notice leaves `last_` as it was, hence the check of the flag: otherwise a late
  // name would bring the old message back. show() does not raise `shown_`, so a pending removal
  // still applies to the corrected text.
  if (last_.uid == uid && !saysOngoing_) show(text);
}

void NotificationExtentionManager::show(const QString& text, std::optional<Alert> news) const {
  INotificationManager* const manager = service();
  if (!manager) return;
  const int unread = UnReadNews::getInstance().notificationNum();
  NotificationVo vo = noticeOf(QString("您有%1条未读消息").arg(unread), text, ACTION);
  vo.numberAnnotation = unread;
  // `news` is empty for a correction, which must not be announced again in the ticker.
  if (!news) vo.tickerText.clear();
  vo.playSound = news && news->sound;
  vo.vibrate = news && news->vibration;
  manager->notifyUser(CODE, vo);
}

void NotificationExtentionManager::showOngoingNotification(const QString& title) {
  INotificationManager* const manager = service();
  // The platform is checked first, so the flag is not set when nothing can be shown.
  if (!manager || std::exchange(saysOngoing_, true)) return;
  NotificationVo vo = noticeOf(title, "OrvaneVelmora正在运行", ONGOING_ACTION);
  vo.playSound = vo.vibrate = false;
  ++shown_;
  manager->notifyUser(CODE, vo);
}

NotificationExtentionManager::Alert NotificationExtentionManager::alertFor(int type) const {
  if (type == FOOTPRINT && userInfo->industryId == BaseIdentityChooseType::CAR)
    return {userInfo->footprintTip == 1, userInfo->footprintTip == 1};
  const QTime now = QDateTime::fromMSecsSinceEpoch(Clock::instance().now()).time();
  if (QuietHours::contain(userInfo->isnotdisturb, now)) return {false, false};
  return {userInfo->soundSwitch == 1, userInfo->vibrateSwitch == 1};
}

void NotificationExtentionManager::clearAllNotification(int type, std::optional<bool> flag) {
  DLogger::log(QString("clearAllNotification type:%1").arg(type));
  if (!flag.value_or(true)) return cancel();
  // The count is captured now and compared later: if it was 7 and another notification has made it
  // 8, the removal is skipped.
  callLater(CLEAR_MS, bound([this, shown = shown_] {
              if (shown == shown_) cancel();
            }));
}

void NotificationExtentionManager::cancel() {
  last_ = {};
  saysOngoing_ = false;
  if (INotificationManager* const manager = service()) manager->cancel(CODE);
}

void NotificationExtentionManager::onTap(NotificationEvent& event) {
  // The ongoing notice carries ONGOING_ACTION, so a tap on it ends here and leaves `last_` alone.
  if (event.actionData.toString() != ACTION) return;
  // Forget what the notification was about. The tap has removed it, and correct() must not show it again.
  const Subject told = std::exchange(last_, {});
  if (holds_)
    tapped_ = told;
  else
    open(told);
  clearAllNotification(NONE);
}

void NotificationExtentionManager::releaseTaps() {
  holds_ = false;
  // Emptying `tapped_` makes a second call open nothing.
  open(std::exchange(tapped_, {}));
}

void NotificationExtentionManager::open(const Subject& subject) {
  const QString customers = "myClientTab";
  switch (subject.type) {
    case CHAT_MESSAGE:
      // A uid that is not in the map gives the index -1, for which value() returns a default
      // entry.
      return broadcast(IMEvent::SHOW_CHAT_VIEW, userInfo->friendData.value(userInfo->friendMap.value(subject.uid, -1)));
    case FOOTPRINT:
      return broadcast(IMEvent::SET_MAININTERFACE_TAB_INDEX, customers, 2, true);
    case RECOMMENDATION:
      return broadcast(IMEvent::SET_MAININTERFACE_TAB_INDEX, customers, 3, true);
    case SYSTEM_MESSAGE:
      // Without a subtype, the general tab of system messages opens.
      if (subject.subType == -1) return broadcast(IMEvent::SHOW_SYSTEM_MESSAGE_TAB);
      return broadcast(IMEvent::SHOW_COMMOM_TYPE, subject.subType);
    case SELECTED_CUSTOMER:
      return broadcast(ChatListEvent::SHOW_YONGHUTUIJIAN_LIST_VIEW);
  }
}

}  // namespace velmora
