#include "platform/desktop/DesktopNotificationManager.h"

#include <QtDBus/QDBusInterface>
#include <QtDBus/QDBusMessage>
#include <QtDBus/QDBusPendingCallWatcher>
#include <QtDBus/QDBusPendingReply>

#include "platform/MessageSound.h"
#include "platform/desktop/DesktopWindow.h"
#include "runtime/DLogger.h"

namespace velmora {
namespace {

constexpr char SERVICE[] = "org.freedesktop.Notifications";
constexpr char PATH[] = "/org/freedesktop/Notifications";

}  // namespace

// Receives the D-Bus signals of the notification service. They have no C++ declaration, so they are connected by their
// method index.
class DesktopNotificationManager::Ear : public QObject {
 public:
  Ear(const QDBusConnection& bus, DesktopNotificationManager* manager)
      : manager_(manager), service_(SERVICE, PATH, SERVICE, bus) {
    hear("ActionInvoked(uint,QString)", ACTION);
    hear("NotificationClosed(uint,uint)", CLOSED);
  }

  int qt_metacall(QMetaObject::Call call, int id, void** arguments) override {
    id = QObject::qt_metacall(call, id, arguments);
    if (id < 0 || call != QMetaObject::InvokeMetaMethod) return id;
    const uint notification = *static_cast<uint*>(arguments[1]);
    if (id == ACTION) manager_->onAction(notification);
    if (id == CLOSED) manager_->onClosed(notification);
    return -1;
  }

 private:
  enum { ACTION, CLOSED };

  void hear(const char* signal, int id) {
    const int index = service_.metaObject()->indexOfSignal(signal);
    if (index >= 0) QMetaObject::connect(&service_, index, this, QObject::staticMetaObject.methodCount() + id);
  }

  DesktopNotificationManager* manager_;
  QDBusInterface service_;
};

DesktopNotificationManager::DesktopNotificationManager(QDBusConnection bus) : bus_(std::move(bus)) {}
DesktopNotificationManager::~DesktopNotificationManager() = default;

void DesktopNotificationManager::call(const QString& method, const QVariantList& arguments, Answer answer) {
  QDBusMessage message = QDBusMessage::createMethodCall(SERVICE, PATH, SERVICE, method);
  message.setArguments(arguments);
  auto* const watcher = new QDBusPendingCallWatcher(bus_.asyncCall(message));
  QObject::connect(watcher, &QDBusPendingCallWatcher::finished,
                   bound([answer = std::move(answer)](QDBusPendingCallWatcher* done) {
                     if (answer) answer(done->reply());
                   }));
  QObject::connect(watcher, &QDBusPendingCallWatcher::finished, watcher, &QObject::deleteLater);
}

QString DesktopNotificationManager::notifyUser(const QString& code, const NotificationVo& vo) {
  // An empty ticker text means that `vo` only updates an earlier notification. Ignore the update if that notification
  // is no longer shown.
  const auto former = shown_.find(code);
  if (vo.tickerText.isEmpty() && (former == shown_.end() || !former->second.wanted)) return {};
  Shown& shown = shown_[code];
  const bool again = shown.id && vo.alertPolicy == PlatformConstant::FIRST_NOTIFICATION;
  if (vo.playSound && !again) MessageSound::play();
  if (!bus_.isConnected()) {
    shown_.erase(code);
    askForAttention(vo);
    return {};
  }
  shown.vo = vo;
  shown.changed = shown.wanted = true;
  if (!shown.asking) send(code);
  return {};
}

// Lets the app's windows ask for attention, for example by flashing in the task bar. A pop-up would disturb the
// merchant's work.
void DesktopNotificationManager::askForAttention(const NotificationVo& vo) {
  DLogger::log("此设备不能显示通知：" + vo.title);
  for (QWidget* const window : QApplication::topLevelWidgets()) QApplication::alert(window);
}

void DesktopNotificationManager::send(const QString& code) {
  Shown& shown = shown_[code];
  shown.asking = true;
  if (!readsMarkup_)
    return call("GetCapabilities", {}, [this, code](const QDBusMessage& reply) {
      readsMarkup_ = reply.arguments().value(0).toStringList().contains("body-markup");
      send(code);
    });
  shown.changed = false;
  const NotificationVo& vo = shown.vo;
  QStringList actions;
  if (vo.hasAction) actions = {"default", vo.actionLabel};
  // The app plays its own sound or none, so the notification service must not play one.
  const uchar urgency = !vo.tickerText.isEmpty();  // 0 (low) without a ticker text: a mere update opens no banner
  const QVariantMap hints{{"suppress-sound", true},
                          {"resident", !vo.cancelOnSelect},
                          {"category", "im.received"},
                          {"urgency", QVariant::fromValue(urgency)}};
  constexpr int AS_USUAL = -1, NEVER = 0;
  call("Notify",
       {QCoreApplication::applicationName(), shown.id, "velmora", vo.title,
        *readsMarkup_ ? vo.body.toHtmlEscaped() : vo.body, actions, hints, vo.ongoing ? NEVER : AS_USUAL},
       [this, code](const QDBusMessage& reply) { onSent(code, reply); });
}

void DesktopNotificationManager::onSent(const QString& code, const QDBusMessage& reply) {
  const auto found = shown_.find(code);
  if (found == shown_.end()) return;
  Shown& shown = found->second;
  shown.asking = false;
  shown.id = reply.arguments().value(0).toUInt();
  if (reply.type() == QDBusMessage::ErrorMessage) {
    // Ask for the capabilities again next time: the notification service may have been replaced by another one.
    readsMarkup_.reset();
    const Shown refused = std::exchange(shown, {});
    shown_.erase(found);
    if (refused.wanted) askForAttention(refused.vo);
    return;
  }
  if (!ear_) ear_ = std::make_unique<Ear>(bus_, this);
  if (!shown.wanted)
    cancel(code);
  else if (shown.changed)
    send(code);
}

void DesktopNotificationManager::cancel(const QString& code) {
  const auto found = shown_.find(code);
  if (found == shown_.end()) return;
  found->second.wanted = false;
  // If the notification is still being sent, its id may not be known yet. onSent() will close it, since it is no longer
  // `wanted`.
  if (found->second.asking) return;
  call("CloseNotification", {found->second.id}, nullptr);
  shown_.erase(found);
}

void DesktopNotificationManager::cancelAll() {
  QStringList codes;
  for (const auto& [code, shown] : shown_) codes.append(code);
  for (const QString& code : codes) cancel(code);
}

void DesktopNotificationManager::onAction(quint32 id) {
  for (const auto& [code, shown] : shown_) {
    if (shown.id != id) continue;
    DesktopWindow::raise();
    dispatchEvent(NotificationEvent(code, shown.vo.actionData));
    return;
  }
}

void DesktopNotificationManager::onClosed(quint32 id) {
  std::erase_if(shown_, [id](const auto& one) { return one.second.id == id && !one.second.asking; });
}

}  // namespace velmora
