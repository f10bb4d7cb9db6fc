/*
 * Completes the move from an earlier installation and offers newer versions, both on Android only.
 * finishMove() restores a backup in the background and then lets the caller go on. check() asks
 * the update service through AndUpdater, and conclude() turns the answer into a hint, a
 * recommendation or an alert that returns until it is answered. Between calls the object keeps the
 * updater, a weak reference to the busy window and the timer that repeats the alert.
 */
#include "settings/update/SystemUpdateManagerV3x.h"

#include "contacts/NotificationExtentionManager.h"
#include "events/NotificationEvents.h"
#include "model/Config.h"
#include "platform/PlatformConstant.h"
#include "platform/PlatformManager.h"
#include "runtime/Background.h"
#include "runtime/DLogger.h"
#include "settings/update/UpdateChangePakageName.h"
#include "settings/update/UpdateTexts.h"
#include "ui/alerts/AlertView.h"
#include "ui/alerts/Hints.h"
#include "ui/alerts/IMPromptWindowEvent.h"
#include "ui/alerts/TinyAlertView.h"
#include "ui/alerts/UserActivity.h"
#include "ui/component/ViewNavigator.h"
#include "ui/widgets/LoadingWindow.h"
#include "utils/AppConfig.h"
#include "utils/ReportLog.h"

namespace velmora {
namespace {

constexpr double START_HINT_SECONDS = 6;  // the launch picture can cover the hint for up to three seconds

// Sends a report under the device's id, since it can be sent before a merchant has logged in.
void reportOfDevice(const char* key, const QStringList& names = {}, const QStringList& values = {}) {
  ReportLog::startReport(PlatformManager::instance().pushManager().imei(), key, names, values);
}

// The parameter e is 1 for a check that shows its progress and result, and 0 for a silent one. The
// token is the current time, so it differs between checks made at different times.
QString serviceUrl(bool showPrompt) {
  return Config::UPDATE_LINK() + (Config::debug ? "/update/update_android_test.jsp" : "/update/update_android.jsp") +
         QString("?v=%1&e=%2&token=%3")
             .arg(AppConfig::versionNumber())
             .arg(int(showPrompt))
             .arg(Clock::instance().now());
}

void tellOfFailure() {
  TinyAlertView::instance().showHint("OrvaneVelmora数据还原失败，不影响新版本使用。", TinyAlertMode::STATE_WARN,
                                     START_HINT_SECONDS);
  reportOfDevice(UpdateReportType::UPDATE_RESTORE_ERROR);
}

// The address can be empty, since an offer is accepted if its XML has just one of the three
// expected fields. Then nothing is opened.
void installUpdate(const UpdateVO& update) {
  DLogger::log("安装新应用");
  if (!update.url.isEmpty()) AndUpdater::install(update.url);
}

void uninstallOldPackage() {
  DLogger::log("开始卸载应用");
  UpdateChangePakageName::unInstall();
  reportOfDevice(UpdateReportType::UPDATE_UNINSTALL, {"k"}, {"new"});
}

}  // namespace

// Returns true if goOn has already run, and false if it is to run after the background restore. A
// failed restore shows a hint, but goOn still follows.
bool SystemUpdateManagerV3x::finishMove(std::function<void()> goOn) {
  const bool isAndroid = PlatformManager::instance().platformType() == PlatformConstant::TYPE_ANDROID;
  if (isAndroid) DLogger::log("开始数据还原");
  const auto restore = isAndroid ? UpdateChangePakageName::restoreData() : nullptr;
  if (!restore) return goOn(), true;
  // Use Lane::STRANGERS: restoring may take long, and closing the app waits only for Lane::MERCHANT. The app's next
  // start restores the rest.
  inBackground<bool>(restore, bound([goOn = std::move(goOn)](const bool& isDone) {
                       if (!isDone) tellOfFailure();
                       goOn();
                     }),
                     Lane::STRANGERS);
  return false;
}

void SystemUpdateManagerV3x::check(bool showPrompt) {
  const QString& platform = PlatformManager::instance().platformType();
  if (platform == PlatformConstant::TYPE_IOS) return;
  if (platform != PlatformConstant::TYPE_ANDROID) return DLogger::log("系统类型未定义，退出升级流程");
  // An empty updater_ marks the first check, so the old package is looked for once per object. If
  // the user is asked to uninstall it, this check continues silently, without busy window or
  // result hint, but an update that is found is still offered.
  if (!updater_) {
    if (offerUninstall()) showPrompt = false;
    updater_.emplace();
  }
  if (showPrompt) showBusy();
  DLogger::log("开始下载升级配置文件");
  updater_->check(serviceUrl(showPrompt), [this, showPrompt](const auto& offer) { conclude(offer, showPrompt); });
}

void SystemUpdateManagerV3x::showBusy() {
  const auto busy = std::make_shared<LoadingWindow>("正在检测新版本...");
  busy->addEventListener(IMPromptWindowEvent::CLOSE,
                         [](EventObject& closed) { static_cast<Element*>(closed.target())->removeFromParent(); });
  PopUpManager::getInstance().showWindow(busy);
  // The weak reference does not keep a closed window alive, so conclude() must lock it and test
  // the result.
  busy_ = busy;
}

bool SystemUpdateManagerV3x::offerUninstall() {
  if (!UpdateChangePakageName::isOldPackageInstalled()) return false;
  PopUpManager::getInstance().cleanPool();
  AlertView::ask("您现在使用的是最新版OrvaneVelmora，建议您卸载老版本OrvaneVelmora。",
                 {{"确定", {uninstallOldPackage}}});
  return true;
}

void SystemUpdateManagerV3x::conclude(const Outcome<AndUpdater::Offer>& offer, bool showPrompt) {
  DLogger::log("升级配置文件校验");
  if (const auto busy = busy_.lock()) busy->removeFromParent();
  // Two cases end here: a failed request (!offer) and a successful one without an update
  // (!*offer). For example, an empty reply body leads to NEWEST and a network error to UNKNOWN,
  // and a silent check shows neither.
  if (!offer || !*offer) {
    DLogger::log("升级配置文件为空，认为没有更新");
    if (showPrompt) offer ? showSuccess(UpdateTexts::NEWEST) : showWarning(UpdateTexts::UNKNOWN);
    return;
  }
  const UpdateVO& update = **offer;
  DLogger::log(update.isForced() ? "强制升级" : "推荐升级");
  // Type "9" leads to demand(), and other values to recommend(). Both show their alert even after
  // a silent check.
  update.isForced() ? demand(update) : recommend(update);
  reportOfDevice(UpdateReportType::UPDATE_POPUP, {"v"}, {update.versionNumber});
}

void SystemUpdateManagerV3x::recommend(const UpdateVO& update) {
  const auto decline = [update] { reportOfDevice(UpdateReportType::UPDATE_CANCEL, {"v"}, {update.versionNumber}); };
  // The lambda copies the update, since it may run after conclude() has returned and the offer is
  // gone.
  onceUserIdle([=] {
    AlertView::ask(UpdateTexts::RECOMMENDED, {{"取消", {decline}}, {"确定", {[update] { installUpdate(update); }}}});
  });
}

void SystemUpdateManagerV3x::demand(const UpdateVO& update) {
  const auto close = bound([this] { closeApp(); });
  const auto alert = std::make_shared<AlertView>();
  alert->setAlertText(UpdateTexts::FORCED);
  // Both buttons close the app. The confirm button lists the opening of the package's link first,
  // since nothing can be opened after the exit.
  alert->setButtonsData({{"取消", {close}}, {"确定", {[update] { installUpdate(update); }, close}}});
  // This update is required. Show the alert again if it was closed without an answer, for example by the back key or a
  // hint.
  alert->addEventListener(Element::REMOVED, bound([this, update](EventObject&) {
                            demandAgain_.start(0, [this, update] { demand(update); });
                          }));
  alert->show(PopUpManager::POPUP_ALIGN_MIDDLE, PopUpManager::MOTION_NONE);
}

void SystemUpdateManagerV3x::closeApp() {
  // A tap on a button also removes the alert, and REMOVED starts the timer before the button's
  // action gets here. Without this stop, the alert could appear again while the app is closing.
  demandAgain_.stop();
  broadcast(IMEvent::CANCEL_NOTIFICATION, int(NotificationExtentionManager::NONE), false);
  ViewNavigator::instance().keepUnsaved();
  PlatformManager::instance().exit();
}

}  // namespace velmora
