#include <QtCore/QDateTime>

#include "localserver/line/MerchantOperations.h"
#include "localserver/line/Paging.h"
#include "localserver/places/Places.h"
#include "user/Profile.pb.h"

namespace localserver {

using namespace velmora::proto;

namespace {

// The "sign" service: brokers check in at communities, a few each day, and are ranked by how often they did. Today's
// state stands with the merchant.
class CheckIns {
 public:
  explicit CheckIns(World& world);

 private:
  struct Visit {
    quint64 broker;
    quint32 community;
    qint64 time;
  };
  struct Rival {
    const char *name, *company;
    quint32 days;
  };
  static constexpr Rival RIVALS[] = {
      {"刘建军", "京东城置业", 21}, {"孙晓梅", "万家好房", 9}, {"周海涛", "京东城置业", 4}, {"吴倩", "独立经纪人", 2}};
  static constexpr double NEARBY_METRES = 3000;
  static constexpr int LATEST = 3;

  quint32 signIn(Person& broker, const sign::CSignInReq& request, sign::CSignInResp& reply);
  QList<Visit> visitsOf(const Person& broker) const;
  quint32 daysAt(const Person& broker, quint32 community) const;
  quint32 rankAt(const Person& broker, quint32 community) const;
  void describe(const Person& broker, const Community& community, sign::CVilageInfo& info) const;

  const Places& places_;
  QList<Visit> visits_;  // the newest first
};

CheckIns::CheckIns(World& world) : places_(world.get<Places>()) {
  for (const Person* broker : world.get<People>().all())
    for (quint32 day = 0; day < broker->checkIn.sign_day_count(); ++day)
      for (const quint32 community : broker->checkIn.signed_vilage_id())
        visits_.append({broker->uid, community, QDateTime::currentDateTime().addDays(-qint64(day)).toSecsSinceEpoch()});

  using namespace sign;
  MerchantOperations service(world, "sign");
  service.tell<CGetStateReq>("get_state", &Person::checkIn);
  service.on<CSignInReq, CSignInResp>("sign_in", std::bind_front(&CheckIns::signIn, this));
  service.on<CGetVilageRankReq, CGetVilageRankResp>(
      "get_vilage_rank", [this](Person& broker, const auto& request, auto& reply) {
        const std::string name = broker.profile.value(user::USER_FIELD_NICK_NAME).toStdString();
        QList<Rival> ranked(std::begin(RIVALS), std::end(RIVALS));
        if (const quint32 days = daysAt(broker, request.vilage_id())) {
          reply.set_self_rank(rankAt(broker, request.vilage_id()));
          ranked.insert(reply.self_rank() - 1, {name.c_str(), broker.membership.company().c_str(), days});
        }
        for (const Rival& one : ranked) {
          auto& row = *reply.add_rank_infos();
          row.set_rank(quint32(reply.rank_infos_size()));
          row.set_sign_count(one.days);
          row.set_name(one.name);
          row.set_company(one.company);
        }
        return PB_RESP_SUCCESS;
      });
  service.on<CGetLastVilageReq, CGetLastVilageResp>(
      "get_last_vilage", [this](Person& broker, const auto&, auto& reply) {
        QList<quint32> latest;
        for (const Visit& visit : visitsOf(broker))
          if (!latest.contains(visit.community)) latest.append(visit.community);
        for (const quint32 id : latest.mid(0, LATEST))
          describe(broker, *places_.community(id), *reply.add_vilage_info());
        return PB_RESP_SUCCESS;
      });
  service.on<CGetSignHistoryReq, CGetSignHistoryResp>(
      "get_history", [this](Person& broker, const auto& request, auto& reply) {
        for (const Visit& visit : pageOf(visitsOf(broker), request.pagenum(), request.pagesize())) {
          auto& row = *reply.add_sign_infos();
          row.set_vilage_id(visit.community);
          row.set_vilage_name(places_.community(visit.community)->name.toStdString());
          row.set_sign_time(visit.time);
        }
        return PB_RESP_SUCCESS;
      });
  service.on<CGetNearVilageReq, CGetNearVilageResp>(
      "get_near_vilage", [this](Person& broker, const auto& request, auto& reply) {
        for (const Community* community : places_.near(request.latitude(), request.longitude(), NEARBY_METRES))
          describe(broker, *community, *reply.add_vilage_infos());
        return PB_RESP_SUCCESS;
      });
}

quint32 CheckIns::signIn(Person& broker, const sign::CSignInReq& request, sign::CSignInResp& reply) {
  auto& today = broker.checkIn;
  const quint32 community = request.vilage_id();
  if (!places_.community(community)) return PB_RESP_CLIENT_ERROR;
  if (std::ranges::count(today.signed_vilage_id(), community)) return sign::PB_RESP_REPEAT_SIGN_IN;
  if (today.remain_sign_count() == 0) return sign::PB_RESP_SIGN_IN_COUNT_EXCEED;

  if (today.signed_vilage_id().empty()) today.set_sign_day_count(today.sign_day_count() + 1);
  today.add_signed_vilage_id(community);
  today.set_remain_sign_count(today.remain_sign_count() - 1);
  visits_.prepend({broker.uid, community, QDateTime::currentSecsSinceEpoch()});

  reply.set_sign_day_count(today.sign_day_count());
  reply.set_remain_sign_count(today.remain_sign_count());
  reply.set_vilage_sign_count(daysAt(broker, community));
  reply.set_rank(rankAt(broker, community));
  return PB_RESP_SUCCESS;
}

QList<CheckIns::Visit> CheckIns::visitsOf(const Person& broker) const {
  QList<Visit> own = visits_;
  own.removeIf([&](const Visit& visit) { return visit.broker != broker.uid; });
  return own;
}

quint32 CheckIns::daysAt(const Person& broker, quint32 community) const {
  return quint32(std::ranges::count(visitsOf(broker), community, &Visit::community));
}

quint32 CheckIns::rankAt(const Person& broker, quint32 community) const {
  const quint32 days = daysAt(broker, community);
  return 1 + quint32(std::ranges::count_if(RIVALS, [&](const Rival& rival) { return rival.days >= days; }));
}

void CheckIns::describe(const Person& broker, const Community& community, sign::CVilageInfo& info) const {
  info.set_vilage_id(community.id);
  info.set_vilage_name(community.name.toStdString());
  info.set_sign_count(daysAt(broker, community.id));
  info.set_rank(rankAt(broker, community.id));
}

const World::Member<CheckIns> checkIns;

}  // namespace
}  // namespace localserver
