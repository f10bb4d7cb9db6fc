#include <QtCore/QDateTime>
#include <QtCore/QSet>

#include "localserver/line/MerchantOperations.h"
#include "localserver/line/Paging.h"
#include "localserver/places/Places.h"
#include "localserver/posts/Posts.h"
#include "user/Profile.pb.h"

namespace localserver {

using namespace velmora::proto;

namespace {

// Serves the "sign" service, with which brokers check in at housing communities. Brokers are ranked by how many days in
// a row they have come to a community. One check-in a day brings a reward.
class CheckIns {
 public:
  explicit CheckIns(World& world);

 private:
  struct Visit {
    quint64 broker;
    quint32 community;
    QDateTime time;
  };
  struct Rival {
    const char *name, *company;
    quint32 days;
  };
  static constexpr std::pair<const char*, const char*> RIVALS[] = {{"刘建军", "京东城置业"},
                                                                   {"孙晓梅", "万家好房"},
                                                                   {"周海涛", "京东城置业"},
                                                                   {"吴倩", "独立经纪人"},
                                                                   {"郑国强", "北京恒信家园房地产经纪有限公司"},
                                                                   {"欧阳雪", "朝阳安家地产"},
                                                                   {"马志远", "万家好房"},
                                                                   {"董洁", "双井优居"},
                                                                   {"高鹏", "独立经纪人"},
                                                                   {"林晓燕", "朝阳安家地产"},
                                                                   {"罗文斌", "双井优居"}};
  static constexpr double NEARBY_METRES = 3000;
  static constexpr int LATEST = 3, A_DAY = 3, AWARD_DAYS = 7, LAST_AWARD_YUAN = 20, DAYS_OF_FORMER_STREAK = 24;

  void inventPast(const Person& broker);
  sign::CGetStateResp& todayOf(Person& broker) const;
  quint32 signIn(Person& broker, const sign::CSignInReq& request, sign::CSignInResp& reply);
  void reward(Person& broker, sign::CSignInResp& reply);
  static QList<Rival> rivalsAt(quint32 community);
  QList<Visit> visitsOf(const Person& broker) const;
  quint32 daysAt(const Person& broker, quint32 community) const;
  quint32 rankAt(const Person& broker, quint32 community) const;
  void describe(const Person& broker, const Community& community, sign::CVilageInfo& info) const;

  const Places& places_;
  Posts& posts_;
  QList<Visit> visits_;  // the check-ins of all brokers; those of one broker are sorted, newest first
  QHash<quint64, quint32> earned_;
};

CheckIns::CheckIns(World& world) : places_(world.get<Places>()), posts_(world.get<Posts>()) {
  People& people = world.get<People>();
  for (const Person* person : people.all()) {
    if (!person->checkIn.has_remain_sign_count()) people.find(person->uid)->checkIn.set_remain_sign_count(A_DAY);
    if (!person->checkIn.signed_vilage_id().empty()) inventPast(*person);
  }

  using namespace sign;
  MerchantOperations service(world, "sign");
  service.on<CGetStateReq, CGetStateResp>("get_state", [this](Person& broker, const auto&, auto& reply) {
    reply = todayOf(broker);
    return PB_RESP_SUCCESS;
  });
  service.on<CSignInReq, CSignInResp>("sign_in", std::bind_front(&CheckIns::signIn, this));
  service.on<CGetVilageRankReq, CGetVilageRankResp>(
      "get_vilage_rank", [this](Person& broker, const auto& request, auto& reply) {
        const std::string name = broker.profile.value(user::USER_FIELD_NICK_NAME).toStdString();
        QList<Rival> ranked = rivalsAt(request.vilage_id());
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
          row.set_sign_time(visit.time.toSecsSinceEpoch());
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

// Makes up earlier check-ins for a broker who has checked in today: some on each of the last days, then a day without
// any, and an older series before it.
void CheckIns::inventPast(const Person& broker) {
  const Community& home = *places_.community(broker.checkIn.signed_vilage_id(0));
  const auto around = places_.near(home.latitude, home.longitude, NEARBY_METRES).mid(0, A_DAY);
  const QDate today = World::now().date();
  const int streak = int(broker.checkIn.sign_day_count());
  visits_.append({broker.uid, home.id, World::now()});
  for (int day = 1; day <= streak + DAYS_OF_FORMER_STREAK; ++day)
    for (int i = 0; i < around.size() && day != streak; ++i)
      if (i == 0 || day < streak / (i + 1))
        visits_.append({broker.uid, around[i]->id, {today.addDays(-day), QTime(17 - 4 * i, (day * 17 + i * 23) % 60)}});
}

// Returns the broker's state. On a new day, first resets the fields about today: the communities, the check-ins left,
// and whether there was a reward.
sign::CGetStateResp& CheckIns::todayOf(Person& broker) const {
  const QList<Visit> own = visitsOf(broker);
  if (!own.isEmpty() && own.first().time.date() < World::now().date()) {
    broker.checkIn.clear_signed_vilage_id();
    broker.checkIn.set_remain_sign_count(A_DAY);
    broker.checkIn.set_is_award(false);
  }
  return broker.checkIn;
}

quint32 CheckIns::signIn(Person& broker, const sign::CSignInReq& request, sign::CSignInResp& reply) {
  auto& today = todayOf(broker);
  const quint32 community = request.vilage_id();
  if (!places_.community(community)) return PB_RESP_CLIENT_ERROR;
  if (std::ranges::count(today.signed_vilage_id(), community)) return sign::PB_RESP_REPEAT_SIGN_IN;
  if (today.remain_sign_count() == 0) return sign::PB_RESP_SIGN_IN_COUNT_EXCEED;

  if (today.signed_vilage_id().empty()) today.set_sign_day_count(today.sign_day_count() + 1);
  today.add_signed_vilage_id(community);
  today.set_remain_sign_count(today.remain_sign_count() - 1);
  today.set_is_interrupt(false);
  visits_.prepend({broker.uid, community, World::now()});

  reply.set_sign_day_count(today.sign_day_count());
  reply.set_remain_sign_count(today.remain_sign_count());
  reply.set_vilage_sign_count(daysAt(broker, community));
  reply.set_rank(rankAt(broker, community));
  if (!today.is_award()) reward(broker, reply);
  return PB_RESP_SUCCESS;
}

// Rewards a check-in with money. Each day of a cycle brings one yuan more than the day before, and the last day
// LAST_AWARD_YUAN.
void CheckIns::reward(Person& broker, sign::CSignInResp& reply) {
  const quint32 day = (std::max(broker.checkIn.sign_day_count(), 1u) - 1) % AWARD_DAYS + 1;
  broker.checkIn.set_is_award(true);
  broker.checkIn.set_day(day);
  reply.set_award_day(std::string("0000002").replace(0, day, day, '1'));
  reply.set_cur_money(day == AWARD_DAYS ? LAST_AWARD_YUAN : day);
  reply.set_total_money(earned_[broker.uid] += reply.cur_money());
  posts_.balance(broker, vip::ACCOUNT_GIFT) += reply.cur_money();
}

// Returns the other brokers in a community's ranking, the best first. They are invented, and differ by community.
QList<CheckIns::Rival> CheckIns::rivalsAt(quint32 community) {
  QList<Rival> rivals;
  for (quint32 days = 9 + community % 7 * 4, turn = community; days > 1; days = days * 3 / 4) {
    const auto& [name, company] = RIVALS[turn++ % std::size(RIVALS)];
    rivals.append({name, company, days});
  }
  return rivals;
}

QList<CheckIns::Visit> CheckIns::visitsOf(const Person& broker) const {
  QList<Visit> own = visits_;
  own.removeIf([&](const Visit& visit) { return visit.broker != broker.uid; });
  return own;
}

quint32 CheckIns::daysAt(const Person& broker, quint32 community) const {
  QSet<QDate> dates;
  for (const Visit& visit : visitsOf(broker))
    if (visit.community == community) dates.insert(visit.time.date());
  const QDate today = World::now().date();
  // Without a check-in today, the days in a row until yesterday still count: the broker can still check in today.
  quint32 days = dates.contains(today);
  for (QDate date = today.addDays(-1); dates.contains(date); date = date.addDays(-1)) ++days;
  return days;
}

// Returns the broker's rank at the community; 0 if the broker has checked in there neither today nor yesterday.
quint32 CheckIns::rankAt(const Person& broker, quint32 community) const {
  const quint32 days = daysAt(broker, community);
  const auto isAhead = [days](const Rival& rival) { return rival.days >= days; };
  return days == 0 ? 0 : 1 + quint32(std::ranges::count_if(rivalsAt(community), isAhead));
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
