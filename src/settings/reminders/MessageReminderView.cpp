/*
 * Shows one row for each reminder switch that the model returns. The list is asked for once, when
 * the screen is built. From then on each toggle holds its own state, and a tap broadcasts the new
 * value for the model to store.
 */
#include "settings/reminders/MessageReminderView.h"

#include "settings/reminders/MessageReminderModel.h"
#include "ui/component/ToggleSwitch.h"

namespace velmora {
namespace {

const char* captionOf(ReminderSwitch::Kind kind) {
  switch (kind) {
    case ReminderSwitch::SOUND:
      return "声音";
    case ReminderSwitch::VIBRATION:
      return "振动";
    case ReminderSwitch::QUIET_HOURS:
      return "免打扰";
    case ReminderSwitch::FOOTPRINTS:
      return "访客足迹提醒";
    case ReminderSwitch::PHONE_LISTENER:
      // This kind leaves the switch for the return below, so the function returns a caption
      // whatever value it gets.
      break;
  }
  return "通话后查看简历";
}

void addSwitch(VGroup& section, const ReminderSwitch& setting) {
  const auto toggle = std::make_shared<ToggleSwitch>();
  toggle->setSelected(setting.on);
  // The kind is copied because `setting` refers to an element of the answer's list, which the row
  // may outlive. The toggle flips first, so the event carries the new state.
  const auto row = section.add<SettingRow>(captionOf(setting.kind), [toggle, kind = setting.kind] {
    toggle->setSelected(!toggle->selected());
    Framework::getInstance().broadcast(MessageReminderEvent::REMINDER_SWITCHED,
                                       ReminderSwitch{kind, toggle->selected()});
  });
  row->end->addElement(toggle);
}

}  // namespace

MessageReminderView::MessageReminderView() : SettingsScreen("消息提醒") {
  ask(MessageReminderEvent::GET_REMINDERS, {}, Cover::NONE, [this](const auto& switches) {
    const auto section = addSection();
    for (const ReminderSwitch& one : switches) addSwitch(*section, one);
  });
}

}  // namespace velmora
