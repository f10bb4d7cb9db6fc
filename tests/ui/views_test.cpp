/*
 * Tests the stack of screens, the pop-up layer above it and the requests that screens send. A
 * request goes from Screen through the controller bean to Model, which answers at once, drops it
 * or holds its token until the test answers; the answer arrives in Screen::result(). Motions go on
 * while frames pass, so a test picks the moment of a disturbance by a number of frames and then
 * waits about a second for the stack to settle. Configuration and Framework are shared by the
 * tests, so the fixture resets them before it registers its beans.
 */
#include "UiTest.h"
#include "runtime/TextField.h"

using namespace velmora;
using testing::ElementsAre;

namespace {

constexpr Request<> ANY{"any"};

// The type decides the answer: "now" is answered inside req(), "never" is dropped without one, and
// another type waits in `held` until the next such request replaces it.
struct Model : AbstractLogicModel {
  void req(const HandleTokenPtr& token) override {
    types.push_back(token->eventType.toStdString());
    if (token->eventType == "now") return token->result(ANY, Nothing{});
    if (token->eventType == "never") return token->destory();
    held = token;
  }
  std::vector<std::string> types;
  HandleTokenPtr held;
};

struct Controller : AbstractHandleController {
  std::shared_ptr<AbstractLogicModel> model;
  void req(const HandleTokenPtr& token) override { token->req(model); }
};

struct Screen : View {
  explicit Screen(const QString& called = {}) {
    name = called;
    // Must be the id under which the fixture registers the controller.
    setControllerId("controller");
    for (const char* type :
         {EventObject::COMPLETE, Element::CREATION_COMPLETE, View::TOGGLE_CURRENT_VIEW, View::PAUSE_CURRNET_VIEW})
      addEventListener(type, Listener([this](EventObject& event) { seen.push_back(event.type().toStdString()); }));
  }
  void result(const HandleTokenPtr& token) override {
    // A handler may remove the screen here, and the next line still uses it. So the caller must
    // keep the screen alive until result() returns.
    if (onResult) onResult();
    codes.push_back(token->resultCode());
  }
  void req(std::string_view name, int timeoutMs = 0) { View::req(Request<>(name, timeoutMs)); }
  using View::setListeningBACKKey;
  std::vector<std::string> seen;
  std::vector<int> codes;
  std::function<void()> onResult;
};

struct Other : Screen {
  using Screen::Screen;
};

class Views : public UiTest {
 protected:
  Views() {
    Configuration::resetForTest();
    Framework::getInstance().resetForTest();
    document.bean<Controller>("controller").with(&Controller::model, "model");
    document.bean<Model>("model");
    document.init();
    model = Framework::getInstance().bean<Model>("model");
  }
  template <class Class = Screen>
  std::shared_ptr<Class> push(const char* name) {
    // The caller shares the screen with the stack, so a test can still look at it after the stack
    // has let it go.
    auto screen = std::make_shared<Class>(name);
    navigator->pushView(screen);
    return screen;
  }
  Configuration document;
  std::shared_ptr<Model> model;
};

}  // namespace

TEST_F(Views, ScreensAndPopUpsFollowTheStageWhereverTheyAre) {
  const auto area = [](const Element& one) { return QRectF(one.toStage({}), QSizeF(one.width(), one.height())); };
  const auto corner = [&] { return stage->picture().pixelColor(stage->width() - 1, stage->height() - 1); };
  const auto covered = push("covered");
  covered->setBackgroundColor(0xFF0000);
  seconds(1);
  const auto top = push<Other>("top");
  top->setBackgroundColor(0x0000FF);
  frames(10);
  // How far the incoming screen still is from its place, as a part of the stage width. A resize
  // during the motion must keep this share, so on 1300 units the screen stands at share * 1300.
  const double share = top->x() / 720;
  ASSERT_TRUE(share > 0 && share < 1);
  stage->setSize(1300, 800);
  EXPECT_EQ(corner(), Qt::blue);
  EXPECT_NEAR(top->x(), share * 1300, 1);
  frames(3);
  EXPECT_NEAR(covered->x() + 1300, top->x(), 1) << "no gap opens between the two";
  seconds(1);
  EXPECT_EQ(area(*top), QRectF(0, 0, 1300, 800));

  const auto sheet = std::make_shared<Group>();
  sheet->setWidth(600);
  sheet->setHeight(300);
  PopUpManager::getInstance().showWindow(sheet, PopUpManager::POPUP_ALIGN_BOTTOM, PopUpManager::MOTION_SLIDE_FROM_DOWN);
  frames(4);
  for (const QSizeF size : {QSizeF(1400, 900), QSizeF(540, 2000), QSizeF(2000, 2200)}) {
    stage->setSize(size.width(), size.height());
    seconds(1);
    // On 540 units the sheet shrinks to fit, and on 2000 it gets its 600 back.
    const double width = std::min(600.0, size.width());
    EXPECT_EQ(area(*sheet), QRectF((size.width() - width) / 2, size.height() - 300, width, 300));
    // A covered screen waits just below the stage, so its place has to follow the height.
    EXPECT_EQ(area(*covered).top(), size.height());
    // The dimming leaves half of the pure blue, 255, of the screen below.
    EXPECT_NEAR(corner().blue(), 128, 1) << "dimmed";
  }
  // The first press closes the sheet, the second leaves the top screen.
  back();
  back();
  seconds(1);
  EXPECT_EQ(area(*covered), QRectF(0, 0, 2000, 2200));
  EXPECT_EQ(corner(), Qt::red);
}

TEST_F(Views, AScreenSlidesInThenCompletesThenBecomesCurrent) {
  const auto first = push("first");
  seconds(1);
  EXPECT_THAT(first->seen, ElementsAre("complete", "creationComplete", "toggle_current_view"));
  const auto second = push<Other>("second");
  frames(4);
  // Until the motion ends, the old screen stays the current one while it moves out to the left.
  EXPECT_TRUE(navigator->isViewMotioning);
  EXPECT_EQ(navigator->currentView(), first);
  EXPECT_GT(second->x(), 0);
  EXPECT_LT(first->x(), 0);
  seconds(0.7);
  EXPECT_EQ(navigator->currentView(), second);
  EXPECT_EQ(second->x(), 0);
  EXPECT_EQ(second->width(), 720);
  EXPECT_EQ(first->seen.back(), "PAUSE_CURRNET_VIEW");
  back();
  EXPECT_TRUE(lastKeyTaken);
  seconds(1);
  EXPECT_TRUE(second->destroyed());
  EXPECT_EQ(first->seen.back(), "toggle_current_view");
  EXPECT_EQ(first->y(), 0);
  // The last screen is not removed, and the key is left to others.
  back();
  EXPECT_FALSE(lastKeyTaken);
  EXPECT_EQ(navigator->currentView(), first);
}

TEST_F(Views, EachPressOfTheBackKeyLeavesAScreen) {
  const auto first = push("first");
  for (const char* name : {"a", "b", "c"}) push(name);
  seconds(1);
  // Presses 1 to 30 frames apart meet the slide at different stages. The count must drop at once,
  // wherever the motion is.
  for (const int pause : {1, 10, 20, 30}) {
    // Two presses take the stack from four screens to two, and the pushes below make it four
    // again.
    for (int left = 3; left > 1; --left) {
      back();
      EXPECT_TRUE(lastKeyTaken);
      EXPECT_EQ(navigator->numViews(), left);
      frames(pause);
    }
    push("b");
    push("c");
    seconds(1);
  }
  back();
  back();
  back();
  EXPECT_EQ(navigator->numViews(), 1);
  // No frame has passed since the three presses, yet the key must already find a single screen.
  back();
  EXPECT_FALSE(lastKeyTaken);
  seconds(1);
  EXPECT_EQ(navigator->currentView(), first);
}

TEST_F(Views, TheStackSurvivesBeingDisturbedInTheMiddleOfAMotion) {
  const auto first = push("first");
  seconds(1);
  const auto second = push<Other>("second");
  frames(5);
  navigator->popView();
  seconds(1);
  EXPECT_EQ(navigator->currentView(), first);
  EXPECT_TRUE(second->destroyed());
  push("third");
  navigator->popView();  // before the third screen has come in
  seconds(1);
  EXPECT_EQ(navigator->currentView(), first);
  EXPECT_EQ(first->x(), 0);
  // An interrupted motion must not leave the screen deaf to touches.
  EXPECT_TRUE(first->mouseChildren);
  for (const char* name : {"a", "b", "c"}) push(name);
  seconds(1);
  EXPECT_EQ(navigator->currentView()->name, "c");
  navigator->popToFirstView(MotionType::SLIDE_TO_RIGHT);
  seconds(1);
  EXPECT_EQ(navigator->currentView(), first);
  EXPECT_EQ(navigator->numViews(), 1);
  navigator->popAllView();
  // The stack is empty at once, before a frame has passed.
  EXPECT_EQ(navigator->currentView(), nullptr);
  const auto fresh = push("fresh");
  seconds(1);
  EXPECT_EQ(navigator->currentView(), fresh);
}

TEST_F(Views, AScreenThatLiesBelowComesToTheFrontAsItIs) {
  const auto first = push("first");
  const auto list = push<Other>("list");
  const auto form = push("form");
  seconds(1);
  for (int i = 0; i < 2; ++i) {
    // The screen is in the stack already, so it moves to the top instead of being added, which
    // gives first, form, list. The second time it is on top and stays there.
    navigator->pushView(list);
    seconds(1);
    EXPECT_EQ(navigator->currentView(), list);
    EXPECT_EQ(QPointF(list->x(), list->y()), QPointF());
    EXPECT_TRUE(list->mouseChildren);
  }
  EXPECT_EQ(navigator->numViews(), 3);
  for (const auto& next : {form, first}) {
    navigator->popView();
    seconds(1);
    EXPECT_EQ(navigator->currentView(), next);
    EXPECT_TRUE(next->mouseChildren);
  }
}

TEST_F(Views, SendsOneRequestAFrameAndOneOfAKindAtATime) {
  const auto screen = push("screen");
  // Asked before the screen has come in, so the request has to wait without getting lost.
  screen->req("early");
  seconds(1);
  EXPECT_THAT(model->types, ElementsAre("early"));
  // The first "early" has no answer yet, so this one is refused with a log line. It still uses up
  // a frame, and "now" goes out in the next.
  screen->req("early");
  screen->req("now");
  screen->req("never");
  frames(1);
  EXPECT_EQ(model->types.size(), 1u);
  EXPECT_TRUE(log.lines.contains("ERROR 重复请求"));
  frames(1);
  EXPECT_THAT(model->types, ElementsAre("early", "now"));
  frames(1);
  EXPECT_EQ(model->types.size(), 3u);
  EXPECT_THAT(screen->codes, ElementsAre(1));
  // This is still the token of the first "early", since "now" and "never" do not go into `held`.
  // The first answer counts and the second is dropped; then the type may be asked for again.
  model->held->result(Failure{ResultCode::FAIL_SERVER});
  model->held->result(ANY, Nothing{});
  screen->req("early");
  frames(2);
  EXPECT_EQ(model->types.size(), 4u);
  seconds(15);
  // 1 is the success of "now", 800000 is the failure given above, and 9 comes when the time has
  // run out.
  EXPECT_THAT(screen->codes, ElementsAre(1, 800000, 9));

  screen->req("covered");
  frames(2);
  // From now on neither the answer nor a timeout may reach the covered screen.
  push<Other>("above");
  model->held->result(ANY, Nothing{});
  seconds(20);
  EXPECT_EQ(screen->codes.size(), 3u);
}

TEST_F(Views, ARequestThatRunsOutOfTimeWhileItWaitsIsAnsweredAndNotSent) {
  const auto screen = std::make_shared<Screen>();  // not on the stack yet, so nothing goes out
  screen->req("late", 100);
  seconds(1);
  EXPECT_THAT(screen->codes, ElementsAre(ResultCode::TIMEOUT));
  navigator->pushView(screen);
  seconds(1);
  EXPECT_TRUE(model->types.empty());
}

TEST_F(Views, ThePopUpTakesTheBackKeyBeforeTheScreenAndTheScreenBeforeTheStack) {
  push("first");
  seconds(1);
  const auto second = push<Other>("second");
  // Sends the back key to this screen before the stack, so a press no longer removes it.
  second->setListeningBACKKey(true);
  seconds(1);
  const auto popUp = std::make_shared<Group>();
  popUp->setWidth(300);
  popUp->setHeight(200);
  popUp->setBackgroundColor(0);
  int closed = 0;
  const Listener onClose([&](EventObject&) { ++closed; });
  PopUpManager& popUps = PopUpManager::getInstance();
  popUps.addEventListener(EventObject::CLOSE, onClose);
  popUps.showWindow(popUp, PopUpManager::POPUP_ALIGN_BOTTOM, PopUpManager::MOTION_SLIDE_FROM_DOWN, true);
  seconds(1);
  // At the bottom, 1280 - 200, and in the middle of the width, (720 - 300) / 2.
  EXPECT_EQ(popUp->y(), 1080);
  EXPECT_EQ(popUp->x(), 210);
  stage->tap({360, 1100});
  EXPECT_EQ(closed, 0);
  back();
  EXPECT_EQ(closed, 1);
  EXPECT_EQ(popUps.numWindows(), 0);
  back();
  seconds(1);
  EXPECT_TRUE(lastKeyTaken);
  // No pop-up is open, so the screen gets the back key. It does not react to the key, and stays open.
  EXPECT_EQ(navigator->currentView(), second);

  const auto self = std::make_shared<Group>();
  popUps.showWindow(self);
  frames(2);
  // A pop-up that is destroyed from outside the manager counts as closed too. Showing null also
  // sends CLOSE, and must leave nothing on the stage.
  self->destroy();
  EXPECT_EQ(closed, 2);
  popUps.showWindow(nullptr);
  EXPECT_EQ(closed, 3);
  EXPECT_EQ(stage->hit({5, 5})->stage(), stage.get());
  EXPECT_TRUE(second->contains(stage->hit({5, 5})));  // the screen is no longer dimmed
  // The manager outlives this test, while the listener writes to the local `closed`.
  popUps.removeEventListener(EventObject::CLOSE, onClose);
}

TEST_F(Views, TheSideMenuOpensByAStrokeAndClosesAtOnce) {
  const auto screen = push("screen");
  screen->setCanShowMainMenu(true);
  seconds(1);
  stage->touchDown({100, 600});
  // Gives the stroke a duration: 200 units to the right and 5 down in 100 ms.
  Clock::instance().advance(100);
  stage->touchMove({300, 605});
  stage->touchUp({300, 605});
  seconds(0.1);
  EXPECT_LT(navigator->x(), 380);
  seconds(0.12);
  EXPECT_EQ(navigator->x(), 380);
  back();
  // No frame has passed since the key, so the menu closes without a motion, though it opens with
  // one.
  EXPECT_EQ(navigator->x(), 0);
}

TEST_F(Views, AScreenMayLeaveInItsAnswerAndAsksForNothingAfterwards) {
  auto screen = push("screen");
  seconds(1);
  // Captures the fixture and not the screen, which would otherwise keep itself alive.
  screen->onResult = [this] { navigator->popAllView(); };
  screen->req("now");
  const std::weak_ptr<Screen> left = screen;
  // From here on the stack alone holds the screen, and it lets go inside the screen's own
  // result().
  screen.reset();
  frames(3);
  EXPECT_TRUE(left.expired());

  const auto kept = push("kept");
  seconds(1);
  navigator->popAllView();
  // The test keeps this screen alive, but it is off the stack, so its request must not go out.
  kept->req("too late");
  frames(3);
  EXPECT_THAT(model->types, ElementsAre("now"));
}

TEST_F(Views, AScreenCoveredWhileItComesInHearsNothingEither) {
  push("first");
  seconds(1);
  const auto second = push<Other>("second");
  second->req("late");
  frames(6);
  // Covers the second screen while it still slides in. The answer to its request must be dropped
  // as for a screen that had come in fully.
  push("third");
  seconds(1);
  model->held->result(ANY, Nothing{});
  EXPECT_TRUE(second->codes.empty());
  navigator->autoSlideToAnchorOrLeft();
  navigator->popToFirstView();
  EXPECT_FALSE(navigator->currentView()->mouseChildren);  // the side menu is still open
}

TEST_F(Views, PopUpsDoNotDisturbEachOther) {
  PopUpManager& popUps = PopUpManager::getInstance();
  const auto made = [] {
    auto popUp = std::make_shared<Group>();
    popUp->setWidth(300);
    popUp->setHeight(200);
    return popUp;
  };
  const auto first = made(), second = made(), next = made();
  popUps.showWindow(first, PopUpManager::POPUP_ALIGN_MIDDLE, PopUpManager::MOTION_FADE);
  frames(10);
  // Initialises the pop-up before it is shown. It must become visible although CREATION_COMPLETE has been sent already.
  second->validateNow();
  // The fade of the second must not stop that of the first, which has to reach full alpha.
  popUps.showWindow(second, PopUpManager::POPUP_ALIGN_MIDDLE, PopUpManager::MOTION_FADE);
  seconds(1);
  EXPECT_EQ(first->alpha(), 1);
  EXPECT_TRUE(second->visible());
  // Opens a pop-up from inside the closing of another, which must not take the new one away with
  // it.
  first->addEventListener(Element::REMOVED, Listener([&](EventObject&) { popUps.showWindow(next); }));
  back();
  frames(2);
  EXPECT_EQ(popUps.numWindows(), 1);
  EXPECT_TRUE(next->visible());
  popUps.cleanPool();
  const auto field = std::make_shared<TextField>();
  popUps.showWindow(field);
  EXPECT_TRUE(field->focused());
  popUps.cleanPool();
  // No layer of the pop-ups may stay above the stack and catch the touches.
  EXPECT_EQ(stage->hit({5, 5}), navigator.get());
}

TEST_F(Views, TheStackStandsWhenAScreenFails) {
  // Both methods let the base class do its part and then throw, so the stack has to finish its own
  // steps in spite of the exception.
  struct Failing : Screen {
    using Screen::Screen;
    void effectComplete() override {
      Screen::effectComplete();
      throw std::runtime_error("complete");
    }
    void destroy() override {
      Screen::destroy();
      throw std::runtime_error("destroy");
    }
  };
  const auto first = push("first");
  seconds(1);
  push<Failing>("second");
  seconds(1);
  const auto third = push<Other>("third");
  seconds(1);
  EXPECT_EQ(navigator->currentView(), third);
  EXPECT_TRUE(third->mouseChildren);
  // Fails while the third screen is being left, in addition to the failing destroy() of the
  // second.
  third->addEventListener(View::PAUSE_CURRNET_VIEW, Listener([](EventObject&) { throw std::runtime_error("pause"); }));
  navigator->popToFirstView(MotionType::SLIDE_TO_RIGHT);
  seconds(1);
  EXPECT_EQ(navigator->currentView(), first);
  EXPECT_TRUE(first->mouseChildren);
}

TEST_F(Views, ASecondTapBringsNoSecondScreen) {
  const auto first = push("first");
  seconds(1);
  first->addEventListener(TouchEvent::CLICK, Listener([this](EventObject&) { push<Other>("second"); }));
  stage->tap({100, 100});
  // No frame passes between the taps, so the first screen must stop taking touches as soon as the
  // push begins.
  stage->tap({100, 100});
  seconds(1);
  EXPECT_EQ(navigator->numViews(), 2);
  back();
  seconds(1);
  EXPECT_TRUE(first->mouseEnabled && first->mouseChildren);
}

TEST_F(Views, TheStackMayBeEmptiedWhileAScreenLeavesIt) {
  push("first");
  seconds(1);
  const auto second = push<Other>("second");
  seconds(1);
  // Empties the stack from inside the removal of a screen, so whatever runs after this event
  // cannot count on the stack as it was before.
  second->addEventListener(Element::REMOVED, Listener([this](EventObject&) { navigator->popAllView(); }));
  navigator->popView();
  frames(5);
  navigator->popView();  // does nothing: only "first" is left, and "second" still slides out
  seconds(1);
  EXPECT_EQ(navigator->currentView(), nullptr);
  const auto fresh = push("fresh");
  seconds(1);
  EXPECT_EQ(navigator->currentView(), fresh);
}
