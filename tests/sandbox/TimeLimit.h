#pragma once

namespace velmora {

// The program has ten minutes for this, or for TEST_SECONDS: until the next call, which may name nothing. Whatever it
// waits for then, and be it a lock, it ends with these words and with the place where it stands. Under a debugger,
// TEST_SECONDS=0 gives it all the time.
void allowTimeFor(const char* what);

}  // namespace velmora
