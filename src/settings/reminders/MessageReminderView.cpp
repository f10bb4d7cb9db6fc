#include "settings/reminders/MessageReminderView.h"

#include "settings/reminders/MessageReminderModel.h"
#include "ui/component/ToggleSwitch.h"
#include "ui/styles/LabelStyles.h"

namespace velmora {
namespace {

// By ReminderSwitch::Kind.
constexpr const char* REMINDER_CAPTIONS[] = {"声音", "振动", "免打扰", "访客足迹提醒", "通话后查看简历"};

void addSwitch(VGroup& section, const ReminderSwitch& setting) {
  const auto toggle = std::make_shared<ToggleSwitch>();
  toggle->setSelected(setting.on);
  const auto row = section.add<SettingRow>(REMINDER_CAPTIONS[setting.kind], [toggle, kind = setting.kind] {
    toggle->setSelected(!toggle->selected());
    Framework::getInstance().broadcast(MessageReminderEvent::REMINDER_SWITCHED,
                                       ReminderSwitch{kind, toggle->selected()});
  });
  row->end->addElement(toggle);
}

}  // namespace

MessageReminderView::MessageReminderView() : SettingsScreen("消息提醒") {
  ask(MessageReminderEvent::GET_REMINDERS, {}, Cover::NONE, [this](const ReminderSettings& settings) {
    const auto section = addSection();
    for (const ReminderSwitch& one : settings.switches) addSwitch(*section, one);
    addInset<Label>(styles::GrayLabel_28_wrap,
                    QString("免打扰时段为%1至%2，期间不响铃、不振动。").arg(settings.quietFrom, settings.quietUntil));
  });
}

}  // namespace velmora
