#include <QtGui/QScreen>
#include <cstdio>

#include "app/velmora_for_android.h"
#include "model/Settings.h"
#include "runtime/Assets.h"
#include "runtime/Guard.h"
#include "runtime/Window.h"
#include "sql/EncodeClass.h"

using namespace velmora;

namespace {

// What escapes a handler is logged here, and the loop goes on.
struct Application : QApplication {
  using QApplication::QApplication;
  bool notify(QObject* receiver, QEvent* event) override {
    bool done = false;
    guarded("event", [&] { done = QApplication::notify(receiver, event); });
    return done;
  }
};

// The density of a phone that the desktop has room for, should no setting name one.
int fittingDpi() {
  const int room = QGuiApplication::primaryScreen()->availableGeometry().height();
  for (const int dpi : {320, 240})
    if (640 * dpi / 160 <= room) return dpi;
  return 160;
}

}  // namespace

int main(int argc, char** argv) {
  Application application(argc, argv);
  application.setApplicationName("velmora");
  application.setApplicationDisplayName("Velmora");
  Settings::instance().dpi = fittingDpi();
  if (const auto refusal = Settings::instance().read(application.arguments())) {
    std::fprintf(refusal->exitCode ? stderr : stdout, "%s\n", qUtf8Printable(refusal->text));
    return refusal->exitCode;
  }
  Assets::setRoot(QDir(application.applicationDirPath()).filePath("assets"));
  EncodeClass::setKeyStore(std::make_shared<SystemKeyStore>());

  velmora_for_android app;
  Window window(app.stage());
  window.show();
  try {
    app.start();
  } catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 1;
  }
  return application.exec();
}
