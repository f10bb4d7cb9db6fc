/*
 * Keeps the value of a form field in step with a switch that has one value for each position.
 */
#include "car/form/ParmToggleSwitchComponent.h"

namespace velmora {
namespace {

constexpr double TRACK_WIDTH = 100, TRACK_HEIGHT = 60;

}  // namespace

ParmToggleSwitchComponent::ParmToggleSwitchComponent() {
  setMaxSize(TRACK_WIDTH, TRACK_HEIGHT);
  // When the switch changes, the value has to follow; select() sets both.
  addEventListener(EventObject::CHANGE, [this](EventObject&) { select(selected()); });
}

void ParmToggleSwitchComponent::select(bool on) {
  value_ = on ? selectedValue_ : unselectedValue_;
  setSelected(on);
}

void ParmToggleSwitchComponent::setDefaultValue(const QString& value) {
  value_ = value;
  if (value == selectedValue_ || value == unselectedValue_) setSelected(value == selectedValue_);
}

void ParmToggleSwitchComponent::setProperty(const QString& key, const QString& value) {
  if (key == "selectedValue") selectedValue_ = value;
  if (key == "unselectedValue") unselectedValue_ = value;
  // select() stores the value known at this moment, so selectedValue and unselectedValue have to
  // be set before selectedStr.
  if (key == "selectedStr") select(value == "true");
  IParm::setProperty(key, value);
}

QString ParmToggleSwitchComponent::property(const QString& key) const {
  if (key == "selectedStr") return selected() ? "true" : "false";
  return IParm::property(key);
}

}  // namespace velmora
