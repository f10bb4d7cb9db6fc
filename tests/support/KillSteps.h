#pragma once

#include <signal.h>
#include <sys/ptrace.h>
#include <sys/syscall.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <functional>
#include <iterator>

namespace velmora {

// Does the work in a process of its own, and stops that before each of its calls to the system that changes a folder or
// ends a piece of writing: what is on the disk then is what a kill would leave.
inline void stopAtEachStep(const std::function<void()>& work, const std::function<void()>& look) {
  static constexpr long CHANGES[] = {
      SYS_ftruncate, SYS_fsync,  SYS_fdatasync, SYS_sync,    SYS_renameat,
      SYS_renameat2, SYS_linkat, SYS_unlinkat,  SYS_mkdirat,
#ifdef SYS_rename
      SYS_rename,    SYS_link,   SYS_unlink,    SYS_mkdir,   SYS_rmdir,
#endif
  };
  const pid_t child = fork();
  if (child == 0) {
    ptrace(PTRACE_TRACEME, 0, nullptr, nullptr);
    raise(SIGSTOP);
    work();
    _exit(0);
  }
  int status = 0;
  waitpid(child, &status, 0);
  ptrace(PTRACE_SETOPTIONS, child, nullptr, PTRACE_O_EXITKILL | PTRACE_O_TRACESYSGOOD);
  for (int passedOn = 0;;) {
    ptrace(PTRACE_SYSCALL, child, nullptr, passedOn);
    waitpid(child, &status, 0);
    if (!WIFSTOPPED(status)) return;
    passedOn = WSTOPSIG(status) & 0x80 ? 0 : WSTOPSIG(status);
    __ptrace_syscall_info call{};
    if (passedOn || ptrace(PTRACE_GET_SYSCALL_INFO, child, sizeof call, &call) <= 0) continue;
    if (call.op == PTRACE_SYSCALL_INFO_ENTRY && std::ranges::find(CHANGES, long(call.entry.nr)) != std::end(CHANGES))
      look();
  }
}

}  // namespace velmora
