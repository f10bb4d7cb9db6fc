/*
 * Drives the photo strip of a form through taps on a test stage and checks which photos it takes,
 * uploads and hands to a publish. PhotoStrip replaces the device's picker with Album, which
 * answers at once, and points the picture server setting at HeldPool, which keeps an upload open
 * until a test calls answer(). So a test decides in which order uploads end and what happens in
 * between.
 */
#include "../ui/UiTest.h"

#include "../ui/Touches.h"
#include "forms/photos/ImageCubeThumbRenderer.h"
#include "forms/photos/PostTakePhotoController.h"
#include "model/Settings.h"
#include "pictures/ChooseImage.h"
#include "platform/PicturePicker.h"
#include "runtime/Background.h"

namespace velmora {
namespace {

using testing::ElementsAre;

// A picture server that answers only when a test says so. It names each photo after its size, as in "640x480".
class HeldPool {
 public:
  HeldPool() {
    server_.listen(QHostAddress::LocalHost);
    QObject::connect(&server_, &QTcpServer::newConnection, [this] { follow(server_.nextPendingConnection()); });
  }
  QString address() const { return QString("http://127.0.0.1:%1").arg(server_.serverPort()); }
  bool holds(const QString& name) const { return held_.contains(name); }
  // The photo must be held, because an unknown name yields a null socket.
  bool wasCutOff(const QString& name) const { return held_[name]->state() == QAbstractSocket::UnconnectedState; }
  // Waits until the photo has arrived, then takes it out of held_, so that a second upload of the
  // same size can be held and answered anew. The reply's body is the name, which is ASCII, so its
  // length in characters is also its length in bytes.
  void answer(const QString& name, int status = 200) {
    ASSERT_TRUE(waitFor([&] { return holds(name); })) << name.toStdString();
    QTcpSocket* const line = held_.take(name);
    line->write(QString("HTTP/1.1 %1 -\r\nConnection: close\r\nContent-Length: %2\r\n\r\n%3")
                    .arg(status)
                    .arg(name.size())
                    .arg(name)
                    .toUtf8());
    line->disconnectFromHost();
  }

  QStringList received;

 private:
  void follow(QTcpSocket* line) {
    // A request can arrive in several pieces, so each connection gathers its own buffer. The JPEG
    // end marker at its end shows that the whole photo is there.
    QObject::connect(line, &QTcpSocket::readyRead, [this, line, request = QByteArray()]() mutable {
      request += line->readAll();
      if (!request.endsWith("\xFF\xD9")) return;
      const QImage photo = QImage::fromData(request.mid(request.indexOf("\r\n\r\n") + 4), "JPEG");
      received += QString("%1x%2").arg(photo.width()).arg(photo.height());
      // Photos under way at the same time need different sizes, because a second one of the same
      // name would take the first one's place here.
      held_[received.last()] = line;
    });
  }

  QTcpServer server_;
  QHash<QString, QTcpSocket*> held_;
};

struct Album : IPicturePicker {
  bool hasCamera() const override { return false; }
  bool hasAlbum() const override { return true; }
  void takePhoto(Answer) override { ADD_FAILURE(); }
  void browseAlbum(Answer answer) override { answer(next); }
  PickedPicture next;
};

class PhotoStrip : public UiTest {
 protected:
  PhotoStrip() {
    Settings::instance().picturePool = pool.address();
    Settings::instance().dataFolder = folder.path();
    frames(2);
  }
  ~PhotoStrip() override {
    // Background work may still use the folder, so it has to end before the members are destroyed.
    // The picker is global and captures this fixture, so it must be put back as well.
    background::waitForDone();
    ChooseImage::picker = devicePicker;
    PopUpManager::getInstance().cleanPool();
  }

  void start(bool uploadAtOnce = false) {
    controller.emplace(strip, PhotoRules{.uid = "1001", .uploadAtOnce = uploadAtOnce});
  }
  QString file(int width, int height) {
    const QString path = folder.filePath(QString("%1-%2.png").arg(width).arg(height));
    QImage photo(width, height, QImage::Format_RGB32);
    photo.fill(Qt::darkGreen);
    EXPECT_TRUE(photo.save(path));
    return path;
  }
  // Includes the plus button while there is room for another photo. The pointers do not own the
  // tiles, so fetch them anew after the strip has changed.
  std::vector<const Element*> tiles() const {
    std::vector<const Element*> all;
    const Element& gallery = *strip->childAt(0);
    for (int i = 0; i < gallery.numChildren(); ++i) all.push_back(gallery.childAt(i).get());
    return all;
  }
  void tapText(const QString& text) {
    touches::tapText(*stage, text);
    seconds(1);
  }
  void choose(const QString& path, const QString& source = "从相册选择") {
    // Album answers during the taps below, so its answer must be ready before them. An empty path
    // stands for a picker that fails.
    album.next.outcome = path.isEmpty() ? PickedPicture::FAILED : PickedPicture::PICTURE;
    album.next.file = path;
    touches::tap(tiles().empty() ? *strip : *tiles().back());
    seconds(1);
    tapText(source);
  }
  void tapDeleteMark(size_t index) {
    stage->tap(tiles().at(index)->toStage({ImageCubeThumbRenderer::SIZE + 8, ImageCubeThumbRenderer::SIZE + 8}));
    frames(2);
  }
  void expectAlert(const QString& text) {
    seconds(1);
    EXPECT_TRUE(touches::shownText(*stage, text)) << text.toStdString();
    tapText("确定");
  }
  void publish() {
    // A publish without photos adds an empty string, so the length of published counts the answers
    // in that case too.
    controller->uploads()->finish([this](const PhotoUploads::Outcome& sent) {
      published += sent.failed.isEmpty() ? sent.serverPaths.join('|') : sent.wordsForFailed();
      latest = sent.latest;
    });
  }
  bool answered(int count) {
    return waitFor([&] { return published.size() == count; });
  }

  QTemporaryDir folder;
  HeldPool pool;
  Album album;
  const std::function<IPicturePicker&()> devicePicker =
      std::exchange(ChooseImage::picker, [this]() -> Album& { return album; });
  const std::shared_ptr<PostTakePhoto> strip = stage->add<PostTakePhoto>(3);
  std::optional<PostTakePhotoController> controller;
  QStringList published;
  QString latest;
};

TEST_F(PhotoStrip, TakesEachPhotoOnceNewestFirstWhileThereIsRoom) {
  start();
  int added = 0;
  controller->onAdded = [&] { ++added; };
  const QString a = file(10, 10), b = file(20, 10), c = file(30, 10);
  choose(a);
  choose(a);
  expectAlert("该照片已选择");
  choose({});
  expectAlert("选择无效图片，请重试!");
  choose(b, "拍照");
  expectAlert("您的手机不支持拍照！");
  choose(b);
  choose(c);
  EXPECT_THAT(strip->getVOsByLocalUrl(), ElementsAre(c, b, a));
  EXPECT_EQ(tiles().size(), 3u);
  EXPECT_EQ(added, 3);

  tapDeleteMark(1);
  choose(b);  // taps the plus button, which is there again because a photo was deleted
  EXPECT_THAT(strip->getVOsByLocalUrl(), ElementsAre(b, c, a));
  // The photo has to be shrunk before its file goes, so that the alert comes from the tap and not
  // from a failed shrink.
  ASSERT_TRUE(waitFor([&] { return strip->images->at(2)->isCompressed; }));
  QFile::remove(a);
  touches::tap(*tiles()[2]);
  expectAlert("图片不存在");
  EXPECT_TRUE(pool.received.isEmpty());
}

TEST_F(PhotoStrip, APublishWaitsForAllAndGetsThemInTheStripsOrder) {
  start();
  publish();
  // The longer side shrinks to 640: 1280x960 is halved to 640x480 and 900x1800 becomes 320x640.
  // The empty path adds no photo.
  strip->setVOsByLocalUrl({file(1280, 960), "", file(900, 1800)});
  strip->addStoredPhoto("/p1/big/old", file(5, 5));
  publish();  // before any photo has been shrunk
  pool.answer("640x480");
  // Lets the first upload finish before the second is answered, so that latest has one possible
  // value.
  ASSERT_TRUE(waitFor([&] { return !strip->images->at(0)->serverUrl.isEmpty(); }));
  pool.answer("320x640");
  ASSERT_TRUE(answered(2));
  EXPECT_EQ(latest, "/p1/big/320x640");
  // Nothing is left to send, so this publish has to answer before it returns: no wait follows.
  publish();
  const QString all = "/p1/big/640x480|/p1/big/320x640|/p1/big/old";
  EXPECT_THAT(published, ElementsAre("", all, all));
  EXPECT_EQ(pool.received.size(), 2);
}

TEST_F(PhotoStrip, FailuresAreNamedAndTriedAgainByATapOrTheNextPublish) {
  start();
  const QString missing = file(30, 10);
  QFile::remove(missing);
  // The second photo will fail at the server and the third because its file is gone, so the
  // message names positions 2 and 3, counted from 1.
  strip->setVOsByLocalUrl({file(10, 10), file(20, 10), missing});
  publish();
  pool.answer("10x10");
  pool.answer("20x10", 502);
  ASSERT_TRUE(answered(1));
  seconds(1);
  EXPECT_FALSE(touches::shownText(*tiles()[0], "重试"));
  EXPECT_TRUE(touches::shownText(*tiles()[1], "重试"));

  touches::tap(*tiles()[1]);
  EXPECT_FALSE(touches::shownText(*tiles()[1], "重试"));
  pool.answer("20x10");
  file(30, 10);
  publish();
  pool.answer("30x10");
  ASSERT_TRUE(answered(2));
  EXPECT_THAT(published,
              ElementsAre("第2、3张照片上传失败，请重试或删除后再发布", "/p1/big/10x10|/p1/big/20x10|/p1/big/30x10"));
  EXPECT_EQ(pool.received.count("10x10"), 1);
}

TEST_F(PhotoStrip, ARemovedPhotoIsNeitherAwaitedNorPublished) {
  start(true);
  choose(file(10, 10));
  choose(file(20, 10));
  pool.answer("10x10");
  // The second photo must be on its way before it is deleted, or there would be no connection to
  // cut off. As the newest it is tile 0.
  ASSERT_TRUE(waitFor([&] { return pool.holds("20x10"); }));
  publish();
  tapDeleteMark(0);
  ASSERT_TRUE(answered(1));
  EXPECT_THAT(published, ElementsAre("/p1/big/10x10"));
  EXPECT_TRUE(waitFor([&] { return pool.wasCutOff("20x10"); }));
}

TEST_F(PhotoStrip, APostTakesItsPhotosAlongWhenItsFormIsLeft) {
  start();
  strip->setVOsByLocalUrl({file(10, 10)});
  // Keeps the uploads alive without the form. publish() must come before the reset, since it
  // reaches them through the controller.
  const auto takenAlong = controller->uploads();
  publish();
  strip->destroy();
  controller.reset();
  pool.answer("10x10");
  ASSERT_TRUE(answered(1));
  EXPECT_THAT(published, ElementsAre("/p1/big/10x10"));
}

}  // namespace
}  // namespace velmora
