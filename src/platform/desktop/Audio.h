#pragma once

#include <functional>

#include "platform/desktop/VoiceFile.h"

namespace velmora {

class Loudspeaker {
 public:
  virtual ~Loudspeaker() = default;
  // Returns false if there is no working loudspeaker. Otherwise calls `ended` once, after the clip, unless stop() or
  // another play() is called before.
  virtual bool play(const VoiceClip& clip, std::function<void()> ended) = 0;
  virtual void stop() = 0;

  // Returns a loudspeaker that uses the system's default audio output.
  static std::unique_ptr<Loudspeaker> make();
};

// Records at the sample rate of voice messages.
class Microphone {
 public:
  using Heard = std::function<void(const std::vector<qint16>& samples)>;

  virtual ~Microphone() = default;
  // Returns false if there is no working microphone.
  virtual bool open(Heard heard) = 0;
  virtual void close() = 0;

  static std::unique_ptr<Microphone> make();
};

}  // namespace velmora
