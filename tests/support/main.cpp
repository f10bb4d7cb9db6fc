#include <gtest/gtest.h>

#include "test_support/Support.h"

int main(int argc, char** argv) {
  testing::InitGoogleTest(&argc, argv);
  qputenv("QT_QPA_PLATFORM", "offscreen");
  QApplication app(argc, argv);
  velmora::Clock::instance().stepByHand();
  return RUN_ALL_TESTS();
}
