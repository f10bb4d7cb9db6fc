/*
 * Runs the app inside the test process, on a clock set by hand and against a local server, with
 * simple replacements for the parts of a device. The constructor brings up the clock, the server,
 * the shared settings and then the app, because each step needs what the one before has set up.
 * stop() and start() exchange only the app, so the server, the settings, the folder and the stored
 * secrets outlast a restart. settle() lets the app, its background work and the server finish what
 * is under way; waiting in the driver is built on it.
 */
#include "driver/Phone.h"

#include "app/velmora_for_android.h"
#include "imsocket/IMSocket.h"
#include "imsocket/user/IUser.h"
#include "localserver/line/IMServer.h"
#include "localserver/web/HttpServer.h"
#include "model/Settings.h"
#include "platform/DeviceEvents.h"
#include "platform/DeviceLinks.h"
#include "platform/PlatformManager.h"
#include "platform/desktop/VoiceManagers.h"
#include "runtime/Assets.h"
#include "runtime/Background.h"
#include "shell/session/LoginManager.h"
#include "sql/EncodeClass.h"
#include "sql/SQLConnect.h"
#include "test_support/StandInWebEngine.h"
#include "test_support/Support.h"
#include "ui/alerts/TinyAlertView.h"
#include "ui/core/PopUpManager.h"
#include "utils/ReportLog.h"

namespace velmora {
namespace {

constexpr int LINES_TO_A_HOST = 6;  // Qt's limit of connections to a server; further requests wait in the app
// Counted in samples: 600 seconds of sound at VoiceClip::RATE.
constexpr int LONGEST_VOICE = 600 * VoiceClip::RATE;

// Keeps the secrets in memory and answers within the call. Surroundings creates it, so the secrets
// survive restart() but not the phone.
struct OwnSafe : KeyStore {
  void read(const QString& name, std::function<void(Answer, const QByteArray&)> done) override {
    done(secrets.contains(name) ? FOUND : MISSING, secrets.value(name));
  }
  void write(const QString& name, const QByteArray& secret, std::function<void(bool)> done) override {
    secrets[name] = secret;
    done(true);
  }
  QHash<QString, QByteArray> secrets;
};

// Hands out the files of the phone's own list from the front, one for each request, and reports a
// cancelled choice once the list is empty. It holds a reference, so a test can add files while the
// app runs.
struct Album : IPicturePicker, CallbackOwner {
  explicit Album(QStringList& files) : files(files) {}
  bool hasCamera() const override { return true; }
  bool hasAlbum() const override { return true; }
  void takePhoto(Answer answer) override { browseAlbum(answer); }
  void browseAlbum(Answer answer) override {
    const PickedPicture picked = files.isEmpty() ? PickedPicture{PickedPicture::CANCELLED}
                                                 : PickedPicture{PickedPicture::PICTURE, files.takeFirst()};
    // The file is already taken from the list here; only the answer comes later, after
    // browseAlbum() has returned.
    callLater(0, bound([=] { answer(picked); }));
  }
  QStringList& files;
};

struct MuteLoudspeaker : Loudspeaker {
  bool play(const VoiceClip& clip, std::function<void()> ended) override {
    // A clip of more than 600 seconds is logged as an error, but still plays.
    DLogger::log("plays a voice", std::ssize(clip.samples) > LONGEST_VOICE ? DLogger::ERROR : DLogger::INFO);
    // Multiplies before dividing, to keep fractions of a second: 4000 samples at a rate of 8000
    // last 500 ms, whereas 4000 / 8000 would give 0.
    end.start(std::ssize(clip.samples) * 1000 / clip.rate, std::move(ended));
    return true;
  }
  void stop() override { end.stop(); }
  Timer end;
};

struct HummingMicrophone : Microphone {
  bool open(Heard heard) override {
    // Each beat delivers a tenth of a second of sound, RATE / 10 samples of the value 1000, so the
    // recording grows as fast as the timer's clock.
    beat.repeat(100, [heard] { heard(std::vector<qint16>(VoiceClip::RATE / 10, 1000)); });
    return true;
  }
  void close() override { beat.stop(); }
  Timer beat;
};

// Runs the event loop until it finds nothing more to do.
void runEvents() {
  // Qt's processEvents() does not by itself delete what deleteLater() has released, so this is
  // requested before each pass.
  do QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
  while (QAbstractEventDispatcher::instance()->processEvents(QEventLoop::AllEvents));
}

}  // namespace

class Phone::Notifications : public INotificationManager {
 public:
  void cancel(const QString& code) override { shown.remove(code); }
  void cancelAll() override { shown.clear(); }
  bool isSupported() override { return true; }
  QString notifyUser(const QString& code, const NotificationVo& vo) override {
    // A notification with the same code replaces the earlier one. `last` also outlives cancel(),
    // so ring() can still tell how it was announced.
    shown[code] = last = vo;
    return {};
  }
  static QString wording(const NotificationVo& vo) { return vo.title + ": " + vo.body; }

  QMap<QString, NotificationVo> shown;
  NotificationVo last;
};

// Replaces, until the phone is destroyed, what the whole process shares: the settings, the key store and the opener of
// links.
class Phone::Surroundings {
 public:
  Surroundings(Phone& phone, const Options& options)
      : settings_(Settings::instance()), opener_(DeviceLinks::opener, [&phone](const QUrl& link) {
          phone.opened += link;
          return true;
        }) {
    // settings_ has already saved the old values, so the app starts from the defaults whatever an
    // earlier phone has changed.
    Settings& settings = Settings::instance() = Settings();
    for (const Settings::Option& option : SETTINGS) {
      // The option holds a pointer to a member of Settings, and get_if() returns a pointer to
      // that; hence the double dereference.
      if (const auto* const list = std::get_if<Settings::ServerList Settings::*>(&option.field))
        settings.** list = {{"127.0.0.1", phone.server.imPort()}};
      if (const auto* const text = std::get_if<QString Settings::*>(&option.field))
        settings.** text = (settings.**text).replace(LOCAL_WEB, phone.server.webAddress());
    }
    settings.dataFolder = phone.folder.path();
    settings.dpi = options.dpi;
    Assets::setRoot(QDir(qApp->applicationDirPath()).filePath("../assets"));
    EncodeClass::setKeyStore(std::make_shared<OwnSafe>());
  }
  // The members put back the opener and the settings after this body.
  ~Surroundings() { EncodeClass::setKeyStore(nullptr); }

 private:
  const QScopedValueRollback<Settings> settings_;
  const QScopedValueRollback<std::function<bool(const QUrl&)>> opener_;
};

std::unique_ptr<localserver::World> Phone::serverOf(const Options& options) {
  // The clock must be set before the World exists, so that the server begins at options.now.
  Clock::instance().setManualTime(options.now);
  localserver::World::clock = [] { return Clock::instance().now(); };
  return std::make_unique<localserver::World>(localserver::World::Options{.keepsCalls = options.keepsCalls});
}

Phone::Phone(const Options& options) : world_(serverOf(options)), server(*world_) {
  if (!server.listen()) throw Error(server.errorText());
  server.calls.later = callLater;
  surroundings_ = std::make_unique<Surroundings>(*this, options);
  StandInWebEngine::install();
  start();
}

Phone::~Phone() {
  // The app has to stop here, while the server and the surroundings still exist: members are
  // destroyed only after this body.
  stop();
  Clock::instance().setManualTime(before_);
}

Stage& Phone::stage() const {
  return *app->stage();
}

void Phone::restart(const QStringList& arguments) {
  stop();
  Settings::instance().launchArguments = arguments;
  start();
}

void Phone::start() {
  // The exit callback below only sets this flag, so the test process goes on when the app quits.
  hasExited = false;
  notifications_ = std::make_shared<Notifications>();
  PlatformManager::instance().use({notifications_,
                                   std::make_shared<DesktopRecordManager>(std::make_unique<HummingMicrophone>()),
                                   std::make_shared<DesktopSoundManager>(std::make_unique<MuteLoudspeaker>()),
                                   std::make_unique<Album>(album), [this] { hasExited = true; }});
  app = std::make_unique<velmora_for_android>();
  app->start();
}

void Phone::stop() {
  // The beans are needed to log out and to stop the login, so this comes before resetForTest()
  // discards them.
  Framework& beans = Framework::getInstance();
  beans.bean<BreakHeavy>("breakHeavy")->destroy();
  beans.bean<LoginManager>("loginManager")->stopLogin();
  IMSocket::user().loginOut();
  IMSocket::socket().closeSocket();
  beans.bean<SessionCloser>("sessionCloser")->forgetUser();
  PopUpManager::getInstance().cleanPool();
  TinyAlertView::instance().closeHint();
  ViewNavigator::instance().popAllView();
  beans.resetForTest();
  Configuration::resetForTest();
  SQLConnect::getInstance().closeSQLConnect();
  SQLConnect::getInstance().sqlConnect_public().close();
  ReportLog::resetForTest();
  app.reset();
  PlatformManager::instance().locationManager().vo = nullptr;  // the next phone may have no position
  PlatformManager::instance().use({});
  QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
}

void Phone::settle() {
  const bool quiet = waitFor([this] {
    runEvents();
    // Finished work may post its results to this thread, so the events run once more before the
    // check.
    background::waitForDone();
    runEvents();
    return !awaitsPages() && !server.get<localserver::IMServer>().isSpeaking() && background::isIdle();
  });
  if (!quiet) throw Error("the app and the web server do not come to rest");
}

// Whether web requests or their answers are still on their way. Qt handles them in a thread of its own, so they may be
// unfinished although the event loop is idle.
bool Phone::awaitsPages() {
  qsizetype lines = 0;
  // Requests beyond the limit cannot have reached the server. With 8 running in one manager, 6
  // count: if the server holds 6, nothing is on its way; if it holds 5, a request or an answer
  // still is.
  for (const auto* const network : qApp->findChildren<QNetworkAccessManager*>())
    lines += std::min<qsizetype>(
        std::ranges::count_if(network->findChildren<QNetworkReply*>(), &QNetworkReply::isRunning), LINES_TO_A_HOST);
  return lines != server.get<localserver::HttpServer>().waiting();
}

QStringList Phone::notifications() const {
  QStringList texts;
  // Sorted by code, not by time of arrival.
  for (const NotificationVo& vo : notifications_->shown) texts += Notifications::wording(vo);
  return texts;
}

QString Phone::ring() const {
  const NotificationVo& last = notifications_->last;
  // trimmed() removes the space that join() leaves beside an empty word: vibration alone would
  // give " vibration".
  return QStringList{last.playSound ? "sound" : "", last.vibrate ? "vibration" : ""}.join(' ').trimmed();
}

QString Phone::photo(int width, int height, const QColor& colour) const {
  // The name holds the size and the colour, so equal photos share a file and a cache entry. Opaque
  // red at 20 by 10 becomes "$20-10-4294901760.png".
  const QString file = folder.filePath(QString("$%1-%2-%3.png").arg(width).arg(height).arg(colour.rgb()));
  static QHash<QString, QByteArray> taken;  // a cache, since most tests use the same photos
  QByteArray& bytes = taken[QFileInfo(file).fileName()];
  if (bytes.isEmpty()) {
    QImage picture(width, height, QImage::Format_RGB32);
    picture.fill(colour);
    QBuffer buffer(&bytes);
    picture.save(&buffer, "PNG");
  }
  QFile photo(file);
  if (!photo.open(QFile::WriteOnly) || photo.write(bytes) != bytes.size()) throw Error("no photo at " + file);
  return file;
}

bool Phone::openNotification(const QString& text) {
  // Iterates over a copy, since cancel() removes the entry from the original, and the app may
  // change it while it handles the event.
  const auto shown = notifications_->shown;
  for (auto one = shown.begin(); one != shown.end(); ++one) {
    if (!Notifications::wording(*one).contains(text)) continue;
    if (one->cancelOnSelect) notifications_->cancel(one.key());
    notifications_->dispatchEvent(NotificationEvent(one.key(), one->actionData));
    return true;
  }
  return false;
}

}  // namespace velmora
