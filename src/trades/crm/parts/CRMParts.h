#pragma once

#include "ui/component/Button.h"
#include "ui/component/Group.h"

namespace velmora {

// A button that is only an icon. The row around it does not receive its taps.
class CRMIconButton : public Button {
 public:
  static constexpr double SIZE = 84;

  CRMIconButton(const QString& icon, std::function<void()> tapped);
};

// A short text on a rounded background. setText() hides the badge if the text is empty; it then takes no room.
class CRMBadge : public Group {
 public:
  CRMBadge();
  void setText(const QString& text);

 protected:
  void drawBackground(double width, double height) override;

 private:
  const std::shared_ptr<Label> label_;
};

// Elements side by side, vertically centred, over the width of the parent.
class CRMLine : public HGroup {
 public:
  CRMLine();
  // Adds a label that takes the width which the other elements leave.
  std::shared_ptr<Label> addRest(const Style& style);
};

// The dark bar with a screen's actions, along the bottom edge.
class CRMBottomBar : public HGroup {
 public:
  static constexpr double HEIGHT = 108;

  CRMBottomBar();
  // Adds a button. All buttons of the bar are equally wide.
  std::shared_ptr<Button> addButton(const Style& style, const QString& caption, std::function<void()> tapped);
};

}  // namespace velmora
