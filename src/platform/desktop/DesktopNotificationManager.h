#pragma once

#include <QtDBus/QDBusConnection>
#include <map>
#include <optional>

#include "platform/DeviceServices.h"

namespace velmora {

// Shows notifications through the desktop's notification service (D-Bus). Without such a service, the app's windows
// only ask for attention, for example by flashing in the task bar.
class DesktopNotificationManager : public INotificationManager {
 public:
  explicit DesktopNotificationManager(QDBusConnection bus = QDBusConnection::sessionBus());
  ~DesktopNotificationManager() override;

  void cancel(const QString& code) override;
  void cancelAll() override;
  bool isSupported() override { return true; }
  QString notifyUser(const QString& code, const NotificationVo& vo) override;

 private:
  struct Shown {
    quint32 id = 0;  // the service's id of the notification; 0 until it is shown
    NotificationVo vo;
    bool asking = false;   // whether a call to the service is unanswered
    bool changed = false;  // whether vo has changed since it was sent
    bool wanted = true;
  };
  class Ear;

  using Answer = std::function<void(const QDBusMessage&)>;
  void call(const QString& method, const QVariantList& arguments, Answer answer);
  static void askForAttention(const NotificationVo& vo);
  void send(const QString& code);
  void onSent(const QString& code, const QDBusMessage& reply);
  void onAction(quint32 id);
  void onClosed(quint32 id);

  QDBusConnection bus_;
  std::optional<bool> readsMarkup_;  // whether the service reads texts as markup; nullopt if that is unknown
  std::map<QString, Shown> shown_;
  std::unique_ptr<Ear> ear_;
};

}  // namespace velmora
