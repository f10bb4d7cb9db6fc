/*
 * Plays and records 16-bit mono sound on the system's default devices. play() copies the clip into
 * a buffer that the sink reads; when the sink becomes idle, the handler stops it and then calls
 * back. open() starts a source whose readyRead signal passes samples on until close(). Starting
 * either class again first ends its earlier job.
 */
#include "platform/desktop/Audio.h"

#include <QtMultimedia/QAudioSink>
#include <QtMultimedia/QAudioSource>
#include <QtMultimedia/QMediaDevices>

namespace velmora {
namespace {

QAudioFormat formatOf(int rate) {
  QAudioFormat format;
  format.setSampleRate(rate);
  format.setChannelCount(1);
  format.setSampleFormat(QAudioFormat::Int16);
  return format;
}

class SystemLoudspeaker : public Loudspeaker {
 public:
  ~SystemLoudspeaker() override { stop(); }

  bool play(const VoiceClip& clip, std::function<void()> ended) override {
    stop();
    const QAudioDevice device = QMediaDevices::defaultAudioOutput();
    if (device.isNull()) return false;
    // setData() copies the bytes, so the clip may go away after this call. It needs a closed
    // buffer, which stop() has seen to. A sample has two bytes: 8000 samples make 16000 bytes.
    sound_.setData(reinterpret_cast<const char*>(clip.samples.data()), qsizetype(clip.samples.size() * 2));
    sound_.open(QIODevice::ReadOnly);
    sink_ = std::make_unique<QAudioSink>(device, formatOf(clip.rate));
    QObject::connect(
        sink_.get(), &QAudioSink::stateChanged, sink_.get(),
        [this, ended](QAudio::State state) {
          // Idle means that the sink has used up the buffer. stop() comes before the callback,
          // because the callback may start the next clip, which a later stop() would cut off.
          if (state != QAudio::IdleState) return;
          stop();
          ended();
        },
        Qt::QueuedConnection);
    sink_->start(&sound_);
    return sink_->error() == QAudio::NoError;
  }

  void stop() override {
    // The member is emptied first, so a repeated stop() finds no sink and only closes the buffer.
    if (auto sink = std::exchange(sink_, nullptr)) {
      sink->disconnect();
      sink->stop();
      sink.release()->deleteLater();  // not at once: stop() may run in a signal of the sink
    }
    sound_.close();
  }

 private:
  QBuffer sound_;
  std::unique_ptr<QAudioSink> sink_;
};

class SystemMicrophone : public Microphone {
 public:
  ~SystemMicrophone() override { close(); }

  bool open(Heard heard) override {
    close();
    const QAudioDevice device = QMediaDevices::defaultAudioInput();
    if (device.isNull()) return false;
    source_ = std::make_unique<QAudioSource>(device, formatOf(VoiceClip::RATE));
    heard_ = std::move(heard);
    sound_ = source_->start();
    if (!sound_ || source_->error() != QAudio::NoError) {
      close();
      return false;
    }
    QObject::connect(sound_, &QIODevice::readyRead, source_.get(), [this] { read(); });
    return true;
  }

  void close() override {
    if (!source_) return;
    // Passes on what has arrived since the last signal, so that the end of a recording is not
    // lost. This needs the source and heard_, which are therefore cleared afterwards.
    read();
    sound_ = nullptr;
    source_->stop();
    source_.reset();
    heard_ = nullptr;
  }

 private:
  void read() {
    if (!sound_) return;
    const QByteArray bytes = sound_->readAll();
    std::vector<qint16> samples(size_t(bytes.size() / 2));
    // The listener gets no empty vector. Otherwise two bytes make a sample: 640 bytes give 320.
    if (samples.empty()) return;
    memcpy(samples.data(), bytes.constData(), samples.size() * 2);
    heard_(samples);
  }

  std::unique_ptr<QAudioSource> source_;
  QIODevice* sound_ = nullptr;  // owned by source_
  Heard heard_;
};

}  // namespace

std::unique_ptr<Loudspeaker> Loudspeaker::make() {
  return std::make_unique<SystemLoudspeaker>();
}

std::unique_ptr<Microphone> Microphone::make() {
  return std::make_unique<SystemMicrophone>();
}

}  // namespace velmora
