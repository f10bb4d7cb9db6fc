#pragma once

#include <gmock/gmock.h>

#include "mvc/Configuration.h"
#include "runtime/Device.h"
#include "test_support/Support.h"
#include "ui/component/ViewNavigator.h"
#include "ui/core/PopUpManager.h"

namespace velmora {

// A screen of 720 x 1280 at 320 DPI, unless a test asks for another, with a view stack of its own.
class UiTest : public testing::Test {
 protected:
  // Waits a few frames, since the last frame of the previous test could delay the first one of this test.
  UiTest() {
    frames(3);
    useScreen(320, 720, 1280);
  }
  ~UiTest() override { ApplicationInfo::setStage(nullptr); }

  // Width and height are in pixels.
  void useScreen(double dpi, double width, double height) {
    Device::instance().screenDPI = dpi;
    ApplicationInfo::initialization();
    stage = std::make_shared<Stage>(fromPixels(width), fromPixels(height));
    ApplicationInfo::setStage(stage.get());
    navigator = ViewNavigator::create();
  }
  static void frames(int count = 1) { Clock::instance().advance(qint64(count) * Clock::FRAME_MS - 1); }
  static void seconds(double count) { Clock::instance().advance(qint64(count * 1000)); }
  void back() { lastKeyTaken = stage->pressKey(KeyEvent::BACK); }

  std::shared_ptr<Stage> stage;
  std::shared_ptr<ViewNavigator> navigator;
  bool lastKeyTaken = false;
  LogLines log;
};

}  // namespace velmora
