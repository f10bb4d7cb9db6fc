#pragma once

#include "platform/DeviceServices.h"
#include "platform/desktop/Audio.h"

namespace velmora {

class DesktopSoundManager : public ISoundManager {
 public:
  explicit DesktopSoundManager(std::unique_ptr<Loudspeaker> loudspeaker = Loudspeaker::make())
      : loudspeaker_(std::move(loudspeaker)) {}
  int play(const QString& path) override;
  int stop() override;

 private:
  std::unique_ptr<Loudspeaker> loudspeaker_;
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
