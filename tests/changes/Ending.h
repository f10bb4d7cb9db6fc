#pragma once

#include "localserver/World.h"

namespace velmora {

// Ends the app at a writing to the disk, as the system does, or an empty battery: from there on nothing more is
// written, and no line leads out of it, until it is started anew. There is one at a time.
class Ending {
 public:
  static constexpr int NEVER = -1;

  explicit Ending(localserver::World& server);
  ~Ending();

  // Before the writing with that number, from now on, or right after it: each takes two steps.
  void comeAtStep(int step);
  bool hasCome() const { return hasCome_; }
  std::function<void()> onCome;  // what the app does in the moment after that nobody sees

 private:
  friend struct EveryDatabase;
  bool lets();
  void startAnew();

  localserver::World& server_;
  const quint16 webPort_;
  int left_ = NEVER;
  bool hasCome_ = false;
};

}  // namespace velmora
