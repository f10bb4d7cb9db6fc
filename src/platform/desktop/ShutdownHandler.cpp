#include "platform/desktop/ShutdownHandler.h"

#include <fcntl.h>
#include <unistd.h>

#include <QtGui/QGuiApplication>
#include <csignal>

namespace velmora {
namespace {

struct {
  const int number;
  void (*former)(int) = SIG_DFL;
} signals[] = {{SIGTERM}, {SIGINT}, {SIGHUP}};

int line[2];  // a pipe from the signal handler to the event loop

void onSignal(int) {
  const int error = errno;
  std::ignore = write(line[1], "", 1);
  errno = error;
}

}  // namespace

ShutdownHandler::ShutdownHandler(std::function<void()> keep) : keep_(std::move(keep)) {
  session_ = QObject::connect(qGuiApp, &QGuiApplication::commitDataRequest, [this] { keep_(); });
  if (pipe2(line, O_CLOEXEC | O_NONBLOCK) != 0) return;
  notifier_ = std::make_unique<QSocketNotifier>(line[0], QSocketNotifier::Read);
  QObject::connect(notifier_.get(), &QSocketNotifier::activated, notifier_.get(), [this] {
    notifier_->setEnabled(false);
    QCoreApplication::exit();  // comes first, so that the app also ends if keep_() fails
    keep_();
  });
  for (auto& signal : signals) {
    signal.former = std::signal(signal.number, onSignal);
    // Go on ignoring a signal that was ignored before, as nohup does with SIGHUP: the app is to outlive its terminal.
    if (signal.former == SIG_IGN) std::signal(signal.number, SIG_IGN);
  }
}

ShutdownHandler::~ShutdownHandler() {
  QObject::disconnect(session_);
  if (!notifier_) return;
  for (const auto& signal : signals) std::signal(signal.number, signal.former);
  notifier_.reset();
  for (const int end : line) close(end);
}

}  // namespace velmora
