#pragma once

#include "screens/RequestMixin.h"
#include "ui/component/MotionType.h"
#include "ui/widgets/BackAbleHeaderBar.h"

namespace velmora {

class AlertView;
struct AlertButtonVO;

// The base of a feature's screens: a header, and below it the body, which the constructor fills. The header's back and
// the back key are one way out, leave(). A screen that another one covers loses its requests; when it is back in front
// it has repeated its reads, never its writes.
class Screen : public RequestMixin<View> {
 public:
  enum Place {
    STACK,  // pushed on the view stack
    TAB,    // a page of the main screen: it never slides in, and has no way back
  };

  explicit Screen(const QString& title = {}, Place place = STACK);

  const std::shared_ptr<BackAbleHeaderBar> headerBar;

  // The merchant wants to go back. The screen closes, after its leaveQuestion() if it has one, or if a full disk keeps
  // nothing of what he has written.
  virtual void leave();
  // This screen goes, wherever it stands, and no other. Once it has gone, they do nothing.
  void close();
  // For a screen that gives an answer: it does so once, and never when he has left it.
  void closeAfter(const std::function<void()>& answer);
  void replaceWith(const std::shared_ptr<View>& next, const QString& motion = MotionType::SLIDE_TO_LEFT);

  void destory() override;
  void effectComplete() override;

 protected:
  enum Side { AT_LEFT, AT_RIGHT };
  // A button in the header; at the left only in a tab, which has no way back there. It does nothing while a busy cover
  // is up, or the content has not come.
  std::shared_ptr<Button> addAction(const QString& caption, std::function<void()> action, Side side = AT_RIGHT);
  void systemBackMenuClickHandler(KeyEvent& event) override;
  // Asks that, and closes the screen unless he wants to stay.
  virtual void askToLeave(const QString& question);
  // The question goes with the screen, should that close by itself meanwhile.
  void askBeforeLeaving(const QString& question, std::vector<AlertButtonVO> buttons);

  QString closingMotion = MotionType::SLIDE_TO_RIGHT;

 private:
  std::weak_ptr<AlertView> question_;
  bool isClosing_ = false;
};

}  // namespace velmora
