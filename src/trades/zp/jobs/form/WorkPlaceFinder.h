#pragma once

#include "platform/DeviceEvents.h"
#include "zp/jobs/ZPJobEvent.h"

namespace velmora {

// Calls `found` with the device's location: already in the constructor if it is known, and again with each new position
// and street address. Stops when this object is destroyed. The address may be empty at first.
class WorkPlaceFinder : public CallbackOwner {
 public:
  explicit WorkPlaceFinder(OnWorkArea found);
  ~WorkPlaceFinder();

 private:
  void onLocated(EventObject&) { readPosition(); }
  void readPosition();
  void tell();

  const OnWorkArea found_;
};

}  // namespace velmora
