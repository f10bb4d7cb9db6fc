/*
 * Supplies the settings tab with its summary and handles its company and update rows. Showing the
 * settings also downloads a campaign configuration with two uses: it fills the campaign texts in
 * AppBuildConfig, and it names the newest iOS version. The update check on iOS compares with that
 * version, so it depends on an earlier download; other platforms ask the update manager.
 */
#include "settings/tab/SystemSettingModel.h"

#include "events/CompanyEvents.h"
#include "events/Reports.h"
#include "model/Config.h"
#include "platform/DeviceLinks.h"
#include "runtime/DLogger.h"
#include "settings/identity/Identities.h"
#include "settings/parts/XmlFields.h"
#include "settings/update/UpdateTexts.h"
#include "ui/alerts/AlertView.h"
#include "ui/alerts/Hints.h"
#include "utils/AppConfig.h"
#include "utils/ReportLog.h"

namespace velmora {
namespace {

constexpr char COMPANY_REPORT[] = "click_company_setting_item";
constexpr int NO_SHOP_TYPE = -1, FROM_SETTINGS = 1;

}  // namespace

SystemSettingModel::SystemSettingModel() {
  serve(SystemSettingEvent::GET_SUMMARY, [this] { return summary(); });
}

SettingsSummary SystemSettingModel::summary() const {
  SettingsSummary made;
  made.identity = identityText(userInfo->industryId);
  made.getsRecommendations = userInfo->recommendInfo && userInfo->recommendInfo->brokerstate;
  // Only recruiters get past this line; for others the company keeps its initial value.
  if (userInfo->industryId != BaseIdentityChooseType::ZP || zpUserInfo->userType == ZPUserType::NotZPUser) return made;
  const bool isNamed = zpUserInfo->createqy == 1 && !zpUserInfo->companyName().isEmpty();
  made.company = {isNamed ? zpUserInfo->shownCompanyName() : "您尚未填写公司资料",
                  "账号:" + (userInfo->nickName.isEmpty() ? userInfo->account : userInfo->nickName),
                  zpUserInfo->imageUrl()};
  return made;
}

void SystemSettingModel::showSystemSettingView() {
  ReportLog::report(ReportLogData::USE_SETTING_VIEW, {"cid"}, {vipUserInfo->userServerCatesValues()});
  DLogger::log("显示系统设置界面");
  loadCampaign();
}

void SystemSettingModel::showInvitations() {
  // A title that is already there makes another download needless.
  if (AppBuildConfig::activeTitle.isEmpty()) loadCampaign();
}

void SystemSettingModel::loadCampaign() {
  // Cancel a download that is still running, so that its late answer cannot follow the newer one.
  site_.cancel();
  site_.get(Config::INVITE_SETTING_URL(), {{"time", Clock::instance().ticks()}})
      .readText([this](const Outcome<QString>& text) {
        // This is also sent after a failed download or a refused configuration, with false, so
        // listeners always learn the end of a load.
        broadcast(SystemSettingEvent::CAMPAIGN_LOADED, text && takeCampaign(*text));
      });
}

bool SystemSettingModel::takeCampaign(const QString& configuration) {
  const auto fields = xmlFieldsOf(configuration);
  // The version is taken before the campaign is checked, so it counts even if the campaign is
  // disabled. Without a "ver" element, or if the text is not XML, the known version stays.
  newestIosVersion_ = fields.value("ver", newestIosVersion_);
  if (fields["enable"] != "1" || !fields.contains("title") || !fields.contains("gift") || !fields.contains("day"))
    return false;
  // The texts are set only once all of them are known to be present, so a refused configuration
  // leaves the earlier ones untouched.
  AppBuildConfig::activeTitle = fields["title"];
  AppBuildConfig::active_gift = fields["gift"];
  AppBuildConfig::active_day = fields["day"];
  return true;
}

void SystemSettingModel::openCompany() {
  // Without a registered company there is nothing to show, so this opens the form for the
  // company's details instead.
  if (zpUserInfo->createqy != 1) return broadcast(ZPEvent::BATCH_SHOPINFO_VIEW_EVENT, NO_SHOP_TYPE, FROM_SETTINGS);
  ReportLog::report(COMPANY_REPORT + QString(zpUserInfo->isVip() ? "_true" : "_false"));
  broadcast(IMEvent::SHOW_RECRUIT_CLIENT_OPTION_VIEW, zpUserInfo->shownCompanyName());
}

void SystemSettingModel::checkUpdate() {
  if (ApplicationInfo::isIOS()) return compareWithStore();
  updateManager->check(true);
}

void SystemSettingModel::compareWithStore() const {
  // The versions are only tested for equality, not ordered: any difference leads to the question
  // below.
  if (AppConfig::versionNumber() == newestIosVersion_) return showSuccess(UpdateTexts::NEWEST);
  AlertView::ask(UpdateTexts::RECOMMENDED, [] { DeviceLinks::open(Config::SETTING_COMMENT_URL()); });
}

}  // namespace velmora
