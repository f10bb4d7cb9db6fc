#pragma once

#include "platform/RefreshingLocation.h"

namespace velmora {

// Reads the position from the file location.json (see DeviceFiles), since a desktop has no sensor for it.
class DesktopLocationManager : public RefreshingLocation {
 public:
  void setLocation(bool, int) override {}  // a file has no GPS or interval to set

 protected:
  void beginFinding() override { findNow(); }
  void endFinding() override { soon_.stop(); }
  void findNow() override;

 private:
  void read();

  Timer soon_;
};

}  // namespace velmora
