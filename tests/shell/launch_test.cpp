/*
 * Steps the clock through the life of the launch picture and checks that it reports its end
 * neither before the app is ready nor before it was seen long enough.
 */
#include "../ui/UiTest.h"
#include "shell/launch/IMLaunch.h"

using namespace velmora;

namespace {

TEST_F(UiTest, TheLaunchPictureStaysUntilTheAppIsReadyAndItWasSeenLongEnough) {
  // A turnedAt of 0 means that the stage is not turned. In the third case turning it at 2000
  // starts the 3000 of display anew, so the end comes at 5000 though the app was ready at 1000.
  constexpr struct { int readyAt, turnedAt, goneAt; } cases[] = {{1000, 0, 3000}, {5000, 0, 5000}, {1000, 2000, 5000}};
  for (const auto& [readyAt, turnedAt, goneAt] : cases) {
    const auto launch = stage->add<IMLaunch>();
    int complete = 0;
    launch->addEventListener(EventObject::COMPLETE, Listener([&](EventObject&) { ++complete; }));
    for (int now = 0; now <= goneAt; now += 100) {
      EXPECT_EQ(complete, 0) << readyAt << ": " << now;
      if (now == readyAt) launch->applicationReady();
      if (now == turnedAt && now > 0) stage->setSize(stage->height(), stage->width());
      // A pop-up that opens meanwhile stays below the launch picture.
      if (now == 500) PopUpManager::getInstance().showWindow(std::make_shared<Group>());
      // Stops at goneAt, so that the picture is still expected there and completes within the next
      // 100.
      if (now < goneAt) Clock::instance().advance(100);
    }
    EXPECT_EQ(stage->childAt(stage->numChildren() - 1), launch);
    Clock::instance().advance(100);
    EXPECT_EQ(complete, 1) << readyAt;
    launch->removeFromParent();
    PopUpManager::getInstance().cleanPool();
  }
}

}  // namespace
