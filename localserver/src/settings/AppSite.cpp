#include "localserver/settings/AppSite.h"

#include <QtCore/QVersionNumber>

namespace localserver {
namespace {

constexpr char PACKAGE_PAGE[] = "/update/download";

constexpr struct {
  const char *path, *title, *text;
} SITE_PAGES[] = {
    {"/wx/yjhd.htm", "有奖活动", "本月每天登录并回复客户，即可参加月底抽奖。"},
    {"/wx/hyyq.htm", "好友邀请", "下载OrvaneVelmora，登录后填写邀请人的手机号，双方都能领奖励。"},
    {"/store", "OrvaneVelmora", "Orvane商家专属营销平台。"},
    {PACKAGE_PAGE, "下载新版本", "本地服务器不提供安装包。"},
};

HttpResponse sitePage(const QString& title, const QString& text) {
  return {200, QString("<!doctype html><title>%1</title><h1>%1</h1><p>%2</p>").arg(title, text).toUtf8(),
          "text/html; charset=utf-8"};
}

}  // namespace

AppSite::AppSite(World& world) {
  HttpServer& http = world.get<HttpServer>();
  for (const char* path : {"/update/update_android.jsp", "/update/update_android_test.jsp"})
    http.on(path, [this](const HttpRequest& request) { return update(request); });
  http.onUnread("/leavewordsubmit/", [this](const HttpRequest& request) { return leaveWord(request); });
  for (const auto& page : SITE_PAGES)
    http.on(page.path, [&page](const HttpRequest&) { return sitePage(page.title, page.text); });
}

HttpResponse AppSite::update(const HttpRequest& request) const {
  if (QVersionNumber::fromString(request.value("v")) >= QVersionNumber::fromString(newest.version))
    return {200, "\r\n"};
  const QString url = "http://" + QString::fromUtf8(request.header("host")) + PACKAGE_PAGE;
  const QString offer = "<update><versionNumber>%1</versionNumber><updateType>%2</updateType><url>%3</url></update>";
  return {200, offer.arg(newest.version, newest.isForced ? "9" : "0", url.toHtmlEscaped()).toUtf8(),
          "text/xml; charset=utf-8"};
}

HttpResponse AppSite::leaveWord(const HttpRequest& request) {
  if (request.method != "POST" || request.value("ddlCate").isEmpty() || request.value("txtContent").isEmpty())
    return {400, "not a message"};
  feedback += request.value("txtContent");
  return sitePage("留言成功", "感谢您的反馈。");
}

const World::Member<AppSite> appSite;

}  // namespace localserver
