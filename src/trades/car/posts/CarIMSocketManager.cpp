#include "car/posts/CarIMSocketManager.h"

#include "imsocket/IMSocket.h"
#include "imsocket/ershouche/IErShouChe.h"
#include "imsocket/vip/IVip.h"
#include "model/CarWorkbenchData.h"
#include "services/membership/MemberPosts.h"
#include "services/passport/PPUManager.h"
#include "utils/TimeShift.h"

namespace velmora {
namespace {

// Empty while there is none; it is being fetched then.
QByteArray passportCookie() {
  return PPUManager::getinstance().ppuValue().toLatin1();
}

Failure lackOfCookie() {
  return {ResultCode::FAIL_SERVER, PPUManager::getinstance().PPUERRORMESSAGE};
}

OwnCar carOf(const ErShouChePostInfo& info) {
  const auto car = std::make_shared<MyPostListDataVo>();
  car->postID = info.postid;
  car->title = info.title;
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

void askJingZhunStatus(LineCalls& line, const QString& postID, const Reply<JingZhunStatus>& reply) {
  GetCpcEntryReq request;
  request.info_id = postID;
  line.ask<GetCpcEntryResp>(IMSocket::vip(), &IVip::getCpcEntry, request, [reply](const auto& entry) {
    if (!entry) return reply(entry.failure());
    if (entry->subscribe_id == 0) return reply(JingZhunStatus::NOT_USED);
    reply(entry->subscribe_state == 0 ? JingZhunStatus::IN_USE : JingZhunStatus::PAUSED);
  });
}

Outcome<QString> refreshVerdict(const Json& page) {
  if (page["result"].text() == "succ") return page["reason"].text();
  return Failure{ResultCode::FAIL_OTHER_SERVER, page["reason"].text()};
}

Outcome<QString> verdictBy(const Json& code, const Json& words) {
  if (!code.hasValue() || !words.hasValue()) return Failure{ResultCode::FAIL_SERVER_DATA};
  if (code == 0) return words.text();
  return Failure{ResultCode::FAIL_OTHER_SERVER, words.text()};
}

Outcome<QString> pushVerdict(const Json& page) {
  const bool isOld = CarWorkbenchData::getInstance().vipVervsion.value() == "1.0";
  return verdictBy(page[isOld ? "bizCode" : "code"], page["msg"]);
}

Outcome<QString> unPushVerdict(const Json& page) {
  return verdictBy(page["code"], page["msg"]);
}

}  // namespace

CarIMSocketManager::CarIMSocketManager() {
  serve(CarListEvent::GET_MY_POST_LIST_DATA_EVENT, &CarIMSocketManager::getList);
  serve(CarListEvent::BATCH_PUSH_EVENT, &CarIMSocketManager::operateBatchPush);
}

// Reading

void CarIMSocketManager::getList(const Query& query, const Reply<Page<MyPostListDataVo>>& reply) {
  const CarListKind& kind = *query.filter;
  const bool isPromoted = &kind == &CarListKinds::PROMOTED;
  if (query.number == 1 && !isPromoted) getPushCount();

  ErShouCheGetPostListReq request;
  request.timeOut = kind.timeOutMs;
  request.post_type = kind.postType;
  request.qrn_type = CarWorkbenchData::getInstance().qrn_type_car;
  request.pagenum = 1;
  request.pagesize = query.number * query.size;
  if (kind.needsCookie) request.cookie = passportCookie();
  if (kind.needsCookie && request.cookie.isEmpty()) return reply(lackOfCookie());
  const auto take = [this, reply, isPromoted, wanted = request.pagesize](const auto& list) {
    if (!list) return reply(list.failure());
    Page<MyPostListDataVo> page{.rows = {}, .more = list->post_info.size() >= wanted};
    for (const ErShouChePostInfo& info : list->post_info) page.rows.push_back(carOf(info));
    reply(page);
    if (isPromoted) getJingZhunStates(page.rows);
  };
  line_.ask<ErShouCheGetPostListResp>(IMSocket::ershouche(), &IErShouChe::getChePostList, request, take);
}

void CarIMSocketManager::getJingZhunStates(const std::vector<OwnCar>& posts) {
  states_.cancel();
  for (const OwnCar& post : posts)
    askJingZhunStatus(states_, post->postID, [this, id = post->postID](const Outcome<JingZhunStatus>& status) {
      if (status && *status != JingZhunStatus::NOT_USED) broadcast(CarPostEvent::JINGZHUN_STATUS_CHANGED, id, *status);
    });
}

void CarIMSocketManager::queryJingZhunStates(const QString& postID, const Reply<JingZhunStatus>& reply) {
  askJingZhunStatus(line_, postID, reply);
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
    for (const PostCount& list : told->post_count) counts[list.post_type] = list.count;
    reply(counts);
  };
  line_.ask<ErShouCheGetPostCountResp>(IMSocket::ershouche(), &IErShouChe::getChePostCount, request, take);
}

void CarIMSocketManager::getPushCount() {
  CarWorkbenchData& data = CarWorkbenchData::getInstance();
  GetPushRemainCountReq request;
  request.qrn_type = data.qrn_type_car;
  request.cate_id = data.cateID;
  request.city_id = data.city_id;
  line_.ask<GetPushRemainCountResp>(IMSocket::vip(), &IVip::getPushRemainCount, request, [&data](const auto& quota) {
    if (quota) data.remainingPushCount = quota->remain_count;
  });
}

void CarIMSocketManager::getFreeRefreshCount(const QString& postID, const Reply<quint32>& reply) {
  GetFreeRefreshCountReq request;
  request.post_id = postID;
  request.cookie = passportCookie();
  if (request.cookie.isEmpty()) return reply(lackOfCookie());
  // In doubt the dealer is warned that it costs money.
  line_.ask<GetFreeRefreshCountResp>(IMSocket::vip(), &IVip::getFreeRefreshCountReq, request,
                                     [reply](const auto& left) { reply(left ? left->remain_count : 0u); });
}

// Changing

void CarIMSocketManager::operate(const QString& postID, int operation, int days, Verdict verdict,
                                 const Reply<QString>& reply) {
  ErShouChePostOperatorReq request;
  request.timeOut = POST_CHANGE_PATIENCE_MS;
  request.post_id = postID;
  request.qrn_type = CarWorkbenchData::getInstance().qrn_type_car;
  request.op_type = operation;
  request.push_days = days;
  request.cookie = PPUManager::getinstance().ppuValue();
  line_.ask<ErShouChePostOperatorResp>(
      IMSocket::ershouche(), &IErShouChe::postOperator, request,
      [verdict, reply](const auto& told) { reply(told ? verdict(Json::parse(told->data)) : told.failure()); });
}

void CarIMSocketManager::refreshInfo(const QString& postID, const Reply<QString>& reply) {
  operate(postID, ConstErShouChePostOpType::ERSHOUCHE_OP_REFRESH, 0, refreshVerdict, reply);
}

void CarIMSocketManager::pushInfo(const QString& postID, int days, const Reply<QString>& reply) {
  operate(postID, ConstErShouChePostOpType::ERSHOUCHE_OP_PUSH, days, pushVerdict, announcePush(postID, true, reply));
}

void CarIMSocketManager::unPushInfo(const QString& postID, const Reply<QString>& reply) {
  operate(postID, ConstErShouChePostOpType::ERSHOUCHE_OP_CANCEL_PUSH, 0, unPushVerdict,
          announcePush(postID, false, reply));
}

Reply<QString> CarIMSocketManager::announcePush(const QString& postID, bool isPushed, const Reply<QString>& reply) {
  return [=, this](const Outcome<QString>& done) {
    if (done) {
      if (auto& left = CarWorkbenchData::getInstance().remainingPushCount; left && (*left > 0 || !isPushed))
        isPushed ? --*left : ++*left;
      broadcast(CarListEvent::PUSH_STATUS_CHANGED, postID, isPushed);
    }
    reply(done);
  };
}

void CarIMSocketManager::operateBatchPush(const CarBatchPush& batch, const Reply<Nothing>& reply) {
  const auto count = [this, tally = std::make_shared<CarBatchTally>(), all = batch.postIDs.size(),
                      reply](const Outcome<QString>& done) {
    ++(done ? tally->successCount : tally->faildCount);
    tally->unanswered += !done && done.failure().code == ResultCode::TIMEOUT;
    if (tally->successCount + tally->faildCount < all) return;
    reply(Nothing{});
    broadcast(CarListEvent::BATCH_PUSH_ENDED, *tally);
  };
  for (const QString& postID : batch.postIDs) pushInfo(postID, batch.pushDays, count);
}

}  // namespace velmora
