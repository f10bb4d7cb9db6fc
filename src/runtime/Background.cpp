#include "runtime/Background.h"

#include <QtCore/QCoreApplication>
#include <QtCore/QThreadPool>
#include <atomic>
#include <chrono>

namespace velmora::background {
namespace {

constexpr int STRANGERS_THREADS = 3;
constexpr std::chrono::milliseconds GRACE{200};  // for what is nearly done, such as a file half written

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

bool end() {
  ending = true;
  for (Pool* const pool : {workers().merchant, workers().strangers}) pool->clear();
  workers().merchant->waitForDone();
  return workers().strangers->waitForDone(int(GRACE.count()));
}

bool isIdle() {
  return workers().merchant->activeThreadCount() == 0 && workers().strangers->activeThreadCount() == 0;
}

void waitForDone() {
  workers().merchant->waitForDone();
  workers().strangers->waitForDone();
}

}  // namespace velmora::background
