/*
 * Answers the detail screen's requests by passing them to the socket manager, the web calls or the
 * relay calls. Most answers go straight back to the screen, but the balance is stored in
 * CarWorkbenchData.
 */
#include "car/detail/CarDetailViewModel.h"

#include "model/CarWorkbenchData.h"
#include "services/membership/AccountBalance.h"

namespace velmora {

CarDetailViewModel::CarDetailViewModel() {
  using namespace CarDetailEvent;
  const auto queryJingZhunStates = [this](const QString& id, auto answer) {
    // Reads the manager when a request arrives, since it is set only after construction.
    carIMSocketManager->queryJingZhunStates(id, answer);
  };
  serve(QUERY_JINGZHUN_STATES, queryJingZhunStates);
  serve(JINGZHUN_INFO_EVENT, queryJingZhunStates);
  serve(GET_PICTURE, [this](const QString& id, auto answer) { getPostThumbnail(web_, id, answer); });
  serve(GET_FREE_REFRESH_COUNT,
        [this](const QString& id, auto answer) { carIMSocketManager->getFreeRefreshCount(id, answer); });
  serve(CarListEvent::GET_PUSHES_LEFT, [this](auto answer) { carIMSocketManager->getPushesLeft(answer); });
  serve(LOAD_MONEY, &CarDetailViewModel::loadMoney);
}

void CarDetailViewModel::loadMoney(const Reply<Nothing>& reply) {
  getAccountBalance(relay_, [reply](const Outcome<std::optional<Money>>& balance) {
    // A failure leaves the stored money as it was, while a successful answer without a balance
    // clears it.
    if (!balance) return reply(balance.failure());
    CarWorkbenchData::getInstance().money = *balance ? std::optional((*balance)->fen()) : std::nullopt;
    reply(Nothing{});
  });
}

}  // namespace velmora
