/*
 * Checks that control characters and sheer length in a logged text do not reach stderr, while
 * Chinese text does.
 */
#include <gtest/gtest.h>

#include "runtime/DLogger.h"

namespace velmora {
namespace {

TEST(Log, OthersWordsGiveTheTerminalNoOrders) {
  testing::internal::CaptureStderr();
  DLogger::log(QString("姓名 \x1B[2J") + QChar(0x9B) + "31m\r\n[ERROR] -- forged" + QString(100'000, 'a'),
               DLogger::WARN);
  const QString line = QString::fromStdString(testing::internal::GetCapturedStderr());
  EXPECT_TRUE(line.contains("姓名 "));
  // The last character is left out, since the line may end in a newline.
  EXPECT_TRUE(
      std::none_of(line.begin(), line.end() - 1, [](QChar sign) { return sign.category() == QChar::Other_Control; }));
  EXPECT_LT(line.size(), 5000);
}

}  // namespace
}  // namespace velmora
