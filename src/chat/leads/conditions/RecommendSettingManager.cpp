#include "chat/leads/conditions/RecommendSettingManager.h"

#include "chat/leads/LeadEvents.h"
#include "imsocket/IMSocket.h"
#include "imsocket/user/IUser.h"
#include "runtime/Limits.h"
#include "ui/alerts/Hints.h"

namespace velmora {

using QueryFields::USER_FIELD_RECOMMEND_SWITCH;

namespace {

// Returns the conditions from the server, with the broker's edits applied.
// - Edited conditions are matched with those from the server by type and order: the first one of a type with the first
//   one of that type, and so on. They are not matched by area, because another device may have changed it.
// - If the broker has edited any part of an area, the whole area is replaced. The same applies to a price range.
QList<SetBrokerParamReq> conditionsOver(const RecommendSetting& now, const Edited<RecommendSetting>& wanted) {
  QList<SetBrokerParamReq> conditions = now.conditions;
  for (SetBrokerParamReq& one : conditions) {
    const auto before =
        std::count_if(conditions.data(), &one, [&](const auto& of) { return of.usertype == one.usertype; });
    const auto its = [before, kind = one.usertype](auto part) {
      return [=](const RecommendSetting& setting) {
        const auto found = std::ranges::find_if(setting.conditions, [=, left = before](const auto& of) mutable {
          return of.usertype == kind && left-- == 0;
        });
        return part(found == setting.conditions.end() ? SetBrokerParamReq() : *found);
      };
    };
    std::tie(one.newcityid, one.newareaid, one.newbizid, one.newbusinessname) =
        wanted.over(now, its([](const SetBrokerParamReq& of) {
                      return std::tuple(of.newcityid, of.newareaid, of.newbizid, of.newbusinessname);
                    }));
    std::tie(one.pricemin, one.pricemax) =
        wanted.over(now, its([](const SetBrokerParamReq& of) { return std::pair(of.pricemin, of.pricemax); }));
  }
  return conditions;
}

}  // namespace

SetBrokerParamReq unchanged(const BrokerParam& condition) {
  SetBrokerParamReq change{{.timeOut = LineCalls::ANSWER_MS}};
  change.isvip = condition.isVip;
  change.usertype = condition.usertype;
  change.oldcityid = change.newcityid = condition.cityid;
  change.oldareaid = change.newareaid = condition.areaid;
  change.oldbizid = change.newbizid = condition.bizid;
  change.newbusinessname = condition.businessname;
  change.pricemin = condition.pricemin;
  change.pricemax = condition.pricemax;
  return change;
}

RecommendSettingManager::RecommendSettingManager() {
  serve(RecommendEvent::GET_SWITCH_STATE, [this](auto answer) { readSwitch({}, answer); });
  serve(RecommendEvent::GET_SETTING, [this](auto answer) { readConditions({}, answer); });
  serve(RecommendEvent::SAVE_SETTING, &RecommendSettingManager::save);
}

void RecommendSettingManager::readSwitch(const ServerReqBase& manner, const Reply<bool>& reply) {
  UserQueryReq request{manner};
  request.users = {{.uid = userInfoManager->getSelfUid()}};
  request.fields = {USER_FIELD_RECOMMEND_SWITCH};
  line_.ask<UserQueryResp>(IMSocket::user(), &IUser::query, request, [reply](const auto& told) {
    if (!told) return reply(told.failure());
    // Fail if the answer lacks the user. If that were taken for "off", the next save would write "off" to the server.
    if (told->infos.empty()) return reply(Failure{ResultCode::FAIL_SERVER_DATA});
    reply(told->infos.front().infos.value(USER_FIELD_RECOMMEND_SWITCH) == "1");
  });
}

void RecommendSettingManager::readConditions(const ServerReqBase& manner, const Reply<QList<BrokerParam>>& reply) {
  line_.ask<GetBrokerParamResp>(
      IMSocket::user(), &IUser::getBrokerParam, GetBrokerParamReq{manner},
      [reply](const auto& told) { told ? reply(told->cond_data.mid(0, limits::ROWS)) : reply(told.failure()); });
}

void RecommendSettingManager::save(const Edited<RecommendSetting>& setting, const Answer<Nothing>& answer) {
  const auto hasSavedSince = [this, save = ++saves_] { return save != saves_; };
  const Reply<Nothing> ended = [=](const Outcome<Nothing>& outcome) {
    if (!outcome && !hasSavedSince()) showWarning("保存设置失败");
    answer(outcome);
  };
  if (!UserInfo::isOnline) return ended(Failure{ResultCode::FAIL_OFFLINE});
  const auto write = [=, this](const auto& isOn, const std::optional<QList<BrokerParam>>& conditions) {
    if (hasSavedSince()) return ended(Nothing());
    RecommendSetting now = setting.edited();
    if (isOn) now.isOn = *isOn;
    if (conditions) now.conditions.clear();
    for (const BrokerParam& condition : conditions.value_or(QList<BrokerParam>()))
      now.conditions += unchanged(condition);
    for (const SetBrokerParamReq& one : setting.edited().conditions)
      if (std::ranges::count(now.conditions, one.usertype, &SetBrokerParamReq::usertype) <
          std::ranges::count(setting.edited().conditions, one.usertype, &SetBrokerParamReq::usertype))
        return ended(Failure{ResultCode::FAIL_OTHER_SERVER});  // the server no longer has one of the edited conditions
    writeConditions(conditionsOver(now, setting), [=, this](const Outcome<Nothing>& saved) {
      if (!saved || hasSavedSince()) return ended(saved);
      broadcast(IMEvent::RECOMMEND_SETTING_SUCCESS);
      writeSwitch(setting.over(now, &RecommendSetting::isOn), ended);
    });
  };
  const ServerReqBase once{.timeOut = LineCalls::ANSWER_MS};
  const auto readRest = [=, this](const std::optional<bool>& isOn) {
    readConditions(once, thenSave<QList<BrokerParam>>(ended, [=](const auto& conditions) { write(isOn, conditions); }));
  };
  readSwitch(once, thenSave<bool>(ended, readRest));
}

// Writes all conditions at the same time. Replies after the last answer, with the first failure if there was one.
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
  UserSetInfoReq request{{.timeOut = LineCalls::ANSWER_MS}};
  request.infos = {{.field = USER_FIELD_RECOMMEND_SWITCH, .value = isOn ? "1" : "0"}};
  line_.ask<Nothing>(IMSocket::user(), &IUser::setInfo, request, reply);
}

}  // namespace velmora
