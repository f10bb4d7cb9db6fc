#pragma once

#include "platform/DeviceEvents.h"
#include "zp/jobs/ZPJobEvent.h"

namespace velmora {

// Tells where the device is, as a place of work: at once if that is known, and again with each position and each street
// address that comes while it lives. The address is empty until there is one.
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
