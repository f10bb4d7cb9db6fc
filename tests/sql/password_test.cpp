#include <QtDBus/QDBusConnection>
#include <QtDBus/QDBusMessage>
#include <QtDBus/QDBusObjectPath>
#include <QtDBus/QDBusVariant>
#include <QtDBus/QDBusVirtualObject>

#include "Databases.h"
#include "sql/EncodeClass.h"
#include "sql/proxy/UserinfoProxy.h"

using namespace velmora;
using testing::IsEmpty;

namespace {

struct Safe : KeyStore {
  void read(const QString& name, std::function<void(Answer, const QByteArray&)> done) override {
    ++reads;
    const auto answer = [=, this] {
      if (isLocked) return done(NO_SAFE, {});
      done(secrets.contains(name) ? FOUND : MISSING, secrets[name]);
    };
    if (isSlow)
      later = answer;
    else
      answer();
  }
  void write(const QString& name, const QByteArray& secret, std::function<void(bool)> done) override {
    secrets[name] = secret;
    done(!isLocked);
  }
  QMap<QString, QByteArray> secrets;
  bool isLocked = false;
  bool isSlow = false;
  int reads = 0;
  std::function<void()> later;
};

class Passwords : public Databases {
 protected:
  void SetUp() override {
    Databases::SetUp();
    EncodeClass::setKeyStore(safe);
  }
  void save(const QString& account, const QString& password, bool isRemembered = true) {
    UserLoginPanelData login;
    login.account = account;
    login.password = password;
    login.isRememberPassword = isRemembered;
    Clock::instance().advance(1);
    EXPECT_TRUE(sql.userinfo_save(login));
  }
  // The passwords by account, the last saved first.
  QStringList remembered() {
    EncodeClass::whenReady([] {});
    QStringList found;
    for (const auto& login : sql.userinfo_get()) found += login->account.value() + ":" + login->password.value();
    return found;
  }
  static QString stored() { return UserinfoProxy::getInstance().check_userinfo().at(0).password; }

  std::shared_ptr<Safe> safe = std::make_shared<Safe>();
};

}  // namespace

TEST_F(Passwords, AreStoredUnderTheKeyOfTheSafeOnly) {
  remembered();
  save("first", "p'ass 密码");
  save("second", "other", false);
  save("first", "p'ass 密码");
  EXPECT_EQ(remembered(), QStringList({"first:p'ass 密码", "second:"}));

  const QString sealed = stored();
  EXPECT_EQ(EncodeClass::decode(sealed), "p'ass 密码");
  EXPECT_NE(EncodeClass::encode("p'ass 密码"), sealed);
  QString changed = sealed;
  changed[20] = changed[20] == 'A' ? 'B' : 'A';
  EXPECT_EQ(EncodeClass::decode(changed), "");
  // The next start gets the key from the safe again. On another device, the password cannot be read.
  EncodeClass::setKeyStore(safe);
  EXPECT_EQ(remembered().at(0), "first:p'ass 密码");
  EncodeClass::setKeyStore(std::make_shared<Safe>());
  EXPECT_EQ(remembered().at(0), "first:");
  EXPECT_THAT(log.lines.filter(QRegularExpression("p'ass|密码")), IsEmpty());
}

TEST_F(Passwords, OfTheOlderFormAreReadAndReplaced) {
  UserinfoProxy::getInstance().updata_userinfo({"old", QString("密码").toUtf8().toBase64(), 1, true, false, "", ""});
  EXPECT_EQ(remembered(), QStringList{"old:密码"});
  save("old", "密码");
  EXPECT_NE(stored(), QString(QString("密码").toUtf8().toBase64()));
  EXPECT_EQ(remembered(), QStringList{"old:密码"});
  EXPECT_EQ(EncodeClass::decode("no Base64!"), "");
}

TEST_F(Passwords, AreNotStoredWhereNoSafeAnswers) {
  safe->isLocked = true;
  EXPECT_THAT(remembered(), IsEmpty());
  save("me", "secret");
  EXPECT_EQ(stored(), "");
  EXPECT_EQ(remembered(), QStringList{"me:"});
  // An earlier version of the app has stored this password without encryption. The next login must delete it, even if
  // the new password cannot be stored, because the system's safe is locked.
  UserinfoProxy::getInstance().updata_userinfo({"old", QByteArray("former").toBase64(), 1, true, false, "", ""});
  save("old", "new");
  EXPECT_EQ(stored(), "");
}

// The app encrypts passwords with a key from the system's safe. It cannot store a new password before the safe opens,
// and keeps the old one until then. If the user no longer wants the app to remember the password, the old one is
// deleted in any case.
TEST_F(Passwords, WaitForASlowSafe) {
  remembered();
  for (const char* account : {"same", "changed", "forgotten", "other"}) save(account, "old");
  for (const bool opens : {false, true}) {
    const QString sealed = stored();
    EncodeClass::setKeyStore(safe);
    safe->isSlow = true;
    safe->isLocked = !opens;
    safe->reads = 0;
    EXPECT_EQ(remembered(), QStringList({"other:", "forgotten:", "changed:", "same:"}));
    save("other", "old");
    EXPECT_EQ(stored(), sealed);
    save("forgotten", "new");
    save("forgotten", "new", false);
    save("changed", "mistyped");
    save("changed", "new");
    save("same", "old");
    std::exchange(safe->later, {})();
    EXPECT_EQ(safe->reads, 1);
    // Simulate the next start of the app, which reads the key from the safe again.
    EncodeClass::setKeyStore(safe);
    safe->isSlow = safe->isLocked = false;
    EXPECT_EQ(remembered(),
              QStringList({"same:old", opens ? "changed:new" : "changed:old", "forgotten:", "other:old"}));
    for (const char* account : {"same", "changed", "forgotten", "other"}) save(account, "old");
  }
}

// The login that was saved last comes first, even if the clock is set back in between.
TEST_F(Passwords, ComeWithTheLastSavedFirst) {
  remembered();
  UserinfoProxy::getInstance().updata_userinfo(
      {"former", "", Clock::instance().now() + 3'600'000, true, false, "", ""});
  save("last", "secret");
  EXPECT_EQ(remembered(), QStringList({"last:secret", "former:"}));
}

// There is no key safe where the tests run. The system must say so: without an answer, the app would wait for its key
// for ever.
TEST_F(Passwords, GetAnAnswerFromTheSystem) {
  std::optional<KeyStore::Answer> answer;
  SystemKeyStore().read("velmoraTest", [&](KeyStore::Answer given, const QByteArray&) { answer = given; });
  EXPECT_TRUE(waitFor([&] { return answer.has_value(); }));
  EXPECT_NE(answer, KeyStore::FOUND);
}

// If the user does not unlock the system's key safe, its library reports that there is no key. The app must not create
// a new key then, or all stored passwords would become unreadable.
TEST_F(Passwords, AreKeptWhenSomebodyDoesNotUnlockTheSafe) {
  // A desktop's safe with one locked secret.
  struct LockedSafe : QDBusVirtualObject {
    QString introspect(const QString&) const override { return {}; }
    bool handleMessage(const QDBusMessage& message, const QDBusConnection& bus) override {
      using Items = QList<QDBusObjectPath>;
      const QVariant none = QVariant::fromValue(Items());
      if (message.member() == "SearchItems") {
        bus.send(message.createReply({none, QVariant::fromValue(Items{QDBusObjectPath("/secret")})}));
      } else if (message.member() == "OpenSession") {
        const QVariant session = QVariant::fromValue(QDBusObjectPath("/session"));
        const bool isPlain = message.arguments().value(0) == "plain";
        bus.send(isPlain ? message.createReply({QVariant::fromValue(QDBusVariant("")), session})
                         : message.createErrorReply(QDBusError::NotSupported, ""));
      } else if (message.member() == "Unlock") {
        bus.send(message.createReply({none, QVariant::fromValue(QDBusObjectPath("/question"))}));
      } else if (message.member() == "Prompt") {
        isAsked = true;
        bus.send(message.createReply());
        QDBusMessage end = QDBusMessage::createSignal("/question", "org.freedesktop.Secret.Prompt", "Completed");
        end << true << QVariant::fromValue(QDBusVariant(none));
        bus.send(end);
      } else {
        return false;
      }
      return true;
    }
    bool isAsked = false;
  };
  // The key safe's library ends the process when it loses D-Bus, so the key is read in a child process.
  const auto read = [] {
    QProcess daemon;
    // The killed daemon leaves its socket behind, so put that into the folder which the sandbox deletes.
    const QString folder = QUrl::toPercentEncoding(QDir::tempPath(), "/", "~");
    daemon.start("dbus-daemon", {"--session", "--nofork", "--print-address", "--address=unix:dir=" + folder});
    if (!daemon.waitForReadyRead(5000)) std::_Exit(100);
    const QByteArray address = daemon.readLine().trimmed();
    qputenv("DBUS_SESSION_BUS_ADDRESS", address);
    QDBusConnection bus = QDBusConnection::connectToBus(QString::fromUtf8(address), "safe");
    LockedSafe safe;
    bus.registerVirtualObject("/", &safe, QDBusConnection::SubPath);
    bus.registerService("org.freedesktop.secrets");
    std::optional<KeyStore::Answer> answer;
    SystemKeyStore().read("velmoraTest", [&](KeyStore::Answer given, const QByteArray&) { answer = given; });
    const bool isAnswered = waitFor([&] { return answer.has_value(); });
    daemon.kill();
    daemon.waitForFinished();
    std::_Exit(isAnswered && safe.isAsked ? *answer : 101);
  };
  GTEST_FLAG_SET(death_test_style, "threadsafe");
  EXPECT_EXIT(read(), testing::ExitedWithCode(KeyStore::NO_SAFE), "");
}
