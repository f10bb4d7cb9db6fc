#pragma once

#include <QtCore/QVariant>

#include "platform/PlatformConstant.h"

namespace velmora {

// What one notification says and does.
struct NotificationVo {
  QVariant actionData;  // comes back when the user taps the notification
  QString actionLabel;
  QString alertPolicy = PlatformConstant::EACH_NOTIFICATION;
  QString body;
  bool cancelOnSelect = false;
  bool hasAction = true;
  QString iconType = PlatformConstant::LOGO;
  int numberAnnotation = 0;
  bool ongoing = false;
  bool playSound = true;
  bool repeatAlertUntilAcknowledged = false;
  QString tickerText;
  QString title;
  bool vibrate = true;
};

}  // namespace velmora
