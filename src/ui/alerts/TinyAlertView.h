#pragma once

#include "runtime/BusyIndicator.h"
#include "ui/alerts/AlertPanel.h"
#include "ui/component/BitmapImage.h"
#include "ui/component/Label.h"
#include "ui/core/PopUpManager.h"

namespace velmora {

// The kinds of hints. Each has a picture of its own above the text.
namespace TinyAlertMode {
inline constexpr char STATE_NORMAL[] = "normal";  // busy: something is under way
inline constexpr char STATE_TIMEOUT[] = "timeout";
inline constexpr char STATE_SUCCESS[] = "success";
inline constexpr char STATE_WARN[] = "warn";
}  // namespace TinyAlertMode

// A short text in the middle of the screen. It closes after some seconds, or when the user taps. The next text replaces
// it.
//
//   TinyAlertView::instance().showHint("发送成功", TinyAlertMode::STATE_SUCCESS);
//
// To show that something is under way, pass a long time and false for `closeOnTap`, and call closeHint() at the end.
class TinyAlertView : public AlertPanel, public OutlastsScreen {
 public:
  static TinyAlertView& instance();

  // Closes every open pop-up, and then shows the hint. For a result that may come late, call showSuccess() or
  // showWarning() (Hints.h) instead: they do not interrupt a busy user.
  void showHint(const QString& text, const QString& mode, double seconds = 2, bool closeOnTap = true);
  // Like showHint(), but line breaks (<br>) and <font color> take effect. Pass text by other people through
  // toHtmlEscaped() first, so that tags in it have no effect.
  void showMarkedUpHint(const QString& html, const QString& mode, double seconds = 2, bool closeOnTap = true);
  // Closes the hint and sends "close". Does nothing if no hint is shown. If the hint closes in another way, "close" is
  // not sent, but `onceGone` is called.
  void closeHint();

  const QString& currentState() const { return currentState_; }
  const QString& text() const { return _alertText; }
  bool showing() const { return parent() != nullptr; }
  // Whether a hint with the busy wheel (STATE_NORMAL) is shown. It says that something is under way.
  bool isBusy() const { return showing() && currentState_ == TinyAlertMode::STATE_NORMAL; }

  std::shared_ptr<Label> prompLabel;
  // Called once, when the current hint is closed or replaced. Set it after showHint().
  std::function<void()> onceGone;

 protected:
  void createChildren() override;
  void commitProperties() override;

 private:
  TinyAlertView();
  void show(const QString& text, bool isMarkedUp, const QString& mode, double seconds, bool closeOnTap);

  QString _alertText, currentState_ = TinyAlertMode::STATE_NORMAL;
  std::shared_ptr<BusyIndicator> loadingIcon;
  std::shared_ptr<RichBitmapImage> picture_;
  bool isMarkedUp_ = false;
  Timer pendingClose_;
};

}  // namespace velmora
