#include "car/detail/CarDetailViewModel.h"

#include "model/CarWorkbenchData.h"
#include "services/membership/AccountBalance.h"

namespace velmora {

CarDetailViewModel::CarDetailViewModel() {
  using namespace CarDetailEvent;
  serve(QUERY_JINGZHUN_STATES, &CarDetailViewModel::queryJingZhunStates);
  serve(JINGZHUN_INFO_EVENT, &CarDetailViewModel::queryJingZhunStates);
  serve(GET_PICTURE, [this](const QString& id, auto answer) { getPostThumbnail(web_, id, answer); });
  serve(GET_FREE_REFRESH_COUNT,
        [this](const QString& id, auto answer) { carIMSocketManager->getFreeRefreshCount(id, answer); });
  serve(CarListEvent::GET_STANDING,
        [this](const QString& id, auto answer) { carIMSocketManager->getStanding(id, answer); });
  serve(CarListEvent::IS_PUSHED, [this](const QString& id, auto answer) { carIMSocketManager->isPushed(id, answer); });
  serve(CarListEvent::GET_PUSHES_LEFT, [this](auto answer) { carIMSocketManager->getPushesLeft(answer); });
  serve(LOAD_MONEY, &CarDetailViewModel::loadMoney);
}

void CarDetailViewModel::queryJingZhunStates(const QString& postID, const Reply<ClickPromotionStatus>& reply) {
  carIMSocketManager->queryJingZhunStates(postID, reply);
}

void CarDetailViewModel::loadMoney(const Reply<Nothing>& reply) {
  getAccountBalance(relay_, [reply](const Outcome<std::optional<Money>>& balance) {
    if (!balance) return reply(balance.failure());
    CarWorkbenchData::getInstance().money = *balance ? std::optional((*balance)->fen()) : std::nullopt;
    reply(Nothing{});
  });
}

}  // namespace velmora
