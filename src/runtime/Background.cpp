#include "runtime/Background.h"

#include <QtCore/QCoreApplication>

namespace velmora::background {
namespace {

struct Workers {
  // Both go with the application, the pool first: it waits for what still runs.
  QThreadPool* const pool = new QThreadPool(QCoreApplication::instance());
  QObject* const loop = new QObject(QCoreApplication::instance());

  Workers() { pool->setMaxThreadCount(1); }
};

Workers& workers() {
  static Workers only;
  return only;
}

}  // namespace

QThreadPool& pool() {
  return *workers().pool;
}

void post(std::function<void()> run) {
  QMetaObject::invokeMethod(
      workers().loop, [run = std::move(run)] { guarded("background answer", run); }, Qt::QueuedConnection);
}

}  // namespace velmora::background
