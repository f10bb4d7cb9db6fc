#pragma once

#include "screens/Pressable.h"
#include "ui/component/Group.h"
#include "ui/component/Label.h"
#include "ui/component/ToggleSwitch.h"

namespace velmora {

// A white row of a detail screen with a caption at its left. A line parts it from a row above it.
class DetailRow : public Pressable<HGroup> {
 public:
  explicit DetailRow(const QString& caption);

  const std::shared_ptr<Label> caption;

 protected:
  void drawBackground(double width, double height) override;
  // The whole row takes taps, and is darker while it is pressed.
  void takeTaps(std::function<void()> tapped);
};

// One that leads elsewhere, and may say how things stand there.
class DetailEntryRow : public DetailRow {
 public:
  DetailEntryRow(const QString& caption, std::function<void()> tapped);

  const std::shared_ptr<Label> state;
};

// One with a switch. A tap only asks for its other position: the screen sets it.
class DetailSwitchRow : public DetailRow {
 public:
  DetailSwitchRow(const QString& caption, std::function<void(bool on)> wanted);

  void setOn(bool on) { toggle_->setSelected(on); }

 private:
  const std::shared_ptr<ToggleSwitch> toggle_ = add<ToggleSwitch>();
};

}  // namespace velmora
