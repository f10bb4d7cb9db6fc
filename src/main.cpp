#include <sys/stat.h>

#include <cstdio>

#include "app/velmora_for_android.h"
#include "model/Settings.h"
#include "platform/Invocation.h"
#include "platform/desktop/DesktopWindow.h"
#include "platform/desktop/ShutdownHandler.h"
#include "platform/desktop/SingleInstance.h"
#include "runtime/Assets.h"
#include "runtime/Background.h"
#include "runtime/DLogger.h"
#include "runtime/Guard.h"
#include "runtime/Units.h"
#include "runtime/Window.h"
#include "sql/EncodeClass.h"
#include "ui/component/ViewNavigator.h"

using namespace velmora;

namespace {

// How long a second instance of the app waits for the running one to answer.
constexpr std::chrono::seconds PATIENCE{10};

constexpr double DIALOG_FONT = 24;

// Logs exceptions that leave an event handler, and lets the event loop continue.
struct Application : QApplication {
  using QApplication::QApplication;
  bool notify(QObject* receiver, QEvent* event) override {
    bool done = false;
    guarded("event", [&] { done = QApplication::notify(receiver, event); });
    return done;
  }
};

int endWith(const Settings::Refusal& refusal) {
  std::fprintf(refusal.exitCode ? stderr : stdout, "%s\n", qUtf8Printable(refusal.text));
  return refusal.exitCode;
}

// Prints the help. Uses QCoreApplication, which needs no display.
int showHelp(int argc, char** argv) {
  const QCoreApplication application(argc, argv);
  return endWith(Settings().read({argv[0], "--help"}).value());
}

// Returns the default density in DPI: the highest of 320, 240 and 160 at which a phone's screen fits on the desktop;
// 160 if none does.
int fittingDpi() {
  for (const int dpi : {320, 240})
    if (Settings::pixels(Settings::PHONE, dpi).height() <= DesktopWindow::room().height()) return dpi;
  return 160;
}

// Translates what Qt itself shows, such as file dialogs and the menus of text fields, into the app's language.
void speakChinese(Application& application) {
  auto* const texts = new QTranslator(&application);
  if (texts->load("qtbase_zh_CN", QLibraryInfo::path(QLibraryInfo::TranslationsPath)))
    application.installTranslator(texts);
  application.setAttribute(Qt::AA_DontUseNativeDialogs);
}

// Scales the font of the dialogs and menus that Qt itself shows, as the app scales its own texts.
void scaleDialogs(Application& application) {
  QFont font = application.font();
  font.setPixelSize(int(std::lround(toPixels(DIALOG_FONT))));
  application.setFont(font);
}

// Reads the settings, runs the app until it ends, and returns the exit code.
int run(Application& application, const QStringList& arguments, std::optional<SingleInstance>& instance) {
  Settings& settings = Settings::instance();
  settings.dpi = fittingDpi();
  if (const auto refusal = settings.read(arguments)) return endWith(*refusal);

  instance.emplace(settings.dataPath());
  const auto outcome = instance->claim(settings.launchArguments, PATIENCE);
  if (outcome == SingleInstance::HANDED_OVER)
    return endWith({"Velmora is already running on " + settings.dataPath() + ".", 0});
  if (outcome == SingleInstance::NO_ANSWER)
    return endWith({"Velmora is already running on " + settings.dataPath() + ", and does not answer.", 1});
  // The errors of the databases in this folder do not name it.
  if (!QFileInfo(settings.dataPath() + "/.").isWritable())
    DLogger::log("Cannot write to the data folder " + settings.dataPath(), DLogger::WARN);
  instance->onStart = [](const QStringList& arguments) {
    DesktopWindow::raise();
    if (!arguments.empty()) Invocation::tell(arguments);
  };

  Assets::setRoot(QDir(application.applicationDirPath()).filePath("assets"));
  EncodeClass::setKeyStore(std::make_shared<SystemKeyStore>());
  speakChinese(application);

  velmora_for_android app;
  scaleDialogs(application);
  Window window(app.stage());
  DesktopWindow::open(window, Settings::pixels(Settings::LEAST_WINDOW, settings.dpi));
  try {
    app.start();
    window.onClose = [] { Framework::getInstance().broadcast(IMEvent::CLOSE_APP_ACTION); };
  } catch (const std::exception& error) {
    return endWith({error.what(), 1});
  }
  const ShutdownHandler shutdown([] { ViewNavigator::instance().keepUnsaved(); });
  return application.exec();
}

}  // namespace

int main(int argc, char** argv) {
  umask(077);  // only the user can read the files that the app creates
  QCoreApplication::setApplicationName("velmora");
  if (std::any_of(argv + 1, argv + argc, [](std::string_view word) { return word == "--help" || word == "-h"; }))
    return showHelp(argc, argv);

  Application application(argc, argv);
  application.setApplicationDisplayName("Velmora");
  // Hide the app's own arguments from Qt: its web engine would take --device for a graphics option.
  const QStringList arguments = application.arguments();
  argc = 1;
  // Locks the data folder. Declared here, so that the folder stays locked after run() has returned: background work may
  // still write to it.
  std::optional<SingleInstance> instance;
  const int code = run(application, arguments, instance);
  if (background::end()) return code;
  std::fflush(nullptr);
  std::_Exit(code);
}
