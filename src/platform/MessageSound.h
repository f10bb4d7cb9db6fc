#pragma once

namespace velmora {

// The sound of a new message.
class MessageSound {
 public:
  static void play();
};

}  // namespace velmora
