#include "imsocket/hire/IHire.h"
#include "imsocket/orders/IOrders.h"
#include "imsocket/sign/ISign.h"
#include "imsocket/statis/Istatis.h"
#include "imsocket/user/IUser.h"
#include "imsocket/vip/IVip.h"
#include "localserver/chat/OrdersService.h"
#include "localserver/people/UserService.h"
#include "model/VipUserInfo.h"
#include "transport_Line.h"

namespace velmora {
namespace {

using testing::ElementsAre;

constexpr int OK = SocketErrorCode::SUCCESS;

// Base of the tests on the services for the trades: the app's IM client against the whole local server.
class TradeServices : public Line {
 protected:
  TradeServices() : Line(localserver::World::Options()) {}
  ~TradeServices() override { Control::getInstance().uid = "0"; }

  template <class Item, class Resp>
  SocketDataAgent ask(const Service::Operation<Item, Resp>& operation, const Item& item = {}) {
    std::optional<SocketDataAgent> answer;
    operation(item, [&](const SocketDataAgent& agent) { answer = agent; });
    EXPECT_TRUE(waitFor([&] { return answer.has_value(); }));
    return answer.value_or(SocketDataAgent());
  }
  bool login(const char* account) {
    if (!socket.getConnected()) connectNow();
    UserLoginReq item;
    item.account = account, item.passwd = "velmora123";
    return ask(IMSocket::user().login, item).code == OK;
  }
  // Returns the body of the last request to the service `cmd`, in hex; "nothing" if there is none.
  QByteArray sent(const std::string& cmd) const {
    for (auto request = server.requests.rbegin(); request != server.requests.rend(); ++request)
      if (request->cmd() == cmd) return QByteArray::fromStdString(request->protocol_content()).toHex(' ');
    return "nothing";
  }
  void answerWith(const char* cmd, const char* subCmd, int code, const QByteArray& hex) {
    server.onRaw(cmd, subCmd, [=](auto&, const auto&, std::string& body) {
      body = QByteArray::fromHex(hex).toStdString();
      return quint32(code);
    });
  }

  localserver::UserService& users = world.get<localserver::UserService>();
  localserver::OrdersService& orders = world.get<localserver::OrdersService>();
};

TEST_F(TradeServices, EachDemoMerchantHasTheMembershipOfTheTrade) {
  const struct {
    const char* account;
    int vipType;
    QString company;
  } merchants[] = {
      {"fangchan", QrnFatherType::QRN_FATHER_TYPE_FANGCHAN, "国贸安居房产"},
      {"zhaopin", VipUserInfo::QRN_FATHER_TYPE_NULL, "浦江餐饮管理有限公司"},
      {"ershouche", QrnFatherType::QRN_FATHER_TYPE_QICHE, "天河诚信车行"},
      {"shenghuo", QrnFatherType::QRN_FATHER_TYPE_SHENGHUO, "福田安心家政服务部"},
      {"jiaju", VipUserInfo::QRN_FATHER_TYPE_NULL, "个人"},
  };
  for (const auto& merchant : merchants) {
    SCOPED_TRACE(merchant.account);
    ASSERT_TRUE(login(merchant.account));
    const auto info = ask(IMSocket::vip().getInfo);
    ASSERT_TRUE(info.as<GetVipInfoResp>());
    VipUserInfo user;
    user.setUserServerInfo(info.as<GetVipInfoResp>()->vipInfos);
    user.setUserServerCompany(info.as<GetVipInfoResp>()->company);
    user.userServerInfos = info.as<GetVipInfoResp>()->vipInfos;
    EXPECT_EQ(user.getVipType(), merchant.vipType);
    EXPECT_EQ(user.userServerCompany(), merchant.company);
    EXPECT_GT(ask(IMSocket::vip().getIssueInfo).as<VipGetIssueInfoResp>()->yesterdayVisitCount, 0);
    EXPECT_TRUE(ask(IMSocket::vip().getRecommendCount).as<GetRecommendCountResp>());
    HireHttpRequestReq profile;
    profile.cmd = "getuserinfo2";
    const auto page = ask(IMSocket::hire().hireHttpRequestReq, profile).as<HireHttpRequestResp>()->data;
    const bool recruits = QJsonDocument::fromJson(page.toUtf8())["result"]["isvip"].toVariant().toInt() >= 0;
    EXPECT_EQ(recruits, merchant.account == QString("zhaopin"));
    const auto notice = ask(IMSocket::statis().queryStatisVelmora);
    EXPECT_GT(QJsonDocument::fromJson(notice.as<StatisVelmoraQueryResp>()->data.toUtf8())["datetime"].toInteger(), 0);
  }
  ASSERT_TRUE(login("fangchan"));
  const auto state = ask(IMSocket::sign().getState);
  EXPECT_EQ(state.as<GetStateResp>()->sign_day_count, 12u);
  EXPECT_THAT(state.as<GetStateResp>()->signed_vilage_id, ElementsAre(50121));
}

TEST_F(TradeServices, RequestsHaveTheBytesThatTheServerKnows) {
  ASSERT_TRUE(connectNow());
  ask(IMSocket::vip().getInfo);
  EXPECT_EQ(sent("vip"), "");
  StatisVelmoraQueryReq team;
  team.industry_id = 2;
  ask(IMSocket::statis().queryStatisVelmora, team);
  EXPECT_EQ(sent("statis"), "08 00 10 02");

  HireHttpRequestReq command;
  command.cmd = "getjoblist", command.method = HireHttpRequestMethodType::HIRE_HTTP_REQUEST_POST;
  command.postparam = {"uid=1"};
  ask(IMSocket::hire().hireHttpRequestReq, command);
  EXPECT_EQ(sent("hire"), "0a 0a 67 65 74 6a 6f 62 6c 69 73 74 10 02 22 05 75 69 64 3d 31");
  command.cookie = "", command.postparam += "p=2";
  ask(IMSocket::hire().hireHttpRequestReq, command);
  EXPECT_EQ(sent("hire"), "0a 0a 67 65 74 6a 6f 62 6c 69 73 74 10 02 1a 00 22 05 75 69 64 3d 31 22 03 70 3d 32");

  OrdersRushReq rush;
  rush.oid = "7", rush.uid = "-5", rush.msg_id = "";
  ask(IMSocket::orders().rushOrderReq, rush);
  EXPECT_EQ(sent("orders"), "0a 01 37 20 00");
  OrdersGetReq get;
  get.oid = "7";
  ask(IMSocket::orders().getOrderReq, get);
  EXPECT_EQ(sent("orders"), "0a 01 37");
}

TEST_F(TradeServices, AnswersAreReadWhateverTheirCodeAndForm) {
  ASSERT_TRUE(connectNow());
  // An unusual but valid message: two of the three cities are packed into one field, the product's number is unknown,
  // the category has no name, and the end time is past 2^31.
  answerWith("vip", "get_info", 500000, "0a 14 08 ff ff ff ff 0f 1a 02 08 08 22 02 01 02 20 03 28 0c 30 03");
  const auto info = ask(IMSocket::vip().getInfo);
  EXPECT_EQ(info.code, 500000);
  ASSERT_TRUE(info.as<GetVipInfoResp>());
  const VipInfo& vip = info.as<GetVipInfoResp>()->vipInfos.at(0);
  EXPECT_THAT(vip.city_id, ElementsAre(1, 2, 3));
  EXPECT_EQ(vip.serviceEndTime, 4294967295);
  EXPECT_EQ(vip.qrn_type, 12);
  EXPECT_TRUE(vip.cateInfos.at(0).cateName.isNull());

  for (const char* form :
       {"08 01 08 00 10 03 18 05 18 07 18 0A 18 0D 18 0F 20 01", "0A 02 01 00 10 03 1A 05 05 07 0A 0D 0F 20 01"}) {
    answerWith("hire", "getresumefree", OK, form);
    const auto offer = ask(IMSocket::hire().getResumeFree);
    EXPECT_THAT(offer.as<HireGetResumeFreeResp>()->logindays, ElementsAre(1, 0));
    EXPECT_THAT(offer.as<HireGetResumeFreeResp>()->moneyArr, ElementsAre(5, 7, 10, 13, 15));
    EXPECT_EQ(offer.as<HireGetResumeFreeResp>()->currentDay, 3u);
  }

  // This service ignores an answer that cannot be decoded. So the caller receives nothing until the request times out.
  answerWith("hire", "http_request", OK, "0a 01 31 0a 01 32");
  std::vector<SocketDataAgent> answers;
  IMSocket::hire().hireHttpRequestReq({}, [&](const SocketDataAgent& agent) { answers.push_back(agent); },
                                      {QString("token")});
  settle();
  EXPECT_TRUE(answers.empty());
  Clock::instance().advance(5000);
  IMSocket::pollingTimeOut();
  ASSERT_EQ(answers.size(), 1u);
  EXPECT_EQ(answers[0].code, SocketErrorCode::SEND_DATA_TIMEOUT);
  EXPECT_EQ(std::any_cast<QString>(answers[0].args.at(0)), "token");
}

TEST_F(TradeServices, BrokersRushToAnswerAnOrder) {
  std::vector<OrdersReleaseNotify> heard;
  const SocketCallback onRelease = [&](const SocketDataAgent& agent) {
    EXPECT_TRUE(agent.args.empty());
    heard.push_back(*agent.as<OrdersReleaseNotify>());
  };
  IMSocket::orders().addListener(IOrders::D_RELEASE_NOTIFY, onRelease);
  const auto& customer = *users.people.find(demo::LIN);
  ASSERT_TRUE(login("ershouche"));
  orders.release(customer, 100);
  settle();
  EXPECT_TRUE(heard.empty());  // a car dealer gets no orders for houses

  ASSERT_TRUE(login("fangchan"));
  orders.releaseNext();
  orders.release(customer, 650, 0);
  ASSERT_TRUE(waitFor([&] { return heard.size() == 2; }));
  IMSocket::orders().removeListener(IOrders::D_RELEASE_NOTIFY, onRelease);
  EXPECT_EQ(heard[1].distance, 650);
  EXPECT_EQ(heard[0].release_uid, demo::LIN);
  EXPECT_TRUE(heard[0].msg_data.contains("双井"));

  const auto rush = [&](const OrdersReleaseNotify& order) {
    OrdersRushReq item;
    item.oid = order.oid, item.uid = order.release_uid, item.msg_data = "<msg/>", item.msg_id = "1";
    const auto answer = ask(IMSocket::orders().rushOrderReq, item);
    EXPECT_FALSE(answer.content.has_value());
    return answer.code;
  };
  const auto state = [&](const OrdersReleaseNotify& order) {
    OrdersGetReq item;
    item.oid = order.oid;
    return *ask(IMSocket::orders().getOrderReq, item).as<OrdersGetResp>();
  };
  std::string message;
  orders.onAnswer = [&](const auto& answer) { message = answer.msg_data(); };
  EXPECT_EQ(state(heard[0]).state, 0);
  EXPECT_GT(state(heard[0]).rest, 0);
  EXPECT_EQ(rush(heard[0]), OK);
  EXPECT_EQ(message, "<msg/>");
  EXPECT_EQ(rush(heard[0]), OrdersRushCode::REPEATED);
  orders.places = 1;
  EXPECT_EQ(state(heard[0]).state, EConstPBOrdersGetRespState::PB_ORDERS_GET_STATE_USERS_MAX);
  EXPECT_EQ(state(heard[1]).state, EConstPBOrdersGetRespState::PB_ORDERS_GET_STATE_EXPIRED);
  EXPECT_EQ(rush(heard[1]), OrdersRushCode::EXPIRED);
}

}  // namespace
}  // namespace velmora
