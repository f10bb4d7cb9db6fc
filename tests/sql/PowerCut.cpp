#include "PowerCut.h"

#include <sys/syscall.h>
#include <unistd.h>

// SQLite calls these functions in place of the system's.
extern "C" int fdatasync(int descriptor) {
  velmora::PowerCut::flushed(descriptor);
  return int(syscall(SYS_fdatasync, descriptor));
}
extern "C" int fsync(int descriptor) {
  velmora::PowerCut::flushed(descriptor);
  return int(syscall(SYS_fsync, descriptor));
}
