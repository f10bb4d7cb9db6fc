#include "chat/leads/conditions/RecommendSettingManager.h"

#include "events/IMEvent.h"
#include "imsocket/IMSocket.h"
#include "imsocket/user/IUser.h"
#include "ui/alerts/Hints.h"

namespace velmora {

using QueryFields::USER_FIELD_RECOMMEND_SWITCH;

RecommendSettingManager::RecommendSettingManager() {
  serve(RecommendEvent::GET_SWITCH_STATE, &RecommendSettingManager::readSwitch);
  serve(RecommendEvent::GET_SETTING, &RecommendSettingManager::readConditions);
  serve(RecommendEvent::SAVE_SETTING, &RecommendSettingManager::save);
}

void RecommendSettingManager::readSwitch(const Answer<bool>& answer) {
  UserQueryReq request;
  request.users = {{.uid = userInfoManager->getSelfUid()}};
  request.fields = {USER_FIELD_RECOMMEND_SWITCH};
  line_.ask<UserQueryResp>(IMSocket::user(), &IUser::query, request, [answer](const auto& told) {
    if (!told) return answer(told.failure());
    // An answer about nobody is not an "off": the next save would write that.
    if (told->infos.empty()) return answer(Failure{ResultCode::FAIL_SERVER_DATA});
    answer(told->infos.front().infos.value(USER_FIELD_RECOMMEND_SWITCH) == "1");
  });
}

void RecommendSettingManager::readConditions(const Answer<QList<BrokerParam>>& answer) {
  line_.ask<GetBrokerParamResp>(
      IMSocket::user(), &IUser::getBrokerParam, GetBrokerParamReq(),
      [answer](const auto& told) { told ? answer(told->cond_data) : answer(told.failure()); });
}

void RecommendSettingManager::save(const RecommendSetting& setting, const Answer<Nothing>& answer) {
  // The broker may have left the screen by then.
  const Reply<Nothing> ended = [answer](const Outcome<Nothing>& outcome) {
    if (!outcome) tellEnd("保存设置失败", false);
    answer(outcome);
  };
  if (!UserInfo::isOnline) return ended(Failure{ResultCode::FAIL_OFFLINE});
  writeConditions(setting.conditions, [this, isOn = setting.isOn, ended](const Outcome<Nothing>& saved) {
    if (!saved) return ended(saved);
    broadcast(IMEvent::RECOMMEND_SETTING_SUCCESS);
    writeSwitch(isOn, ended);
  });
}

// All at once. It answers after the last of them, with the first failure if there was one.
void RecommendSettingManager::writeConditions(const QList<SetBrokerParamReq>& conditions, const Reply<Nothing>& reply) {
  if (conditions.isEmpty()) return reply(Nothing{});
  struct Saving {
    qsizetype open;
    Outcome<Nothing> result;
  };
  const auto saving = std::make_shared<Saving>(Saving{conditions.size(), Nothing{}});
  for (const SetBrokerParamReq& condition : conditions)
    line_.ask<Nothing>(IMSocket::user(), &IUser::setBrokerParam, condition, [saving, reply](const auto& saved) {
      if (saving->result) saving->result = saved;
      if (--saving->open == 0) reply(saving->result);
    });
}

void RecommendSettingManager::writeSwitch(bool isOn, const Reply<Nothing>& reply) {
  UserSetInfoReq request;
  request.infos = {{.field = USER_FIELD_RECOMMEND_SWITCH, .value = isOn ? "1" : "0"}};
  line_.ask<Nothing>(IMSocket::user(), &IUser::setInfo, request, reply);
}

}  // namespace velmora
