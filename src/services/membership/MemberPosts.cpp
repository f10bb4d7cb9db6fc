/*
 * Registers the seven changes of MemberPostChange with Changes and sends them to the servers. The
 * constructor ties each change to a sending method and to texts for its outcome. When a change is
 * made, the handler from add() calls that method, which sends a web request through relay_ or, for
 * the marks, an IM request. The verdict functions turn the answer into the server's words or a
 * Failure, and ENDED is broadcast at the end. userInfo and vipUserInfo are read while sending, so
 * they must be set by then.
 */
#include "services/membership/MemberPosts.h"

#include "imsocket/IMSocket.h"
#include "imsocket/vip/IVip.h"
#include "model/Settings.h"
#include "utils/Thumbnail.h"

namespace velmora {
namespace {

using namespace MemberPostChange;

Outcome<QString> verdict(bool isDone, const QString& words) {
  if (isDone) return words;
  return Failure{ResultCode::FAIL_OTHER_SERVER, words};
}

// An answer without a message is a failure, even if bizCode is 0.
Outcome<QString> pushVerdict(const Json& page) {
  const QString words = page["msg"].text();
  return verdict(!words.isEmpty() && page["bizCode"] == 0, words);
}

// A refresh has succeeded only if the server has sent a message, and the code "0" as a text. With any other code, even
// the number 0, the message gives the reason for a failure.
Outcome<QString> refreshVerdict(const Json& page) {
  const QString words = page["msg"].text();
  return verdict(!words.isEmpty() && page["bizCode"].value() == "0", words);
}

// Only the first item of the answer counts, since one id is sent. A code of 0 or above is a
// success with an empty text; -1 with the str "x" fails as "删除失败:x". An empty list, or a code that
// is no number, gives FAIL_SERVER_DATA.
Outcome<QString> deleteVerdict(const Json& page) {
  const Json first = page.items().value(0);
  const std::optional<double> code = first["code"].number();
  if (!code) return Failure{ResultCode::FAIL_SERVER_DATA};
  return verdict(*code >= 0, *code < 0 ? "删除失败:" + first["str"].text() : QString());
}

}  // namespace

MemberPosts::MemberPosts() {
  using This = MemberPosts;
  add(PUSH, &This::vipPostPush)
      .undoing(CANCEL_PUSH)
      .saying([](auto&, auto&) { return "优先推送成功！"; })
      .orSaying("设置失败，请稍后重试！");
  add(CANCEL_PUSH, &This::vipPostCancelPush)
      .repeatable()
      .undoing(PUSH)
      .saying([](auto&, auto&) { return "取消优先推送设置成功！"; })
      .orSaying("取消优先推送设置失败！");
  // The server's words can be shown as they are: refreshVerdict() accepts no success without a
  // message.
  add(REFRESH, &This::vipPostRefresh).saying([](auto&, const QString& words) { return words; });
  add(DELETE, &This::houseVipPostDelete)
      .repeatable()
      .saying([](auto&, auto&) { return "删除成功！"; })
      .orSaying("删除失败！");

  const auto takeWords = [](auto&, const QString& words) { return words; };
  add(SET_MARK, &This::mark<FangChanPostOpType::OP_SET>)
      .repeatable()
      .undoing(CANCEL_MARK)
      .saying(takeWords)
      .orSaying("设置失败，请重新尝试！");
  add(CANCEL_MARK, &This::mark<FangChanPostOpType::OP_CANCLE>)
      .repeatable()
      .undoing(SET_MARK)
      .saying(takeWords)
      .orSaying("设置失败，请重新尝试！");
  add(REFRESH_MARKED, &This::mark<FangChanPostOpType::OP_REFRESH>).saying(takeWords);
}

template <class Asked>
ChangeDefinition<Asked, QString>& MemberPosts::add(const Change<Asked, QString>& change,
                                                   void (MemberPosts::*send)(const Asked&, const Reply<QString>&)) {
  // MemberPost is the post itself, while the other types hold it in a field. The choice must be
  // made by `if constexpr`, since MemberPost has no field `post` and the second branch would not
  // compile for it.
  const auto postIn = [](const Asked& asked) {
    if constexpr (std::is_same_v<Asked, MemberPost>)
      return asked;
    else
      return asked.post;
  };
  return Changes::instance()
      .define(change, [this, send](const Asked& asked, const Reply<QString>& reply) { (this->*send)(asked, reply); })
      .to([postIn](const Asked& asked) {
        // The target names only the post: a push for 3 days and one for 7 days have the same
        // target.
        return ChangeTarget{postIn(asked).id, postIn(asked).title};
      })
      .reporting([this, change, postIn](const Asked& asked, bool isDone) {
        broadcast(ENDED, postIn(asked), change.string(), isDone);
      });
}

// Adds the paid product to a copy of the form. The product is read anew for each request, so a
// push sends infoId, promotionDays and the current productId.
Call MemberPosts::promotions(const char* path, Parameters form) {
  form.append({"productId", vipUserInfo->pid});
  return relay_.post(Settings::instance().promotionServer + path, form);
}

void MemberPosts::vipPostPush(const MemberPush& push, const Reply<QString>& reply) {
  promotions("/promote", {{"infoId", push.post.id}, {"promotionDays", push.days}})
      .changing()
      .readPage(pushVerdict, reply);
}

void MemberPosts::vipPostCancelPush(const MemberPost& post, const Reply<QString>& reply) {
  promotions("/cancelpromote", {{"infoId", post.id}}).changing().readPage(pushVerdict, reply);
}

void MemberPosts::vipPostRefresh(const MemberPost& post, const Reply<QString>& reply) {
  promotions("/refresh", {{"infoId", post.id}}).changing().readPage(refreshVerdict, reply);
}

void MemberPosts::houseVipPostDelete(const MemberPost& post, const Reply<QString>& reply) {
  relay_.post(withQuery(Settings::instance().postServer + "/delete/", {{"infoIds", post.id}}))
      .changing()
      .readPage(deleteVerdict, reply);
}

// The operation is a template parameter so that three changes with the same argument type each get
// a method of the signature that add() takes.
template <int OPERATION>
void MemberPosts::mark(const MemberMark& mark, const Reply<QString>& reply) {
  OperatorFangChanPostReq request;
  request.post_id = mark.post.id;
  request.qrn_type = mark.list;
  request.op_type = OPERATION;
  request.city_id = mark.cityId;
  request.cate_id = mark.categoryId;
  request.username = userInfo->account;
  request.passwd = userInfo->password;
  request.timeOut = Changes::LISTENING_MS;
  // A request without an answer passes its own failure on. An answer with an error_code other than
  // 0 becomes FAIL_OTHER_SERVER with the server's message.
  relay_.ask<OperatorFangChanPostResp>(
      IMSocket::vip(), &IVip::operatorFangchanPost, request,
      [reply](const auto& told) { reply(told ? verdict(told->error_code == 0, told->error_msg) : told.failure()); });
}

// Uses the caller's WebCalls instead of relay_, so it works without a MemberPosts bean.
void getPostThumbnail(WebCalls& web, const QString& id, const Reply<QString>& reply) {
  const auto pictureIn = [](const Json& page) { return thumbnailOf(page["u"].text()); };
  web.get("/misc/getpostinfo", {{"postid", id}}).readPage(pictureIn, reply);
}

}  // namespace velmora
