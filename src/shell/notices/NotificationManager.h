#pragma once

#include "mvc/BeanBase.h"

namespace velmora {

// Registers the device for push messages, so that the login can tell the server where to send them.
class NotificationManager : public AbstractLogicModel {
 public:
  void startNotification();

 private:
  static void take(const QString& token);
};

}  // namespace velmora
