// Measures how long it takes to make a 12-megapixel photo ready for sending, and how many frames the window misses in a
// row meanwhile.
#include <benchmark/benchmark.h>

#include <QtCore/QCryptographicHash>
#include <QtCore/QTemporaryDir>
#include <QtGui/QImageReader>
#include <QtGui/QPainter>
#include <QtWidgets/QApplication>

#include "TurnUntil.h"
#include "model/Settings.h"
#include "pictures/CompressImage.h"
#include "runtime/Clock.h"

namespace {

constexpr int LIMIT = 1024;

// Writes a picture with soft areas, edges and noise, so that it decodes and encodes like a photo. Returns its path.
QString photo(const QString& folder) {
  QImage picture(4000, 3000, QImage::Format_RGB32);
  QPainter painter(&picture);
  QLinearGradient sky(0, 0, 4000, 3000);
  sky.setColorAt(0, QColor(90, 140, 220));
  sky.setColorAt(1, QColor(240, 200, 150));
  painter.fillRect(picture.rect(), sky);
  std::srand(1);
  for (int i = 0; i < 3000; ++i) {
    painter.setBrush(QColor(std::rand() % 256, std::rand() % 256, std::rand() % 256, 90));
    painter.drawEllipse(std::rand() % 4000, std::rand() % 3000, std::rand() % 300, std::rand() % 300);
  }
  painter.end();
  for (int y = 0; y < picture.height(); ++y) {
    auto* const line = reinterpret_cast<QRgb*>(picture.scanLine(y));
    for (int x = 0; x < picture.width(); ++x) {
      const int noise = std::rand() % 9 - 4;
      const auto with = [noise](int channel) { return std::clamp(channel + noise, 0, 255); };
      line[x] = qRgb(with(qRed(line[x])), with(qGreen(line[x])), with(qBlue(line[x])));
    }
  }
  const QString path = folder + "/photo.jpg";
  picture.save(path, "JPEG", 92);
  return path;
}

struct Photo {
  Photo() {
    velmora::Settings::instance().dataFolder = folder.path();
    path = photo(folder.path());
  }
  QTemporaryDir folder;
  QString path;
};

const Photo& thePhoto() {
  static const Photo only;
  return only;
}

// Measures how long the app takes to compress a photo, and whether the window is blocked meanwhile. The counter
// missed_frames is the highest number of frames missed in a row.
void Compress(benchmark::State& state) {
  const Photo& photo = thePhoto();
  double missed = 0;
  for (auto _ : state) {
    bool done = false;
    QElapsedTimer sinceFrame;
    sinceFrame.start();
    velmora::Timer frames;
    const auto countMissed = [&] {
      missed = std::max(missed, double(sinceFrame.restart()) / velmora::Clock::FRAME_MS - 1);
    };
    frames.repeat(velmora::Clock::FRAME_MS, countMissed);
    velmora::CompressImage::getInstance().compress(photo.path, LIMIT, LIMIT, "pictures/",
                                                   [&](int code, const auto&, const QString& error) {
                                                     if (code != 0) state.SkipWithError(qPrintable(error));
                                                     done = true;
                                                   });
    velmora::turnUntil("The compression of a photo", [&] { return done; });
    countMissed();
  }
  state.counters["missed_frames"] = std::max(0.0, std::floor(missed));
}

// For comparison, does the same work as Compress() with Qt alone, on the main thread.
void QtAlone(benchmark::State& state) {
  const Photo& photo = thePhoto();
  for (auto _ : state) {
    const QImage small = QImage(photo.path).scaled(LIMIT, LIMIT, Qt::KeepAspectRatio, Qt::SmoothTransformation);
    const QString path = photo.folder.filePath("qt.jpg");
    if (!small.save(path, "JPEG", 80)) state.SkipWithError("not saved");
    QFile file(path);
    if (!file.open(QIODevice::ReadOnly)) state.SkipWithError("not read");
    benchmark::DoNotOptimize(QCryptographicHash::hash(file.readAll(), QCryptographicHash::Md5));
  }
}

BENCHMARK(Compress)->Unit(benchmark::kMillisecond)->UseRealTime();
BENCHMARK(QtAlone)->Unit(benchmark::kMillisecond)->UseRealTime();

}  // namespace

int main(int argc, char** argv) {
  qputenv("QT_QPA_PLATFORM", "offscreen");
  QApplication app(argc, argv);
  benchmark::Initialize(&argc, argv);
  benchmark::RunSpecifiedBenchmarks();
}
