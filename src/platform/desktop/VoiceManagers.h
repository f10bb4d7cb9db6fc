#pragma once

#include "platform/DeviceServices.h"
#include "platform/desktop/Audio.h"

namespace velmora {

class DesktopSoundManager : public ISoundManager {
 public:
  // Dispatched if play() has returned PLAYING but the voice message cannot be read. No PLAYER_STATE follows.
  static constexpr char CANNOT_PLAY[] = "PLAYER_CANNOT_PLAY";

  explicit DesktopSoundManager(std::unique_ptr<Loudspeaker> loudspeaker = Loudspeaker::make())
      : loudspeaker_(std::move(loudspeaker)) {}
  int play(const QString& path) override;
  int stop() override;

 private:
  void start(const std::optional<VoiceClip>& clip);

  std::unique_ptr<Loudspeaker> loudspeaker_;
  int turn_ = 0;  // incremented by stop(), so that a message that is still being decoded is not played
};

class DesktopRecordManager : public IRecordManager {
 public:
  explicit DesktopRecordManager(std::unique_ptr<Microphone> microphone = Microphone::make())
      : microphone_(std::move(microphone)) {}
  ~DesktopRecordManager() override { stopRecord(); }
  int startRecord(const QString& directory, const QString& fileName) override;
  void stopRecord() override;

 private:
  void heard(const std::vector<qint16>& samples);

  std::unique_ptr<VoiceWriter> writer_;
  std::unique_ptr<Microphone> microphone_;
};

}  // namespace velmora
