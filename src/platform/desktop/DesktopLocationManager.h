#pragma once

#include "platform/RefreshingLocation.h"

namespace velmora {

// The position stands in location.json.
class DesktopLocationManager : public RefreshingLocation {
 public:
  void setLocation(bool, int) override {}  // there is nothing to tune

 protected:
  void beginFinding() override { findNow(); }
  void endFinding() override { soon_.stop(); }
  void findNow() override;

 private:
  void read();

  Timer soon_;
};

}  // namespace velmora
