#pragma once

namespace velmora {

class MessageSound {
 public:
  static void play();
};

}  // namespace velmora
