// Usage: gallery FOLDER [PAGE ...]. Saves pictures of the pages and tours with these names, or of all if none is named.
// A page becomes FOLDER/PAGE-DPI.png, and each screen of a tour FOLDER/TOUR-SCREEN-DPI.png, at three densities.
#include <cstdio>

#include "../sandbox/TimeLimit.h"
#include "Gallery.h"
#include "runtime/Assets.h"
#include "runtime/Background.h"
#include "runtime/DLogger.h"
#include "runtime/Device.h"

using namespace velmora;

constexpr int DENSITIES[] = {240, 320, 480};
constexpr char NO_PICTURE[] = "no picture at";

int main(int argc, char** argv) {
  qputenv("QT_QPA_PLATFORM", "offscreen");
  QApplication app(argc, argv);
  const QStringList arguments = app.arguments();
  if (arguments.size() < 2) return std::puts("gallery FOLDER [PAGE ...]"), 2;
  const QDir folder(arguments[1]);
  folder.mkpath(".");
  Assets::setRoot(ASSETS_FOLDER);
  Clock::instance().setManualTime();

  int faults = 0;
  const auto fault = [&](const QString& text) {
    ++faults;
    std::fprintf(stderr, "%s\n", qUtf8Printable(text));
  };
  const QStringList wanted = arguments.mid(2);
  const auto isWanted = [&](const char* name) { return wanted.isEmpty() || wanted.contains(name); };
  QSet<QString> shown;
  // Run the tours first, since they need the app's own controllers. Some gallery pages register controllers that never
  // answer (silentController()).
  for (const GalleryTour* tour : GalleryTour::all())
    for (const int dpi : DENSITIES) {
      if (!isWanted(tour->name)) continue;
      shown.insert(tour->name);
      allowTimeFor(tour->name);
      Tour driver(dpi, folder.filePath(tour->name));
      try {
        tour->go(driver);
      } catch (const std::exception& error) {
        fault(error.what());
      }
      for (const QString& text : driver.log.errors + driver.log.lines.filter(NO_PICTURE)) fault(text);
    }

  DLogger::setTarget([&](const QString& text, DLogger::Level level) {
    if (level >= DLogger::ERROR || text.startsWith(NO_PICTURE)) fault(text);
  });
  for (const int dpi : DENSITIES) {
    Device::instance().screenDPI = dpi;
    ApplicationInfo::initialization();
    for (const GalleryPage* page : GalleryPage::all()) {
      if (!isWanted(page->name)) continue;
      shown.insert(page->name);
      allowTimeFor(page->name);
      Stage stage(720, 1280);
      ApplicationInfo::setStage(&stage);
      const auto navigator = ViewNavigator::create();
      page->show(stage);
      Clock::instance().advance(900);
      // Waits for the pictures, which other threads decode.
      background::waitForDone();
      QCoreApplication::sendPostedEvents(nullptr, QEvent::MetaCall);
      Clock::instance().advance(100);
      QImage picture(stage.picture().size(), QImage::Format_RGB32);
      picture.fill(Qt::white);
      QPainter(&picture).drawImage(0, 0, stage.picture());
      picture.save(folder.filePath(QString("%1-%2.png").arg(page->name).arg(dpi)));
      PopUpManager::getInstance().cleanPool();
      navigator->popAllView();
      ApplicationInfo::setStage(nullptr);
    }
  }
  for (const QString& name : wanted)
    if (!shown.contains(name)) fault("no page or tour is called " + name);
  std::printf("%d pages and tours, %d faults, in %s\n", int(shown.size()), faults, qPrintable(folder.path()));
  return faults ? 1 : 0;
}
