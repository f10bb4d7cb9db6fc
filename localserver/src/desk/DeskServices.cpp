#include "localserver/desk/DeskServices.h"

#include <QtCore/QDateTime>
#include <QtCore/QJsonDocument>
#include <QtCore/QJsonObject>

#include "localserver/line/MerchantOperations.h"
#include "statis/Statis.pb.h"

namespace localserver {

using namespace velmora::proto;

namespace {

// New each day; clients keep one notice for each time and type.
QByteArray noticeOfTheDay(const Person& merchant) {
  const QDate today = QDate::currentDate();
  const auto& yesterday = merchant.yesterday;
  const QString figures = QString("昨日新增 %1 条信息，被浏览 %2 次")
                              .arg(yesterday.yesterday_add_count())
                              .arg(yesterday.yesterday_visit_count());
  const QString card = QString(
                           "<div class=\"date\">%1</div><div class=\"databox\"><p class=\"f30\">%2</p>"
                           "<p class=\"f28\">%3</p></div>")
                           .arg(today.toString("M月d日"), figures, "每天更新一次信息，排名更靠前，客户更容易找到您。");
  const qint64 time = today.startOfDay().toSecsSinceEpoch();
  const QJsonObject notice{
      {"datetime", time}, {"type", 0}, {"message", card}, {"resultmsg", figures}, {"checkdate", time}};
  return QJsonDocument(notice).toJson(QJsonDocument::Compact);
}

}  // namespace

DeskServices::DeskServices(World& world) {
  MerchantOperations desk(world, "vip");
  desk.tell<vip::CGetVipInfoReq>("get_info", &Person::membership);
  desk.tell<vip::CVipGetIssueInfoReq>("get_issue_info", &Person::yesterday);
  desk.tell<vip::CGetRecommendCountReq>("get_recommend_count", &Person::counts);

  MerchantOperations team(world, "statis");
  team.on<statis::CStatisVelmoraQueryReq, statis::CStatisVelmoraQueryResp>(
      "velmora", [](Person& merchant, const auto&, auto& reply) {
        reply.set_data(noticeOfTheDay(merchant).toStdString());
        return PB_RESP_SUCCESS;
      });
  team.on<statis::CStatisQueryReq, statis::CStatisQueryResp>("query", [](Person& merchant, const auto&, auto& reply) {
    reply.set_ask(merchant.counts.remind_count());
    reply.set_valid_chat(merchant.counts.recommend_count());
    reply.set_online_time(412), reply.set_resp_speed(38);  // minutes, seconds
    reply.set_ask_avg(9), reply.set_valid_chat_avg(4), reply.set_online_time_avg(305), reply.set_resp_speed_avg(95);
    return PB_RESP_SUCCESS;
  });
}

const World::Member<DeskServices> deskServices;

}  // namespace localserver
