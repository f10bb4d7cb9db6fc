#pragma once

#include "ui/component/Button.h"
#include "ui/component/Group.h"

namespace velmora {

// The buttons along the bottom of a post, all equally wide and parted by thin lines.
class QuickBusinessItemMenu : public HGroup {
 public:
  static constexpr double HEIGHT = 90;

  QuickBusinessItemMenu();

  std::shared_ptr<Button> addEntry(const QString& label, const QString& icon, std::function<void()> tapped);
  // Shows or hides a button. The others share the width of a hidden one.
  void offer(Button& entry, bool isOffered);

 protected:
  void drawBackground(double width, double height) override;

 private:
  int offered_ = 0;
};

}  // namespace velmora
