#pragma once

#include <QtCore/QFile>
#include <memory>
#include <optional>

namespace velmora {

// Sound as 16-bit samples, one channel.
struct VoiceClip {
  static constexpr int RATE = 8000;  // what voice messages are recorded in

  int rate = RATE;
  std::vector<qint16> samples;
};

// Reads the voice messages of all clients: AMR and WAV, whatever the file is called. Nothing when it is neither, or is
// broken from the start; of one that breaks off, what there is.
std::optional<VoiceClip> readVoice(const QByteArray& file);

// Writes a voice message while it is spoken, in the form that the file's ending names: WAV, or else AMR.
class VoiceWriter {
 public:
  // Check isOpen().
  explicit VoiceWriter(const QString& path);
  ~VoiceWriter() { finish(); }
  bool isOpen() const { return file_.isOpen(); }
  void write(const std::vector<qint16>& samples);
  // Completes the file. False when the disk did not take all of it.
  bool finish();

 private:
  struct Encoder;
  void put(const QByteArray& bytes);

  QFile file_;
  std::shared_ptr<Encoder> encoder_;  // none for WAV
  std::vector<qint16> waiting_;       // less than a frame
  bool whole_ = true;
};

}  // namespace velmora
