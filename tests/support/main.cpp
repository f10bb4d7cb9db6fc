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

// Waits until all requests have ended. Otherwise the leak checker would report their memory.
void letRequestsEnd(const QObject& application) {
  velmora::waitFor(
      [&] { return std::ranges::none_of(application.findChildren<QNetworkReply*>(), &QNetworkReply::isRunning); });
  QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
  // Wait until all other threads have slept for a while. Qt's network thread frees its data about a request a moment
  // after the request has ended. If the thread is told to quit before that, it does not free the data, and the leak
  // checker reports them.
  int quiet = 0;
  velmora::waitFor([&] { return (quiet = otherThreadsSleep() ? quiet + 1 : 0) == 20; }, 3000);
}

struct TimeForEach : testing::EmptyTestEventListener {
  void OnTestStart(const testing::TestInfo& test) override {
    velmora::allowTimeFor((std::string(test.test_suite_name()) + "." + test.name()).c_str());
  }
};

}  // namespace

// Makes tests faster: they do not wait until data has reached the disk, since that only protects the data from a power
// failure. A test that checks how the disk is used defines this function itself.
extern "C" [[gnu::weak]] int fdatasync(int) {
  return 0;
}

int main(int argc, char** argv) {
  // This also ends copies of this program that a test starts, if they take too long.
  velmora::allowTimeFor("The program");
  testing::InitGoogleTest(&argc, argv);
  testing::UnitTest::GetInstance()->listeners().Append(new TimeForEach);
  qputenv("QT_QPA_PLATFORM", "offscreen");
  QApplication app(argc, argv);
  QDir::setCurrent(QApplication::applicationDirPath());  // pictures of failed tests go there, not into the sources
  // QT_LOGGING_RULES=velmora.im.debug=true logs the names and codes of the messages on the IM connection.
  QLoggingCategory::setFilterRules("velmora.im.debug=false");
  velmora::Clock::instance().setManualTime();
  const int result = RUN_ALL_TESTS();
  velmora::allowTimeFor("What the tests have left behind");
  letRequestsEnd(app);
  return result;
}
