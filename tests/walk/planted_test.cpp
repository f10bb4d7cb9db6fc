// Tests the random walk through the app (Walk.h) itself: it must find faults on a screen that it does not know.
#include <gmock/gmock.h>

#include "Walk.h"
#include "runtime/BusyIndicator.h"
#include "runtime/Guard.h"
#include "shell/session/MainScreen.h"
#include "ui/alerts/AlertView.h"
#include "ui/component/Button.h"
#include "ui/component/ViewNavigator.h"
#include "ui/styles/views/ButtonStyles.h"

namespace velmora {
namespace {

using testing::HasSubstr;

// A screen with one button, to which `prepare_` adds the fault of the test. The name of the class
// matters: walkWith() and the expected messages look for the text "Planted".
class Planted : public View {
 public:
  using UserAction = std::function<void(Planted&)>;

  explicit Planted(const UserAction& prepare) : prepare_(prepare) {}
  void takeBackKey(std::function<void()> instead) {
    // Set before the listening starts, because systemBackMenuClickHandler() calls onBack_ without
    // a check, and calling an empty std::function throws.
    onBack_ = std::move(instead);
    setListeningBACKKey(true);
  }

 protected:
  void createChildren() override {
    View::createChildren();
    add<Button>(views::LoginButtonStyle, "里面");
    // Runs after the button was added, so whatever the test adds follows it among the children.
    prepare_(*this);
  }
  void systemBackMenuClickHandler(KeyEvent& event) override {
    View::systemBackMenuClickHandler(event);
    if (event.key == KeyEvent::BACK) onBack_();
  }

 private:
  UserAction prepare_;
  std::function<void()> onBack_;
};

struct Outcome {
  std::string wrong;
  // Lets a test that expects no fault prove that the walk did enter the screen, since `wrong`
  // would be empty otherwise, too.
  bool entered;
};

// Takes a random walk through an app with a faulty screen, in which `prepare` creates the fault. A button that fills
// the main screen opens this screen, so that even a short walk gets there.
Outcome walkWith(const Planted::UserAction& prepare, int steps = 100) {
  Driver app({.dpi = 160});
  std::weak_ptr<Button> door;
  Timer planting;
  planting.repeat(100, [&] {
    View* const main = ViewNavigator::instance().currentView().get();
    // Allows one door at a time, and only on a main screen. Once that screen and its button are
    // gone, the weak pointer has expired and the next main screen gets a door of its own.
    if (!door.expired() || !dynamic_cast<MainScreen*>(main)) return;
    const auto button = main->add<Button>(views::LoginButtonStyle, "门");
    button->setPercentWidth(100);
    button->setPercentHeight(100);
    button->addEventListener(TouchEvent::CLICK, [&](EventObject&) {
      ViewNavigator::instance().pushView(std::make_shared<Planted>(prepare));
    });
    door = button;
  });
  Walk walk(app, {demo::OTHER, 1, steps});
  const std::string wrong = walk.run().toStdString();
  return {wrong, walk.reached().contains("Planted")};
}

TEST(PlantedFault, AnExceptionInATimerIsFound) {
  // The delay makes the exception leave a timer in the event loop instead of createChildren().
  const auto plant = [](Planted&) { callLater(10, [] { throw Error("planted"); }); };
  EXPECT_THAT(walkWith(plant).wrong, HasSubstr("edge of the loop: timer: planted"));
}

TEST(PlantedFault, ACoverThatStaysIsFound) {
  const auto wheel = [](Planted& screen) { screen.add<BusyIndicator>(72, 0)->move(300, 600); };
  EXPECT_THAT(walkWith(wheel).wrong, HasSubstr("a cover that stays: a wheel turns in a Planted"));
  const auto glass = [](Planted& screen) {
    const auto cover = screen.add<Group>();
    cover->setPercentWidth(100);
    cover->setPercentHeight(100);
    cover->setBackgroundColor(0xFFFFFF);
    // Nothing of this cover can be seen, so it must be found by the texts that it keeps from being
    // reached.
    cover->setBackgroundAlpha(0);
  };
  EXPECT_THAT(walkWith(glass).wrong, HasSubstr("a cover that stays: most texts"));
}

TEST(PlantedFault, AScreenWithoutWayOutIsFoundButOneThatAsksFirstIsNone) {
  const auto trap = [](Planted& screen) { screen.takeBackKey([] {}); };
  EXPECT_THAT(walkWith(trap).wrong, HasSubstr("the back key cannot leave Planted"));

  const auto question = [](Planted& screen) {
    screen.takeBackKey([] {
      const auto alert = std::make_shared<AlertView>();
      alert->setAlertText("要离开吗？");
      alert->setButtonsData({{"离开", {[] { ViewNavigator::instance().popView(); }}}, {"留下"}});
      alert->show();
    });
  };
  const Outcome outcome = walkWith(question, 30);
  EXPECT_EQ(outcome.wrong, "");
  EXPECT_TRUE(outcome.entered);
}

TEST(PlantedFault, ACrashEndsTheRun) {
  // This style starts the test program anew for the child process. A plain fork would continue
  // with a copy of the calling thread alone.
  GTEST_FLAG_SET(death_test_style, "threadsafe");
  const auto plant = [](Planted&) {
#ifdef __SANITIZE_ADDRESS__
    // The string dies as `plant` returns, so the timer reads freed memory, which AddressSanitizer
    // reports. Other builds end in qFatal; the pattern below accepts either message.
    auto gone = std::make_unique<QString>("planted");
    callLater(10, [text = gone.get()] { DLogger::log(*text); });
#else
    qFatal("planted");
#endif
  };
  EXPECT_DEATH(walkWith(plant), "planted|heap-use-after-free");
}

TEST(Seed, GivesTheSameWalkAgain) {
  const auto trailOf = [](quint32 seed) {
    Driver app({.dpi = 160});
    Walk walk(app, {demo::BROKER, seed, 40});
    walk.run();
    return walk.trail().join('\n').toStdString();
  };
  EXPECT_EQ(trailOf(7), trailOf(7));
}

}  // namespace
}  // namespace velmora
