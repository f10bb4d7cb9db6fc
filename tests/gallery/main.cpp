// gallery FOLDER [PAGE ...]: saves FOLDER/PAGE-DPI.png for each page, or for those named, at three densities.
#include <cstdio>

#include "Gallery.h"
#include "runtime/Assets.h"
#include "runtime/Background.h"
#include "runtime/DLogger.h"
#include "runtime/Device.h"

using namespace velmora;

int main(int argc, char** argv) {
  qputenv("QT_QPA_PLATFORM", "offscreen");
  QApplication app(argc, argv);
  const QStringList arguments = app.arguments();
  if (arguments.size() < 2) return std::puts("gallery FOLDER [PAGE ...]"), 2;
  const QDir folder(arguments[1]);
  folder.mkpath(".");
  Assets::setRoot(ASSETS_FOLDER);
  Clock::instance().stepByHand();

  int faults = 0;
  DLogger::setTarget([&](const QString& text, DLogger::Level level) {
    if (level < DLogger::ERROR && !text.startsWith("no picture at")) return;
    ++faults;
    std::fprintf(stderr, "%s\n", qUtf8Printable(text));
  });
  for (const int dpi : {240, 320, 480}) {
    Device::instance().screenDPI = dpi;
    ApplicationInfo::initialization();
    for (const GalleryPage* page : GalleryPage::all()) {
      if (arguments.size() > 2 && !arguments.contains(page->name)) continue;
      Stage stage(360 * dpi / 160, 640 * dpi / 160);
      ApplicationInfo::setStage(&stage);
      const auto navigator = ViewNavigator::create();
      page->show(stage);
      Clock::instance().advance(900);
      // Pictures that are decoded beside the one thread.
      background::pool().waitForDone();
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
  std::printf("%d pages, %d faults, in %s\n", int(GalleryPage::all().size()), faults, qPrintable(folder.path()));
  return faults ? 1 : 0;
}
