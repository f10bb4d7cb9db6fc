// What strangers can cost a merchant: memory by many pictures, time by heavy ones, by long voices and by notices.
//
//   bench_strangers          10,000 pictures, each shown once, and as many notices of each kind
//   bench_strangers 500      fewer
#include <QtCore/QCryptographicHash>
#include <QtWidgets/QApplication>

#include "driver/Driver.h"
#include "friend/Friend.pb.h"
#include "localserver/World.h"
#include "localserver/line/IMServer.h"
#include "localserver/web/HttpServer.h"
#include "model/ResourceDirectory.h"
#include "msg/Msg.pb.h"
#include "pictures/ImgDownload.h"
#include "pictures/JpegFile.h"
#include "platform/desktop/VoiceManagers.h"
#include "runtime/Background.h"
#include "runtime/Http.h"
#include "runtime/Stage.h"
#include "test_support/HeavyPictures.h"
#include "test_support/Support.h"
#include "ui/component/BitmapImage.h"
#include "web/Web.pb.h"

namespace velmora {
namespace {

constexpr int A_SCREENFUL = 8, PATIENCE_MS = 300'000, SLOW_MS = 20'000;
constexpr QSizeF FRAME{140, 110};  // that of a post's card in a chat

double residentMb() {
  QFile status("/proc/self/statm");
  if (!status.open(QIODevice::ReadOnly)) return 0;
  return status.readAll().split(' ').value(1).toDouble() * 4096 / 1e6;
}

// The most that is in memory at one time from now on, beyond what is there already.
class Peak {
 public:
  Peak() {
    QFile marks("/proc/self/clear_refs");
    if (marks.open(QIODevice::WriteOnly | QIODevice::Unbuffered)) marks.write("5");
  }
  double mb() const {
    QFile status("/proc/self/status");
    if (!status.open(QIODevice::ReadOnly)) return 0;
    const QByteArray text = status.readAll();
    return text.mid(text.indexOf("VmHWM:") + 6).trimmed().split(' ').value(0).toDouble() * 1024 / 1e6 - before_;
  }

 private:
  const double before_ = residentMb();
};

struct Silence : Loudspeaker {
  bool play(const VoiceClip&, std::function<void()>) override { return hasPlayed = true; }
  void stop() override {}
  bool hasPlayed = false;
};

// A web server that begins each answer, and goes on with the same for ever.
class Endless : public QTcpServer {
 public:
  Endless(const QByteArray& beginning, const QByteArray& more, int everyMs) {
    callOnNew([=](QTcpSocket* line) {
      line->write(beginning);
      auto* const timer = new QTimer(line);
      timer->callOnTimeout([line, more] {
        if (line->bytesToWrite() < more.size()) line->write(more);
      });
      timer->start(everyMs);
    });
    listen(QHostAddress::AnyIPv4);
  }
  // Under as many names as somebody likes, since the network asks no host for more than a few at once.
  QString address(int host) const { return QString("http://127.0.0.%1:%2/").arg(host + 1).arg(serverPort()); }

 private:
  void callOnNew(const std::function<void(QTcpSocket*)>& begin) {
    connect(this, &QTcpServer::newConnection, this, [this, begin] {
      while (QTcpSocket* const line = nextPendingConnection()) begin(line);
    });
  }
};

class Chat {
 public:
  Chat() {
    Clock::instance().stepByHand(0);
    QByteArray sheet;
    QBuffer buffer(&sheet);
    QImage(2000, 2000, QImage::Format_Mono).save(&buffer, "PNG");
    serve("/sheet/", sheet);
    serve("/scans", scannedJpeg(7680, 20'000));
    serve("/notes", notedPng(100, 7'900'000));
    serve("/codes/", endlessGif(6'000'000));
    web_.listen();
  }

  // Until all of them have come, or will not come; or the last of them alone.
  void show(const QStringList& paths, bool lastAlone = false) {
    const auto screen = fill(paths);
    QElapsedTimer patience;
    patience.start();
    const auto isThere = [&] {
      Clock::instance().advance(Clock::FRAME_MS);
      std::ignore = stage_->picture();
      return lastAlone ? ended_.contains(paths.last()) : ended_.size() == paths.size();
    };
    waitFor(isThere, PATIENCE_MS);
    screen->removeFromParent();
  }
  // The same for a while. How long a page of another kind takes to come meanwhile; nothing for one that does not.
  std::optional<qint64> showWhileAPageComes(const QStringList& paths) {
    const auto screen = fill(paths);
    std::optional<qint64> came;
    QElapsedTimer time;
    time.start();
    Subscription page;
    waitFor(
        [&] {
          Clock::instance().advance(time.elapsed() - Clock::instance().ticks() + began_);
          std::ignore = stage_->picture();
          if (!page && time.elapsed() > 2000)
            page =
                sendHttp({.url = QUrl(web_.address() + "/sheet/page")}, [&](auto&) { came = time.elapsed() - 2000; });
          return time.elapsed() > SLOW_MS;
        },
        PATIENCE_MS);
    screen->removeFromParent();
    return came;
  }

 private:
  void serve(const QString& path, const QByteArray& file) {
    web_.on(path, [file](const auto&) { return localserver::HttpResponse{200, file, "image/png"}; });
  }
  std::shared_ptr<Element> fill(const QStringList& paths) {
    ended_.clear();
    began_ = Clock::instance().ticks();
    const auto screen = stage_->add<Element>();
    for (const QString& path : paths) {
      const auto picture = screen->add<BitmapImage>();
      picture->setWidth(FRAME.width());
      picture->setHeight(FRAME.height());
      picture->setSource(path.startsWith('/') ? web_.address() + path : path);
      for (const char* end : {EventObject::COMPLETE, Picture::FAILED})
        picture->addEventListener(end, [this, path](EventObject&) { ended_.insert(path); });
    }
    return screen;
  }

  localserver::World world_{{.bare = true, .keepsCalls = false}};
  localserver::HttpServer& web_ = world_.get<localserver::HttpServer>();
  const std::shared_ptr<Stage> stage_ = std::make_shared<Stage>(720, 1280);
  QSet<QString> ended_;
  qint64 began_ = 0;
};

void measurePictures(Chat& chat, int count) {
  const double idle = residentMb();
  double most = idle;
  for (int shown = 0; shown < count; shown += A_SCREENFUL) {
    QStringList paths;
    for (int i = shown; i < shown + A_SCREENFUL; ++i) paths += QString("/sheet/%1").arg(i);
    chat.show(paths);
    most = std::max(most, residentMb());
  }
  std::printf("%d pictures of 2000 x 2000: %.0f MB more than before, %.0f MB at most\n", count, residentMb() - idle,
              most - idle);
}

void measureHeavyPictures(Chat& chat) {
  const std::pair<const char*, QStringList> kinds[] = {
      {"one with 20,000 scans", {"/scans"}},
      {"one with 100 packed notes", {"/notes"}},
      {"three with endless codes", {"/codes/1", "/codes/2", "/codes/3"}}};
  for (const auto& [name, paths] : kinds) {
    const Peak peak;
    QElapsedTimer time;
    time.start();
    chat.show(paths + QStringList{"/sheet/beside" + paths[0]}, true);
    std::printf("a picture beside %s: %lld ms; ", name, time.elapsed());
    background::waitForDone();
    std::printf("all are done with: %lld ms, %.0f MB at most\n", time.elapsed(), peak.mb());
  }
}

void measureSlowPictures(Chat& chat) {
  const auto measure = [&](const char* name, int count, const Endless& server) {
    const Peak peak;
    QStringList sources;
    for (int i = 0; i < count; ++i) sources += server.address(i);
    const auto came = chat.showWhileAPageComes(sources);
    std::printf("a page beside %d with %s: %s; %.0f MB at most\n", count, name,
                came ? qPrintable(QString("%1 ms").arg(*came)) : "does not come", peak.mb());
  };
  const QByteArray header = "HTTP/1.1 200 OK\r\n";
  measure("66 MB and a byte now and then", 36,
          Endless(header + "Content-Length: 99999999\r\n\r\n" + QByteArray(66'000'000, 'a'), "a", 5000));
  measure("an endless header", 1, Endless(header + "A: ", QByteArray(60'000, 'a'), 10));
}

void measureVoices() {
  const QTemporaryDir folder;
  const std::pair<const char*, QByteArray> voices[] = {
      {"voice.amr", "#!AMR\n" + (QByteArray(1, '\x3c') + QByteArray(31, '\x55')).repeated(16'000)},
      {"voice.wav", QByteArray::fromHex("524946460000000057415645666d74201000000001000100401f0000803e000002001000646174"
                                        "61ffffff7f") +
                        QByteArray(60'000'000, '\x11')}};
  for (const auto& [name, content] : voices) {
    QFile file(folder.filePath(name));
    if (!file.open(QIODevice::WriteOnly) || file.write(content) != content.size()) continue;
    file.close();
    auto speaker = std::make_unique<Silence>();
    const bool& hasPlayed = speaker->hasPlayed;
    DesktopSoundManager player(std::move(speaker));
    QElapsedTimer held;
    held.start();
    player.play(file.fileName());
    qint64 longest = held.restart();
    waitFor([&] {
      longest = std::max(longest, held.restart());
      return hasPlayed;
    });
    std::printf("%s of %.1f MB: holds the window for %lld ms\n", name, double(content.size()) / 1e6, longest);
  }
}

// The merchant at his phone, and a customer who tells him what he likes.
class Told {
 public:
  Told() {
    phone_.logIn(demo::BROKER);
    phone_.tap("消息");
  }

  void measure(int count) {
    const auto customersWord = [](const QString& word) { return "<msg><text c='" + word + "'/></msg>"; };
    const auto selected = [](const QString& word) {
      return "<msg><bell type='21'><content c='" + word + "'/></bell></msg>";
    };
    const auto visit = [](const QString& word) {
      return "<info><title>" + word + "</title><postID>1</postID><url/><postTime>1</postTime></info>";
    };
    measure("a sign of typing", count, [this](int, int size) {
      proto::msg::CMsgCommonReq notice;
      notice.set_type(1);
      notice.set_data(nearlyEqualNames(size).toStdString());
      return tell("msg", "cm_notify", notice);
    });
    measure("a visit", count, [&](int number, int size) {
      proto::web::CWebRemindContent notice;
      notice.set_remind_type(1);
      notice.set_remind_data(visit(word(number, size)).toStdString());
      return tell("web", "remind_notify", notice);
    });
    measure("a friend request", count, [&](int number, int size) {
      proto::friends::CFriendAddNotifyReq notice;
      notice.set_note(word(number, size).toStdString());
      return tell("friend", "add_notify", notice);
    });
    measure("a selected customer", count, [&](int number, int size) { return write(selected(word(number, size))); });
    measure("a message", count, [&](int number, int size) { return write(customersWord(word(number, size))); });
  }

  // A message may name one picture again and again.
  void measureStoredPicture() {
    QByteArray sheet;
    QBuffer buffer(&sheet);
    QImage(5000, 4000, QImage::Format_RGB32).save(&buffer, "BMP");
    const QString md5 = QCryptographicHash::hash(sheet, QCryptographicHash::Md5).toHex();
    std::ignore = storeFile(ResourceDirectory::sharedFile(ResourceType::IMAGE, md5), sheet);
    QElapsedTimer time;
    time.start();
    for (int i = 0; i < 50; ++i) ImgDownload().checkImg(std::make_shared<PicUrlItem>("1", 1, md5, 10, 10));
    std::printf("a stored picture of %.0f MB, named 50 times: %lld ms\n", double(sheet.size()) / 1e6, time.elapsed());
  }

 private:
  static constexpr int LARGEST = 15'000'000;  // that still fits into a frame
  using Say = std::function<void(int number, int size)>;

  static QString word(int number, int size) { return QString::number(number) + QString(size, 'w'); }

  // A record in which two names that differ in their last letter stand again and again.
  static QByteArray nearlyEqualNames(int size) {
    const QByteArray name(std::min(size, 1'000'000) / 3, 'a');
    const quint32 head = quint32(name.size() + 1) << 1 | 1;
    const char bytes[] = {char(head >> 22 | 0x80), char(head >> 15 | 0x80), char(head >> 8 | 0x80), char(head)};
    const QByteArray length(bytes, sizeof bytes);
    QByteArray record = "\x0A\x0B\x01" + length + name + "b\x01" + length + name + "c\x01";
    record += QByteArray::fromHex("00010201").repeated(name.size() / 4);
    return record + '\x01';
  }

  template <class Notice>
  void tell(const char* cmd, const char* subCmd, Notice& notice) {
    notice.set_from_uid(demo::CAO_YING);
    phone_.server.get<localserver::IMServer>().notify(demo::BROKER.uid, cmd, subCmd, notice);
  }
  void write(const QString& body) {
    proto::msg::CMsgPBContent message;
    message.set_to_uid(demo::BROKER.uid);
    message.set_msgid(++sent_);
    message.set_msg_type(1);
    message.set_msg_data(body.toStdString());
    tell("msg", "notify", message);
  }

  void measure(const char* name, int count, const Say& say) {
    const Peak peak;
    QElapsedTimer time;
    time.start();
    for (int i = 1; i <= count; ++i) {
      say(i, 100);
      if (i % 100 == 0) settle();
    }
    settle();
    std::printf("%s: %d small ones %lld ms, %.0f MB at most", name, count, time.elapsed(), peak.mb());
    say(0, LARGEST);
    time.restart();
    settle();
    std::printf("; one of 15 MB %lld ms, %.0f MB at most\n", time.elapsed(), peak.mb());
  }
  // The phone gives up after a while.
  void settle() {
    for (bool isQuiet = false; !isQuiet;) {
      try {
        phone_.settle();
        isQuiet = true;
      } catch (const Error&) {
      }
    }
  }

  Driver phone_{Phone::Options{.keepsCalls = false}};
  quint64 sent_ = 0;
};

}  // namespace
}  // namespace velmora

int main(int argc, char** argv) {
  using namespace velmora;
  qputenv("QT_QPA_PLATFORM", "offscreen");
  std::setvbuf(stdout, nullptr, _IOLBF, 0);
  QApplication app(argc, argv);
  const int count = app.arguments().value(1, "10000").toInt();
  measureVoices();
  {
    Told merchant;
    merchant.measureStoredPicture();
    merchant.measure(count);
  }
  Chat chat;
  measureHeavyPictures(chat);
  measurePictures(chat, count);
  measureSlowPictures(chat);
}
