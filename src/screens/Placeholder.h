#pragma once

#include "runtime/BusyIndicator.h"
#include "ui/component/Button.h"
#include "ui/component/Group.h"

namespace velmora {

// Shown where the content of a screen or a list is missing. It is blank, shows a busy wheel while the content loads, or
// says why there is none and offers to try again. Hidden at first.
class Placeholder : public Group {
 public:
  static constexpr char NO_LINE[] = "您已掉线，正在重新连接";  // shown with a busy wheel

  explicit Placeholder(std::function<void()> again);

  void showBlank() { show(false, {}, {}); }
  void showReason(const QString& text) { show(false, text, {}); }  // when trying again would not help
  void showLoading(const QString& text = {}) { show(true, text, {}); }
  void showEmpty(const QString& text, const QString& caption = "刷新") { show(false, text, caption); }
  void showFailed(const QString& text) { show(false, text, "重试"); }
  void hide();

  // Returns the text that is shown; empty if there is none.
  const QString& text() const { return label_->text(); }

 private:
  void show(bool loading, const QString& text, const QString& caption);

  std::shared_ptr<BusyIndicator> wheel_;
  std::shared_ptr<Label> label_;
  std::shared_ptr<Button> button_;
};

}  // namespace velmora
