/*
 * Connects the dealer's car posts with the socket services `ershouche` and `vip`. Reading methods
 * build a request, send it and turn the answer into a value or a Failure for `reply`. Pushing,
 * cancelling a push and refreshing are defined as entries of Changes instead; their work goes
 * through operate(), where a Verdict function reads the server's JSON, and success is broadcast.
 * `line_`, `states_` and `counts_` carry separate calls, so that outdated statuses or counts can
 * be cancelled without touching the rest.
 */
#include "car/posts/CarIMSocketManager.h"

#include "imsocket/IMSocket.h"
#include "imsocket/ershouche/IErShouChe.h"
#include "imsocket/vip/IVip.h"
#include "model/CarWorkbenchData.h"
#include "services/passport/PPUManager.h"
#include "ui/alerts/Hints.h"
#include "utils/TimeShift.h"

namespace velmora {
namespace {

// Returns the passport cookie. If there is none, requests a new one, and returns an empty text.
QByteArray passportCookie() {
  return PPUManager::getinstance().ppuValue().toLatin1();
}

// The reply when passportCookie() came back empty. A new cookie has been requested by then, so a
// later attempt can succeed.
Failure lackOfCookie() {
  return {ResultCode::FAIL_RECONNECT, PPUManager::getinstance().PPUERRORMESSAGE};
}

OwnCar carOf(const ErShouChePostInfo& info) {
  const auto car = std::make_shared<MyPostListDataVo>();
  car->postID = info.postid;
  car->title = info.title;
  // The date shown is that of the last update, as month and day. If the seconds cannot be
  // converted, `creatTime` is left as it was constructed.
  if (const auto updated = TimeShift::fromSeconds(QString::number(info.update_time)))
    car->creatTime = TimeShift::getTimeByFormat("MM-DD", *updated);
  car->price = info.price;
  car->color = info.color;
  car->registerTime = info.register_time;
  car->runDistance = info.rundistance;
  car->infoUrl = info.m_url;
  car->visitCount = info.visit_count;
  car->pushStatus = info.is_push;
  return car;
}

// The caller picks the line, and with it what can cancel the question: getClickPromotionStates()
// uses `states_`, a query for a single post uses `line_`.
void askClickPromotionStatus(LineCalls& line, const QString& postID, const Reply<ClickPromotionStatus>& reply) {
  GetCpcEntryReq request;
  request.info_id = postID;
  line.ask<GetCpcEntryResp>(IMSocket::vip(), &IVip::getCpcEntry, request,
                            [reply](const auto& entry) { entry ? reply(statusOf(*entry)) : reply(entry.failure()); });
}

// A page with neither field is no valid answer. Otherwise "succ" is a success with the reason as
// its words, and a different or absent result is a failure with the same words.
Outcome<QString> refreshVerdict(const Json& page) {
  if (!page["result"].hasValue() && !page["reason"].hasValue()) return Failure{ResultCode::FAIL_SERVER_DATA};
  if (page["result"].text() == "succ") return page["reason"].text();
  return Failure{ResultCode::FAIL_OTHER_SERVER, page["reason"].text()};
}

// Both fields must be present, even for a success. Code 0 passes the words on as the result; other
// codes make them the text of a failure.
Outcome<QString> verdictBy(const Json& code, const Json& words) {
  if (!code.hasValue() || !words.hasValue()) return Failure{ResultCode::FAIL_SERVER_DATA};
  if (code == 0) return words.text();
  return Failure{ResultCode::FAIL_OTHER_SERVER, words.text()};
}

Outcome<QString> pushVerdict(const Json& page) {
  // Version "1.0" reports its code under another key; the words are under "msg" in both cases.
  const bool isOld = CarWorkbenchData::getInstance().vipVervsion.value() == "1.0";
  return verdictBy(page[isOld ? "bizCode" : "code"], page["msg"]);
}

Outcome<QString> unPushVerdict(const Json& page) {
  return verdictBy(page["code"], page["msg"]);
}

// With 3 done, 1 failed and 2 unanswered, the text is "您勾选的信息3条推送成功1条推送失败2条还没有收到回复". If nothing
// was answered, the part with the two counts is left out.
QString summaryOf(const ChangeTally& tally) {
  QString words = "您勾选的信息";
  if (tally.failed + tally.unanswered == 0) return words + "已经全部推送成功";
  if (tally.done + tally.failed > 0) words += QString("%1条推送成功%2条推送失败").arg(tally.done).arg(tally.failed);
  if (tally.unanswered > 0) words += QString("%1条还没有收到回复").arg(tally.unanswered);
  return words;
}

}  // namespace

CarIMSocketManager::CarIMSocketManager() {
  serve(CarListEvent::GET_MY_POST_LIST_DATA_EVENT, &CarIMSocketManager::getList);
  serve(CarListEvent::BATCH_PUSH_EVENT, &CarIMSocketManager::operateBatchPush);
  defineChanges();
}

// Reading lists, counts and statuses

void CarIMSocketManager::getList(const Query& query, const Reply<Page<MyPostListDataVo>>& reply) {
  const CarListKind& kind = *query.filter;
  // Compares addresses, not contents: a copy of MY_JINGZHUN_LIST would not be recognised, and its
  // statuses would not be fetched.
  const bool isPromoted = &kind == &CarConstDefinition::MY_JINGZHUN_LIST;
  ErShouCheGetPostListReq request;
  request.post_type = kind.postType;
  request.qrn_type = CarWorkbenchData::getInstance().qrn_type_car;
  request.pagenum = 1;
  // Asks for one long page from the start instead of the single page: page 3 with 20 rows each
  // requests 60 rows. The reply therefore holds the earlier rows too.
  request.pagesize = query.number * query.size;
  if (kind.needsCookie) request.cookie = passportCookie();
  if (kind.needsCookie && request.cookie.isEmpty()) return reply(lackOfCookie());
  const auto take = [this, reply, isPromoted, wanted = request.pagesize](const auto& list) {
    if (!list) return reply(list.failure());
    // A full answer is taken as a sign of more. If exactly 60 posts exist and 60 were wanted,
    // `more` is true; the next query wants 80, gets 60 and ends the list.
    Page<MyPostListDataVo> page{.rows = {}, .more = list->post_info.size() >= wanted};
    for (const ErShouChePostInfo& info : list->post_info) page.rows.push_back(carOf(info));
    // The rows are handed over before their statuses are requested, so a status that is broadcast
    // later finds its post already delivered.
    reply(page);
    if (isPromoted) getClickPromotionStates(page.rows);
  };
  line_.ask<ErShouCheGetPostListResp>(IMSocket::ershouche(), &IErShouChe::getChePostList, request, take);
}

void CarIMSocketManager::getClickPromotionStates(const std::vector<OwnCar>& posts) {
  // Drops the questions that belong to an earlier list, so that their answers are not broadcast
  // any more.
  states_.cancel();
  told_.clear();
  for (const OwnCar& post : posts)
    askClickPromotionStatus(states_, post->postID,
                            [this, id = post->postID](const Outcome<ClickPromotionStatus>& status) {
                              // A failed question and NOT_USED are both passed over in silence. An
                              // id in `told_` is skipped as well, checked when the answer arrives
                              // and not when the question is sent.
                              if (status && *status != ClickPromotionStatus::NOT_USED && !told_.contains(id))
                                broadcast(CarPostEvent::CLICK_PROMOTION_STATUS_CHANGED, id, *status);
                            });
}

void CarIMSocketManager::queryJingZhunStates(const QString& postID, const Reply<ClickPromotionStatus>& reply) {
  askClickPromotionStatus(line_, postID, reply);
}

void CarIMSocketManager::getInfoCount(const Reply<Counts>& reply) {
  using namespace EConstErShouCheGetPostType;
  ErShouCheGetPostCountReq request;
  request.qrn_type = CarWorkbenchData::getInstance().qrn_type_car;
  request.post_type = {GET_ERSHOUCHE_ALL, GET_ERSHOUCHE_REFRESH, GET_ERSHOUCHE_PRIORITY, GET_ERSHOUCHE_ACCURATE};
  request.cookie = passportCookie();
  if (request.cookie.isEmpty()) return reply(lackOfCookie());
  const auto take = [reply](const auto& told) {
    if (!told) return reply(told.failure());
    Counts counts;
    // Keyed by post type. A type that the server leaves out has no entry, which is not the same as
    // an entry of 0.
    for (const PostCount& list : told->post_count) counts[list.post_type] = list.count;
    reply(counts);
  };
  counts_.cancel();  // a late answer would overwrite the newer one
  counts_.ask<ErShouCheGetPostCountResp>(IMSocket::ershouche(), &IErShouChe::getChePostCount, request, take);
}

void CarIMSocketManager::getPushesLeft(const Reply<int>& reply) {
  const CarWorkbenchData& data = CarWorkbenchData::getInstance();
  GetPushRemainCountReq request;
  request.qrn_type = data.qrn_type_car;
  request.cate_id = data.cateID;
  request.city_id = data.city_id;
  line_.ask<GetPushRemainCountResp>(IMSocket::vip(), &IVip::getPushRemainCount, request, [reply](const auto& quota) {
    quota ? reply(int(quota->remain_count)) : reply(quota.failure());
  });
}

void CarIMSocketManager::getFreeRefreshCount(const QString& postID, const Reply<quint32>& reply) {
  // Being offline or having no cookie is reported as a failure, unlike a request that fails, which
  // is answered with 0.
  if (!UserInfo::isOnline) return reply(Failure{ResultCode::FAIL_OFFLINE});
  GetFreeRefreshCountReq request{{.timeOut = LineCalls::ANSWER_MS}};
  request.post_id = postID;
  request.cookie = passportCookie();
  if (request.cookie.isEmpty()) return reply(lackOfCookie());
  // If the request fails, reply that no free refresh is left, so that the dealer is warned of the price.
  line_.ask<GetFreeRefreshCountResp>(IMSocket::vip(), &IVip::getFreeRefreshCountReq, request,
                                     [reply](const auto& left) { reply(left ? left->remain_count : 0u); });
}

// Changes of the dealer's posts

void CarIMSocketManager::defineChanges() {
  using namespace CarPostChange;
  using namespace ConstErShouChePostOpType;
  // These two serve several definitions below: `named` gives the id and title of the post
  // concerned, and `takeWords` shows the server's own words.
  const auto named = [](const MemberPost& post) { return ChangeTarget{post.id, post.title}; };
  const auto takeWords = [](auto&, const QString& words) { return words; };
  Changes& changes = Changes::instance();
  // Pushing and its cancellation name each other in undoing(), and broadcast the same event with
  // true or false, so a list can follow both with one listener.
  changes
      .define(PUSH_INFO_EVENT,
              [this](const MemberPush& push, const auto& reply) {
                operate(push.post.id, ERSHOUCHE_OP_PUSH, push.days, pushVerdict, reply);
              })
      .to([named](const MemberPush& push) { return named(push.post); })
      .undoing(UN_PUSH_INFO_EVENT)
      .then([this](const MemberPush& push, auto&) { broadcast(CarListEvent::PUSH_STATUS_CHANGED, push.post.id, true); })
      .saying(takeWords)
      .orSaying("信息推送失败");
  changes
      .define(UN_PUSH_INFO_EVENT,
              [this](const MemberPost& post, const auto& reply) {
                operate(post.id, ERSHOUCHE_OP_CANCEL_PUSH, 0, unPushVerdict, reply);
              })
      .to(named)
      .repeatable()
      .undoing(PUSH_INFO_EVENT)
      .then([this](const MemberPost& post, auto&) { broadcast(CarListEvent::PUSH_STATUS_CHANGED, post.id, false); })
      .saying([](auto&, auto&) { return "取消推送"; })
      .orSaying("信息推送失败");
  changes
      .define(REFRESH_INFO_EVENT,
              [this](const CarRefresh& refresh, const auto& reply) {
                operate(refresh.post.id, ERSHOUCHE_OP_REFRESH, 0, refreshVerdict, reply);
              })
      .to([named](const CarRefresh& refresh) { return named(refresh.post); })
      .after([this](const CarRefresh& refresh, const Reply<Nothing>& ready) {
        // A refresh that is not marked as free needs no check of the count and goes ahead at once.
        if (!refresh.isFree) return ready(Nothing());
        // Asks again just before the refresh, because the free ones may have been used up since
        // the dealer confirmed. A count of 0 stops the refresh with a request to confirm again; a
        // count of 2, or a failure to get a count, lets it proceed.
        getFreeRefreshCount(refresh.post.id, [ready](const Outcome<quint32>& left) {
          const Failure costsByNow{ResultCode::FAIL_CLIENT, "本次刷新可能不再免费，请重新确认"};
          left&&* left == 0 ? ready(costsByNow) : ready(Nothing());
        });
      })
      .then([this](auto&, auto&) { broadcast(CarPostEvent::POST_TAKEN); })
      .saying([](auto&, const QString& words) { return words.isEmpty() ? "刷新成功" : words; });
}

// Sends one operation on one post; `days` matters for a push, and the other operations pass 0. An
// answer on the line does not yet mean success: the outcome is inside the JSON text in `data`,
// which `verdict` judges. The operations need different verdicts because their pages differ in
// field names and success values.
void CarIMSocketManager::operate(const QString& postID, int operation, int days, Verdict verdict,
                                 const Reply<QString>& reply) {
  ErShouChePostOperatorReq request;
  // Takes the time limit from Changes, through which these operations are run, and not the
  // ANSWER_MS of the free refresh count.
  request.timeOut = Changes::LISTENING_MS;
  request.post_id = postID;
  request.qrn_type = CarWorkbenchData::getInstance().qrn_type_car;
  request.op_type = operation;
  request.push_days = days;
  request.cookie = PPUManager::getinstance().ppuValue();
  line_.ask<ErShouChePostOperatorResp>(
      IMSocket::ershouche(), &IErShouChe::postOperator, request,
      [verdict, reply](const auto& told) { reply(told ? verdict(Json::parse(told->data)) : told.failure()); });
}

// Makes one change per post through Changes, so a batch uses the same definition, and sends the
// same broadcasts, as a single push. Once the batch has run, `reply` gets Nothing even if some
// pushes failed; the dealer learns of those from the summary.
void CarIMSocketManager::operateBatchPush(const QList<MemberPush>& pushes, const Reply<Nothing>& reply) {
  if (!UserInfo::isOnline) return reply(Failure{ResultCode::FAIL_OFFLINE});
  Changes::instance().makeAll(CarPostChange::PUSH_INFO_EVENT, pushes, [reply](const ChangeTally& tally) {
    // Without this check, an empty tally would be announced as a complete success, since it has no
    // failed and no unanswered posts.
    if (tally.count() > 0) showWarning(summaryOf(tally));
    reply(Nothing());
  });
}

void CarIMSocketManager::changeEnded(const MemberPost& post, const QString& change, bool isDone) {
  // Deleting is not among the changes defined in this class. It is merely passed on to the lists
  // here, and only after it has succeeded.
  if (isDone && change == MemberPostChange::DELETE) broadcast(CarListEvent::POST_DELETED, post.id);
}

}  // namespace velmora
