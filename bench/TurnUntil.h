#pragma once

#include "../tests/sandbox/TimeLimit.h"

namespace velmora {

// Lets the event loop turn until the condition holds. Unlike waitFor() in the tests it adds nothing to what is
// measured.
template <class Condition>
void turnUntil(const char* what, Condition holds) {
  allowTimeFor(what);
  while (!holds()) QCoreApplication::processEvents(QEventLoop::WaitForMoreEvents);
  allowTimeFor(nullptr);
}

}  // namespace velmora
