#pragma once

#include <QtDBus/QDBusConnection>
#include <map>
#include <optional>

#include "platform/DeviceServices.h"

namespace velmora {

// Notifications of the desktop's own service, over D-Bus. Where there is none, the text is shown as a hint in the app.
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
    quint32 id = 0;  // the service's; 0 while it shows none
    NotificationVo vo;
    bool asking = false;   // the service has not answered yet
    bool changed = false;  // since it was asked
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
  std::optional<bool> readsMarkup_;  // unknown until the service has told
  std::map<QString, Shown> shown_;
  std::unique_ptr<Ear> ear_;
};

}  // namespace velmora
