#include "settings/about/FeedbackModel.h"

#include "model/Config.h"
#include "runtime/DLogger.h"
#include "runtime/Http.h"
#include "services/calls/Parameter.h"
#include "services/changes/Changes.h"
#include "utils/AppConfig.h"

namespace velmora {
namespace {

constexpr int BOARD_CATEGORY = 172, BOARD_SUB_CATEGORY = 176, NOT_FOUND = 404, BROKEN_DOWN = 500;

HttpRequest postOf(const QString& text) {
  const Parameters form{{"ddlCate", BOARD_CATEGORY},
                        {"subCate", BOARD_SUB_CATEGORY},
                        {"txtContent", text + " [版本号:" + AppConfig::versionNumber() + "]"},
                        {"hfxx", "phone"},
                        {"txtPhone", ""},
                        {"replyType", "phone"},
                        {"token", Clock::instance().now()}};
  return {.url = Config::MASTER_FEEDBACK_URL(),
          .method = "POST",
          .headers = {{"Content-Type", "application/x-www-form-urlencoded; charset=utf-8"}},
          .body = withQuery({}, form).mid(1).toUtf8(),
          .timeoutMs = Changes::LISTENING_MS};
}

// Returns a refusal (FAIL_OTHER_SERVER) only if the comment was certainly not stored: the merchant then reads that it
// has failed. After a server error or without an answer, returns FAIL_NETWORK, since the comment may have been stored.
Outcome<Nothing> verdictOf(const HttpReply& reply) {
  if (reply.ok()) return Nothing();
  DLogger::log(reply.status == NOT_FOUND ? "上报服务器异常 404" : "日志上报异常");
  const bool isRefused = reply.isUnsent || (reply.failure == HttpReply::STATUS && reply.status < BROKEN_DOWN);
  return Failure{isRefused ? ResultCode::FAIL_OTHER_SERVER : ResultCode::FAIL_NETWORK};
}

}  // namespace

FeedbackModel::FeedbackModel() {
  Changes::instance()
      .define(FeedbackEvent::SEND_FEEDBACK,
              [this](const QString& text, const Reply<Nothing>& reply) {
                DLogger::log(QUrl(Config::MASTER_FEEDBACK_URL()).path() + " changes", DLogger::DEBUG);
                posts_[text] = sendHttp(postOf(text), [reply](const HttpReply& page) { reply(verdictOf(page)); });
              })
      .to([](const QString& text) { return ChangeTarget{.id = text, .name = text.simplified(), .contents = {text}}; })
      .harmless()
      .then([](const QString& text, Nothing) { COMMENT.arrived(text); })
      .saying([](auto&, auto&) { return FeedbackModel::THANKS; })
      .orSaying("提交失败，请稍后再试");
}

}  // namespace velmora
