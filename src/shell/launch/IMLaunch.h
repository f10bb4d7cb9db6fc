#pragma once

#include "runtime/Clock.h"
#include "runtime/Container.h"
#include "runtime/Subscription.h"

namespace velmora {

// The display of the start. It lies above everything until the application is ready and its picture was seen long
// enough; then it sends "complete", and the entry point takes it away. A screen that is turned starts the time anew.
class IMLaunch : public Container {
 public:
  static constexpr qint64 minimumDisplayTime = 3000;  // ms

  IMLaunch();

  // The application has finished its start-up.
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
