#pragma once

#include "screens/RequestMixin.h"
#include "ui/component/MotionType.h"
#include "ui/widgets/BackAbleHeaderBar.h"

namespace velmora {

class AlertView;
struct AlertButtonVO;

// The base of the screens: a header, and below it the body, which the constructor fills. When another screen covers
// this one:
// - Reads (ReadRequest) are cancelled, and sent again when this screen is back in front.
// - Other requests (Request) are cancelled, and not sent again.
// - Changes (Change) go on.
// - If this screen is a TAB, nothing is cancelled.
class Screen : public RequestMixin<View> {
 public:
  enum Place {
    STACK,  // pushed on the view stack
    TAB,    // a page of the main screen: it never slides in, and has no back button
  };

  explicit Screen(const QString& title = {}, Place place = STACK);

  const std::shared_ptr<BackAbleHeaderBar> headerBar;

  // Call it when the merchant wants to go back. The back button and the device's back key call it, too. Closes the
  // screen, but asks first if there is a leaveQuestion(), or if a full disk keeps the merchant's text from being
  // stored.
  virtual void leave();
  // Closes this screen, wherever it is on the view stack. Typed text is not stored: call leave() if the merchant goes
  // back. Drops changes that were not sent yet, unless they are repeatable() or paid for. Once the screen is closed,
  // close() and replaceWith() do nothing.
  void close();
  // Calls `answer` and closes the screen. Does nothing the second time, or if the merchant has left the screen.
  void closeAfter(const std::function<void()>& answer);
  void replaceWith(const std::shared_ptr<View>& next, const QString& motion = MotionType::SLIDE_TO_LEFT);

  void destory() override;
  void effectComplete() override;

 protected:
  enum Side { AT_LEFT, AT_RIGHT };
  // Adds a button to the header. Use AT_LEFT only on a screen that is a TAB: others have their back button there. Each
  // side has room for one button: a second one lies on the first, so hide one of them. Taps on the button are ignored
  // while there is a busy cover, or before the content has come.
  std::shared_ptr<Button> addAction(const QString& caption, std::function<void()> action, Side side = AT_RIGHT);
  void systemBackMenuClickHandler(KeyEvent& event) override;
  // Asks the merchant this question, and closes the screen if they agree.
  virtual void askToLeave(const QString& question);
  // Asks the question with these buttons. If the screen closes in the meantime, the question is closed, too.
  void askBeforeLeaving(const QString& question, std::vector<AlertButtonVO> buttons);

  QString closingMotion = MotionType::SLIDE_TO_RIGHT;

 private:
  std::weak_ptr<AlertView> question_;
  bool isClosing_ = false;
};

}  // namespace velmora
