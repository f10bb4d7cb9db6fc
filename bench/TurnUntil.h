#pragma once

#include "../tests/sandbox/TimeLimit.h"

namespace velmora {

// Runs the event loop until the condition holds. Unlike waitFor() in the tests, adds no pauses to the measured time.
template <class Condition>
void turnUntil(const char* what, Condition holds) {
  allowTimeFor(what);
  while (!holds()) QCoreApplication::processEvents(QEventLoop::WaitForMoreEvents);
  allowTimeFor(nullptr);
}

}  // namespace velmora
