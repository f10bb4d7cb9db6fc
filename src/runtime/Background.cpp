#include "runtime/Background.h"

#include <QtCore/QCoreApplication>
#include <QtCore/QThreadPool>
#include <atomic>
#include <chrono>

namespace velmora::background {
namespace {

constexpr int STRANGERS_THREADS = 3;
// How long end() waits for work in Lane::STRANGERS, which may be writing a file.
constexpr std::chrono::milliseconds GRACE{200};

std::atomic<bool> ending = false;

// A thread pool that is destroyed with the application object. It then drops the work that has not begun, and waits for
// running work.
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
  // The pools post to this object, so it must outlive them. It does: the application object destroys its children in
  // the order of their creation.
  QObject* const loop = new QObject(QCoreApplication::instance());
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
