#pragma once

#include "runtime/BusyIndicator.h"
#include "ui/alerts/AlertPanel.h"
#include "ui/component/BitmapImage.h"
#include "ui/component/Label.h"
#include "ui/core/PopUpManager.h"

namespace velmora {

// What a hint tells, and so the picture beside its text.
namespace TinyAlertMode {
inline constexpr char STATE_NORMAL[] = "normal";  // busy
inline constexpr char STATE_TIMEOUT[] = "timeout";
inline constexpr char STATE_SUCCESS[] = "success";
inline constexpr char STATE_WARN[] = "warn";
}  // namespace TinyAlertMode

// The one hint of the app: a short text above the dimmed screen, which closes by itself or when he taps. The next one
// replaces it. With a long time and no close on tap it says that something is going on, until closeHint() or the next.
//
//   TinyAlertView::instance().showHint("发送成功", TinyAlertMode::STATE_SUCCESS);
//
// The text shows as it is written, whoever wrote it.
class TinyAlertView : public AlertPanel, public OutlastsScreen {
 public:
  static TinyAlertView& instance();

  // Closes every pop-up first.
  void showHint(const QString& text, const QString& mode, double seconds = 2, bool closeOnTap = true);
  // The same with line breaks (<br>) and <font color> runs: escape what others wrote.
  void showMarkedUpHint(const QString& html, const QString& mode, double seconds = 2, bool closeOnTap = true);
  // Sends "close" if it was showing.
  void closeHint();

  const QString& currentState() const { return currentState_; }
  const QString& text() const { return _alertText; }
  bool showing() const { return parent() != nullptr; }
  // It says that something is going on, and is no text to be read.
  bool isBusy() const { return showing() && currentState_ == TinyAlertMode::STATE_NORMAL; }

  std::shared_ptr<Label> prompLabel;
  std::function<void()> onceGone;  // of what it shows now: closed, or replaced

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
