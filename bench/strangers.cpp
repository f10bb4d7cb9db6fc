// What strangers can cost a merchant: memory by many pictures, time by heavy ones and by long voices.
//
//   bench_strangers          10,000 pictures, each shown once
//   bench_strangers 500      fewer
#include <QtWidgets/QApplication>

#include "localserver/World.h"
#include "localserver/web/HttpServer.h"
#include "platform/desktop/VoiceManagers.h"
#include "runtime/Background.h"
#include "runtime/Stage.h"
#include "test_support/ScannedJpeg.h"
#include "test_support/Support.h"
#include "ui/component/BitmapImage.h"

namespace velmora {
namespace {

constexpr int A_SCREENFUL = 8, PATIENCE_MS = 300'000;
constexpr QSizeF FRAME{140, 110};  // that of a post's card in a chat

double residentMb() {
  QFile status("/proc/self/statm");
  if (!status.open(QIODevice::ReadOnly)) return 0;
  return status.readAll().split(' ').value(1).toDouble() * 4096 / 1e6;
}

struct Silence : Loudspeaker {
  bool play(const VoiceClip&, std::function<void()>) override { return hasPlayed = true; }
  void stop() override {}
  bool hasPlayed = false;
};

class Chat {
 public:
  Chat() {
    Clock::instance().stepByHand(0);
    QByteArray sheet;
    QBuffer buffer(&sheet);
    QImage(2000, 2000, QImage::Format_Mono).save(&buffer, "PNG");
    web_.on("/sheet/", [sheet](const auto&) { return localserver::HttpResponse{200, sheet, "image/png"}; });
    web_.on("/scans", [heavy = scannedJpeg(7680, 20'000)](const auto&) {
      return localserver::HttpResponse{200, heavy, "image/jpeg"};
    });
    web_.listen();
  }

  // Until the last of them has come, or will not come.
  void show(const QStringList& paths) {
    const auto screen = stage_->add<Element>();
    int left = 0;
    for (const QString& path : paths) {
      const auto picture = screen->add<BitmapImage>();
      picture->setWidth(FRAME.width());
      picture->setHeight(FRAME.height());
      picture->setSource(web_.address() + path);
      ++left;
      for (const char* end : {EventObject::COMPLETE, Picture::FAILED})
        picture->addEventListener(end, [&left](EventObject&) { --left; });
    }
    const auto isLastThere = [&] {
      Clock::instance().advance(Clock::FRAME_MS);
      std::ignore = stage_->picture();
      return paths.size() == A_SCREENFUL ? left == 0 : left < int(paths.size());
    };
    waitFor(isLastThere, PATIENCE_MS);
    screen->removeFromParent();
  }

 private:
  localserver::World world_{{.bare = true, .keepsCalls = false}};
  localserver::HttpServer& web_ = world_.get<localserver::HttpServer>();
  const std::shared_ptr<Stage> stage_ = std::make_shared<Stage>(720, 1280);
};

void measurePictures(Chat& chat, int count) {
  const auto showFrom = [&](int first) {
    QStringList paths;
    for (int i = first; i < first + A_SCREENFUL; ++i) paths += QString("/sheet/%1").arg(i);
    chat.show(paths);
  };
  const double idle = residentMb();
  double most = idle;
  for (int shown = 0; shown < count; shown += A_SCREENFUL) {
    showFrom(shown);
    most = std::max(most, residentMb());
  }
  std::printf("%d pictures of 2000 x 2000: %.0f MB more than before, %.0f MB at most\n", count, residentMb() - idle,
              most - idle);
}

void measureHeavyPicture(Chat& chat) {
  QElapsedTimer time;
  time.start();
  chat.show({"/scans", "/sheet/next"});
  std::printf("a picture beside one with 20,000 scans: %lld ms\n", time.elapsed());
  background::waitForDone();
  std::printf("both are done with: %lld ms\n", time.elapsed());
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

}  // namespace
}  // namespace velmora

int main(int argc, char** argv) {
  using namespace velmora;
  qputenv("QT_QPA_PLATFORM", "offscreen");
  QApplication app(argc, argv);
  Chat chat;
  measureVoices();
  measureHeavyPicture(chat);
  measurePictures(chat, app.arguments().value(1, "10000").toInt());
}
