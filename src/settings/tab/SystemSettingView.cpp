/*
 * Builds the settings tab as sections of rows. A tap on a row either broadcasts an event or opens
 * an address on the device, so the view never calls its model directly. The constructor creates
 * all rows before it subscribes to events, because the handlers use the row pointers without
 * checking them. When the tab is shown, or company or recommendation data changes, refresh()
 * requests a SettingsSummary and applies it to the parts that depend on the merchant.
 */
#include "settings/tab/SystemSettingView.h"

#include "contacts/ContactEvents.h"
#include "events/CompanyEvents.h"
#include "events/MainScreenEvents.h"
#include "events/Reports.h"
#include "events/SessionEvents.h"
#include "events/SettingsEvents.h"
#include "model/Config.h"
#include "platform/DeviceLinks.h"
#include "platform/NativeBridge.h"
#include "settings/SettingsPages.h"
#include "ui/styles/LabelStyles.h"
#include "ui/styles/views/ButtonStyles.h"
#include "utils/ReportLog.h"

namespace velmora {
namespace {

// The returned function holds copies of the event and its values, since it runs at a later tap,
// when the arguments passed here may be gone. Without values it calls broadcast(event); the quick
// reply row passes 0 and so calls broadcast(event, 0).
template <class Told, class... Carried>
std::function<void()> telling(const Told& event, const Carried&... carried) {
  return [=] { Framework::getInstance().broadcast(event, carried...); };
}

// Takes the function that yields the address, not the address itself, so it is evaluated anew at
// each tap.
std::function<void()> browsing(QString (*address)()) {
  return [address] { DeviceLinks::open(address()); };
}

std::shared_ptr<SettingRow> addDoor(VGroup& section, const QString& caption, std::function<void()> tapped) {
  const auto row = section.add<SettingRow>(caption, std::move(tapped));
  row->end->add<BitmapImage>("resource3_0/icon/rightArrow.png");
  return row;
}

}  // namespace

SystemSettingView::SystemSettingView() : SettingsScreen("设置", TAB) {
  setControllerId(CONTROLLER);
  clientInfoGroup = column->add<CompanyInfoGroup>(telling(SystemSettingEvent::OPEN_COMPANY));
  clientInfoGroup->setVisible(false);
  addPreferences();
  addAppRows();
  addCampaigns();
  addButton(views::LogoutButtonStyle, "退出登录", telling(IMEvent::CHANGE_USER));
  // On a phone, the device's own keys leave the app. A desktop has no such keys, so it gets a button.
  if (!NativeBridge::installed()) addAction("退出应用", telling(IMEvent::CLOSE_APP));

  hear(IMEvent::SHOW_SYSTEM_SETTING_VIEW, [this] { refresh(); });
  hear(ZPBatchEvent::UPDATE_COMPANY_INFO, [this] { refresh(); });
  hear(IMEvent::RECOMMEND_INFO_UPDATE_COMPLETE, [this](const auto&) { refresh(); });
  hear(SystemSettingEvent::CAMPAIGN_LOADED, [this](bool isOn) { inviteBtn->setVisible(isOn); });
}

void SystemSettingView::addPreferences() {
  VGroup& section = *addSection();
  selectText = std::make_shared<Label>(styles::GrayLabel_30);
  // addDoor() has already put the arrow into `end`, so index 0 places the label in front of it.
  addDoor(section, "身份选择", telling(IMEvent::SHOW_SETTINGVIEW_IDENTITYSELECT))->end->addElementAt(selectText, 0);
  addDoor(section, "消息提醒", telling(IMEvent::SHOW_SETTINGVIEW_MESSAGEREMINDER));
  recommendSettingBtn = addDoor(section, "推荐设置", telling(IMEvent::SHOW_RECOMMEND_SETTING_VIEW));
  recommendSettingBtn->setVisible(false);
  addDoor(section, "快捷回复", telling(IMEvent::SHOW_SETTINGVIEW_FASTREPLY, 0));
}

void SystemSettingView::addAppRows() {
  VGroup& section = *addSection();
  addDoor(section, "检查新版本", telling(SystemSettingEvent::CHECK_UPDATE));
  if (isIOS) addDoor(section, "给我们评分", browsing(Config::SETTING_COMMENT_URL));
  addDoor(section, "意见反馈", telling(IMEvent::SHOW_SETTINGVIEW_FEEDBACK));
  addDoor(section, "关于我们", telling(IMEvent::SHOW_SETTINGVIEW_ABOUTUS));
}

void SystemSettingView::addCampaigns() {
  VGroup& section = *addSection();
  addDoor(section, "有奖活动", browsing(Config::SETTING_ACTIVIES_URL));
  inviteBtn = addDoor(section, "好友邀请", [] {
    ReportLog::report(ReportLogData::SETTING_INVITED_DATA + QString("click"));
    Framework::getInstance().broadcast(IMEvent::SHOW_INVITE_VIEW);
  });
  // The row stays hidden until CAMPAIGN_LOADED carries true. A later false hides it again, unlike
  // the recommendation row.
  inviteBtn->setVisible(false);
}

void SystemSettingView::refresh() {
  ask(SystemSettingEvent::GET_SUMMARY, {}, Cover::NONE, [this](const SettingsSummary& summary) {
    selectText->setText(summary.identity);
    // Show the row, but never hide it again: a broker who has switched recommendations off needs the row to switch them
    // on.
    if (summary.getsRecommendations) recommendSettingBtn->setVisible(true);
    // A summary without a company hides the group again. The check before show() is required,
    // since an empty optional must not be dereferenced.
    clientInfoGroup->setVisible(summary.company.has_value());
    if (summary.company) clientInfoGroup->show(*summary.company);
  });
}

}  // namespace velmora
