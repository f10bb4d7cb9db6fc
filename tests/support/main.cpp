#include <gtest/gtest.h>

#include "../sandbox/TimeLimit.h"
#include "test_support/Support.h"

namespace {

bool otherThreadsSleep() {
  const QDir threads("/proc/self/task");
  return std::ranges::all_of(threads.entryList(QDir::Dirs | QDir::NoDotAndDotDot), [&](const QString& id) {
    QFile status(threads.filePath(id + "/status"));
    return id.toLongLong() == QCoreApplication::applicationPid() || !status.open(QFile::ReadOnly) ||
           status.readAll().contains("State:\tS");
  });
}

// A request that the end of the process cuts off would count as lost memory. No server is left, so all end soon.
void letRequestsEnd(const QObject& application) {
  velmora::waitFor(
      [&] { return std::ranges::none_of(application.findChildren<QNetworkReply*>(), &QNetworkReply::isRunning); });
  QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
  // The network's thread frees its half of each a moment later, and not at all once it is told to quit.
  int quiet = 0;
  velmora::waitFor([&] { return (quiet = otherThreadsSleep() ? quiet + 1 : 0) == 20; }, 3000);
}

struct TimeForEach : testing::EmptyTestEventListener {
  void OnTestStart(const testing::TestInfo& test) override {
    velmora::allowTimeFor((std::string(test.test_suite_name()) + "." + test.name()).c_str());
  }
};

}  // namespace

// No test loses the power, so none waits for the disk but those that watch over it with functions of their own.
extern "C" [[gnu::weak]] int fdatasync(int) {
  return 0;
}

int main(int argc, char** argv) {
  velmora::allowTimeFor("The program");  // also one that another test has started
  testing::InitGoogleTest(&argc, argv);
  testing::UnitTest::GetInstance()->listeners().Append(new TimeForEach);
  qputenv("QT_QPA_PLATFORM", "offscreen");
  QApplication app(argc, argv);
  QDir::setCurrent(QApplication::applicationDirPath());  // the picture of a failure lands there, not among the sources
  // QT_LOGGING_RULES=velmora.im.debug=true shows what goes over the IM line.
  QLoggingCategory::setFilterRules("velmora.im.debug=false");
  velmora::Clock::instance().setManualTime();
  const int result = RUN_ALL_TESTS();
  velmora::allowTimeFor("What the tests have left behind");
  letRequestsEnd(app);
  return result;
}
