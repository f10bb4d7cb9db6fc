#pragma once

#include "../ui/UiTest.h"
#include "screens/Screen.h"
#include "screens/ScreenController.h"
#include "ui/alerts/PassingHint.h"
#include "ui/alerts/TinyAlertView.h"

namespace velmora {

// Opens a first screen. Its requests go to a model that only records them, so that the test can answer them itself.
class ScreenTest : public UiTest {
 protected:
  struct Held : AbstractLogicModel {
    void req(const HandleTokenPtr& token) override { tokens.push_back(token); }
    std::vector<HandleTokenPtr> tokens;
  };

  ScreenTest() {
    Configuration::resetForTest();
    Framework::getInstance().resetForTest();
    Configuration document;
    document.bean<Held>("model");
    document.bean<ScreenController>("controller").with(&ScreenController::model, "model");
    document.init();
    open<Screen>("首页");
  }
  ~ScreenTest() override { TinyAlertView::instance().closeHint(); }

  template <class Opened, class... Args>
  std::shared_ptr<Opened> open(const Args&... args) {
    const auto screen = std::make_shared<Opened>(args...);
    Framework::getInstance().bean<ScreenController>("controller")->show(screen);
    seconds(1);
    return screen;
  }
  void goBack() {
    back();
    seconds(1);
  }
  // Returns the requests that have reached the model, oldest first.
  static const std::vector<HandleTokenPtr>& asked() {
    frames(4);
    return Framework::getInstance().bean<Held>("model")->tokens;
  }
  // Closes the open hint, and returns its text. If there is none, waits until the passing hints at the top have
  // disappeared, and returns their texts. Empty if there are no hints at all.
  static QString takeHint() {
    frames(2);
    TinyAlertView& hint = TinyAlertView::instance();
    if (!hint.showing()) {
      const QString passing = PassingHint::instance().texts().join('\n');
      while (PassingHint::instance().stage()) seconds(0.5);
      return passing;
    }
    const QString text = hint.showing() ? hint.prompLabel->text() : QString();
    if (hint.showing()) hint.closeHint();
    frames(2);
    return text;
  }
  // Returns the visible label with this text; null if there is none.
  static const Label* labelOf(const QString& text, const Element& within) {
    if (!within.visible()) return nullptr;
    if (const auto* const label = dynamic_cast<const Label*>(&within); label && label->text() == text) return label;
    for (int i = within.numChildren() - 1; i >= 0; --i)
      if (const Label* const found = labelOf(text, *within.childAt(i))) return found;
    return nullptr;
  }
  void tap(const QString& text) {
    frames(2);
    const Label* const label = labelOf(text, *stage);
    ASSERT_TRUE(label) << text.toStdString();
    stage->tap(label->toStage({label->width() / 2, label->height() / 2}));
  }
};

}  // namespace velmora
