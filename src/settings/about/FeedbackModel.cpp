#include "settings/about/FeedbackModel.h"

#include "model/Config.h"
#include "runtime/Http.h"
#include "services/calls/WebCalls.h"
#include "utils/AppConfig.h"
#include "utils/ReportLog.h"

namespace velmora {
namespace {

constexpr int BOARD_CATEGORY = 172, BOARD_SUB_CATEGORY = 176, NOT_FOUND = 404;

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
          .timeoutMs = WebCalls::DEADLINE_MS};
}

}  // namespace

FeedbackModel::FeedbackModel() {
  serve(FeedbackEvent::SEND_FEEDBACK, [this](const QString& text, auto answer) {
    const bool isPosting = !waiting_.empty();
    if (isPosting && text != posted_) return answer(Failure{ResultCode::FAIL_CLIENT, "正在提交，请稍候"});
    waiting_.push_back(answer);
    if (isPosting) return;
    posted_ = text;
    post_ = sendHttp(postOf(text), [this, text](const HttpReply& reply) {
      if (!reply.ok()) ReportLog::mtrace(reply.status == NOT_FOUND ? "上报服务器异常 404" : "日志上报异常");
      for (const auto& one : std::exchange(waiting_, {}))
        reply.ok() ? one(Nothing()) : one(Failure{ResultCode::FAIL_NETWORK});
      if (reply.ok()) broadcast(FeedbackEvent::FEEDBACK_ARRIVED, text);
    });
  });
}

}  // namespace velmora
