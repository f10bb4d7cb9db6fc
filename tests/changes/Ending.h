#pragma once

#include "localserver/World.h"

namespace velmora {

// Simulates that the app ends right before or right after a write to a database, for example because the battery is
// empty. From then on, no database changes, and the server cannot be reached, until the app is started again. Only one
// Ending exists at a time.
class Ending {
 public:
  static constexpr int NEVER = -1;

  explicit Ending(localserver::World& server);
  ~Ending();

  // Ends the app at this step, counted from now. Step 0 is right before the next write to a database, step 1 right
  // after it, step 2 right before the second write, and so on.
  void comeAtStep(int step);
  bool hasCome() const { return hasCome_; }
  // Called at the moment when the simulated end of the app comes. The app's code still runs on in the test, but the
  // merchant would see nothing of what it does from then on.
  std::function<void()> onCome;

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
