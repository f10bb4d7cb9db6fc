// Measures how much memory and time messages from strangers can cost a merchant's phone. The strangers send many
// pictures, slow pictures, long voice messages and every type of notice.
//
//   bench_strangers          10,000 pictures, each shown once, and 1,000 short notices of each type
//   bench_strangers 500      500 pictures, and 50 short notices of each type
#include <google/protobuf/descriptor.h>
#include <malloc.h>

#include <QtCore/QCryptographicHash>
#include <QtWidgets/QApplication>
#include <set>
#include <typeindex>

#include "../tests/sandbox/TimeLimit.h"
#include "chat/message/MsgXMLAnalysis.h"
#include "driver/Driver.h"
#include "imsocket/IMSocket.h"
#include "imsocket/client/Service.h"
#include "imsocket/line/Control.h"
#include "imsocket/msg/IMsg.h"
#include "localserver/World.h"
#include "localserver/chat/ChatServer.h"
#include "localserver/line/IMServer.h"
#include "localserver/web/HttpServer.h"
#include "localserver/web/WebServices.h"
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
#include "utils/ReportLog.h"

namespace velmora {
namespace {

constexpr int A_SCREENFUL = 8, PATIENCE_MS = 300'000, SLOW_MS = 20'000;
constexpr double LONGEST_TURN_MS = 100, MOST_KEPT_MB = 100;
constexpr QSizeF FRAME{140, 110};  // size of the picture on a post's card in a chat

double residentMb() {
  QFile status("/proc/self/statm");
  if (!status.open(QIODevice::ReadOnly)) return 0;
  return status.readAll().split(' ').value(1).toDouble() * 4096 / 1e6;
}

// Measures the highest memory use of the process since the object was created, less the use at that time.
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

// A web server whose answers never end: after the beginning it sends the same bytes again and again.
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
  // Returns the server's address with one of many IP addresses of this computer, because the app sends only a few
  // requests at a time to the same address.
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
    Clock::instance().setManualTime(0);
    QByteArray sheet;
    QBuffer buffer(&sheet);
    QImage(2000, 2000, QImage::Format_Mono).save(&buffer, "PNG");
    serve("/sheet/", sheet);
    serve("/scans", scannedJpeg(7680, 20'000));
    serve("/notes", notedPng(100, 7'900'000));
    serve("/codes/", endlessGif(6'000'000));
    web_.listen();
  }

  // Shows the pictures, and waits until each of them is loaded or has failed. With `lastAlone`, waits only for the last
  // one. Returns false after a time-out.
  bool show(const QStringList& paths, bool lastAlone = false) {
    const auto screen = fill(paths);
    QElapsedTimer patience;
    patience.start();
    const auto isThere = [&] {
      Clock::instance().advance(Clock::FRAME_MS);
      std::ignore = stage_->picture();
      return lastAlone ? ended_.contains(paths.last()) : ended_.size() == paths.size();
    };
    const bool hasCome = waitFor(isThere, PATIENCE_MS);
    screen->removeFromParent();
    return hasCome;
  }
  // Shows the pictures for a while. Returns how many ms another download takes meanwhile; nullopt if it does not end.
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
  const Endless endless(header + "A: ", QByteArray(60'000, 'a'), 10);
  measure("an endless header", 1, endless);
  const bool comes = chat.show({"/sheet/after"});
  std::printf("a picture after that: %s\n", comes ? "comes" : "does not come");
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

// Measures the longest time that the app works without a break. The servers on the same thread do not count.
class TurnTimer : public QApplication {
 public:
  using QApplication::QApplication;

  double longestMs = 0;

  static double processorMs() {
    timespec time;
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return double(time.tv_sec) * 1e3 + double(time.tv_nsec) / 1e6;
  }
  template <class Work>
  auto turn(Work&& work) {
    const double start = processorMs();
    const auto end = qScopeGuard([&] { longestMs = std::max(longestMs, processorMs() - start); });
    return work();
  }
  bool notify(QObject* receiver, QEvent* event) override {
    const auto handle = [&] { return QApplication::notify(receiver, event); };
    if (QThread::currentThread() != thread() || std::exchange(isInTurn_, true)) return handle();
    const auto end = qScopeGuard([this] { isInTurn_ = false; });
    return isServers(receiver) ? handle() : turn(handle);
  }

 private:
  static bool isServers(const QObject* one) {
    while (one && !qobject_cast<const QTcpServer*>(one)) one = one->parent();
    return one;
  }

  bool isInTurn_ = false;
};

// A logged-in merchant, and a customer who sends the types of notices that the app can receive over the IM connection.
class Told {
 public:
  explicit Told(TurnTimer& timer) : timer_(timer) {
    phone_.logIn(demo::BROKER);
    phone_.tap("消息");
  }

  void measure(int count) {
    std::puts("longest turn and what stays, of many small ones and of large ones:");
    for (const auto& [cmd, receiver] : Control::getInstance().receivers())
      if (const auto* const service = dynamic_cast<Service*>(receiver))
        for (const Service::Notice& notice : service->notices()) {
          // Skip the notice that concerns the connection itself: it is the kick-out, which would log the merchant out.
          if (receiver->endsWithConnection(notice.subCmd)) continue;
          const QString name = QString::fromStdString(cmd + '.' + notice.subCmd);
          const bool isMessage = cmd == MsgManage::CMD && notice.message->GetDescriptor()->FindFieldByName(BODY);
          const bool isSign = notice.message->GetTypeName() == proto::msg::CMsgCommonReq().GetTypeName();
          for (const auto& [kind, body] : isMessage ? messages() : isSign ? signs() : texts())
            measure(name + ' ' + kind, count, notice.most, [&, &body = body](int number, int size) {
              fill(*notice.message, number, body(number, size));
              phone_.server.get<localserver::IMServer>().notify(demo::BROKER.uid, cmd, notice.subCmd, *notice.message);
            });
        }
  }

  // Measures how long the app takes to handle messages that a customer wrote while the merchant was offline. These
  // `late` short messages arrive after `live` newer ones of `size` bytes.
  void measureLateWords(quint64 customer, int late, int live, int size) {
    auto& customers = phone_.server.get<localserver::ChatServer>().customers;
    const auto say = [&](int count, int length, qint64 time) {
      for (int i = 0; i < count; ++i) customers.say(customer, demo::BROKER.uid, QString(length, 'w'), time);
    };
    phone_.server["msg.get_offline_msg"].hold();
    phone_.server.get<localserver::IMServer>().breakLines();
    say(late, SMALL, QDateTime::currentSecsSinceEpoch() - 60);
    phone_.waitUntil([this] { return phone_.server["msg.get_offline_msg"].held() > 0; }, 60);
    say(live, size, 0);
    settle();
    timer_.longestMs = 0;
    const double before = TurnTimer::processorMs();
    phone_.server["msg.get_offline_msg"].mend();
    phone_.server["msg.get_offline_msg"].release();
    phone_.wait(15);
    std::printf("%d late words before %d of %d KB: %.0f ms, %.0f ms of them at one time\n", late, live, size / 1000,
                TurnTimer::processorMs() - before, timer_.longestMs);
  }

  // Measures notices that arrive during a login, when the app only keeps them in memory. Prints how much memory they
  // take, and how long the app takes to handle them after the login.
  void measureWaiting(int count, int size) {
    IMSocket::setNotifyGate(false);
    const double before = heapMb();
    proto::msg::CMsgPBContent message;
    for (int i = 1; i <= count; ++i) {
      fill(message, ++sent_, word(i, size));
      phone_.server.get<localserver::IMServer>().notify(demo::BROKER.uid, "msg", "notify", message);
      if (i % AT_ONCE == 0) settle();
    }
    std::printf("%d notices of %d KB during a login: %.0f MB stay", count, size / 1000, heapMb() - before);
    timer_.longestMs = 0;
    timer_.turn([] { IMSocket::setNotifyGate(true); });
    std::printf(", and take %.0f ms after it\n", timer_.longestMs);
  }

  // Measures how long the app takes to check a large stored picture. A stranger can cause this check again and again,
  // by messages that contain the picture's MD5.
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
  static constexpr int SMALL = 100, LARGE_ONES = 300, ENVELOPE = 500, AT_ONCE = 100, FRAMES = 30, MOST_CARDS = 200;
  static constexpr char BODY[] = "msg_data";
  using Body = std::function<QByteArray(int number, int size)>;
  using Bodies = std::vector<std::pair<QString, Body>>;

  static QByteArray word(int number, int size) { return QByteArray::number(number) + QByteArray(size, 'w'); }

  static Bodies signs() {
    return {{"words", word}, {"names", [](int, int size) { return nearlyEqualNames(size); }}};
  }
  static Bodies texts() {
    return {{"words", word},
            {"page", [](int number, int size) {
               return "<info><title>" + word(number, size) + "</title><postID>1</postID><postTime>1</postTime></info>";
             }}};
  }

  // Returns the kinds of chat messages to measure:
  // - plain words
  // - for each markup element, messages in which it is very long or repeated many times
  // - for each type of card, a message with such a card
  static Bodies messages() {
    Bodies all{{"words", word}};
    for (const QString& name : MsgXMLAnalysis::elements())
      all.push_back({name, [name = name.toUtf8()](int number, int size) {
                       const auto element = [&](const QByteArray& text) {
                         QByteArray one = '<' + name;
                         for (const char* attribute : {"c", "href", "s", "title", "url"})
                           one += ' ' + QByteArray(attribute) + "='" + text + '\'';
                         return one + " n='face1' w='9' h='9' t='9'>" + text + "</" + name + '>';
                       };
                       const bool isLong = number % 2;
                       const QByteArray one = element(isLong ? word(number, size / 6) : QByteArray(32, 'a'));
                       return "<msg>" + one.repeated(isLong ? 1 : 1 + size / one.size()) + "</msg>";
                     }});
    std::set<std::type_index> known;
    for (int type = 0; type < MOST_CARDS; ++type) {
      const auto card = ChatVoFactory::createChatVo(QString::number(type));
      if (!known.insert(typeid(*card)).second) continue;
      pugi::xml_document document;
      card->voToXml(document.append_child("msg"));
      const QByteArray empty = MsgXMLAnalysis::write(document).toUtf8();
      all.push_back({"card " + QString::number(type), [empty](int number, int size) {
                       const auto fields = std::max<qsizetype>(1, empty.count("=\"\""));
                       return QByteArray(empty).replace("=\"\"", "=\"" + word(number, size / int(fields)) + '"');
                     }});
    }
    return all;
  }

  // Returns an AMF3 record that is slow to read: its two names alternate, and differ only in the last of many letters.
  static QByteArray nearlyEqualNames(int size) {
    const QByteArray name(size / 3, 'a');
    const quint32 head = quint32(name.size() + 1) << 1 | 1;
    const char bytes[] = {char(head >> 22 | 0x80), char(head >> 15 | 0x80), char(head >> 8 | 0x80), char(head)};
    const QByteArray length(bytes, sizeof bytes);
    QByteArray record = "\x0A\x0B\x01" + length + name + "b\x01" + length + name + "c\x01";
    record += QByteArray::fromHex("00010201").repeated(name.size() / 4);
    return record + '\x01';
  }

  // Fills in a notice from the customer to the merchant. `text` becomes the body or, if the notice has none, its first
  // text field. The other fields get values made from `number`.
  static void fill(google::protobuf::Message& notice, int number, const QByteArray& text) {
    using Field = google::protobuf::FieldDescriptor;
    const auto& access = *notice.GetReflection();
    notice.Clear();
    const Field* place = notice.GetDescriptor()->FindFieldByName(BODY);
    for (int i = 0; i < notice.GetDescriptor()->field_count(); ++i) {
      const Field* const field = notice.GetDescriptor()->field(i);
      const QString name = QString::fromStdString(field->name());
      const quint64 value = name == "to_uid"         ? demo::BROKER.uid
                            : name.endsWith("uid")   ? demo::CAO_YING
                            : name.endsWith("msgid") ? quint64(number)
                                                     : quint64(number % 8);
      if (field->is_repeated()) continue;
      if (!place && field->cpp_type() == Field::CPPTYPE_STRING) place = field;
      if (field->cpp_type() == Field::CPPTYPE_STRING)
        access.SetString(&notice, field, (field == place ? text : QByteArray::number(number)).toStdString());
      if (field->cpp_type() == Field::CPPTYPE_UINT64) access.SetUInt64(&notice, field, value);
      if (field->cpp_type() == Field::CPPTYPE_UINT32) access.SetUInt32(&notice, field, quint32(value));
      if (field->cpp_type() == Field::CPPTYPE_INT32) access.SetInt32(&notice, field, qint32(value));
    }
  }

  template <class Say>
  void measure(const QString& name, int count, size_t most, const Say& say) {
    std::printf("%-40s", qPrintable(name));
    for (const auto& [times, size] :
         {std::pair(count, SMALL), std::pair(std::min(count, LARGE_ONES), int(most) - ENVELOPE)}) {
      settle();
      const double before = heapMb();
      timer_.longestMs = 0;
      for (int i = 1; i <= times; ++i) {
        say(++sent_, size);
        if (i % AT_ONCE == 0) settle();
      }
      settle();
      const double kept = heapMb() - before;
      std::printf(" %6.0f ms %6.1f MB%s", timer_.longestMs, kept,
                  timer_.longestMs > LONGEST_TURN_MS || kept > MOST_KEPT_MB ? " !" : "  ");
    }
    std::puts("");
  }
  double heapMb() {
    ReportLog::resetForTest();
    phone_.log.lines = {};
    phone_.server.get<localserver::WebServices>().reports = {};
    const struct mallinfo2 heap = mallinfo2();
    return double(heap.uordblks + heap.hblkhd) / 1e6;
  }
  // Lets the app handle what was sent. Repeats Phone::settle() as long as it throws because the app is still busy.
  void settle() {
    allowTimeFor("What the customer has sent");
    for (int frame = 0; frame < FRAMES; ++frame) {
      for (bool isQuiet = false; !isQuiet;) {
        try {
          phone_.settle();
          isQuiet = true;
        } catch (const Error&) {
        }
      }
      timer_.turn([] { Clock::instance().advance(Clock::FRAME_MS); });
      timer_.turn([this] { std::ignore = phone_.stage().picture(); });
    }
    allowTimeFor(nullptr);
  }

  TurnTimer& timer_;
  Driver phone_{Phone::Options{.keepsCalls = false}};
  int sent_ = 0;
};

// Measures a login with many empty groups of friends, each of which takes only two bytes in the server's answer.
void measureTeams(TurnTimer& timer, int count) {
  Driver phone{Phone::Options{.keepsCalls = false}};
  phone.server["friend.get_team"].say(QByteArray("\x0A\0", 2).repeated(count));
  timer.longestMs = 0;
  phone.logIn(demo::BROKER);
  std::printf("a login with %d empty teams holds the window for %.0f ms\n", count, timer.longestMs);
}

}  // namespace
}  // namespace velmora

int main(int argc, char** argv) {
  using namespace velmora;
  qputenv("QT_QPA_PLATFORM", "offscreen");
  std::setvbuf(stdout, nullptr, _IOLBF, 0);
  TurnTimer app(argc, argv);
  const int count = app.arguments().value(1, "10000").toInt();
  measureVoices();
  {
    Told merchant(app);
    merchant.measureStoredPicture();
    merchant.measure(count / 10);
    merchant.measureLateWords(demo::CAO_YING, 60, 300, 15'000);
    merchant.measureLateWords(demo::LIN, 60, 300, 240'000);  // a friend, who may send longer messages than a stranger
    merchant.measureWaiting(1000, 200'000);
    merchant.measureWaiting(5000, 1000);
  }
  measureTeams(app, 8'000'000);
  Chat chat;
  measureHeavyPictures(chat);
  measurePictures(chat, count);
  measureSlowPictures(chat);
}
