/*
 * Plays a desktop's notification service on a private D-Bus and checks what the manager shows,
 * replaces, removes and reports. The manager and the fake service share one connection, and their
 * messages are handled by the event loop, so the tests wait for effects instead of reading them at
 * once. In the first test the service takes its path and name before the manager is created. The
 * second test registers no service and expects a log line instead of a notification.
 */
#include <gmock/gmock.h>

#include <QtDBus/QDBusConnectionInterface>
#include <QtDBus/QDBusMessage>
#include <QtDBus/QDBusVirtualObject>

#include "FakeBridge.h"
#include "platform/desktop/DesktopNotificationManager.h"
#include "test_support/Support.h"

using namespace velmora;

namespace {

constexpr char SERVICE[] = "org.freedesktop.Notifications";
constexpr char PATH[] = "/org/freedesktop/Notifications";

// A desktop's notification service on a bus of its own.
class Notifications : public QDBusVirtualObject {
 public:
  explicit Notifications(const QDBusConnection& bus) : bus(bus) {}

  // Describes just the two signals, since the method calls arrive unchecked in handleMessage().
  QString introspect(const QString&) const override {
    return "<interface name=\"org.freedesktop.Notifications\">"
           "<signal name=\"ActionInvoked\"><arg type=\"u\"/><arg type=\"s\"/></signal>"
           "<signal name=\"NotificationClosed\"><arg type=\"u\"/><arg type=\"u\"/></signal></interface>";
  }
  // Returns false for methods it does not know, which tells Qt that the message was not handled.
  bool handleMessage(const QDBusMessage& message, const QDBusConnection& connection) override {
    const QVariantList arguments = message.arguments();
    if (message.member() == "GetCapabilities") {
      // "body-markup" says that the body is read as markup, so the manager has to escape it:
      // "<b>三" must arrive as "&lt;b&gt;三".
      connection.send(message.createReply(QStringList{"body", "body-markup"}));
    } else if (message.member() == "Notify") {
      // Argument 1 is the ID of the notification to replace, or 0 for a new one. The first call
      // for a code sends 0 and gets 1, later ones send 1 and overwrite that entry, and another
      // code gets 2.
      const uint id = arguments[1].toUInt() ? arguments[1].toUInt() : ++last;
      shown[id] = arguments[3].toString() + "/" + arguments[4].toString();
      connection.send(message.createReply(id));
    } else if (message.member() == "CloseNotification") {
      shown.remove(arguments[0].toUInt());
      connection.send(message.createReply());
    } else {
      return false;
    }
    return true;
  }
  // Does not check whether `id` is shown, so a test can also send a tap for a notification that
  // the manager does not know.
  void tap(uint id) {
    QDBusMessage signal = QDBusMessage::createSignal(PATH, SERVICE, "ActionInvoked");
    signal.setArguments({id, "default"});
    bus.send(signal);
  }

  QDBusConnection bus;
  uint last = 0;
  QMap<uint, QString> shown;
};

struct Bus : testing::Test {
  QProcess daemon;
  QDBusConnection connection{""};

  void SetUp() override {
    // The killed daemon leaves its socket behind, so put that into the folder which the sandbox deletes.
    const QString folder = QUrl::toPercentEncoding(QDir::tempPath(), "/", "~");
    // --print-address makes the daemon write the address that is read below, and --nofork keeps it
    // the process which QProcess can kill.
    daemon.start("dbus-daemon", {"--session", "--nofork", "--print-address", "--address=unix:dir=" + folder});
    // Output means that the address is there to be read. If it fails, the assertion leaves SetUp()
    // and the test body does not run.
    ASSERT_TRUE(daemon.waitForReadyRead(5000)) << "dbus-daemon does not start";
    connection = QDBusConnection::connectToBus(QString::fromUtf8(daemon.readLine().trimmed()), "test");
    ASSERT_TRUE(connection.isConnected());
  }
  void TearDown() override {
    // A QDBusConnection is a reference to a shared connection, which closes when the last one is
    // gone. So the fixture gives up its own before it disconnects the name.
    connection = QDBusConnection("");
    QDBusConnection::disconnectFromBus("test");
    daemon.kill();
    daemon.waitForFinished();
  }
};

NotificationVo vo(const QString& body) {
  NotificationVo vo;
  vo.title = "您有1条未读消息";
  // The ticker text marks a notification as news. The first test clears it to get an update that
  // must not bring back a cancelled notification.
  vo.body = vo.tickerText = body;
  vo.actionData = "actiondata_msg";
  vo.playSound = false;
  return vo;
}

}  // namespace

TEST_F(Bus, ShowsOneNotificationForEachCodeAndTellsATap) {
  Notifications service(connection);
  ASSERT_TRUE(connection.registerVirtualObject(PATH, &service));
  ASSERT_TRUE(connection.registerService(SERVICE));
  DesktopNotificationManager manager(connection);
  QStringList taps;
  manager.addEventListener(PlatformConstant::NOTIFICATION_ACTION, Listener([&](EventObject& event) {
                             const auto& tap = dynamic_cast<NotificationEvent&>(event);
                             taps.append(tap.notificationCode + ":" + tap.actionData.toString());
                           }));
  // All three are sent before the event loop runs, so the manager does not know the first one's ID
  // yet. It must still end with one entry for "code", which shows the last body.
  for (const char* body : {"一", "二", "<b>三"}) manager.notifyUser("code", vo(body));
  manager.notifyUser("other", vo("别的"));
  EXPECT_TRUE(waitFor([&] { return service.shown.value(1).endsWith("三") && service.shown.size() == 2; }));
  EXPECT_EQ(service.shown[1], "您有1条未读消息/&lt;b&gt;三");

  // No notification has the ID 99. If the manager reported this tap, it would be the first in
  // `taps`, and the check of value(0) would fail.
  service.tap(99);
  // Tap until the app receives a tap. It begins to listen only when the service has answered the first notification.
  EXPECT_TRUE(waitFor(
      [&] {
        // Runs at each try of the wait, so several taps may be under way. That is why the first
        // entry is checked and not their number.
        if (taps.isEmpty()) service.tap(1);
        return !taps.isEmpty();
      },
      3000));
  EXPECT_EQ(taps.value(0), "code:actiondata_msg");

  manager.notifyUser("code", vo("四"));
  manager.cancel("code");  // before the service has answered
  NotificationVo noNews = vo("四");
  noNews.tickerText.clear();
  manager.notifyUser("code", noNews);  // updates nothing, since the notification is gone
  // The one left is "other", which cancelling "code" must not touch.
  EXPECT_TRUE(waitFor([&] { return service.shown.size() == 1; }));
  manager.cancelAll();
  EXPECT_TRUE(waitFor([&] { return service.shown.isEmpty(); }));
}

TEST_F(Bus, AsksForAttentionWithoutAService) {
  Hints hints;
  LogLines log;
  DesktopNotificationManager manager(connection);
  manager.notifyUser("code", vo("你好"));
  EXPECT_TRUE(waitFor([&] { return !log.lines.isEmpty(); }));
  // No connection has the name "none", so this manager has no bus at all, while the one above has
  // a bus without a service. Both must log the title.
  DesktopNotificationManager alone(QDBusConnection("none"));
  alone.notifyUser("code", vo("你好"));
  EXPECT_TRUE(waitFor([&] { return log.lines.size() == 2; }));
  EXPECT_EQ(log.lines, QStringList({"此设备不能显示通知：您有1条未读消息", "此设备不能显示通知：您有1条未读消息"}));
  EXPECT_TRUE(hints.texts.isEmpty());  // a hint would cover the screen at every message
}
