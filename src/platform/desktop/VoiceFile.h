#pragma once

#include <QtCore/QFile>
#include <memory>
#include <optional>

namespace velmora {

// Sound as 16-bit samples, one channel.
struct VoiceClip {
  static constexpr int RATE = 8000;  // samples per second of recorded voice messages

  int rate = RATE;
  std::vector<qint16> samples;
};

// Reads a voice message in AMR or WAV format. If the end of the file is missing, returns the part before it; nullopt if
// nothing can be read.
std::optional<VoiceClip> readVoice(const QByteArray& file);

// Writes a voice message while it is recorded: as WAV if the file's name ends with ".wav", else as AMR.
class VoiceWriter {
 public:
  // Opens the file; isOpen() tells whether that succeeded.
  explicit VoiceWriter(const QString& path);
  ~VoiceWriter() { finish(); }
  bool isOpen() const { return file_.isOpen(); }
  void write(const std::vector<qint16>& samples);
  // Completes the file. Returns false if a part of it could not be written.
  bool finish();

 private:
  struct Encoder;
  void put(const QByteArray& bytes);

  QFile file_;
  std::shared_ptr<Encoder> encoder_;  // null for WAV
  std::vector<qint16> waiting_;       // samples that do not yet fill an AMR frame
  bool whole_ = true;
};

}  // namespace velmora
