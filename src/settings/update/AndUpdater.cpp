#include "settings/update/AndUpdater.h"

#include "model/Config.h"
#include "platform/DeviceLinks.h"
#include "runtime/DLogger.h"
#include "runtime/Http.h"
#include "services/calls/WebCalls.h"
#include "settings/parts/XmlFields.h"
#include "settings/update/UpdateTexts.h"
#include "utils/ReportLog.h"

namespace velmora {
namespace {

Failure updateFailure(int code, const QString& trace, const char* reported) {
  DLogger::log(trace);
  ReportLog::startReport({}, UpdateReportType::UPDATE_ERROR, {"k"}, {reported});
  return {code};
}

Outcome<AndUpdater::Offer> offerIn(const HttpReply& reply) {
  if (!reply.ok()) return updateFailure(ResultCode::FAIL_NETWORK, "拉取更新配置失败" + reply.errorText, "404");
  DLogger::log("拉取更新配置成功");
  const QString text = QString::fromUtf8(reply.body).trimmed();
  DLogger::log(text.isEmpty() ? "没有更新，退出更新流程" : "有更新，检查更新配置");
  if (text.isEmpty()) return AndUpdater::Offer();
  const auto fields = xmlFieldsOf(text);
  // Reject XML that has none of these fields: it may be the login page of a hotspot.
  if (!fields.contains("versionNumber") && !fields.contains("updateType") && !fields.contains("url"))
    return updateFailure(ResultCode::FAIL_SERVER, "解析更新配置错误", "xml");
  return AndUpdater::Offer({fields["versionNumber"], fields["updateType"], fields["url"]});
}

}  // namespace

void AndUpdater::check(const QString& url, const Reply<Offer>& reply) {
  DLogger::log("拉取更新配置：" + url);
  fetch_ = sendHttp({.url = QUrl(url), .timeoutMs = WebCalls::ANSWER_MS},
                    [reply](const HttpReply& answer) { reply(offerIn(answer)); });
}

void AndUpdater::install(const QString& url) {
  // If the update service is reached by HTTPS, do not open a package's link that is not HTTPS.
  const QUrl link(url);
  const bool isWeaker = QUrl(Config::UPDATE_LINK()).scheme() == "https" && link.scheme() != "https";
  if (DeviceLinks::open(isWeaker ? QUrl() : link)) DLogger::log("下载安装包：" + url);
}

}  // namespace velmora
