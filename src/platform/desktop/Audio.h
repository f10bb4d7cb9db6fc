#pragma once

#include <functional>

#include "platform/desktop/VoiceFile.h"

namespace velmora {

class Loudspeaker {
 public:
  virtual ~Loudspeaker() = default;
  // False when there is none. Otherwise ended is called once, unless stop() comes first.
  virtual bool play(const VoiceClip& clip, std::function<void()> ended) = 0;
  virtual void stop() = 0;

  // The one that the system uses.
  static std::unique_ptr<Loudspeaker> make();
};

// Hears at the rate of voice messages.
class Microphone {
 public:
  using Heard = std::function<void(const std::vector<qint16>& samples)>;

  virtual ~Microphone() = default;
  // False when there is none.
  virtual bool open(Heard heard) = 0;
  virtual void close() = 0;

  static std::unique_ptr<Microphone> make();
};

}  // namespace velmora
