/*
 * Plays and records voice messages. play() has the file decoded in the background, then start()
 * hands the sound to the loudspeaker; the end or a failure is reported by an event. A recording
 * runs from the microphone through heard() into writer_, with an event for the peak of each block.
 */
#include "platform/desktop/VoiceManagers.h"

#include "platform/DeviceHint.h"
#include "runtime/Background.h"

namespace velmora {

int DesktopSoundManager::play(const QString& path) {
  stop();
  if (!QFileInfo(path).isFile()) {
    DeviceHint::show("这段语音无法播放");
    return 0;
  }
  const auto read = [path]() -> std::optional<VoiceClip> {
    QFile file(path);
    return file.open(QIODevice::ReadOnly) ? readVoice(file.readAll()) : std::nullopt;
  };
  // If play() captures turn 1 and stop() makes it 2 before the clip is ready, the clip is dropped.
  const auto begin = [this, turn = turn_](const std::optional<VoiceClip>& clip) {
    if (turn == turn_) start(clip);
  };
  inBackground<std::optional<VoiceClip>>(read, bound(begin), Lane::STRANGERS);
  return PLAYING;
}

void DesktopSoundManager::start(const std::optional<VoiceClip>& clip) {
  const auto ended = bound([this] { dispatchEvent(EventObject(PlatformConstant::PLAYER_STATE)); });
  if (clip && loudspeaker_->play(*clip, ended)) return;
  DeviceHint::show(clip ? "没有可用的扬声器，无法播放语音" : "这段语音无法播放");
  // CANNOT_PLAY would mark the voice message as broken. If only the loudspeaker is missing, report that the playback
  // has ended.
  dispatchEvent(EventObject(clip ? PlatformConstant::PLAYER_STATE : CANNOT_PLAY));
}

int DesktopSoundManager::stop() {
  ++turn_;
  loudspeaker_->stop();
  return 1;
}

int DesktopRecordManager::startRecord(const QString& directory, const QString& fileName) {
  stopRecord();
  const QString path = QDir(directory).filePath(fileName);
  if (!QDir().mkpath(directory)) return FILE_ERROR;
  auto writer = std::make_unique<VoiceWriter>(path);
  if (!writer->isOpen()) return FILE_ERROR;
  // Set before the microphone opens, since heard() drops samples while there is no writer.
  writer_ = std::move(writer);
  if (microphone_->open(bound([this](const std::vector<qint16>& samples) { heard(samples); }))) return STARTED;
  // Destroying the writer still completes and closes the file, so remove the file only afterwards.
  writer_.reset();
  QFile::remove(path);
  return NOT_READY;
}

void DesktopRecordManager::stopRecord() {
  // Close the microphone before the file that its samples go to.
  microphone_->close();
  if (writer_ && !writer_->finish()) DeviceHint::show("存储空间不足，录音不完整");
  writer_.reset();
}

void DesktopRecordManager::heard(const std::vector<qint16>& samples) {
  if (!writer_) return;
  writer_->write(samples);
  const auto louder = [](qint16 a, qint16 b) { return std::abs(int(a)) < std::abs(int(b)); };
  // Computed as int, because 32768, the size of -32768, does not fit a qint16. It is reported as
  // 32767.
  const int peak = std::abs(int(*std::max_element(samples.begin(), samples.end(), louder)));
  dispatchEvent(RecordEvent(std::min(peak, 32767)));
}

}  // namespace velmora
