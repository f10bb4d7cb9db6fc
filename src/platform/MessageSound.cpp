#include "platform/MessageSound.h"

#include <QtMultimedia/QAudioDevice>
#include <QtMultimedia/QAudioOutput>
#include <QtMultimedia/QMediaDevices>
#include <QtMultimedia/QMediaPlayer>

#include "platform/PlatformConstant.h"
#include "runtime/Assets.h"

namespace velmora {
namespace {

// Selects Qt's FFmpeg player on Linux, before the first sound is played. The default player crashes the app if its
// plugins are missing.
#ifdef Q_OS_LINUX
const bool playerChosen = qEnvironmentVariableIsSet("QT_MEDIA_BACKEND") || qputenv("QT_MEDIA_BACKEND", "ffmpeg");
#endif

}  // namespace

void MessageSound::play() {
  // QMediaPlayer crashes the app if there is no audio output.
  if (QMediaDevices::defaultAudioOutput().isNull()) return QApplication::beep();
  static QMediaPlayer* player = nullptr;
  if (!player) {
    player = new QMediaPlayer(QCoreApplication::instance());
    player->setAudioOutput(new QAudioOutput(player));
    QObject::connect(player, &QMediaPlayer::errorOccurred, [] { QApplication::beep(); });
    player->setSource(QUrl::fromLocalFile(Assets::file(PlatformConstant::SOUND_FILE_PATH)));
  }
  player->stop();
  player->play();
}

}  // namespace velmora
