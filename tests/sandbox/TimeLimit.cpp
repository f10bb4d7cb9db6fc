#include "TimeLimit.h"

#include <execinfo.h>
#include <fcntl.h>
#include <unistd.h>

#include <QtCore/QString>
#include <csignal>
#include <cstdio>
#include <cstdlib>
#include <cstring>
#include <tuple>

#ifdef __SANITIZE_ADDRESS__
extern "C" void __sanitizer_print_stack_trace();
#endif

namespace velmora {
namespace {

constexpr char USUAL_SECONDS[] = "600";
constexpr int SECONDS_FOR_THE_WORDS = 30;

char words[300];  // prepared in advance: a signal handler must not allocate memory
// A copy of stderr for the output below. While a test waits for a child process, stderr itself is redirected to a file,
// and nobody would see the output.
const int err = fcntl(STDERR_FILENO, F_DUPFD_CLOEXEC, 0);

void tellWhereItStands(int) {
  // Set a second alarm, which ends the program without any output. The output below may hang, if it needs a lock for
  // which the program is already waiting.
  alarm(SECONDS_FOR_THE_WORDS);
  dup2(err, STDERR_FILENO);
  std::ignore = write(STDERR_FILENO, words, strlen(words));
#ifdef __SANITIZE_ADDRESS__
  __sanitizer_print_stack_trace();
#else
  void* places[100];
  backtrace_symbols_fd(places, backtrace(places, std::size(places)), STDERR_FILENO);
#endif
  std::abort();
}

}  // namespace

void allowTimeFor(const char* what) {
  static const int seconds = qEnvironmentVariable("TEST_SECONDS", USUAL_SECONDS).toInt();
  alarm(0);
  if (!what) return;
  std::snprintf(words, sizeof words, "\n%s has not ended after %d seconds: Failure\nIt stands here:\n", what, seconds);
  struct sigaction action {};
  action.sa_handler = tellWhereItStands;
  action.sa_flags = int(SA_RESETHAND | SA_NODEFER);
  sigaction(SIGALRM, &action, nullptr);
  alarm(uint(seconds));
}

}  // namespace velmora
