#include "imsocket/user/IUser.h"
#include "localserver/people/UserService.h"
#include "transport_Line.h"
#include "user_Terminal.h"

namespace velmora {
namespace {

using testing::ElementsAre;
using testing::UnorderedElementsAre;

constexpr int SUCCEEDED = SocketErrorCode::SUCCESS;

class UserOperations : public Line {
 protected:
  UserOperations() { engine.uid = "0"; }
  ~UserOperations() override { engine.uid = "0"; }

  // Sends an operation and waits for its answer.
  template <class Item, class Resp>
  SocketDataAgent ask(Service::Operation<Item, Resp> IUser::*operation, const std::type_identity_t<Item>& item) {
    std::optional<SocketDataAgent> answer;
    (user.*operation)(item, [&](const SocketDataAgent& agent) { answer = agent; }, {});
    EXPECT_TRUE(waitFor([&] { return answer.has_value(); }));
    return answer.value_or(SocketDataAgent());
  }
  SocketDataAgent login(const QString& account, const QString& password = "velmora123", ServerReqBase code = {}) {
    if (!socket.getConnected()) connectNow();
    UserLoginReq item;
    static_cast<ServerReqBase&>(item) = code;
    item.account = account;
    item.passwd = password;
    return ask(&IUser::login, item);
  }
  localserver::Person& merchant(const char* account) { return *service.people.findAccount(account); }

  localserver::WebSessions& web = world.get<localserver::WebSessions>();
  localserver::UserService& service = world.get<localserver::UserService>();
  IUser& user = IMSocket::user();
  Control& engine = Control::getInstance();
};

TEST_F(UserOperations, OnlyTheRightPasswordLogsIn) {
  EXPECT_EQ(login("nobody").code, velmora::EConstPBUserLoginRespCodes::PB_RESP_CLIENT_ERROR_USERNOTEXIST);
  EXPECT_EQ(login("fangchan", "guess").code, velmora::EConstPBUserLoginRespCodes::PB_USER_LOGIN_RESP_PASSWD_ERROR);
  EXPECT_EQ(ask(&IUser::getVipUserStat, {}).code, RespErrorCodes::CLIENT_OP_NOT_PERMIT);
  EXPECT_EQ(engine.uid, "0");
  for (const char* account : {"fangchan", "zhaopin", "ershouche", "shenghuo", "jiaju"}) {
    const auto answer = login(account);
    EXPECT_EQ(answer.code, SUCCEEDED);
    EXPECT_EQ(answer.as<UserLoginResp>()->uid, QString::number(merchant(account).uid));
    EXPECT_EQ(engine.uid, answer.as<UserLoginResp>()->uid);
  }
  // If the server asks for a captcha, a login with its code succeeds. Each code can be used once.
  service.askForCode = true;
  const auto asked = login("fangchan");
  EXPECT_EQ(asked.code, RespErrorCodes::CLIENT_NEED_VCODE);
  const auto fresh = ask(&IUser::getVcode, {});
  const auto read = [](const QByteArray& picture) {
    return QRegularExpression(">(\\d+)<").match(QString::fromUtf8(picture)).captured(1);
  };
  ServerReqBase code;
  code.vCodeSession = asked.as<UserLoginResp>()->vCodeSession;
  code.vCodeInput = "0000";
  EXPECT_EQ(login("fangchan", "velmora123", code).code, RespErrorCodes::CLIENT_VCODE_WRONG);
  code.vCodeSession = fresh.as<UserGetVcodeResp>()->vCodeSession;
  code.vCodeInput = read(fresh.as<UserGetVcodeResp>()->vCodeImage);
  EXPECT_EQ(login("fangchan", "velmora123", code).code, SUCCEEDED);
  EXPECT_EQ(login("fangchan", "velmora123", code).code, RespErrorCodes::CLIENT_NEED_VCODE);
}

TEST_F(UserOperations, ALogoutEndsTheSession) {
  ASSERT_EQ(login("fangchan").code, SUCCEEDED);
  UserPassportLoginReq passport;
  passport.username = "fangchan", passport.passwd = "velmora123";
  const QByteArray uid = engine.uid.toUtf8();
  const QByteArray cookie = ask(&IUser::passportLogin, passport).as<UserPassportLoginResp>()->cookie.toUtf8();
  const QByteArray pair = cookie.left(cookie.indexOf("; Version"));
  EXPECT_TRUE(web.hasCookie(uid, pair));
  int answers = 0;
  user.query({}, [&](const SocketDataAgent&) { ++answers; });
  user.loginOut();
  user.query({}, [&](const SocketDataAgent&) { ++answers; });  // refused, since the session key is gone
  ASSERT_TRUE(waitFor([&] { return server.sessions(uid.toULongLong()).empty(); }));
  settle();
  Clock::instance().advance(10000);
  IMSocket::pollingTimeOut();
  EXPECT_EQ(answers, 0);
  EXPECT_TRUE(socket.getConnected());
  EXPECT_FALSE(web.hasCookie(uid, pair));
}

TEST_F(UserOperations, ProfilesAreReadAndChangedAndEveryoneHears) {
  ASSERT_EQ(login("fangchan").code, SUCCEEDED);
  Terminal desktop(server.port(), ClientType::CLIENT_TYPE_AIR), other(server.port(), ClientType::CLIENT_TYPE_MOBILE);
  proto::user::CUserLoginReq account;
  account.set_username("fangchan"), account.set_passwd("velmora123");
  ASSERT_EQ(desktop.ask("login", account).code(), quint32(SUCCEEDED));
  account.set_username("zhaopin");
  ASSERT_EQ(other.ask("login", account).code(), quint32(SUCCEEDED));

  UserSetInfoReq change;
  change.infos = {{QueryFields::USER_FIELD_RECOMMEND_SWITCH, "0", {}}};
  EXPECT_EQ(ask(&IUser::setInfo, change).code, SUCCEEDED);
  EXPECT_EQ(desktop.hear().sub_cmd(), "self_change_notify");
  EXPECT_EQ(other.hear().sub_cmd(), "change_notify");

  UserQueryReq query;
  query.users = {{engine.uid, 0, {}}, {demo::LIN, 0, {}}, {"5", 0, {}}};
  query.fields = {QueryFields::USER_FIELD_USER_NAME, QueryFields::USER_FIELD_NICK_NAME,
                  QueryFields::USER_FIELD_RECOMMEND_SWITCH};
  const auto answer = ask(&IUser::query, query);
  const auto& people = answer.as<UserQueryResp>()->infos;
  ASSERT_EQ(people.size(), 2);
  EXPECT_EQ(people[0].infos.values(), QStringList({"fangchan", "陈丽华", "0"}));
  EXPECT_EQ(people[0].timestamp, 2u);
  EXPECT_EQ(people[1].infos[QueryFields::USER_FIELD_NICK_NAME], "小林找房");

  QStringList heard;
  const SocketCallback onChange = [&](const SocketDataAgent& agent) {
    heard += agent.as<UserChangeNotify>()->toString();
  };
  user.addListener(IUser::USER_CHANGENOTIFY, onChange);
  service.changeProfile(demo::LIN, {{QueryFields::USER_FIELD_STATUS_NEW, "7"}});
  EXPECT_TRUE(waitFor([&] { return !heard.isEmpty(); }));
  user.removeListener(IUser::USER_CHANGENOTIFY, onChange);
  EXPECT_THAT(heard, ElementsAre("uid:" + QString(demo::LIN) + " state:7"));
}

TEST_F(UserOperations, AnotherLoginKicksOut) {
  ASSERT_EQ(login("fangchan").code, SUCCEEDED);
  std::vector<int> kicks;
  const SocketCallback onKick = [&](const SocketDataAgent& agent) {
    kicks.push_back(agent.as<UserKickOutNotify>()->fromSourceType);
  };
  user.addListener(IUser::USER_KICKOUT, onKick);
  Terminal desktop(server.port(), ClientType::CLIENT_TYPE_AIR), phone(server.port(), ClientType::CLIENT_TYPE_MOBILE);
  proto::user::CUserLoginReq account;
  account.set_username("fangchan"), account.set_passwd("velmora123");
  desktop.ask("login", account);  // a user may be logged in on a desktop and on a phone at once
  UserKickoutOtherTerminalReq item;
  item.sourceType = ClientType::CLIENT_TYPE_AIR;
  EXPECT_EQ(ask(&IUser::kickoutOtherTerminal, item).code, SUCCEEDED);
  EXPECT_EQ(desktop.hear().sub_cmd(), "kickout");
  EXPECT_THAT(kicks, ElementsAre());
  phone.ask("login", account);
  EXPECT_TRUE(waitFor([&] { return !kicks.empty(); }));
  EXPECT_EQ(ask(&IUser::getVipUserStat, {}).code, RespErrorCodes::CLIENT_OP_NOT_PERMIT);
  EXPECT_EQ(service.kickOut(merchant("fangchan").uid), 1);
  EXPECT_EQ(phone.hear().sub_cmd(), "kickout");
  EXPECT_THAT(kicks, ElementsAre(int(ClientType::CLIENT_TYPE_MOBILE)));
  user.removeListener(IUser::USER_KICKOUT, onKick);
}

TEST_F(UserOperations, WhatWasHeldForOneUserNeverReachesTheNext) {
  QStringList heard;
  const SocketCallback onSelf = [&](const SocketDataAgent& agent) {
    heard += agent.as<UserSelfChangeNotify>()->infos.first().value;
  };
  user.addListener(IUser::USER_SELF_CHANGENOTIFY, onSelf);
  const auto change = [&](const char* account, const char* value) {
    service.changeProfile(merchant(account).uid, {{QueryFields::USER_FIELD_MOBILE_STATUS, value}});
    settle();
  };
  ASSERT_EQ(login("fangchan").code, SUCCEEDED);
  IMSocket::setNotifyGate(false);
  change("fangchan", "first");
  user.loginOut();
  ASSERT_TRUE(connectNow());
  ASSERT_EQ(login("zhaopin").code, SUCCEEDED);
  change("zhaopin", "second");
  IMSocket::setNotifyGate(true);
  EXPECT_THAT(heard, ElementsAre("second"));

  // If the same user logs in again after a reconnection, they receive all notifications, in order.
  IMSocket::setNotifyGate(false);
  change("zhaopin", "third");
  ASSERT_TRUE(connectNow());
  ASSERT_EQ(login("zhaopin").code, SUCCEEDED);
  change("zhaopin", "fourth");
  IMSocket::setNotifyGate(true);
  EXPECT_THAT(heard, ElementsAre("second", "third", "fourth"));
  user.removeListener(IUser::USER_SELF_CHANGENOTIFY, onSelf);
}

TEST_F(UserOperations, TheServerFetchesPagesForThoseWithACookie) {
  ASSERT_EQ(login("fangchan").code, SUCCEEDED);
  service.onRelayed("/bid/", [](auto&, const auto& request) { return "below " + request.path; });
  service.onRelayed("/bid/list", [](auto& merchant, const auto& request) {
    return merchant.account + request.method + request.value("dcid") + request.value("text");
  });
  UserHttpRequestReq item;
  item.url = "https://web.example/bid/list?dcid=12";
  EXPECT_EQ(ask(&IUser::httpRequest, item).code, RespErrorCodes::CLIENT_OP_NOT_PERMIT);

  UserPassportLoginReq passport;
  passport.username = "fangchan", passport.passwd = "guess";
  const auto refused = ask(&IUser::passportLogin, passport);
  EXPECT_TRUE(refused.as<UserPassportLoginResp>()->cookie.isNull());
  EXPECT_NE(QJsonDocument::fromJson(refused.as<UserPassportLoginResp>()->resp_data.toUtf8())["code"], "0");
  passport.passwd = "velmora123";
  item.cookie = ask(&IUser::passportLogin, passport).as<UserPassportLoginResp>()->cookie.section("; Version", 0, 0);
  const auto page = [&] {
    const auto answer = ask(&IUser::httpRequest, item);
    return answer.code == SUCCEEDED ? answer.as<UserHttpRequestResp>()->data : QString::number(answer.code);
  };
  EXPECT_EQ(page(), "fangchanGET12");
  item.url = "https://web.example/bid/list";
  item.method = UserHttpRequestReq::HTTP_REQUEST_POST;
  item.postparam = {"dcid=8", "text=一=%26%2541"};
  EXPECT_EQ(page(), "fangchanPOST8一=&%41");
  item.url = "https://web.example/bid/other";
  EXPECT_EQ(page(), "below /bid/other");
  item.url = "https://web.example/elsewhere";
  EXPECT_EQ(page(), QString::number(RespErrorCodes::SERVER_ERROR));

  const auto ticket = ask(&IUser::getSession, {}).as<UserGetSessionResp>()->session;
  EXPECT_TRUE(web.hasTicket(engine.uid.toUtf8(), ticket));
}

TEST_F(UserOperations, ConditionsAreSavedAsTheServerHasThem) {
  ASSERT_EQ(login("fangchan").code, SUCCEEDED);
  const auto read = [&] { return ask(&IUser::getBrokerParam, {}).as<GetBrokerParamResp>()->cond_data; };
  QList<SetBrokerParamReq> sets;
  for (const BrokerParam& old : read()) {
    SetBrokerParamReq set;
    set.oldcityid = set.newcityid = old.cityid;
    set.oldareaid = old.areaid, set.oldbizid = old.bizid;
    set.newareaid = 1143, set.newbizid = 1200, set.newbusinessname = "海淀 中关村";
    set.pricemin = 1, set.pricemax = BrokerParam::ANY_PRICE, set.usertype = old.usertype;
    sets.append(set);
  }
  ASSERT_EQ(sets.size(), 2);
  const auto save = [&] {
    std::vector<int> codes;
    for (const SetBrokerParamReq& set : sets) codes.push_back(ask(&IUser::setBrokerParam, set).code);
    return codes;
  };
  EXPECT_THAT(save(), ElementsAre(SUCCEEDED, SUCCEEDED));
  EXPECT_EQ(read()[1].businessname, "海淀 中关村");
  EXPECT_EQ(read()[1].bizid, 1200);
  // Each request must contain the values that it replaces, or the server refuses it. The save() above has changed the
  // values of both conditions, but only the second request is adapted to that.
  sets[1].oldareaid = 1143, sets[1].oldbizid = 1200;
  EXPECT_THAT(save(), ElementsAre(int(RespErrorCodes::CLIENT_ERROR), SUCCEEDED));
}

TEST_F(UserOperations, TellsOfPostsCustomersAndState) {
  ASSERT_EQ(login("fangchan").code, SUCCEEDED);
  GetPostCountReq count;
  EXPECT_EQ(ask(&IUser::getPostCount, count).as<GetPostCountResp>()->count, 5);
  count.cateId = {8, 10};
  EXPECT_EQ(ask(&IUser::getPostCount, count).as<GetPostCountResp>()->count, 3);
  GetInfoAbstractReq abstract;
  abstract.infoid = demo::SHARED_ROOM;
  EXPECT_TRUE(ask(&IUser::GetInfoAbstract, abstract).as<GetInfoAbstractResp>()->data.contains("劲松"));
  CustomerPostInfoReq post;
  post.infoid = demo::TWO_ROOMS_TO_LET;
  QStringList customers;
  const auto recommended = ask(&IUser::customerRecommend, post);
  for (const auto& info : recommended.as<CustomerPostInfoResp>()->infos) customers += info.uid;
  EXPECT_THAT(customers, UnorderedElementsAre(demo::LIN, demo::ZHANG_QING));
  const auto state = ask(&IUser::getVipUserStat, {});
  EXPECT_TRUE(state.as<GetUserStateResp>()->vipstate && state.as<GetUserStateResp>()->brokerstate);
  EXPECT_EQ(state.as<GetUserStateResp>()->maxcounts, 20);
  EXPECT_EQ(ask(&IUser::getTimestamp, {}).as<UserGetTimeStampResp>()->timestamp.size(), 3);

  ReportCoordinateReq place;
  place.bd_lat = 39.91, place.bd_lon = 116.47;
  EXPECT_EQ(ask(&IUser::reportCoordinate, place).code, SUCCEEDED);
  EXPECT_EQ(merchant("fangchan").place->bd_lon(), 116.47);
  PayREsultAckReq ack;
  ack.data = "<root/>";
  user.sendPayResultAckReq(ack, nullptr);
  settle();
  EXPECT_EQ(merchant("fangchan").payAcks, QStringList("<root/>"));
}

TEST_F(UserOperations, DataRecordsAreKeptByKindAndId) {
  ASSERT_EQ(login("fangchan").code, SUCCEEDED);
  const UserData card{engine.uid, velmora::UserDataIdType::USERDATA_ID_TYPE_UID, "名片"};
  UserAddDataReq add;
  add.subType = velmora::UserDataSubType::USERDATA_Sub_TYPE_CARD, add.userData = card;
  UserModifyDataReq modify;
  modify.subType = add.subType, modify.userData = {card.id, card.idType, "新名片"};
  UserDelDataReq remove;
  remove.subType = add.subType, remove.idType = card.idType, remove.id = card.id;
  const auto value = [&] {
    UserQueryDataReq query;
    query.subType = add.subType, query.idType = card.idType, query.id = {"7", "x", card.id};
    const auto answer = ask(&IUser::queryData, query);
    const auto& found = answer.as<UserQueryDataResp>()->userData;
    return found.size() == 1 && found[0].id == card.id ? found[0].value : QString::number(found.size());
  };
  EXPECT_EQ(ask(&IUser::modifyData, modify).code, RespErrorCodes::CLIENT_ERROR);
  EXPECT_EQ(ask(&IUser::addData, add).code, SUCCEEDED);
  EXPECT_EQ(value(), "名片");
  EXPECT_EQ(ask(&IUser::modifyData, modify).code, SUCCEEDED);
  EXPECT_EQ(value(), "新名片");
  EXPECT_EQ(ask(&IUser::delData, remove).code, SUCCEEDED);
  EXPECT_EQ(value(), "0");
}

TEST_F(UserOperations, AQuickConnectGoesOnWithTheSession) {
  ASSERT_EQ(login("fangchan").code, SUCCEEDED);
  socket.init(ClientType::CLIENT_TYPE_MOBILE);
  connectCodes.clear();
  socket.quickConnect({"127.0.0.1", server.port()}, {this, &Line::onConnect});
  ASSERT_TRUE(waitFor([&] { return !connectCodes.empty(); }));
  EXPECT_EQ(ask(&IUser::quickConnect, {}).code, SUCCEEDED);
  EXPECT_EQ(ask(&IUser::getPostCount, {}).as<GetPostCountResp>()->count, 5);
}

}  // namespace
}  // namespace velmora
