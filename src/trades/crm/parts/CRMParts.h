#pragma once

#include "ui/component/Button.h"
#include "ui/component/Group.h"

namespace velmora {

// A picture to be tapped. The row that it stands in hears nothing of the tap.
class CRMIconButton : public Button {
 public:
  static constexpr double SIZE = 84;

  CRMIconButton(const QString& icon, std::function<void()> tapped);
};

// A few words on a rounded ground. Without any it takes no room.
class CRMBadge : public Group {
 public:
  CRMBadge();
  void setText(const QString& text);

 protected:
  void drawBackground(double width, double height) override;

 private:
  const std::shared_ptr<Label> label_;
};

// Things side by side, in the middle of its height, over its parent's width.
class CRMLine : public HGroup {
 public:
  CRMLine();
  // A text that takes the room which the others leave.
  std::shared_ptr<Label> addRest(const Style& style);
};

// The dark bar with a screen's actions, at its foot.
class CRMBottomBar : public HGroup {
 public:
  static constexpr double HEIGHT = 108;

  CRMBottomBar();
  // The buttons share its width.
  std::shared_ptr<Button> addButton(const Style& style, const QString& caption, std::function<void()> tapped);
};

}  // namespace velmora
