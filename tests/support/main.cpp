#include <gtest/gtest.h>

#include "test_support/Support.h"

namespace {

// A request that the end of the process cuts off would count as lost memory. No server is left, so all end soon.
void letRequestsEnd(const QObject& application) {
  velmora::waitFor(
      [&] { return std::ranges::none_of(application.findChildren<QNetworkReply*>(), &QNetworkReply::isRunning); });
  QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
}

}  // namespace

int main(int argc, char** argv) {
  testing::InitGoogleTest(&argc, argv);
  qputenv("QT_QPA_PLATFORM", "offscreen");
  QApplication app(argc, argv);
  velmora::Clock::instance().stepByHand();
  const int result = RUN_ALL_TESTS();
  letRequestsEnd(app);
  return result;
}
