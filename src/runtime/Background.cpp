#include "runtime/Background.h"

#include <QtCore/QCoreApplication>
#include <QtCore/QThreadPool>
#include <atomic>

namespace velmora::background {
namespace {

constexpr int STRANGERS_THREADS = 3;

std::atomic<bool> ending = false;

// It goes with the application, and waits for what still runs.
struct Pool : QThreadPool {
  explicit Pool(int threads) : QThreadPool(QCoreApplication::instance()) { setMaxThreadCount(threads); }
  ~Pool() override {
    ending = true;
    clear();
  }
};

struct Workers {
  Pool* const merchant = new Pool(1);
  Pool* const strangers = new Pool(STRANGERS_THREADS);
  QObject* const loop = new QObject(QCoreApplication::instance());  // the last to go: the pools post to it
};

Workers& workers() {
  static Workers only;
  return only;
}

}  // namespace

void start(Lane lane, std::function<void()> work) {
  (lane == Lane::MERCHANT ? workers().merchant : workers().strangers)->start(std::move(work));
}

void post(std::function<void()> run) {
  QMetaObject::invokeMethod(
      workers().loop, [run = std::move(run)] { guarded("background answer", run); }, Qt::QueuedConnection);
}

bool isEnding() {
  return ending;
}

bool isIdle() {
  return workers().merchant->activeThreadCount() == 0 && workers().strangers->activeThreadCount() == 0;
}

void waitForDone() {
  workers().merchant->waitForDone();
  workers().strangers->waitForDone();
}

}  // namespace velmora::background
