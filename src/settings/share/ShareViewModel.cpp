#include "settings/share/ShareViewModel.h"

#include <QtCore/QRegularExpression>

#include "imsocket/IMSocket.h"
#include "imsocket/vip/IVip.h"
#include "model/Config.h"
#include "platform/PlatformManager.h"
#include "screens/share/ShareCom.h"
#include "ui/alerts/TinyAlertView.h"
#include "utils/ReportLog.h"
#include "utils/WebLink.h"

namespace velmora {

std::optional<ComposedShare> ComposedShare::of(const ShareDataVo& item, bool isIOS) {
  static const QRegularExpression notBetweenFigures(R"((?<!\d) | ++(?!\d))");
  const QString home = Config::UPDATE_LINK(), description = QString(item.dis).remove(notBetweenFigures);
  const QString link = item.disLink.isEmpty() ? home : item.disLink;
  const QString tight = "我为大家推荐：" + description + " " + item.disLink + " ";
  const QString spaced = "我为大家推荐： " + description + " " + item.disLink + " ";
  const QString &title = item.title, &picture = item.imageSource;
  // The content's fields are: title, text, the title's link, picture, site, the site's link, whether it is a web page.
  const QHash<QString, ComposedShare> byTarget{
      {ShareTarget::WECHAT_FRIENDS, {IShareKit::WECHAT_SESSION, {title, spaced, {}, {}, {}, {}}}},
      {ShareTarget::MOMENTS, {IShareKit::WECHAT_TIMELINE, {title, tight, {}, picture, {}, {}}}},
      {ShareTarget::SMS, {IShareKit::SMS, {{}, tight + "【Orvane】", {}, {}, {}, {}}}},
      {ShareTarget::SINA_WEIBO,
       {IShareKit::SINA_WEIBO, {ShareSite::NAME, spaced + ".", home, picture, ShareSite::SLOGAN, home}}},
      {ShareTarget::QZONE,
       {IShareKit::QZONE,
        {isIOS ? title + ":" + description : title, description, link, picture, ShareSite::NAME, {}}}},
      {ShareTarget::TENCENT_WEIBO, {IShareKit::TENCENT_WEIBO, {title, spaced, {}, picture, {}, {}}}},
      {ShareTarget::QQ_FRIENDS, {IShareKit::QQ, {title, description, link, picture, {}, {}, isIOS}}},
  };
  if (!byTarget.contains(item.appType)) return {};
  return byTarget[item.appType];
}

ShareViewModel::ShareViewModel() : hints_(TinyAlertMode::STATE_SUCCESS) {}

void ShareViewModel::shareInfo(const std::shared_ptr<ShareDataVo>& record) {
  if (!record) return;
  if (webLink(record->disLink).isEmpty()) {
    ShareDataVo item = *record;
    item.disLink.clear();
    return share(item);
  }
  // Sharing also works without a short link, so do not wait for a second try. LineCalls repeats only requests with the
  // default time-out: set a different one.
  GetShortUrlReq request{{.timeOut = ServerReqBase().timeOut + 1}};
  request.url = record->disLink;
  // Copy the record: the share panel may write the merchant's next choice into it before the short link arrives.
  line_.ask<GetShortUrlResp>(IMSocket::vip(), &IVip::getShortUrl, request,
                             [this, item = *record](const Outcome<GetShortUrlResp>& answer) mutable {
                               if (answer && isShortLink(answer->short_url)) item.disLink = answer->short_url;
                               if (item.imageSource.isEmpty())
                                 item.imageSource = Config::UPDATE_LINK() + "/mobile/static/invite/share.png";
                               share(item);
                             });
}

void ShareViewModel::share(const ShareDataVo& item) const {
  const auto composed = ComposedShare::of(item, ApplicationInfo::isIOS());
  if (!composed) return;
  ReportLog::report("share_" + item.appType);
  PlatformManager::instance().share().share(composed->destination, composed->content);
}

}  // namespace velmora
