/*
 * Turns the share kit's status events into short hints. The constructor subscribes to the results
 * of shares and authorisations, and the handlers filter them by status and target, so a result
 * that matches no condition shows nothing.
 */
#include "settings/share/ShareHints.h"

#include "platform/PlatformManager.h"
#include "platform/desktop/DesktopShareKit.h"
#include "ui/alerts/Hints.h"
#include "ui/alerts/TinyAlertView.h"

namespace velmora {
namespace {

constexpr char SHARE_CANCELLED[] = "已取消分享";
constexpr int ANDROID_NO_WECHAT = -1, IOS_NO_WECHAT = -22003, IOS_CANCELLED = -103;

bool isWeibo(int target) {
  return target == IShareKit::SINA_WEIBO || target == IShareKit::TENCENT_WEIBO;
}

QString reasonOf(const ShareEvent& report) {
  const QJsonValue error = report.error;
  // A missing key gives 0, which equals none of the negative codes, so an error without these
  // details ends as the general failure. Going through a variant also accepts numbers sent as
  // text.
  const int line = error["stack"][0]["line"].toVariant().toInt();
  const int code = error["error"]["error_code"].toVariant().toInt();
  const bool isWeChat = report.target == IShareKit::WECHAT_SESSION || report.target == IShareKit::WECHAT_TIMELINE;
  // A missing WeChat shows as stack line -1 or as error code -22003, and counts only if the share
  // was meant for WeChat.
  if (isWeChat && (line == ANDROID_NO_WECHAT || code == IOS_NO_WECHAT)) return "未安装微信，请选择其他分享方式";
  // For the Weibo targets, code -103 arrives as a failure but is worded as a cancellation.
  return isWeibo(report.target) && code == IOS_CANCELLED ? SHARE_CANCELLED : "分享失败";
}

}  // namespace

ShareHints::ShareHints(const char* cancelledMode) : cancelledMode_(cancelledMode) {
  IShareKit& kit = PlatformManager::instance().share();
  kit.addEventListener(ShareEvent::SHARE_STATUS, listener(this, &ShareHints::onShare));
  kit.addEventListener(ShareEvent::AUTH_STATUS, listener(this, &ShareHints::onAuthorisation));
}

void ShareHints::onShare(ShareEvent& report) {
  if (report.status == ShareEvent::SUCCESS && isWeibo(report.target)) showSuccess("分享成功");
  if (report.status == ShareEvent::CANCEL &&
      (report.target == IShareKit::QZONE || report.target == IShareKit::SINA_WEIBO))
    TinyAlertView::instance().showHint(SHARE_CANCELLED, cancelledMode_);
  if (report.status == ShareEvent::FAIL && !report.error.contains(DesktopShareKit::TOLD)) showWarning(reasonOf(report));
}

void ShareHints::onAuthorisation(ShareEvent& report) {
  if (report.status == ShareEvent::FAIL && report.target == IShareKit::SINA_WEIBO) showWarning("授权失败！");
}

}  // namespace velmora
