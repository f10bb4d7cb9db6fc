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

int line[2];  // from the signal to the loop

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
    QCoreApplication::exit();  // also if something cannot be kept
    keep_();
  });
  for (auto& signal : signals) {
    signal.former = std::signal(signal.number, onSignal);
    if (signal.former == SIG_IGN) std::signal(signal.number, SIG_IGN);  // it outlasts its terminal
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
