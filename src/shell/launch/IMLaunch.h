#pragma once

#include "runtime/Clock.h"
#include "runtime/Container.h"
#include "runtime/Subscription.h"

namespace velmora {

// The launch screen. It covers everything until the app is ready, but at least for minimumDisplayTime, which starts
// anew if the screen is turned. Then it dispatches COMPLETE, and the listener has to remove it.
class IMLaunch : public Container {
 public:
  static constexpr qint64 minimumDisplayTime = 3000;  // ms

  IMLaunch();

  void applicationReady() { ready_ = true; }

 protected:
  void addedToStage() override;
  void removedFromStage() override { frames_.end(); }
  void updateDisplayList(double width, double height) override;

 private:
  void step();

  bool ready_ = false;
  QSizeF drawnFor_;
  qint64 drawnAt_ = -1;
  Subscription frames_;
};

}  // namespace velmora
