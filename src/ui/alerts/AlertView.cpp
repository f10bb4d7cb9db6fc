#include "ui/alerts/AlertView.h"

#include "runtime/Frames.h"
#include "runtime/Scroller.h"
#include "runtime/Stage.h"
#include "runtime/UserInput.h"
#include "ui/alerts/Hints.h"
#include "ui/alerts/UserActivity.h"
#include "ui/core/Dismissal.h"
#include "ui/styles/CentredText.h"

namespace velmora {
namespace {

constexpr size_t MOST_BUTTONS = 3;
constexpr double MARGIN_IN_WINDOW = 50;
constexpr Style MESSAGE = centredText({.color = 0x40352D, .size = 34, .lineHeight = 48});

// The message of an alert. If it is too long for the window, the user can scroll it, while the buttons stay below it.
class MessageArea : public Scroller {
 public:
  explicit MessageArea(const Element& buttons) : buttons_(buttons) {}

 protected:
  void measure() override {
    Scroller::measure();
    const double room = stage()->height() - buttons_.preferredHeight() - 2 * MARGIN_IN_WINDOW;
    setMeasuredSize(measuredWidth(), std::min(measuredHeight(), room));
  }

 private:
  const Element& buttons_;
};

}  // namespace

AlertView::AlertView()
    : prompLabel(std::make_shared<Label>(MESSAGE)),
      prompt(std::make_shared<Group>()),
      promptButtons(std::make_shared<AlertButtonRow>()) {
  setSides(MARGIN_IN_WINDOW);
}

void AlertView::createChildren() {
  AlertPanel::createChildren();
  const auto column = add<VGroup>();
  column->setPercentWidth(100);
  column->setGap(1);
  // The message area has a least height, but no fixed one: it grows with the message.
  prompt->setPercentWidth(100);
  prompt->setMinSize(0, 161);
  prompLabel->setSides(40);
  prompLabel->setTop(60);
  prompLabel->setBottom(60);
  prompt->addElement(prompLabel);
  const auto area = column->add<MessageArea>(*promptButtons);
  area->setPercentWidth(100);
  area->setViewport(prompt);
  column->addElement(promptButtons);
}

std::shared_ptr<AlertView> AlertView::ask(const QString& question, std::vector<AlertButtonVO> buttons) {
  const auto alert = std::make_shared<AlertView>();
  alert->setButtonsData(std::move(buttons));
  alert->setAlertText(question);
  alert->show();
  return alert;
}

std::shared_ptr<AlertView> AlertView::ask(const QString& question, std::function<void()> yes,
                                          const QString& yesCaption) {
  return ask(question, {{"取消"}, {yesCaption, {std::move(yes)}}});
}

void AlertView::setAlertText(const QString& text) {
  prompLabel->setText(text);
  if (!buttons_) initData();
}

void AlertView::setButtonsData(std::vector<AlertButtonVO> buttons) {
  buttons_ = std::move(buttons);
  makeButtons();
}

void AlertView::changedDefaultButtonData(const QString& caption, std::vector<std::function<void()>> callbacks) {
  if (!buttons_ || buttons_->empty()) buttons_.emplace(1);
  std::erase_if(callbacks, [](const auto& callback) { return !callback; });
  buttons_->front() = {caption, std::move(callbacks)};
  makeButtons();
}

void AlertView::makeButtons() {
  while (promptButtons->numChildren()) std::static_pointer_cast<Button>(promptButtons->childAt(0))->destroy();
  const size_t count = std::min(buttons_->size(), MOST_BUTTONS);
  for (size_t i = 0; i < count; ++i) {
    const auto button =
        std::make_shared<Button>(AlertButtonRow::buttonStyle(i == 0, i + 1 == count), (*buttons_)[i].buttonTxt);
    button->addEventListener(TouchEvent::CLICK, Listener([this, i](EventObject&) { choose(i); }));
    promptButtons->addButton(button);
  }
}

void AlertView::choose(size_t index) {
  if (!buttons_ || index >= buttons_->size()) return;
  const auto callbacks = std::move((*buttons_)[index].backFuns);
  buttons_->clear();
  dismiss(*this);
  for (const auto& callback : callbacks)
    if (callback) callback();
}

void AlertView::show(const QString& align, const QString& motion, bool closeOnBackgroundClick) {
  // An alert that asks nothing must not interrupt a busy user, unless it is the answer to a tap. It is shown as a
  // passing hint at the top of the screen instead.
  const bool onlyTells = !alertText().isEmpty() && buttons_->size() == 1 && buttons_->front().backFuns.empty();
  if (onlyTells && !isHandlingUserInput() && isUserBusy()) {
    // Replaces each "<", so that the hint shows tags as plain text, as an alert does.
    showPassingHint(QString(alertText()).replace('<', "＜"), false);
    // Sends REMOVED as a closed alert does, for callers that wait for it, such as a form that then closes itself.
    return Frames::next([told = shared_from_this()] { told->dispatchEvent(EventObject(REMOVED)); });
  }
  PopUpManager::getInstance().showWindow(std::static_pointer_cast<Element>(shared_from_this()), align, motion,
                                         closeOnBackgroundClick);
  if (promptButtons->numChildren() > 1) setPendingQuestion(this);
}

}  // namespace velmora
