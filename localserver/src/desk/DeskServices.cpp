#include "localserver/desk/DeskServices.h"

#include <QtCore/QDateTime>
#include <QtCore/QJsonDocument>
#include <QtCore/QJsonObject>

#include "localserver/line/MerchantOperations.h"
#include "localserver/posts/Posts.h"
#include "statis/Statis.pb.h"

namespace localserver {

using namespace velmora::proto;

namespace {

using Yesterday = vip::CVipGetIssueInfoResp;

// Daily averages of the other merchants in the trade: visitors who wrote to them, and conversations with visitors.
constexpr quint32 PEERS_ASKED = 9, PEERS_TALKS = 4;

// Return made-up figures of yesterday: how many visitors wrote to the merchant, and with how many of these the merchant
// had a conversation.
quint32 askedOf(const Yesterday& yesterday) {
  return yesterday.yesterday_visit_count() / 40;
}
quint32 talksOf(const Yesterday& yesterday) {
  return askedOf(yesterday) / 2;
}

// Returns the notice of the day. Its time changes daily, since clients ignore a notice that is not newer than the last.
QByteArray noticeOfTheDay(const Yesterday& yesterday) {
  const QDate today = World::now().date();
  const QString figures = QString("昨日新增 %1 条信息，被浏览 %2 次")
                              .arg(yesterday.yesterday_add_count())
                              .arg(yesterday.yesterday_visit_count());
  const auto row = [](const char* name, quint32 own, quint32 peers) {
    return QString(R"(<tr><td class="f_1">%1</td><td class="f_2 blue1">%2</td><td class="f_3">%3</td></tr>)")
        .arg(name)
        .arg(own)
        .arg(peers);
  };
  const QString card =
      QString(R"(<div class="date">%1</div><div class="databox"><p class="f30">%2</p><table>)"
              R"(<tr class="graybg"><td class="f_1">昨日</td><td class="f_2">您</td><td class="f_3">同行平均</td></tr>)"
              R"(%3</table><p class="f28">每天更新一次信息，<span class="yellow">排名更靠前</span>。</p></div>)")
          .arg(today.toString("M月d日"), figures,
               row("客户咨询", askedOf(yesterday), PEERS_ASKED) + row("有效沟通", talksOf(yesterday), PEERS_TALKS));
  const qint64 time = today.startOfDay().toSecsSinceEpoch();
  const QJsonObject notice{
      {"datetime", time}, {"type", 0}, {"message", card}, {"resultmsg", figures}, {"checkdate", time}};
  return QJsonDocument(notice).toJson(QJsonDocument::Compact);
}

}  // namespace

DeskServices::DeskServices(World& world) {
  Posts& posts = world.get<Posts>();
  MerchantOperations desk(world, "vip");
  desk.tell<vip::CGetVipInfoReq>("get_info", &Person::membership);
  desk.on<vip::CVipGetIssueInfoReq, Yesterday>("get_issue_info", [&posts](Person& merchant, const auto&, auto& reply) {
    reply = posts.yesterdayOf(merchant);
    return PB_RESP_SUCCESS;
  });
  desk.tell<vip::CGetRecommendCountReq>("get_recommend_count", &Person::counts);

  MerchantOperations team(world, "statis");
  team.on<statis::CStatisVelmoraQueryReq, statis::CStatisVelmoraQueryResp>(
      "velmora", [&posts](Person& merchant, const auto&, auto& reply) {
        reply.set_data(noticeOfTheDay(posts.yesterdayOf(merchant)).toStdString());
        return PB_RESP_SUCCESS;
      });
  team.on<statis::CStatisQueryReq, statis::CStatisQueryResp>(
      "query", [&posts](Person& merchant, const auto&, auto& reply) {
        const Yesterday yesterday = posts.yesterdayOf(merchant);
        reply.set_ask(askedOf(yesterday));
        reply.set_valid_chat(talksOf(yesterday));
        reply.set_online_time(412), reply.set_resp_speed(38);  // minutes online, seconds to answer
        reply.set_ask_avg(PEERS_ASKED), reply.set_valid_chat_avg(PEERS_TALKS);
        reply.set_online_time_avg(305), reply.set_resp_speed_avg(95);
        return PB_RESP_SUCCESS;
      });
}

const World::Member<DeskServices> deskServices;

}  // namespace localserver
