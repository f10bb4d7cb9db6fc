#pragma once

#include "screens/Pressable.h"
#include "ui/component/Group.h"
#include "ui/component/Label.h"
#include "ui/component/ToggleSwitch.h"

namespace velmora {

// A white row of a detail screen with a caption at its left. A line separates it from a row above it.
class DetailRow : public Pressable<HGroup> {
 public:
  explicit DetailRow(const QString& caption);

  const std::shared_ptr<Label> caption;

 protected:
  void drawBackground(double width, double height) override;
  // Makes the whole row react to taps, and darker while it is pressed.
  void takeTaps(std::function<void()> tapped);
};

// A row that opens another screen or page. `state` can show a short text at the right, such as the present setting.
class DetailEntryRow : public DetailRow {
 public:
  DetailEntryRow(const QString& caption, std::function<void()> tapped);

  const std::shared_ptr<Label> state;
};

// A row with a switch. A tap does not move the switch, but calls `wanted` with the position that the merchant wants.
// The screen then moves the switch with setOn().
class DetailSwitchRow : public DetailRow {
 public:
  DetailSwitchRow(const QString& caption, std::function<void(bool on)> wanted);

  void setOn(bool on) { toggle_->setSelected(on); }

 private:
  const std::shared_ptr<ToggleSwitch> toggle_ = add<ToggleSwitch>();
};

}  // namespace velmora
