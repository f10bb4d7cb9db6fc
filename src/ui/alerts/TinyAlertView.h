#pragma once

#include "runtime/BusyIndicator.h"
#include "runtime/NativeWidget.h"
#include "runtime/Tween.h"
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

// The one hint of the app: a short text that closes by itself once it can have been read. It is in nobody's way: the
// screen below has each touch beside it, what he has not read passes by at the top, and only warnings take back keys.
// With no close on tap it is a pop-up, which says that something is going on, until closeHint() or the next hint.
//
//   TinyAlertView::instance().showHint("发送成功", TinyAlertMode::STATE_SUCCESS);
//
// The text shows as it is written, whoever wrote it.
class TinyAlertView : public AlertPanel, public OutlastsScreen, public FloatsAboveWidgets {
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
  // Whether somebody who was not waiting for it still reads it.
  bool isUnread() const { return showing() && currentState_ != TinyAlertMode::STATE_NORMAL && unreadMs() > 0; }

  std::shared_ptr<Label> prompLabel;

 protected:
  void createChildren() override;
  void commitProperties() override;
  void drawBackground(double width, double height) override;

 private:
  TinyAlertView();
  void show(const QString& text, bool isMarkedUp, const QString& mode, double seconds, bool closeOnTap);
  void layOverScreen();
  void onDeed(EventObject& event);
  void end(bool isRead);
  qint64 unreadMs() const;

  QString _alertText, currentState_ = TinyAlertMode::STATE_NORMAL;
  std::shared_ptr<BusyIndicator> loadingIcon;
  std::shared_ptr<RichBitmapImage> picture_;
  bool isMarkedUp_ = false;
  qint64 shownAt_ = 0;
  Timer pendingClose_;
  Tween entry_;
};

}  // namespace velmora
