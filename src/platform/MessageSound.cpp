#include "platform/MessageSound.h"

#include <QtMultimedia/QAudioDevice>
#include <QtMultimedia/QAudioOutput>
#include <QtMultimedia/QMediaDevices>
#include <QtMultimedia/QMediaPlayer>

#include "platform/PlatformConstant.h"
#include "runtime/Assets.h"

namespace velmora {
namespace {

// Of the two players that Qt has on Linux, the usual one needs plugins of its own and goes down with the process where
// they are missing. The choice counts only before the first sound.
#ifdef Q_OS_LINUX
const bool playerChosen = qEnvironmentVariableIsSet("QT_MEDIA_BACKEND") || qputenv("QT_MEDIA_BACKEND", "ffmpeg");
#endif

}  // namespace

void MessageSound::play() {
  // The player goes down with the process where nothing can be heard.
  if (QMediaDevices::defaultAudioOutput().isNull()) return QApplication::beep();
  static QMediaPlayer* player = nullptr;
  if (!player) {
    player = new QMediaPlayer(QCoreApplication::instance());
    player->setAudioOutput(new QAudioOutput(player));
    // Better a plain sound than none.
    QObject::connect(player, &QMediaPlayer::errorOccurred, [] { QApplication::beep(); });
    player->setSource(QUrl::fromLocalFile(Assets::file(PlatformConstant::SOUND_FILE_PATH)));
  }
  player->stop();
  player->play();
}

}  // namespace velmora
