// Tests pictures that do not come with the app. Anybody may have made them.
#include <sys/stat.h>

#include "UiTest.h"
#include "test_support/ScannedJpeg.h"
#include "ui/component/BitmapImage.h"

namespace velmora {
namespace {

// Writes pictures into a temporary folder and shows them in a frame. Loading ends some time after
// the source is set, so show() waits for an event and told keeps the types of all events received.
class ForeignPictures : public UiTest {
 protected:
  // The cache is shared by the whole program and would otherwise keep these pictures for later
  // tests.
  ~ForeignPictures() override { cache.removeAllCacheEntries(); }

  QString save(const QString& name, const QSize& size) const {
    QImage picture(size, QImage::Format_Mono);
    picture.fill(1);
    EXPECT_TRUE(picture.save(folder.filePath(name), "PNG"));
    return folder.filePath(name);
  }
  std::shared_ptr<BitmapImage> show(const QString& source, const QSizeF& frame) {
    const auto picture = stage->add<BitmapImage>();
    for (const char* type : {EventObject::COMPLETE, Picture::FAILED})
      picture->addEventListener(type, [this](EventObject& event) { told += event.type(); });
    picture->setWidth(frame.width());
    picture->setHeight(frame.height());
    picture->setSource(source);
    // Counts after setSource(), so an event sent from inside that call would not end the wait.
    const qsizetype before = told.size();
    EXPECT_TRUE(await([&] { return told.size() > before; })) << source.toStdString();
    return picture;
  }
  template <class Condition>
  bool await(Condition holds) {
    return waitFor([&] {
      frames();
      return holds();
    });
  }

  QTemporaryDir folder;
  ImageCatchLoader& cache = ImageCatchLoader::getInstance();
  QStringList told;
};

TEST_F(ForeignPictures, AreKeptAtTheSizeOfTheirFrame) {
  const QString square = save("square", {2000, 2000}), thin = save("thin", {30'000, 120});
  // The picture is reduced until it just covers the frame: 2000 × 2000 becomes 140 × 140 for a
  // frame of 140 × 110.
  EXPECT_EQ(show(square, {140, 110})->image().size(), QSize(140, 140));
  // Covering the frame would take 27,500 × 110 pixels, some 12 MB at four bytes each, so the
  // memory needs a bound of its own. The small picture below is not enlarged.
  EXPECT_LT(show(thin, {140, 110})->image().sizeInBytes(), 2 << 20);
  EXPECT_EQ(show(save("small", {40, 20}), {140, 110})->image().size(), QSize(40, 20));

  // Setting one side is enough; the other one follows from the picture.
  const auto open = stage->add<BitmapImage>();
  open->setWidth(300);
  open->setSource(square);
  EXPECT_TRUE(await([&] { return open->height() == 300; }));
}

TEST_F(ForeignPictures, GrowFinerWithTheirFrame) {
  const auto picture = show(save("square", {2000, 2000}), {100, 100});
  told.clear();
  picture->setWidth(400);
  picture->setHeight(400);
  frames();
  EXPECT_EQ(picture->image().size(), QSize(100, 100)) << "it stays until the finer one is there";
  EXPECT_TRUE(await([&] { return picture->image().size() == QSize(400, 400); }));
  // Loading the finer picture sends no further event to the listeners.
  EXPECT_EQ(told, QStringList());
}

TEST_F(ForeignPictures, AreCachedByTheirBytes) {
  const QString file = save("square", {2000, 2000});
  std::vector<std::weak_ptr<PictureLoad>> loads;
  for (int i = 0; i < 40; ++i) {
    const QString name = folder.filePath(QString::number(i));
    ASSERT_TRUE(QFile::link(file, name));
    show(name, {700, 700})->removeFromParent();
    // Weak pointers show what the cache has dropped without keeping it alive. The links give one
    // file 40 names and so 40 entries.
    loads.push_back(cache.getCacheEntry(PictureLoad::sourceForSize(name, {700, 700})));
    ASSERT_FALSE(loads.back().expired());
  }
  frames();
  const auto kept = std::erase_if(loads, [](const auto& load) { return !load.expired(); });
  // One picture takes 700 × 700 × 4 = 1,960,000 bytes, so between 6 and 12 of the 40 may remain.
  EXPECT_THAT(kept * 700 * 700 * 4, testing::AllOf(testing::Gt(10 << 20), testing::Le(24 << 20)));
}

// A server can name any path as a picture, and a new screen may forget to check it.
TEST_F(ForeignPictures, AreReadFromFilesOnly) {
  // Opening a pipe for reading normally blocks until somebody writes to it, so the loader must
  // refuse it beforehand.
  const QString pipe = folder.filePath("pipe");
  ASSERT_EQ(mkfifo(qPrintable(pipe), 0600), 0);
  for (const QString& source : {pipe, "file://" + pipe, QString("/dev/ptmx"), folder.path()})
    EXPECT_TRUE(show(source, {140, 110})->image().isNull());
  EXPECT_EQ(told, QStringList(4, Picture::FAILED));
}

TEST_F(ForeignPictures, ThatAreScannedWithoutEndAreNotDecoded) {
  const auto shows = [&](int side, int scans, bool hidden = false) {
    // Each case has its own file name, so the cache cannot answer with the picture of another.
    QFile file(folder.filePath(QString("%1-%2-%3").arg(side).arg(scans).arg(hidden)));
    // The file is still open when it is shown, so its bytes must be flushed first.
    EXPECT_TRUE(file.open(QIODevice::WriteOnly) && file.write(scannedJpeg(side, scans, hidden)) > 0 && file.flush());
    return !show(file.fileName(), {140, 110})->image().isNull();
  };
  EXPECT_TRUE(shows(64, 20));
  EXPECT_TRUE(shows(7680, 10));
  EXPECT_FALSE(shows(64, 101));
  EXPECT_TRUE(shows(64, 20, true));
  EXPECT_FALSE(shows(64, 101, true));
  // The limit falls with size: 20 scans pass at 64 pixels a side, but 100 fail at 7680, where 10
  // still pass.
  EXPECT_FALSE(shows(7680, 100)) << "the larger the picture, the more each scan costs";
}

}  // namespace
}  // namespace velmora
