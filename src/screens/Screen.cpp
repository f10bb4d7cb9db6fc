#include "screens/Screen.h"

#include "ui/alerts/AlertView.h"
#include "ui/component/ViewNavigator.h"
#include "ui/styles/ButtonStyles.h"

namespace velmora {
namespace {

constexpr double CAPTION_MARGIN = 30;  // as wide as the margin of the rows below the header

// A button in the header. It reaches to the edge of the screen, since that is where a thumb taps first.
class HeaderAction : public Button {
 public:
  HeaderAction(const QString& caption, bool isAtLeft)
      : Button(styles::YellowButton_34_icon, caption), isAtLeft_(isAtLeft) {}

 protected:
  void measure() override {
    Button::measure();
    setMeasuredSize(measuredWidth() + edge(), measuredHeight());
  }
  void layoutContents(double width, double height) override {
    Button::layoutContents(width, height);
    _textDisplay->move(_textDisplay->x() + (isAtLeft_ ? edge() : -edge()) / 2, _textDisplay->y());
  }

 private:
  // Returns how much wider the button must be to leave CAPTION_MARGIN between its caption and the edge of the screen.
  // The button itself leaves a tenth of the caption's width there.
  double edge() const {
    return CAPTION_MARGIN - double(text().size()) * *styles::YellowButtonText_34_hiddenBg.size / 10;
  }

  const bool isAtLeft_;
};

void leaveChanges(Element& part) {
  if (auto* const screen = dynamic_cast<Screen*>(&part)) screen->leaveChanges();
  if (auto* const panel = dynamic_cast<Panel*>(&part)) panel->leaveChanges();
  for (int i = 0; i < part.numChildren(); ++i) leaveChanges(*part.childAt(i));
}

}  // namespace

Screen::Screen(const QString& title, Place place) : headerBar(add<BackAbleHeaderBar>(title)) {
  setBodyTop(headerBar->headBarHeight);
  if (place == TAB) {
    setEffectPlayOver(true);
    headerBar->returnBtn->setVisible(false);
    return;
  }
  headerBar->addEventListener(BackAbleHeaderBar::BACK, [this](EventObject&) { leave(); });
  setListeningBACKKey(true);
}

void Screen::systemBackMenuClickHandler(KeyEvent& event) {
  // While screens move or the side menu is open, the back key is for ViewNavigator.
  const ViewNavigator& navigator = ViewNavigator::instance();
  if (event.key != KeyEvent::BACK || navigator.isViewMotioning || navigator.anchored()) return;
  View::systemBackMenuClickHandler(event);
  const auto held = shared_from_this();
  leave();
}

void Screen::leave() {
  QString question = leaveQuestion();
  if (question.isEmpty() && !keepUnsaved()) question = "存储空间不足，写下的内容没有保存。确认离开吗？";
  question.isEmpty() ? close() : askToLeave(question);
}

void Screen::askToLeave(const QString& question) {
  askBeforeLeaving(question, {{"取消"}, {"确定", {bound([this] { close(); })}}});
}

void Screen::askBeforeLeaving(const QString& question, std::vector<AlertButtonVO> buttons) {
  const auto alert = std::make_shared<AlertView>();
  alert->setAlertText(question);
  alert->setButtonsData(std::move(buttons));
  alert->show(PopUpManager::POPUP_ALIGN_MIDDLE, PopUpManager::MOTION_FADE, /*closeOnBackgroundClick=*/true);
  question_ = alert;
}

void Screen::close() {
  isClosing_ = true;
  velmora::leaveChanges(*this);
  ViewNavigator::instance().removeView(*this, closingMotion);
}

void Screen::closeAfter(const std::function<void()>& answer) {
  if (std::exchange(isClosing_, true)) return;
  const auto held = shared_from_this();
  answer();
  close();
}

void Screen::replaceWith(const std::shared_ptr<View>& next, const QString& motion) {
  if (next->controllerId().isEmpty()) next->setControllerId(controllerId());
  ViewNavigator::instance().replaceView(*this, next, motion);
}

void Screen::destory() {
  RequestMixin::destory();
  if (!destroyed()) return pendingRequests().interrupt();
  pendingRequests().clear();
  if (const auto question = question_.lock()) question->removeFromParent();
}

void Screen::effectComplete() {
  RequestMixin::effectComplete();
  if (isCurrent()) pendingRequests().resume();
}

std::shared_ptr<Button> Screen::addAction(const QString& caption, std::function<void()> action, Side side) {
  const auto button = headerBar->add<HeaderAction>(caption, side == AT_LEFT);
  side == AT_LEFT ? button->setLeft(0) : button->setRight(0);
  button->setTop(headerBar->headBarTop);
  button->setHeight(headerBar->headBarContentHeight);
  button->addEventListener(TouchEvent::CLICK, [this, &pressed = *button, action = std::move(action)](EventObject&) {
    if (!busy() && !pendingRequests().hidesContent() && !pressed.disable()) action();
  });
  return button;
}

}  // namespace velmora
