#pragma once

#include "runtime/BusyIndicator.h"
#include "ui/component/Button.h"
#include "ui/component/Group.h"

namespace velmora {

// Stands in the place of content that is not there: blank, with a wheel while it loads, or with the reason and a button
// to try again. It begins hidden.
class Placeholder : public Group {
 public:
  static constexpr char NO_LINE[] = "您已掉线，正在重新连接";  // beside a wheel

  explicit Placeholder(std::function<void()> again);

  void showBlank() { show(false, {}, {}); }
  void showReason(const QString& text) { show(false, text, {}); }  // when trying again would not help
  void showLoading(const QString& text = {}) { show(true, text, {}); }
  void showEmpty(const QString& text, const QString& caption = "刷新") { show(false, text, caption); }
  void showFailed(const QString& text) { show(false, text, "重试"); }
  void hide();

  // What it says; empty while it says nothing.
  const QString& text() const { return label_->text(); }

 private:
  void show(bool loading, const QString& text, const QString& caption);

  std::shared_ptr<BusyIndicator> wheel_;
  std::shared_ptr<Label> label_;
  std::shared_ptr<Button> button_;
};

}  // namespace velmora
