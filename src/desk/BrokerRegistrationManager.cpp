#include "desk/BrokerRegistrationManager.h"

#include "model/UserSession.h"

namespace velmora {

BrokerRegistrationManager& BrokerRegistrationManager::getInstance() {
  static auto* const instance = new BrokerRegistrationManager;
  return *instance;
}

BrokerRegistrationManager::BrokerRegistrationManager()
    : userGone_(UserSession::instance().onEnd([this] { forget(); })) {}

void BrokerRegistrationManager::forget() {
  state_ = nullptr;
  updateStateData(0, 0);
  breakFlag = showOperationsFlag = true;
}

void BrokerRegistrationManager::setBrokerStateData(const std::shared_ptr<GetStateResp>& state) {
  if (state) updateStateData(state->sign_day_count, state->visit_count);
  state_ = state;
}

void BrokerRegistrationManager::updateStateData(quint32 dayCount, quint32 visitCount) {
  if (state_ && dayCount > 0 && dayCount == state_->sign_day_count && visitCount == state_->visit_count) return;
  brokerStateFlag = dayCount > 0;
  const auto number = [](quint32 count) { return QString("<font color='#0FB3EA'>%1</font>").arg(count); };
  brokerStateText = dayCount == 0 ? QString(NO_STREAK)
                                  : "您已连续签到" + number(dayCount) + "天，客户浏览了" + number(visitCount) + "次";
  brokerStateDeskText = dayCount == 0 ? QString(NO_STREAK_DESK)
                                      : "连续签到" + number(dayCount) + "天，客户浏览" + number(visitCount) + "次";
}

}  // namespace velmora
