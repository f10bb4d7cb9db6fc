#include "UiTest.h"

using namespace velmora;
using testing::ElementsAre;

namespace {

struct Model : AbstractLogicModel {
  void req(const HandleTokenPtr& token) override {
    types.push_back(token->eventType.toStdString());
    if (token->eventType == "now") return token->result(ResultCode::SUCCESS, 1);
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
    setControllerId("controller");
    for (const char* type :
         {EventObject::COMPLETE, Element::CREATION_COMPLETE, View::TOGGLE_CURRENT_VIEW, View::PAUSE_CURRNET_VIEW})
      addEventListener(type, Listener([this](EventObject& event) { seen.push_back(event.type().toStdString()); }));
  }
  void result(const HandleTokenPtr& token) override { codes.push_back(token->resultCode); }
  using View::req;
  using View::setListeningBACKKey;
  std::vector<std::string> seen;
  std::vector<int> codes;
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
    auto screen = std::make_shared<Class>(name);
    navigator->pushView(screen);
    return screen;
  }
  Configuration document;
  std::shared_ptr<Model> model;
};

}  // namespace

TEST_F(Views, AScreenSlidesInThenCompletesThenBecomesCurrent) {
  const auto first = push("first");
  seconds(1);
  EXPECT_THAT(first->seen, ElementsAre("complete", "creationComplete", "toggle_current_view"));
  const auto second = push<Other>("second");
  frames(4);
  EXPECT_TRUE(navigator->isViewMotioning);
  EXPECT_EQ(navigator->currentView(), first);
  EXPECT_GT(second->x(), 0);
  EXPECT_LT(first->x(), 0);
  back();
  EXPECT_FALSE(lastKeyTaken);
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
  back();
  EXPECT_FALSE(lastKeyTaken);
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
  navigator->popView();  // before it has come in
  seconds(1);
  EXPECT_EQ(navigator->currentView(), first);
  EXPECT_EQ(first->x(), 0);
  EXPECT_TRUE(first->mouseChildren);
  for (const char* name : {"a", "b", "c"}) push(name);
  seconds(1);
  EXPECT_EQ(navigator->currentView()->name, "c");
  navigator->popToFirstView(MotionType::SLIDE_TO_RIGHT);
  seconds(1);
  EXPECT_EQ(navigator->currentView(), first);
  EXPECT_EQ(navigator->numViews(), 1);
  navigator->popAllView();
  EXPECT_EQ(navigator->currentView(), nullptr);
  const auto fresh = push("fresh");
  seconds(1);
  EXPECT_EQ(navigator->currentView(), fresh);
}

TEST_F(Views, SendsOneRequestAFrameAndOneOfAKindAtATime) {
  const auto screen = push("screen");
  screen->req("early");
  seconds(1);
  EXPECT_THAT(model->types, ElementsAre("early"));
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
  model->held->result(ResultCode::FAIL_SERVER);
  model->held->result(ResultCode::SUCCESS);
  screen->req("early");
  frames(2);
  EXPECT_EQ(model->types.size(), 4u);
  seconds(15);
  EXPECT_THAT(screen->codes, ElementsAre(1, 800000, 9));

  screen->req("covered");
  frames(2);
  push<Other>("above");
  model->held->result(ResultCode::SUCCESS);
  seconds(20);
  EXPECT_EQ(screen->codes.size(), 3u);
}

TEST_F(Views, ARequestThatRunsOutOfTimeWhileItWaitsIsAnsweredAndNotSent) {
  const auto screen = std::make_shared<Screen>();  // not on the stack yet, so nothing goes out
  screen->req("late", {}, 100);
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
  EXPECT_EQ(navigator->currentView(), second);  // it listens, so it must close itself

  const auto self = std::make_shared<Group>();
  popUps.showWindow(self);
  frames(2);
  self->destroy();
  EXPECT_EQ(closed, 2);
  popUps.showWindow(nullptr);
  EXPECT_EQ(closed, 3);
  EXPECT_EQ(stage->hit({5, 5})->stage(), stage.get());
  EXPECT_TRUE(second->contains(stage->hit({5, 5})));  // no dim is left over the screen
  popUps.removeEventListener(EventObject::CLOSE, onClose);
}

TEST_F(Views, TheSideMenuOpensByAStrokeAndClosesAtOnce) {
  const auto screen = push("screen");
  screen->setCanShowMainMenu(true);
  seconds(1);
  stage->touchDown({100, 600});
  Clock::instance().advance(100);
  stage->touchMove({300, 605});
  stage->touchUp({300, 605});
  seconds(0.1);
  EXPECT_LT(navigator->x(), 380);
  seconds(0.12);
  EXPECT_EQ(navigator->x(), 380);
  back();
  EXPECT_EQ(navigator->x(), 0);
}
