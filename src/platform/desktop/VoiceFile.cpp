/*
 * Converts voice messages between files and 16-bit samples. readVoice() picks the reader by the
 * file's first bytes, not by its name, and treats a result without samples as unreadable.
 * VoiceWriter goes the other way: the constructor writes a header, write() appends samples, and
 * finish() completes the file. For AMR, samples wait in waiting_ until they fill a frame; for WAV,
 * the header is written again at the end, when the length is known.
 */
#include "platform/desktop/VoiceFile.h"

#include <opencore-amrnb/interf_dec.h>
#include <opencore-amrnb/interf_enc.h>

namespace velmora {
namespace {

constexpr char AMR_HEAD[] = "#!AMR\n";
constexpr size_t AMR_SAMPLES = 160;  // one frame, 20 ms
constexpr int WAV_HEAD = 44;
// Ten minutes at 8000 samples per second. No voice message is longer, but a forged file could fill the memory.
constexpr size_t MAX_SAMPLES = 600 * VoiceClip::RATE;

VoiceClip readAmr(const QByteArray& file) {
  // The number of bytes after a frame's first byte, by the frame's type. Types with 0 carry no speech.
  constexpr int SIZES[16] = {12, 13, 15, 17, 19, 20, 26, 31, 5};
  const std::unique_ptr<void, void (*)(void*)> decoder(Decoder_Interface_init(), Decoder_Interface_exit);
  VoiceClip clip;
  for (qsizetype at = sizeof AMR_HEAD - 1; at < file.size() && clip.samples.size() < MAX_SAMPLES;) {
    // Bits 3 to 6 of the first byte hold the type: 0x3C gives type 7, so 31 bytes follow.
    const int size = SIZES[quint8(file[at]) >> 3 & 15];
    if (at + size >= file.size()) break;
    // Starts as zeros, so a type without speech adds 20 ms of silence and the timing holds.
    std::array<qint16, AMR_SAMPLES> frame{};
    if (size)
      Decoder_Interface_Decode(decoder.get(), reinterpret_cast<const quint8*>(file.data()) + at, frame.data(), 0);
    clip.samples.insert(clip.samples.end(), frame.begin(), frame.end());
    at += size + 1;
  }
  return clip;
}

template <class T>
T little(const QByteArray& file, qsizetype at) {
  return qFromLittleEndian<T>(file.constData() + at);
}

std::optional<VoiceClip> readWav(const QByteArray& file) {
  constexpr quint16 PCM = 1, EXTENSIBLE = 0xFFFE;
  int channels = 0, bits = 0;
  VoiceClip clip;
  for (qsizetype at = 12; at + 8 <= file.size();) {
    const QByteArray name = file.mid(at, 4);
    const qsizetype content = at + 8;
    const qsizetype length = std::min<qsizetype>(little<quint32>(file, at + 4), file.size() - content);
    if (name == "fmt " && length >= 16) {
      const auto kind = little<quint16>(file, content);
      // 0 channels marks any other format. The check at "data" then refuses the file, as it does
      // if no "fmt " came before.
      channels = kind == PCM || kind == EXTENSIBLE ? little<quint16>(file, content + 2) : 0;
      clip.rate = int(std::min<quint32>(little<quint32>(file, content + 4), 1'000'000));
      bits = little<quint16>(file, content + 14);
    } else if (name == "data") {
      if (channels < 1 || channels > 2 || (bits != 8 && bits != 16) || clip.rate < 4000 || clip.rate > 96000) return {};
      // Read only the first of two channels.
      const int step = channels * bits / 8;
      const qsizetype end = content + std::min(length, qsizetype(MAX_SAMPLES) * step);
      // 8-bit samples are unsigned with silence at 128, so 0 becomes -32768 and 255 becomes 32512.
      for (qsizetype sample = content; sample + step <= end; sample += step)
        clip.samples.push_back(bits == 16 ? little<qint16>(file, sample) : qint16((quint8(file[sample]) - 128) * 256));
      return clip;
    }
    // Chunks start at even offsets: content of 5 bytes is followed by a padding byte.
    at = content + length + (length & 1);
  }
  return {};
}

QByteArray wavHead(quint32 bytes) {
  QByteArray head;
  // The argument's type sets the width of the field, hence the casts below.
  const auto put = [&](auto number) {
    number = qToLittleEndian(number);
    head.append(reinterpret_cast<const char*>(&number), sizeof number);
  };
  head += "RIFF";
  // This length leaves out the first 8 bytes of the file: 320 bytes of sound give 356.
  put(bytes + WAV_HEAD - 8);
  head += "WAVEfmt ";
  put(quint32(16));
  put(quint16(1));  // PCM, the uncompressed format
  put(quint16(1));  // one channel
  put(quint32(VoiceClip::RATE));
  put(quint32(VoiceClip::RATE * 2));
  put(quint16(2));
  put(quint16(16));
  head += "data";
  put(bytes);
  return head;
}

}  // namespace

std::optional<VoiceClip> readVoice(const QByteArray& file) {
  std::optional<VoiceClip> clip;
  if (file.startsWith(AMR_HEAD)) clip = readAmr(file);
  if (file.startsWith("RIFF") && file.mid(8, 4) == "WAVE") clip = readWav(file);
  return clip && !clip->samples.empty() ? clip : std::nullopt;
}

struct VoiceWriter::Encoder {
  void* state = Encoder_Interface_init(0);
  ~Encoder() { Encoder_Interface_exit(state); }
};

VoiceWriter::VoiceWriter(const QString& path) : file_(path) {
  if (!file_.open(QIODevice::WriteOnly)) return;
  if (path.endsWith(".wav", Qt::CaseInsensitive)) {
    put(wavHead(0));
  } else {
    encoder_ = std::make_shared<Encoder>();
    put(AMR_HEAD);
  }
}

void VoiceWriter::put(const QByteArray& bytes) {
  // The write stands before `whole_`, so that later bytes are still written after a failure.
  whole_ = file_.write(bytes) == bytes.size() && whole_;
}

void VoiceWriter::write(const std::vector<qint16>& samples) {
  if (!encoder_) {
    QByteArray bytes(qsizetype(samples.size() * 2), Qt::Uninitialized);
    qToLittleEndian<qint16>(samples.data(), qsizetype(samples.size()), bytes.data());
    return put(bytes);
  }
  waiting_.insert(waiting_.end(), samples.begin(), samples.end());
  size_t at = 0;
  // With 100 samples waiting and 300 new ones, two frames are written and 80 samples stay.
  for (; at + AMR_SAMPLES <= waiting_.size(); at += AMR_SAMPLES) {
    quint8 frame[64];
    const int size = Encoder_Interface_Encode(encoder_->state, MR122, waiting_.data() + at, frame, 0);
    put(QByteArray(reinterpret_cast<const char*>(frame), size));
  }
  waiting_.erase(waiting_.begin(), waiting_.begin() + ptrdiff_t(at));
}

bool VoiceWriter::finish() {
  // The destructor calls finish() too. After an explicit call it finds the file closed and changes
  // nothing.
  if (!file_.isOpen()) return whole_;
  if (!encoder_) {
    const auto bytes = quint32(file_.pos() - WAV_HEAD);
    whole_ = file_.seek(0) && whole_;
    put(wavHead(bytes));
  } else if (!waiting_.empty()) {
    // Fewer than 160 samples are left here. Zeros complete the last frame: 60 waiting samples get
    // 100.
    write(std::vector<qint16>(AMR_SAMPLES - waiting_.size()));
  }
  whole_ = file_.flush() && whole_;
  file_.close();
  return whole_;
}

}  // namespace velmora
