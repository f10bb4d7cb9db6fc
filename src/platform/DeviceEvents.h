#pragma once

#include <QtCore/QJsonObject>
#include <QtCore/QVariant>
#include <memory>

#include "platform/PlatformConstant.h"
#include "runtime/EventDispatcher.h"

namespace velmora {

class LocationVo;

// The loudness of the voice that is being recorded, from 0 to 32767.
class RecordEvent : public EventObject {
 public:
  explicit RecordEvent(int data) : EventObject(PlatformConstant::RECORD_AMPLITUDE), data(data) {}
  int data;
};

// Dispatched when the device's position and the city there are known.
class AndLocationEvent : public EventObject {
 public:
  explicit AndLocationEvent(std::shared_ptr<LocationVo> data)
      : EventObject(PlatformConstant::GET_LOCATION_COMPLETE), data(std::move(data)) {}
  std::shared_ptr<LocationVo> data;
};

// The user tapped a notification.
class NotificationEvent : public EventObject {
 public:
  NotificationEvent(QString notificationCode, QVariant actionData)
      : EventObject(PlatformConstant::NOTIFICATION_ACTION, true),
        notificationCode(std::move(notificationCode)),
        actionData(std::move(actionData)) {}
  QString notificationCode;
  QVariant actionData;
};

// Events of the recruiter's phone. Somebody has called (PHONE_HUNG_UP_EVENT), or the recruiter has tapped a button of
// the card about the caller: to read the caller's résumé (SHOW_RESUME_INFO_VIEW), or to get no such cards any more
// (REMOVE_PHONE_LISTENER).
class PhoneListenerEvent : public EventObject {
 public:
  static constexpr char PHONE_HUNG_UP_EVENT[] = "phone_hung_up_event";
  static constexpr char SHOW_RESUME_INFO_VIEW[] = "SHOW_RESUME_INFO_VIEW";
  static constexpr char REMOVE_PHONE_LISTENER[] = "remove_phone_listener";

  explicit PhoneListenerEvent(const QString& type) : EventObject(type) {}
  QString number;
  QJsonObject resume;
};

}  // namespace velmora
