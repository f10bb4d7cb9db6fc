#include "car/detail/CarDetailViewModel.h"

#include "model/CarWorkbenchData.h"
#include "services/membership/AccountBalance.h"
#include "services/membership/MemberPosts.h"

namespace velmora {

CarDetailViewModel::CarDetailViewModel() {
  using namespace CarDetailEvent;
  serve(QUERY_JINGZHUN_STATES, &CarDetailViewModel::queryJingZhunStates);
  serve(JINGZHUN_INFO_EVENT, &CarDetailViewModel::queryJingZhunStates);
  serve(GET_PICTURE, [this](const QString& id, auto answer) { getPostThumbnail(web_, id, answer); });
  serve(GET_FREE_REFRESH_COUNT,
        [this](const QString& id, auto answer) { carIMSocketManager->getFreeRefreshCount(id, answer); });
  serve(LOAD_MONEY, &CarDetailViewModel::loadMoney);
  serve(REFRESH_INFO_EVENT, [this](const QString& id, auto answer) { carIMSocketManager->refreshInfo(id, answer); });
  serve(PUSH_INFO_EVENT,
        [this](const CarPush& push, auto answer) { carIMSocketManager->pushInfo(push.postID, push.pushDays, answer); });
  serve(UN_PUSH_INFO_EVENT, [this](const QString& id, auto answer) { carIMSocketManager->unPushInfo(id, answer); });
  serve(DELETE_DATA_EVENT, &CarDetailViewModel::postDelete);
}

void CarDetailViewModel::queryJingZhunStates(const QString& postID, const Reply<JingZhunStatus>& reply) {
  carIMSocketManager->queryJingZhunStates(postID, reply);
}

void CarDetailViewModel::loadMoney(const Reply<Nothing>& reply) {
  getAccountBalance(relay_, [reply](const Outcome<Money>& balance) {
    if (!balance) return reply(balance.failure());
    CarWorkbenchData::getInstance().money = std::optional(balance->fen());
    reply(Nothing{});
  });
}

void CarDetailViewModel::postDelete(const QString& postID, const Reply<Nothing>& reply) {
  deleteMemberPost(relay_, postID, [=, this](const Outcome<Nothing>& done) {
    if (done) broadcast(CarListEvent::POST_DELETED, postID);
    reply(done);
  });
}

}  // namespace velmora
