/*
 * Checks how pictures are picked, scaled down, stored, uploaded and fetched, against servers that
 * run inside the test. The base fixture points the app's settings at a local web server and a
 * temporary data folder, and notes the path of every request. The chat fixture adds a login at the
 * IM server, since chat uploads need a ticket from there. Most tests start the work, let waitFor()
 * run until the callbacks have come, and then compare result codes, stored files and the server's
 * own copy. Time limits are tested by advancing the app's Clock, which must go on while a test
 * waits for a pause to end.
 */
#include <gtest/gtest.h>

#include <QtGui/QColorSpace>
#include <QtNetwork/QTcpServer>
#include <QtNetwork/QTcpSocket>

#include "imsocket/ClientType.h"
#include "imsocket/IMSocket.h"
#include "imsocket/SocketErrorCode.h"
#include "imsocket/user/IUser.h"
#include "localserver/Demo.h"
#include "localserver/people/UserService.h"
#include "localserver/web/WebServices.h"
#include "model/Config.h"
#include "model/ResourceDirectory.h"
#include "model/UserSession.h"
#include "mvc/ResultCode.h"
#include "pictures/ChooseImage.h"
#include "pictures/CompressImage.h"
#include "pictures/ImageCompression.h"
#include "pictures/ImageUpload.h"
#include "pictures/ImgDownload.h"
#include "pictures/ImgUpload.h"
#include "pictures/JpegFile.h"
#include "pictures/PoolUpload.h"
#include "platform/PicturePicker.h"
#include "runtime/Http.h"
#include "runtime/PictureFile.h"
#include "runtime/PictureLoad.h"
#include "test_support/FullDisk.h"
#include "test_support/HeavyPictures.h"
#include "test_support/Support.h"

namespace velmora {
namespace {

// Gives the digest as lower-case hex text. The servers and the picture store both find a picture
// under this name.
QString md5(const QByteArray& bytes) {
  return QString::fromLatin1(QCryptographicHash::hash(bytes, QCryptographicHash::Md5).toHex());
}

// Returns a small JPEG in one colour. Pictures of different colours differ in their bytes and so
// in their digests, which lets a test tell them apart on the server.
QByteArray jpeg(QRgb color) {
  QImage picture(20, 10, QImage::Format_RGB32);
  picture.fill(color);
  QByteArray bytes;
  QBuffer buffer(&bytes);
  picture.save(&buffer, "JPEG");
  return bytes;
}

// Gives each test an empty data folder and a web server of its own, so that no picture stored by
// one test can answer a request of another.
class Pictures : public testing::Test {
 protected:
  Pictures() {
    web.http.listen();
    Settings& settings = Settings::instance();
    settings.pictureServer = web.http.address();
    // The pool is a list separated by commas. Both entries lead to the same server, so an upload
    // arrives there whichever entry the app picks.
    settings.picturePool = web.http.address() + "," + web.http.address();
    settings.dataFolder = folder.path();
    web.http.onRequest = [this](const localserver::HttpRequest& request) { requests += request.path; };
  }

  // Stores a wholly transparent picture in the test's folder and returns its path. A PNG keeps the
  // transparency, but a JPEG cannot.
  QString save(const QString& name, const QSize& size, const char* format = "JPEG") {
    QImage picture(size, QImage::Format_ARGB32);
    picture.fill(Qt::transparent);
    const QString path = folder.filePath(name);
    EXPECT_TRUE(picture.save(path, format));
    return path;
  }

  QTemporaryDir folder;
  localserver::World world{{.bare = true}};
  // Refers to a service inside `world`, so it must be declared after it.
  localserver::WebServices& web = world.get<localserver::WebServices>();
  QStringList requests;
};

// Tests the pictures in chats. The merchant is logged in at the IM server, which issues the tickets for uploads.
class ChatPictures : public Pictures {
 protected:
  // Connects and then logs in, waiting for each answer. AreSentOnceTheLineIsBack calls this a
  // second time to restore a lost connection, so it must also work when a session has existed
  // before.
  void SetUp() override {
    ASSERT_TRUE(im.listen());
    std::optional<int> code;
    const auto hear = [&](const SocketDataAgent& agent) { code = agent.code; };
    IMSocket::socket().init(ClientType::CLIENT_TYPE_MOBILE);
    IMSocket::socket().connect({"127.0.0.1", im.port()}, hear);
    ASSERT_TRUE(waitFor([&] { return code == SocketErrorCode::SUCCESS; }));
    UserLoginReq login;
    login.account = "fangchan";
    login.passwd = "velmora123";
    // Both steps report through `hear`. Without this reset, the wait for the login would end at
    // once on the SUCCESS of the connection.
    code.reset();
    IMSocket::user().login(login, hear);
    ASSERT_TRUE(waitFor([&] { return code == SocketErrorCode::SUCCESS; }));
  }
  // The socket is shared by all tests in the process, so it must not stay connected to a server
  // that ends with this test.
  void TearDown() override { IMSocket::socket().closeSocket(); }

  // Starts an upload to customer 2002 and returns at once. The result code is appended to `codes`
  // when it comes. The size of 20 x 10 is passed even if the bytes are no picture.
  void send(const QByteArray& picture) {
    upload.startImageUpload({UID, "2002", md5(picture), picture, 20, 10},
                            [this](int code, const ImageUploadData&) { codes.append(code); });
  }
  // Waits for this many result codes. The clock runs meanwhile, so that pauses end.
  bool waitForCodes(qsizetype count) {
    return waitFor([&] {
      // Advances only while codes are missing, so the time that a test measures afterwards ends
      // soon after the last code.
      if (codes.size() < count) Clock::instance().advance(40);
      return codes.size() >= count;
    });
  }

  const QString UID = QString::number(localserver::demo::BROKER);
  localserver::IMServer& im = world.get<localserver::IMServer>();
  localserver::WebSessions& sessions = world.get<localserver::WebSessions>();
  localserver::UserService& users = world.get<localserver::UserService>();
  // The request for a ticket. Tests use this route to fail it, hold it back or count it.
  const localserver::Route tickets = world["user.get_session"];
  ImgUpload upload;
  QList<int> codes;
};

// All three are sent before a ticket can have come, so they must wait for the same one instead of
// requesting one each.
TEST_F(ChatPictures, ThreeSentQuicklyArriveAfterOneTicket) {
  const QByteArray sent[] = {jpeg(0xff0000), jpeg(0x00ff00), jpeg(0x0000ff)};
  for (const QByteArray& picture : sent) send(picture);
  upload.startImageUpload({UID, "2002", md5({}), QByteArray(), 0, 0});  // ignored, since its data is null
  // Uses waitFor() directly, so nothing advances the clock here: the uploads must succeed without
  // a pause that a test has to end.
  ASSERT_TRUE(waitFor([&] { return codes.size() == 3; }));
  EXPECT_EQ(codes, QList<int>({0, 0, 0}));
  EXPECT_EQ(sessions.ticketsIssued(), 1);
  // The codes do not say which picture they belong to. Only the server's copies show that each
  // arrived whole under its own digest.
  for (const QByteArray& picture : sent) EXPECT_EQ(web.chatPicture("2002", md5(picture)), picture);
  EXPECT_FALSE(upload.isRunning());
}

// The first request for a ticket fails, and later ones stay unanswered until release(). So the
// first picture has to be given up, while the second still gets its turn.
TEST_F(ChatPictures, ATicketMayTakeLongButHoldsUpNobodyForGood) {
  tickets.next().fail();
  tickets.after(1).hold();
  const QByteArray lost = jpeg(0xff0000), next = jpeg(0x00ff00);
  const qint64 start = Clock::instance().now();
  send(lost);
  send(next);
  ASSERT_TRUE(waitForCodes(1));
  EXPECT_EQ(codes.first(), ImgUpload::REFUSED);
  // Giving up sooner would lose pictures on a line that is merely slow.
  EXPECT_GE(Clock::instance().now() - start, LineCalls::LISTENING_MS);
  // The server holds back three requests for a ticket: two for `lost`, since the app repeats this request if no answer
  // comes, and one for `next`.
  ASSERT_TRUE(waitFor([&] { return tickets.held() == 3; }));
  // The ticket for `next` comes 8 seconds late on the app's clock, and must still be used.
  Clock::instance().advance(8000);
  // This also answers the requests for `lost`. The app has given up that picture, and must not upload it any more.
  tickets.release();
  ASSERT_TRUE(waitForCodes(2));
  EXPECT_EQ(codes.last(), ImgUpload::SENT);
  EXPECT_TRUE(web.chatPicture("2002", md5(lost)).isEmpty());
  EXPECT_EQ(web.chatPicture("2002", md5(next)), next);
}

TEST_F(ChatPictures, AreSentOnceTheLineIsBack) {
  im.gone();
  // Waits until the app itself has noticed the loss. Otherwise send() could still run as if the
  // connection were up, and the test would not cover a picture that has to wait.
  ASSERT_TRUE(waitFor([] { return !IMSocket::socket().getConnected(); }));
  send(jpeg(0xff0000));
  Clock::instance().advance(9000);
  // An ASSERT inside SetUp() leaves only SetUp(). This macro ends the test as well if the new
  // login fails.
  ASSERT_NO_FATAL_FAILURE(SetUp());
  ASSERT_TRUE(waitForCodes(1));
  EXPECT_EQ(codes.first(), ImgUpload::SENT);
}

TEST_F(ChatPictures, ARefusedTicketIsReplaced) {
  send(jpeg(0xff0000));
  ASSERT_TRUE(waitForCodes(1));
  // Makes the ticket from the first upload invalid on the server. The app still has it, so it must
  // fetch a new one after the refusal and send the picture again, without reporting an error.
  sessions.end(UID.toUtf8());
  send(jpeg(0x00ff00));
  ASSERT_TRUE(waitForCodes(2));
  EXPECT_EQ(codes, QList<int>({0, 0}));

  // Now every ticket is refused, so a new one does not help. The upload must end with REFUSED
  // instead of trying for ever.
  world["/upload/auth"].fail(500);
  send(jpeg(0x0000ff));
  ASSERT_TRUE(waitForCodes(3));
  EXPECT_EQ(codes.last(), ImgUpload::REFUSED);
}

TEST_F(ChatPictures, ASilentServerFailsAllThatWaitWithinAMinute) {
  world["/upload/auth"].silent();
  const qint64 start = Clock::instance().now();
  for (const QRgb color : {0xff0000, 0x00ff00, 0x0000ff}) send(jpeg(color));
  ASSERT_TRUE(waitForCodes(3));
  EXPECT_EQ(codes, QList<int>(3, ImgUpload::REFUSED));
  // The limit holds for all three together. If each picture waited in turn for its own full time,
  // the last one could take far longer than the user would wait.
  EXPECT_LT(Clock::instance().now() - start, 60'000);
}

TEST_F(ChatPictures, OfAMerchantWhoLeftDoNotAskForTheNextOnesTicket) {
  tickets.hold();
  send(jpeg(0xff0000));
  send(jpeg(0x00ff00));
  // The first picture waits for its held ticket, the second for its turn. Both must end with
  // REFUSED, and the count of 1 shows that the second has sent no request in the name of a
  // merchant who is gone.
  UserSession::instance().end();
  ASSERT_TRUE(waitForCodes(2));
  EXPECT_EQ(codes, QList<int>({ImgUpload::REFUSED, ImgUpload::REFUSED}));
  EXPECT_EQ(tickets.count(), 1);
}

// A picture server that reads hardly more bytes than a test tells it to.
class SlowLine : public QTcpServer {
 public:
  // Listens on a port that the system chooses. The small read buffer makes Qt stop reading when it
  // is full, so that TCP slows down the sender until takes() collects the bytes.
  SlowLine() {
    listen(QHostAddress::LocalHost);
    connect(this, &QTcpServer::newConnection, this, [this] {
      // Only the latest connection is served. If the app opens a new one, takes() and answer() go
      // on with that.
      socket_ = nextPendingConnection();
      socket_->setReadBufferSize(PIECE);
    });
  }
  QString address() const { return QString("http://127.0.0.1:%1").arg(serverPort()); }
  // Waits until the server has read this many bytes more, and returns false if they do not come.
  // What is read beyond that counts for the next call. With reads of 9'000 bytes, takes(50'000)
  // ends after the sixth at 54'000, so `ahead_` is 4'000 and the next takes(50'000) waits for only
  // 46'000.
  bool takes(qint64 bytes) {
    ahead_ -= bytes;
    return waitFor([&] {
      const QByteArray read = socket_ ? socket_->readAll() : QByteArray();
      // The request to /auth is answered at once with an empty body and is not counted, so the
      // count begins with the upload that follows.
      if (read.contains("/auth"))
        answer("");
      else
        ahead_ += read.size();
      return ahead_ >= 0;
    });
  }
  // Needs a connection, so takes() must have succeeded before. The length tells the app where the
  // answer ends, since the connection stays open.
  void answer(const QByteArray& text) {
    socket_->write("HTTP/1.1 200 OK\r\nContent-Length: " + QByteArray::number(text.size()) + "\r\n\r\n" + text);
  }

 private:
  // Keep this well below the amounts passed to takes(), since it limits how far the sender can get
  // ahead of the test.
  static constexpr qint64 PIECE = 10'000;
  QTcpSocket* socket_ = nullptr;
  // How many bytes more the server has read than the test has told it to. Negative while takes() waits for bytes.
  qint64 ahead_ = 0;
};

TEST_F(ChatPictures, TakeAsLongAsTheLineNeedsButNotForEver) {
  SlowLine line;
  Settings::instance().pictureServer = line.address();
  for (const bool arrives : {true, false}) {
    codes.clear();
    send(QByteArray(500'000, 'x'));
    // Eight rounds of 50'000 bytes and 10 seconds each make 80 seconds on the clock. That is
    // longer than the minute within which a silent server must be given up, so a limit on the
    // whole upload would fail here. Only the time without progress may count.
    for (int taken = 0; taken < 400'000; taken += 50'000) {
      ASSERT_TRUE(line.takes(50'000));
      Clock::instance().advance(10'000);
      EXPECT_TRUE(codes.empty()) << taken;
    }
    // In the first pass, the server reads on and confirms the upload. In the second, it reads no
    // more, and waitForCodes() advances the clock until the app gives up.
    if (arrives) {
      ASSERT_TRUE(line.takes(100'000));
      line.answer("");
    }
    ASSERT_TRUE(waitForCodes(1));
    EXPECT_EQ(codes.first(), arrives ? ImgUpload::SENT : ImgUpload::REFUSED);
  }
}

TEST_F(Pictures, TheAssistantsUploadAnswersOnce) {
  const auto item = std::make_shared<ImgAssistantData>();
  item->uid = "1001";
  item->data = jpeg(0xff0000);
  item->md5 = md5(item->data);
  const auto send = [&] {
    QList<int> codes;
    // Nothing here keeps the ImageUpload after this statement, so it must keep itself alive until
    // it has answered.
    std::make_shared<ImageUpload>()->upload(item, [&](int code, const auto& same) {
      codes.append(code);
      EXPECT_EQ(same, item);
    });
    EXPECT_TRUE(waitFor([&] { return !codes.empty(); }));
    // The condition is never true, so this just waits a little longer. A second answer would then
    // show up as a second code in the list.
    waitFor([] { return false; }, 20);
    return codes;
  };
  EXPECT_EQ(send(), QList<int>{0});
  EXPECT_EQ(web.chatPicture("1001", item->md5), item->data);
  // Fails one request only, whereas hangUp() lasts until mend(). An answer with an HTTP error
  // gives -3, a broken connection -2.
  world["/"].next().fail(503);
  EXPECT_EQ(send(), QList<int>{-3});
  world["/"].hangUp();
  EXPECT_EQ(send(), QList<int>{-2});
  world["/"].mend();
  // A network with a login page of its own answers every request with that page.
  web.http.on("/portal", [](const auto&) { return localserver::HttpResponse{200, "log in, please"}; });
  // The app ends up at a page with status 200, although the picture was never stored. It must
  // report -3, not success.
  web.http.on("/upload", [](const auto&) {
    return localserver::HttpResponse{302, "", "text/plain", {{"Location", "/portal"}}};
  });
  EXPECT_EQ(send(), QList<int>{-3});
}

TEST_F(Pictures, ThePoolGivesAPlainFileName) {
  // Returns the type of the event and the path that the upload has afterwards. A second event
  // before the wait ends would be joined to the first and so fail the comparison.
  const auto send = [&](const std::shared_ptr<PoolUpload>& pool, const QByteArray& picture) {
    QString told;
    for (const char* type : {PoolUpload::COMPLETE, PoolUpload::ERROR, PoolUpload::IO_ERROR})
      pool->addEventListener(type, [&](EventObject& event) { told += event.type(); });
    pool->upLoadPic(picture);
    EXPECT_TRUE(waitFor([&] { return !told.isEmpty(); }));
    return told + " " + pool->serverPath;
  };
  const QByteArray picture = jpeg(0xff0000);
  EXPECT_EQ(send(std::make_shared<ImageUpload2>(), picture), "complete /p1/big/n_s00000001.jpg");
  EXPECT_EQ(web.poolPicture("/p1/big/n_s00000001.jpg"), picture);
  // The server numbers the files of both folders with one counter, so this is number 2 although it
  // is the first one under /bidding.
  EXPECT_EQ(send(std::make_shared<ImageUpload3>(), picture), "complete /bidding/big/n_s00000002.jpg");
  EXPECT_EQ(send(std::make_shared<ImageUpload2>(), ""), "error /p1/big/");
  world["/"].fail(502);
  EXPECT_EQ(send(std::make_shared<ImageUpload2>(), picture), "ioError /p1/big/");
  world["/"].mend();
  // Each of these answers has status 200 but is no plain file name: a page, two that lead to a
  // parent folder, one with a space and one with two lines. The path must stay at the folder,
  // without any part of the answer.
  for (const char* body : {"<html>busy</html>", "../n.jpg", "..", "a b.jpg", "a.jpg\nb.jpg"}) {
    web.http.on("/", [&](const auto&) { return localserver::HttpResponse{200, body}; });
    EXPECT_EQ(send(std::make_shared<ImageUpload2>(), picture), "error /p1/big/") << body;
  }
}

TEST_F(Pictures, AreFetchedOnceInTheOrderOfTheTaps) {
  const QByteArray first = jpeg(0xff0000), second = jpeg(0x00ff00);
  web.addChatPicture("1001", first);
  web.addChatPicture("1001", second);
  const auto item = [](const QByteArray& picture) {
    return std::make_shared<PicUrlItem>("1001", 1, md5(picture), 20, 10);
  };
  const auto a = item(first), b = item(second), again = item(first), missing = item("missing");
  ImgDownload download;
  // Five taps need only three requests: `a` is tapped twice, and `again` is another item with the
  // same picture.
  for (const auto& one : {a, a, b, again, missing}) download.startDownloadImg(one);
  EXPECT_EQ(a->url.value(), ImgDownload::LOADING_IMG);
  // The missing picture was tapped last. As they are fetched in order, the others are done when
  // this one has failed.
  ASSERT_TRUE(waitFor([&] { return missing->url.value() == ImgDownload::FAIL_IMG; }));
  const QString file = ResourceDirectory::sharedFile(ResourceType::IMAGE, md5(first));
  EXPECT_EQ(a->url.value(), file);
  EXPECT_EQ(again->url.value(), file);
  EXPECT_EQ(b->url.value(), ResourceDirectory::sharedFile(ResourceType::IMAGE, md5(second)));
  EXPECT_EQ(requests.size(), 3);
  QFile stored(file);
  ASSERT_TRUE(stored.open(QIODevice::ReadOnly));
  EXPECT_EQ(stored.readAll(), first);

  // A tap on a picture that has failed requests it again.
  web.addChatPicture("1001", "missing");
  download.startDownloadImg(missing);
  EXPECT_EQ(missing->url.value(), ImgDownload::LOADING_IMG);
  ASSERT_TRUE(waitFor([&] { return missing->url.value() == ImgDownload::FAIL_IMG; })) << "it is no picture";
  // The server now has bytes that match the digest but are no picture. They must not be stored, or
  // they would be found there at the next tap.
  EXPECT_FALSE(QFile::exists(ResourceDirectory::sharedFile(ResourceType::IMAGE, missing->md5)));
}

TEST_F(Pictures, AnMd5FromAMessageNamesNoOtherFile) {
  ImgDownload download;
  // The digest becomes a file name, so it must be exactly 32 hex digits. The third text has 32
  // characters but ends in a slash. The last is a full-width zero, which a check for Unicode
  // digits would accept.
  for (const QString md5 : {"../../../../etc/passwd", "", "0123456789abcdef0123456789abcde/", "０"}) {
    const auto item = std::make_shared<PicUrlItem>("1001", 1, md5, 1, 1);
    download.startDownloadImg(item);
    EXPECT_EQ(item->url.value(), ImgDownload::FAIL_IMG) << md5.toStdString();
  }
  EXPECT_TRUE(requests.empty());
}

// A few bytes from a stranger can hold a picture that is far too large to show, or name a file on this device.
TEST_F(Pictures, FromStrangersAreKeptSmallAndArePictures) {
  // At one bit per pixel and in one colour, this makes a tiny file. With 4 bytes per pixel it
  // would fill 100 MB, so it must be scaled down.
  QImage sheet(5000, 5000, QImage::Format_Mono);
  sheet.fill(0);
  QByteArray bytes;
  QBuffer buffer(&bytes);
  sheet.save(&buffer, "PNG");
  EXPECT_EQ(PictureFile::readSent(bytes).size(), QSize(2000, 2000));

  // A progressive JPEG of 120 megapixels in one colour.
  const QByteArray tables = QByteArray::fromHex("ffd8ffdb004300") + QByteArray(64, 1) +
                            QByteArray::fromHex("ffc400140001") + QByteArray(16, 0);
  const QByteArray scan = QByteArray::fromHex("ffc200110827102ee003012200021100031100ffda000c03010002000300000000");
  EXPECT_TRUE(PictureFile::readSent(tables + scan + QByteArray(351'563, 0) + QByteArray::fromHex("ffd9")).isNull());

  // The drawing is well-formed and its digest is right, so only its format can be the reason for
  // the refusal.
  const QByteArray drawing = "<svg xmlns=\"http://www.w3.org/2000/svg\" width=\"9\" height=\"9\"/>";
  web.addChatPicture("1001", drawing);
  const auto item = std::make_shared<PicUrlItem>("1001", 1, md5(drawing), 9, 9);
  ImgDownload download;
  download.startDownloadImg(item);
  ASSERT_TRUE(waitFor([&] { return item->url.value() != ImgDownload::LOADING_IMG; }));
  EXPECT_EQ(item->url.value(), ImgDownload::FAIL_IMG);
}

TEST_F(Pictures, OnlyTheMerchantsOwnMayBeLargeAndProgressive) {
  QByteArray photo = scannedJpeg(9000, 2);
  QBuffer file(&photo);
  ASSERT_TRUE(file.open(QIODevice::ReadOnly));
  // The same bytes are read in both ways. From the merchant's own file they are scaled down, but
  // as a picture sent by somebody else they are refused.
  EXPECT_EQ(PictureFile::read(&file).size(), QSize(2000, 2000));
  EXPECT_TRUE(PictureFile::readSent(photo).isNull());
}

TEST_F(Pictures, ThatNeverComeHoldUpNoCallOfTheMerchants) {
  for (const char* path : {"/stuck", "/page"})
    web.http.on(path, [](const auto&) { return localserver::HttpResponse{200, "ok"}; });
  // Requests to /stuck reach the server but get no answer, while /page on the same server still
  // works.
  world["/stuck"].silent();
  std::vector<std::shared_ptr<PictureLoad>> stuck;
  for (int i = 0; i < 10; ++i)
    stuck.emplace_back(std::make_shared<PictureLoad>(QString("%1/stuck?%2").arg(web.http.address()).arg(i)))->start();
  // The call below must start when the pictures already occupy their connections, or it would
  // prove nothing.
  ASSERT_TRUE(waitFor([&] { return requests.contains("/stuck"); }));
  bool hasCome = false;
  const Subscription call = sendHttp({.url = QUrl(web.http.address() + "/page")}, [&](auto&) { hasCome = true; });
  EXPECT_TRUE(waitFor([&] { return hasCome; }));
}

TEST_F(Pictures, ComeAfterAnAnswerWhoseHeaderNeverEnded) {
  QTcpServer site;
  ASSERT_TRUE(site.listen(QHostAddress::LocalHost));
  std::vector<QTcpSocket*> lines;
  // Feeds each connection a header line that never ends. It adds another megabyte only after the
  // last one has been sent, so the test's own memory stays small. It returns false, so waitFor()
  // can use it as a condition that runs until the time is up.
  const auto goOn = [&] {
    while (QTcpSocket* const line = site.nextPendingConnection()) {
      line->write("HTTP/1.1 200 OK\r\nA: ");
      lines.push_back(line);
    }
    for (QTcpSocket* const line : lines)
      if (line->bytesToWrite() == 0) line->write(QByteArray(1'000'000, 'a'));
    return false;
  };
  const auto load = [](const QString& address) {
    const auto picture = std::make_shared<PictureLoad>(address);
    picture->start();
    return picture;
  };
  const auto loadEndless = [&] {
    const auto endless = load(QString("http://127.0.0.1:%1/").arg(site.serverPort()));
    waitFor(goOn, 500);
    Clock::instance().advance(60'000);
    EXPECT_EQ(endless->state(), PictureLoad::FAILED);
  };
  loadEndless();
  ASSERT_EQ(lines.size(), 1u);
  web.http.on("/good", [](const auto&) { return localserver::HttpResponse{200, jpeg(0xff0000), "image/jpeg"}; });
  const auto good = load(web.http.address() + "/good");
  // Goes on feeding the endless answer, so that the good picture must load beside it and not after
  // it.
  EXPECT_TRUE(waitFor([&] { return goOn() || good->state() == PictureLoad::COMPLETE; }, 10'000));

  // Each endless picture keeps a thread busy, even after the app has given it up. So the app connects to only a few of
  // them.
  for (int i = 0; i < 5; ++i) loadEndless();
  // Six endless pictures were requested in all, one above and five in the loop.
  EXPECT_LE(lines.size(), 4u);
}

TEST_F(Pictures, FromStrangersAreOfTheFormatsThatPhonesMake) {
  const QByteArray noted = notedPng(3, 1'000'000);
  EXPECT_EQ(PictureFile::readSent(noted).size(), QSize(1, 1));
  EXPECT_EQ(PictureFile::readSent(noted).text(), "") << "unpacked notes fill the memory";
  QElapsedTimer time;
  // Measures real time, not the app's Clock, since unpacking costs the processor's time.
  time.start();
  EXPECT_EQ(PictureFile::readSent(notedPng(20, 7'900'000)).size(), QSize(1, 1));
  EXPECT_LT(time.elapsed(), 1000) << "nor are they unpacked to learn its size";
  EXPECT_FALSE(PictureFile::readSent(jpeg(0xff0000)).isNull());
  EXPECT_FALSE(PictureFile::readSent(jpeg(0xff0000) + QByteArray(4 << 20, 0)).isNull()) << "a camera makes as much";
  // The same picture is accepted with 4 MiB of zeros behind it and refused with 10 MiB, so the
  // limit on a sent file lies between these.
  EXPECT_TRUE(PictureFile::readSent(jpeg(0xff0000) + QByteArray(10 << 20, 0)).isNull());

  const QByteArray drawing = endlessGif(10'000);
  // Shows that Qt itself can read this GIF, so the refusal below comes from readSent() and not
  // from broken data.
  EXPECT_FALSE(QImage::fromData(drawing).isNull());
  EXPECT_TRUE(PictureFile::readSent(drawing).isNull());
}

TEST_F(Pictures, ThatAreCutShortAreFetchedAnew) {
  QImage noise(200, 200, QImage::Format_RGB32);
  // Noise hardly compresses, so a tenth of the file really lacks most of the picture. The fixed
  // seed gives the same bytes in each run.
  QRandomGenerator(7).fillRange(reinterpret_cast<quint32*>(noise.bits()), noise.sizeInBytes() / 4);
  for (const char* format : {"JPEG", "PNG"}) {
    SCOPED_TRACE(format);
    QByteArray whole;
    QBuffer buffer(&whole);
    ASSERT_TRUE(noise.save(&buffer, format));
    // The server may have changed the picture, so that its digest does not match.
    const auto item = std::make_shared<PicUrlItem>("1001", 1, md5(format), 200, 200);
    const QString path = ResourceDirectory::sharedFile(ResourceType::IMAGE, item->md5);
    // A cut file already lies where the app looks first. It must not be shown just because it
    // exists.
    ASSERT_EQ(storeFile(path, whole.left(whole.size() / 10)), "");
    ImgDownload download;
    const auto fetch = [&](const QByteArray& answer) {
      web.http.on("/download", [answer](const auto&) { return localserver::HttpResponse{200, answer}; });
      // This sets LOADING_IMG before it returns, so the wait below cannot end on the FAIL_IMG of
      // the call before.
      download.startDownloadImg(item);
      EXPECT_TRUE(waitFor([&] { return item->url.value() != ImgDownload::LOADING_IMG; }));
      return item->url.value();
    };
    EXPECT_EQ(fetch(whole.left(whole.size() / 10)), ImgDownload::FAIL_IMG);
    ASSERT_EQ(storeFile(path, "<html>busy</html>"), "");
    EXPECT_EQ(fetch(whole), path);
    EXPECT_EQ(QFileInfo(path).size(), whole.size());
  }
}

// Each picture must fit into a square of `limit` and keep its proportions. For 700 x 2000 and 720,
// the factor is 0.36, which gives 252 x 720. For 3000 x 2 and 640, the height would be 0.43 and
// round to nothing, so it must stay at least 1.
TEST_F(Pictures, AreScaledDownNeverUp) {
  const struct {
    QSize size;
    int limit;
    QSize result;
  } cases[] = {{{1280, 960}, 640, {640, 480}}, {{960, 1280}, 640, {480, 640}},    {{1000, 333}, 640, {640, 213}},
               {{500, 400}, 640, {500, 400}},  {{2048, 1536}, 1024, {1024, 768}}, {{700, 2000}, 720, {252, 720}},
               {{3000, 2}, 640, {640, 1}}};
  const QString directory = ResourceDirectory::getUserDictoryByType("1001", ResourceType::IMAGE);
  // All compressions are requested together, and each answer must belong to its own picture.
  int answered = 0;
  for (const auto& one : cases) {
    // The width serves as the file name, so each case needs a width of its own.
    const QString file = save(QString::number(one.size.width()) + ".jpg", one.size);
    CompressImage::getInstance().compress(
        file, one.limit, one.limit, directory, [&](int code, const auto& picture, const QString&) {
          // An ASSERT in here leaves only the callback. Then `answered` is not increased, and the
          // wait at the end fails.
          ASSERT_EQ(code, CompressImage::STORED);
          EXPECT_EQ(QImage::fromData(picture->data).size(), one.result);
          EXPECT_EQ(picture->md5, md5(picture->data));
          EXPECT_EQ(picture->img.value(), ResourceDirectory::userFile("1001", ResourceType::IMAGE, picture->md5));
          QFile stored(picture->img.value());
          EXPECT_TRUE(stored.open(QIODevice::ReadOnly) && stored.readAll() == picture->data);
          ++answered;
        });
  }
  ASSERT_TRUE(waitFor([&] { return answered == int(std::size(cases)); }));
}

// Returns the JPEG with the EXIF orientation tag of a camera that was held sideways.
QByteArray sideways(const QByteArray& jpeg) {
  const QByteArray mark = QByteArray::fromHex(
      "ffe10022457869660000"
      "4d4d002a00000008"
      "0001011200030000000100060000"
      "00000000");
  // Puts the tag right behind the two bytes with which each JPEG starts, where readers look for
  // it.
  return jpeg.left(2) + mark + jpeg.mid(2);
}

TEST_F(Pictures, OfACameraHeldSidewaysArriveUpright) {
  QImage photo(1600, 800, QImage::Format_RGB32);
  photo.fill(Qt::blue);
  QPainter(&photo).fillRect(0, 0, 800, 800, Qt::red);  // the upper half once the picture is upright
  QByteArray bytes;
  QBuffer buffer(&bytes);
  photo.save(&buffer, "JPEG");
  QFile file(folder.filePath("sideways.jpg"));
  ASSERT_TRUE(file.open(QIODevice::WriteOnly) && file.write(sideways(bytes)) > 0);
  file.close();
  // The upright picture is 800 x 1600. The second limits show whether it is turned before it is
  // scaled: then it becomes 200 x 400. Scaled first, it would be 600 x 300 and, once turned, 300 x
  // 600, which is higher than the limit of 400.
  for (const QSize& limits : {QSize(640, 640), QSize(600, 400)}) {
    QImage small;
    CompressImage::getInstance().compress(
        file.fileName(), limits.width(), limits.height(), "/pictures/",
        [&](int, const auto& picture, const QString&) { small = QImage::fromData(picture->data); });
    ASSERT_TRUE(waitFor([&] { return !small.isNull(); }));
    EXPECT_EQ(small.size(), QSize(limits.height() / 2, limits.height()));
    // Both points fit both sizes. The halves meet at a height of 320 or 200, so y = 50 lies in the
    // upper one and y = 350 in the lower one.
    EXPECT_GT(qRed(small.pixel(100, 50)), 200);
    EXPECT_GT(qBlue(small.pixel(100, 350)), 200);
  }
}

TEST_F(Pictures, TellACustomerNothingButWhatTheyShow) {
  QImage photo(40, 30, QImage::Format_RGB32);
  photo.fill(Qt::red);
  photo.setText("Comment", "at home");
  photo.setColorSpace(QColorSpace::AdobeRgb);
  QByteArray bytes;
  QBuffer buffer(&bytes);
  photo.save(&buffer, "JPEG");
  QFile file(folder.filePath("commented.jpg"));
  // Makes sure that the comment is in the file at first. Otherwise its absence from the result
  // would mean nothing.
  ASSERT_TRUE(bytes.contains("at home") && file.open(QIODevice::WriteOnly) && file.write(bytes) > 0);
  file.close();
  QByteArray sent;
  CompressImage::getInstance().compress(file.fileName(), 40, 30, "/pictures/",
                                        [&](int, const auto& picture, const QString&) { sent = picture->data; });
  ASSERT_TRUE(waitFor([&] { return !sent.isEmpty(); }));
  EXPECT_FALSE(sent.contains("at home"));
  // The colour profile must survive, since without it the colours of an Adobe RGB photo would look
  // wrong.
  EXPECT_TRUE(QImage::fromData(sent).colorSpace().isValid());
}

TEST_F(Pictures, CompressionTellsWhatWentWrong) {
  const QString good = save("good.png", {10, 10}, "PNG");
  // Returns the code of one compression. Success must come with a picture and no error text, and
  // failure with an error text and no picture.
  const auto compress = [&](const QString& file, const QString& directory) {
    std::optional<int> told;
    CompressImage::getInstance().compress(file, 640, 640, directory,
                                          [&](int code, const auto& picture, const QString& error) {
                                            told = code;
                                            EXPECT_EQ(code == 0, error.isEmpty());
                                            EXPECT_EQ(code == 0, picture != nullptr);
                                          });
    EXPECT_TRUE(waitFor([&] { return told.has_value(); }));
    return *told;
  };
  LogLines log;
  EXPECT_EQ(compress(good, "/pictures/"), CompressImage::STORED);
  EXPECT_EQ(compress(folder.filePath("none.jpg"), "/pictures/"), CompressImage::LOAD_FAILED);
  // This user name would lead out of its folder, so nothing may be stored for it.
  EXPECT_EQ(compress(good, ResourceDirectory::getUserDictoryByType("../x", ResourceType::IMAGE)),
            CompressImage::STORE_FAILED);
  EXPECT_EQ(compress(good, "/good.png/"), CompressImage::STORE_FAILED) << "a file stands where the folder should";
  // Three of the four calls have failed, but only two lines may appear as errors in the log.
  EXPECT_EQ(log.lines.filter("Error : ").size(), 2);
}

TEST_F(Pictures, OnAFullDiskLeaveNothingBehind) {
  QStringList stored;
  // The first size just fits on the disk, the second is slightly too large and the third by far.
  // storeFile() returns an empty text on success, so `stored` lists what it claims to have
  // written.
  for (const int size : {4096, 5000, 50'000}) {
    const FullDisk disk(4096);
    if (storeFile(folder.filePath(QString::number(size)), QByteArray(size, 'x')).isEmpty())
      stored += QString::number(size);
  }
  EXPECT_EQ(stored, QStringList("4096"));
  // A file cut off by the full disk would appear here and later be taken for a whole picture.
  EXPECT_EQ(QDir(folder.path()).entryList(QDir::Files), stored);
}

TEST_F(Pictures, TheChatCompressorServesOneAtATime) {
  QStringList told;
  ImageCompression::Result result;
  const auto compression = std::make_shared<ImageCompression>();
  for (const char* type :
       {ImageCompressionEvent::IS_BUSY, ImageCompressionEvent::DATA_HAS_PROBLEM, ImageCompressionEvent::LOADER_IOERROR,
        ImageCompressionEvent::FILESTREAM_IOERROR, ImageCompressionEvent::IMAGE_COMPRESSION_COMPLETE})
    compression->addEventListener(type, [&](EventObject& event) {
      told += event.type();
      const auto& data = static_cast<ImageCompressionEvent&>(event).data;
      // Events without data leave the last result as it is. Data of another type would make
      // any_cast throw.
      if (data.has_value()) result = std::any_cast<ImageCompression::Result>(data);
    });
  const QString shared = ResourceDirectory::getDictoryByType(ResourceType::IMAGE);
  const QString photo = save("photo.png", {1280, 960}, "PNG"), text = folder.filePath("text.jpg");
  QFile file(text);
  ASSERT_TRUE(file.open(QIODevice::WriteOnly));
  file.write("no picture");
  file.close();

  // The order matters. The missing file fails at once and leaves the compressor free, so the
  // second call starts work and the third finds it busy.
  compression->start(folder.filePath("none.jpg"), shared, 720, 720);
  compression->start(photo, shared, 720, 720);
  compression->start(photo, shared, 720, 720);
  ASSERT_TRUE(waitFor([&] { return told.size() == 3; }));
  EXPECT_EQ(told, (QStringList{"data_has_problem", "IS_BUSY", "image_compression_complete"}));
  // The width of 1280 is reduced to 720, a factor of 0.5625, so the height of 960 becomes 540.
  EXPECT_EQ(QSize(result.imgWidth, result.imgHeight), QSize(720, 540));
  EXPECT_EQ(result.oldSize, QFileInfo(photo).size());
  EXPECT_EQ(result.newSize, QFileInfo(result.url).size());
  EXPECT_EQ(result.url, ResourceDirectory::sharedFile(ResourceType::IMAGE, md5(result.byteArray)));
  EXPECT_EQ(QImage(result.url).pixel(5, 5), qRgb(255, 255, 255)) << "transparent pictures stand on white";

  // This file exists but is no picture, which is reported differently from a missing file.
  // Afterwards the compressor must be free again.
  compression->start(text, shared, 720, 720);
  ASSERT_TRUE(waitFor([&] { return told.size() == 4; }));
  EXPECT_EQ(told.last(), "loader_ioerror");
  EXPECT_FALSE(compression->isRunning());
}

// Keeps the answers instead of calling them, so that a test can give them in any order. `picks` is
// in the order of the calls.
struct FakePicker : IPicturePicker {
  bool hasCamera() const override { return true; }
  bool hasAlbum() const override { return true; }
  void takePhoto(Answer answer) override { picks.push_back(std::move(answer)); }
  void browseAlbum(Answer answer) override { picks.push_back(std::move(answer)); }
  bool canAddToAlbum() const override { return true; }
  void addToAlbum(const QString& file) override { copied += file; }

  std::vector<Answer> picks;
  QStringList copied;
};

TEST_F(Pictures, EachPickAnswersItsOwnCaller) {
  FakePicker picker;
  // The picker is shared by the whole process and now refers to a local object. The last line must
  // restore it, so use no ASSERT in this test, since that could return before.
  const auto before = std::exchange(ChooseImage::picker, [&]() -> IPicturePicker& { return picker; });
  QStringList told;
  const auto hear = [&](const char* name) {
    return
        [&told, name](const QString& file) { told += file.isNull() ? QString(name) + " null" : name + (" " + file); };
  };
  ChooseImage::camera(hear("camera"));
  ChooseImage::album(hear("album"), [&] { told += "album cancelled"; });
  ChooseImage::album(hear("silent"));
  ChooseImage::album(hear("data"));
  ChooseImage::camera(hear("broken"));
  // The answers come in another order than the calls. A cancelled pick calls only the second
  // callback, if there is one, so "silent" tells nothing. A failed pick calls the first one with a
  // null path.
  picker.picks[1]({PickedPicture::CANCELLED, {}, {}});
  picker.picks[2]({PickedPicture::CANCELLED, {}, {}});
  picker.picks[0]({PickedPicture::PICTURE, "/a.jpg", {}});
  picker.picks[4]({PickedPicture::FAILED, {}, {}});
  EXPECT_EQ(told, (QStringList{"album cancelled", "camera /a.jpg", "broken null"}));
  EXPECT_TRUE(picker.copied.isEmpty());

  // Now the picker gives bytes instead of a path, so the app must write them to a file itself.
  // Only the photo from the camera is also added to the album, since the other one is there
  // already.
  picker.picks[3]({PickedPicture::PICTURE, {}, "from the album"});
  picker.picks[0]({PickedPicture::PICTURE, {}, "from the camera"});
  const QString fromAlbum = told.value(3).section(' ', 1), fromCamera = told.value(4).section(' ', 1);
  EXPECT_NE(fromAlbum, fromCamera) << "the same name, in folders of their own";
  EXPECT_EQ(QFileInfo(fromAlbum).fileName(), QFileInfo(fromCamera).fileName());
  EXPECT_EQ(picker.copied, QStringList(fromCamera));
  QFile file(fromAlbum);
  EXPECT_TRUE(file.open(QIODevice::ReadOnly) && file.readAll() == "from the album");
  // The app has made these folders outside the test's own one, so nothing else removes them.
  for (const QString& path : {fromAlbum, fromCamera}) QDir(QFileInfo(path).path()).removeRecursively();

  // Names a file as the folder for temporary files, so no folder can be made in it. The variable
  // must be unset again, or later tests could not write there either.
  qputenv("TMPDIR", save("a file.jpg", {1, 1}).toUtf8());
  picker.picks[0]({PickedPicture::PICTURE, {}, "x"});
  qunsetenv("TMPDIR");
  EXPECT_EQ(told.last(), "camera null") << "it cannot be written";
  ChooseImage::picker = before;
}

}  // namespace
}  // namespace velmora
