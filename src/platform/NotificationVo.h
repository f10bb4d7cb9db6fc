#pragma once

#include <QtCore/QVariant>

#include "platform/PlatformConstant.h"

namespace velmora {

struct NotificationVo {
  QVariant actionData;  // returned in NotificationEvent when the user taps the notification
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
