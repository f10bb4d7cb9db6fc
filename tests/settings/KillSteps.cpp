/*
 * Defines file functions of the C library under their own names, so that calls from the test
 * program and its libraries arrive here. Each one goes through step(), which first runs the
 * observer set by lookAtEachStep() and then makes the real system call.
 */
#include "KillSteps.h"

#include <fcntl.h>
#include <sys/resource.h>
#include <sys/syscall.h>
#include <unistd.h>

#include <utility>

namespace velmora {
namespace {

// Each thread has its own pointer, so work in other threads is not observed. Null means that calls
// just pass through.
thread_local const std::function<void()>* lookNow = nullptr;

template <class... Arguments>
int step(long call, Arguments... arguments) {
  // The pointer is null while `look` runs, since its own file operations come through here too and
  // would otherwise call it without end.
  if (const auto* const look = std::exchange(lookNow, nullptr)) {
    // `look` may copy files, so lift the limit on file sizes that simulates a full disk for the observed work.
    rlimit size;
    getrlimit(RLIMIT_FSIZE, &size);
    // Raising the soft limit up to the hard one needs no special rights.
    const rlimit none{size.rlim_max, size.rlim_max};
    setrlimit(RLIMIT_FSIZE, &none);
    (*look)();
    setrlimit(RLIMIT_FSIZE, &size);
    lookNow = look;
  }
  // syscall() returns -1 and sets errno on failure, just as the replaced functions do.
  return int(syscall(call, arguments...));
}

}  // namespace

void lookAtEachStep(const std::function<void()>& work, const std::function<void()>& look) {
  lookNow = &look;
  work();
  lookNow = nullptr;
}

}  // namespace velmora

// SQLite and Qt call these functions in place of the system's.
extern "C" {
int ftruncate(int file, off_t size) noexcept {
  return velmora::step(SYS_ftruncate, file, size);
}
int ftruncate64(int file, off64_t size) noexcept {
  return velmora::step(SYS_ftruncate, file, size);
}
int fsync(int file) {
  return velmora::step(SYS_fsync, file);
}
int fdatasync(int file) {
  return velmora::step(SYS_fdatasync, file);
}
int rename(const char* from, const char* to) noexcept {
  return velmora::step(SYS_renameat2, AT_FDCWD, from, AT_FDCWD, to, 0);
}
int renameat2(int folder, const char* from, int other, const char* to, unsigned flags) noexcept {
  return velmora::step(SYS_renameat2, folder, from, other, to, flags);
}
int link(const char* from, const char* to) noexcept {
  return velmora::step(SYS_linkat, AT_FDCWD, from, AT_FDCWD, to, 0);
}
int linkat(int folder, const char* from, int other, const char* to, int flags) noexcept {
  return velmora::step(SYS_linkat, folder, from, other, to, flags);
}
int unlink(const char* path) noexcept {
  return velmora::step(SYS_unlinkat, AT_FDCWD, path, 0);
}
int mkdir(const char* path, mode_t mode) noexcept {
  return velmora::step(SYS_mkdirat, AT_FDCWD, path, mode);
}
int rmdir(const char* path) noexcept {
  return velmora::step(SYS_unlinkat, AT_FDCWD, path, AT_REMOVEDIR);
}
}
