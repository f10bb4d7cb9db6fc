/*
 * Pushes a member's post or cancels the push, through the membership service. Both requests take
 * the same path: an offline check, the call with the member's credentials, a verdict on the
 * answered page, a usage report, and end(), which tells the post lists and then the caller. The
 * two differ in what their reports count as a success.
 */
#include "posting/result/PostPushModel.h"

#include "events/OwnPostsEvents.h"
#include "imsocket/user/IUser.h"
#include "posting/PostingReports.h"
#include "services/passport/PPUManager.h"
#include "utils/Json.h"

namespace velmora {
namespace {

const Failure PUSH_OFFLINE{ResultCode::FAIL_OFFLINE, "网络不给力，请稍后重试！"};

// Returns null for every code but SUCCESS, so the functions below need only test the pointer.
const UserHttpRequestResp* pageIn(int code, const SocketDataAgent& agent) {
  return code == APIErrorCode::SUCCESS ? agent.as<UserHttpRequestResp>() : nullptr;
}

// A success needs both a `bizCode` of 0 and a text in `msg`. A page with code 0 and no text is a
// failure, as is a null page, and both carry empty words. A page with code 3 and a text fails with
// that text.
Outcome<Nothing> verdictOf(const UserHttpRequestResp* page) {
  const Json verdict = page ? Json::parse(page->data) : Json();
  const QString words = verdict["msg"].text();
  if (words.isEmpty() || verdict["bizCode"] != 0) return Failure{ResultCode::FAIL_OTHER_SERVER, words};
  return Nothing();
}

void reportPush(const char* key, const PostPush& post, bool succeeded) {
  PostingReports::send(key, {"cid", "result"}, {QString::number(post.cateID), PostingReports::resultOf(succeeded)});
}

}  // namespace

PostPushModel::PostPushModel() {
  serve(PostPushEvent::PUSH, &PostPushModel::push);
  serve(PostPushEvent::CANCEL_PUSH, &PostPushModel::cancelPush);
}

void PostPushModel::push(const PostPush& post, const Answer<Nothing>& answer) {
  if (userInfo->isOffline()) return answer(PUSH_OFFLINE);
  // The callback copies `post` and `answer`, because the references may be gone when the server
  // answers. It also uses `this`, so the model must outlive the request.
  vipBrokerManager->vipPostPush(post.infoId, vipUserInfo->pid, post.days, PPUManager::getinstance().ppuValue(),
                                [=, this](int code, const SocketDataAgent& agent, const QString&) {
                                  // This report counts every answer, a refusal too.
                                  reportPush(PostingReports::POST_PUSH_VIPPOST_OVER, post, pageIn(code, agent));
                                  end(verdictOf(pageIn(code, agent)), answer);
                                });
}

void PostPushModel::cancelPush(const PostPush& post, const Answer<Nothing>& answer) {
  if (userInfo->isOffline()) return answer(PUSH_OFFLINE);
  vipBrokerManager->vipPostCancelPush(post.infoId, vipUserInfo->pid, PPUManager::getinstance().ppuValue(),
                                      [=, this](int code, const SocketDataAgent& agent, const QString&) {
                                        // Unlike the report of a push, this one follows the
                                        // verdict, so a refusal is reported as a failure.
                                        const Outcome<Nothing> verdict = verdictOf(pageIn(code, agent));
                                        reportPush(PostingReports::POST_PUSH_VIPPOST_CANCEL, post, bool(verdict));
                                        end(verdict, answer);
                                      });
}

void PostPushModel::end(const Outcome<Nothing>& verdict, const Answer<Nothing>& answer) {
  // The broadcast comes before the answer, so listeners have been told of the change when the
  // caller goes on. A failure changes no list and is only answered.
  if (verdict) broadcast(OwnPostsEvent::POSTS_CHANGED);
  answer(verdict);
}

}  // namespace velmora
