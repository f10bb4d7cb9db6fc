// The screen that docs/architecture.md shows a new hand, kept here so that it compiles and works. Change both together.
#include "UiTest.h"
#include "ui/component/Button.h"
#include "ui/component/Label.h"
#include "ui/styles/LabelStyles.h"

namespace velmora {
namespace {

// How it is asked for, and what it asks for.
namespace GreetingEvent {
inline constexpr Event<QString> SHOW_GREETING{"show_greeting"};
inline constexpr ReadRequest<QString, QString> LOAD_GREETING{"load_greeting"};
}  // namespace GreetingEvent

// The work: it answers each request with its data, or a Failure.
class GreetingModel : public AbstractLogicModel {
 public:
  void onCreated() override {
    serve(GreetingEvent::LOAD_GREETING, [](const QString& customer) { return "您好，" + customer; });
  }
};

// What the merchant sees.
class GreetingView : public View {
 public:
  explicit GreetingView(const QString& customer) : customer_(customer) { setControllerId("greetingController"); }

 protected:
  void createChildren() override {
    View::createChildren();
    label_ = add<Label>(styles::BlackLabel_34);
    label_->setHorizontalCenter(0);
    label_->setTop(200);
    req(GreetingEvent::LOAD_GREETING, customer_, [this](const Outcome<QString>& text) {
      if (text) label_->setText(*text);
    });
  }

 private:
  friend class HowTo;
  QString customer_;
  std::shared_ptr<Label> label_;
};

// The way between them, and the door for everybody else.
class GreetingController : public AbstractHandleController {
 public:
  std::shared_ptr<AbstractLogicModel> model;

  void showGreeting(const QString& customer) {
    const auto screen = std::make_shared<GreetingView>(customer);
    view = screen;
    ViewNavigator::instance().pushView(screen);
  }

 protected:
  void req(const HandleTokenPtr& token) override { token->req(model); }
};

class HowTo : public UiTest {
 protected:
  static QString textOf(const GreetingView& view) { return view.label_->text(); }
};

TEST_F(HowTo, TheScreenOfTheGuideWorks) {
  Configuration::resetForTest();
  Framework::getInstance().resetForTest();
  Configuration document;
  document.bean<GreetingModel>("greetingModel");
  document.bean<GreetingController>("greetingController")
      .with(&GreetingController::model, "greetingModel")
      .on(GreetingEvent::SHOW_GREETING, &GreetingController::showGreeting);
  document.init();

  Framework::getInstance().broadcast(GreetingEvent::SHOW_GREETING, "王女士");
  seconds(1);
  EXPECT_EQ(textOf(*navigator->getViewByClass<GreetingView>()), "您好，王女士");
}

}  // namespace
}  // namespace velmora
