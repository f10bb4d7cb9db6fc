#pragma once

namespace velmora {

// Sets a new time limit of ten minutes, or of TEST_SECONDS; none if `what` is null. After this time, the program prints
// `what` and its call stack, and ends with an error. TEST_SECONDS=0 switches all limits off, for a debugger.
void allowTimeFor(const char* what);

}  // namespace velmora
