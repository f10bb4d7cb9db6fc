// Makes the picture files that the app loads. Every SVG becomes a picture for each screen density, every other file is
// copied. Files that are up to date are skipped. Any failure fails the build.
//
//   exportAssets SOURCE_FOLDER TARGET_FOLDER
//
// An SVG's own size is its size in pixels at 320 DPI. Examples of where its copies go:
//   resource3_0/icon/close.svg         resource3_0/dpi_160/icon/close.png and so on ("resource" likewise)
//   resource3_0/zp/companyLogo.jpg.svg resource3_0/dpi_160/zp/companyLogo.jpg and so on
//   launch/logo_DPI.svg                launch/logo_160.png and so on
//   res/face/face (1).svg              res/face/face (1).png, one copy in its own size
#include <QCoreApplication>
#include <QDirIterator>
#include <QFileInfo>
#include <QImageWriter>
#include <QPainter>
#include <QSaveFile>
#include <QSvgRenderer>
#include <QThreadPool>
#include <atomic>
#include <cstdio>

namespace {

constexpr int kDesignDpi = 320;
constexpr int kDensities[] = {160, 240, 320, 480};

std::atomic<int> failures = 0;
thread_local QString current;  // the picture that this thread works on

struct Copy {
  QString path;
  int dpi;
};

QList<Copy> copiesOf(const QString& svg) {
  QString path = svg.chopped(4);
  if (QFileInfo(path).suffix() != "jpg") path += ".png";
  const QString root = path.section('/', 0, 0);
  const bool byFolder = root == "resource3_0" || root == "resource";
  if (!byFolder && !path.contains("DPI")) return {{path, kDesignDpi}};
  QList<Copy> copies;
  for (int dpi : kDensities) {
    const QString density = QString::number(dpi);
    copies.append(
        {byFolder ? root + "/dpi_" + density + path.mid(root.size()) : QString(path).replace("DPI", density), dpi});
  }
  return copies;
}

QString renderTo(const QString& target, QSvgRenderer& svg, int dpi) {
  const QSizeF size = QSizeF(svg.defaultSize()) * dpi / kDesignDpi;
  const bool opaque = target.endsWith(".jpg");
  QImage image(size.toSize(), opaque ? QImage::Format_RGB32 : QImage::Format_ARGB32_Premultiplied);
  image.fill(opaque ? Qt::white : Qt::transparent);
  QPainter painter(&image);
  svg.render(&painter, QRectF(image.rect()));
  painter.end();

  QSaveFile file(target);
  if (!file.open(QIODevice::WriteOnly)) return file.errorString();
  QImageWriter writer(&file, opaque ? "jpg" : "png");
  writer.setQuality(opaque ? 92 : 60);
  if (!writer.write(image)) return writer.errorString();
  return file.commit() ? QString() : file.errorString();
}

QString exportPicture(const QString& source, const QList<Copy>& copies) {
  current = source;
  QSvgRenderer svg;
  if (!svg.load(source) || svg.defaultSize().isEmpty()) return "not a picture with a size";
  for (const Copy& copy : copies) {
    if (const QString error = renderTo(copy.path, svg, copy.dpi); !error.isEmpty()) return copy.path + ": " + error;
  }
  return {};
}

QString copyFile(const QString& source, const QString& target) {
  QFile::remove(target);
  return QFile::copy(source, target) ? QString() : "cannot be copied to " + target;
}

void report(const QString& source, const QString& error) {
  if (error.isEmpty()) return;
  ++failures;
  std::fprintf(stderr, "%s: error: %s\n", qPrintable(source), qPrintable(error));
}

// Qt reports SVG content that it leaves out as a warning only: the picture would be wrong, so it counts as an error.
void failOnSvgWarning(QtMsgType, const QMessageLogContext& context, const QString& text) {
  std::fprintf(stderr, "%s: %s\n", qPrintable(current), qPrintable(text));
  if (qstrcmp(context.category, "qt.svg") == 0) ++failures;
}

}  // namespace

int main(int argc, char** argv) {
  QCoreApplication app(argc, argv);
  const QStringList arguments = app.arguments();
  if (arguments.size() != 3) {
    std::fprintf(stderr, "usage: exportAssets SOURCE_FOLDER TARGET_FOLDER\n");
    return 2;
  }
  qInstallMessageHandler(failOnSvgWarning);
  const QDir from(QFileInfo(arguments[1]).absoluteFilePath());
  const QDir to(QFileInfo(arguments[2]).absoluteFilePath());
  const QDateTime toolTime = QFileInfo(app.applicationFilePath()).lastModified();

  QDirIterator files(from.path(), QDir::Files, QDirIterator::Subdirectories);
  while (files.hasNext()) {
    const QString source = files.next();
    const QString name = from.relativeFilePath(source);
    if (!name.contains('/')) continue;  // README.md and CMakeLists.txt, which are no pictures
    const bool picture = name.endsWith(".svg");
    QList<Copy> copies = picture ? copiesOf(name) : QList<Copy>{{name, 0}};
    const QDateTime newest = std::max(files.fileInfo().lastModified(), toolTime);
    bool stale = false;
    for (Copy& copy : copies) {
      copy.path = to.filePath(copy.path);
      const QFileInfo target(copy.path);
      stale = stale || !target.exists() || target.lastModified() < newest;
      if (!target.dir().exists()) to.mkpath(target.path());
    }
    if (!stale) continue;
    if (picture) {
      QThreadPool::globalInstance()->start([source, copies] { report(source, exportPicture(source, copies)); });
    } else {
      report(source, copyFile(source, copies.first().path));
    }
  }
  QThreadPool::globalInstance()->waitForDone();
  return failures == 0 ? 0 : 1;
}
