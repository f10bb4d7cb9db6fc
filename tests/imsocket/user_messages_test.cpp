#include "imsocket/client/Decode.h"
#include "imsocket/user/IUser.h"
#include "transport_Line.h"
#include "user/Broker.pb.h"
#include "user/Profile.pb.h"
#include "user/Session.pb.h"

namespace velmora {
namespace {

using namespace proto::user;
using testing::ElementsAre;

std::string bytes(const char* hex) {
  return QByteArray::fromHex(hex).toStdString();
}

class UserMessages : public Line {
 protected:
  UserMessages() { engine.uid = "0", engine.sourceDetail = QString(); }
  ~UserMessages() override { engine.uid = "0", engine.sourceDetail = QString(); }

  // Returns what the caller receives if the server replies with this body and `code`. If the caller receives nothing,
  // the code in the result is 0.
  SocketDataAgent answered(const char* subCmd, const std::function<void(const SocketCallback&)>& ask, const char* hex,
                           quint32 code = 200000) {
    server.onRaw("user", subCmd, [=](auto&, const auto&, std::string& body) {
      body = bytes(hex);
      return code;
    });
    SocketDataAgent answer;
    answer.code = 0;
    ask([&](const SocketDataAgent& agent) { answer = agent; });
    settle();
    PlainClient::clearEngine();
    EXPECT_TRUE(connectNow());
    return answer;
  }
  SocketDataAgent loggedIn(const char* hex, quint32 code = 200000) {
    return answered(
        "login", [&](const SocketCallback& callback) { user.login({}, callback); }, hex, code);
  }

  IUser& user = IMSocket::user();
  Control& engine = Control::getInstance();
};

TEST_F(UserMessages, RequestsAreTheseBytes) {
  ASSERT_TRUE(connectNow());
  struct Case {
    std::function<void()> send;
    const char* hex;
  };
  const auto with = [](auto item, auto set) {
    set(item);
    return item;
  };
  const Case cases[] = {
      {[&] { user.login({}, nullptr); }, "3001"},
      {[&] {
         user.login(with(UserLoginReq(), [](auto& item) { item.state = 4, item.sessionTimeOut = 43200; }), nullptr);
       },
       "300448C0D102"},
      {[&] {
         user.login(with(UserLoginReq(),
                         [](auto& item) {
                           item.account = "a", item.passwd = "", item.session = "0A:1b", item.deviceToken = "t";
                           item.vCodeSession = "abc", item.vCodeInput = "42";
                         }),
                    nullptr);
       },
       "0A0161120030013A020A1B4201745202 0ABC 5A023432"},
      {[&] { user.getSession({}, nullptr); }, ""},
      {[&] { user.getVcode({}, nullptr); }, ""},
      {[&] { user.getTimestamp({}, nullptr); }, ""},
      {[&] {
         user.getTimestamp(with(UserGetTimerstampReq(), [](auto& item) { item.types = {1, 2, 3}; }), nullptr);
       },
       "080108020803"},
      {[&] {
         user.query(with(UserQueryReq(),
                         [](auto& item) {
                           item.users = {{}, {"", 3, {}}, {"12a", 4, {}}, {"10001", 0, {}}};
                           item.fields = {3, 2};
                           item.queryType = UserQueryType::USER_QUERY_TYPE_OTHER;
                         }),
                    nullptr);
       },
       "08914E1003100218022800"},
      {[&] { user.query({}, nullptr); }, "18FFFFFFFF0F"},
      {[&] {
         user.setInfo(with(UserSetInfoReq(), [](auto& item) { item.infos = {{39, "1", {}}}; }), nullptr);
       },
       "0A050827120131"},
      {[&] {
         user.httpRequest(with(UserHttpRequestReq(),
                               [](auto& item) {
                                 item.method = UserHttpRequestReq::HTTP_REQUEST_POST;
                                 item.cookie = "", item.postparam = {"a=1"};
                               }),
                          nullptr);
       },
       "10021A002203613D31"},
      {[&] {
         user.delData(with(UserDelDataReq(), [](auto& item) { item.idType = 1, item.id = "10001", item.subType = 1; }),
                      nullptr);
       },
       "0801 10914E 1801"},
      {[&] {
         user.modifyData(with(UserModifyDataReq(),
                              [](auto& item) {
                                item.subType = 1, item.userData = {"18446744073709551615", 2, "v"};
                              }),
                         nullptr);
       },
       "0801 1210 0A0176 1002 18FFFFFFFFFFFFFFFFFF01"},
      {[&] {
         user.setBrokerParam(with(SetBrokerParamReq(),
                                  [](auto& item) {
                                    item.oldcityid = item.newcityid = 1, item.oldareaid = item.newareaid = 5;
                                    item.oldbizid = item.newbizid = 12, item.pricemax = BrokerParam::ANY_PRICE;
                                    item.usertype = UserBrokerType::BROKER_TYPE_ERSHOU;
                                  }),
                             nullptr);
       },
       "0801 1005 180C 2001 2805 300C 4000 48C0843D 5002 5800"},
      {[&] {
         user.getPostCount(with(GetPostCountReq(), [](auto& item) { item.cateId = {8, 12}; }), nullptr);
       },
       "0808080C"},
      {[&] {
         user.reportCoordinate(
             with(ReportCoordinateReq(), [](auto& item) { item.bd_lat = 0.5, item.bd_lon = 2, item.userType = {8}; }),
             nullptr);
       },
       "09000000000000E03F 110000000000000040 19000000000000F87F 21000000000000F87F 2808"},
      {[&] { user.customerRecommend(with(CustomerPostInfoReq(), [](auto& item) { item.infoid = "1x"; }), nullptr); },
       ""},
  };
  for (const Case& one : cases) one.send();
  settle();
  ASSERT_EQ(server.requests.size(), std::size(cases));
  for (size_t i = 0; i < std::size(cases); ++i) {
    EXPECT_TRUE(server.requests[i].has_protocol_content());
    EXPECT_EQ(QByteArray::fromStdString(server.requests[i].protocol_content()).toHex(' '),
              QByteArray::fromHex(cases[i].hex).toHex(' '))
        << server.requests[i].sub_cmd();
  }
}

template <class Message>
std::string reread(const char* hex) {
  QString error = "refused";
  const auto message = decode<Message>(bytes(hex), &error);
  return message ? message->SerializeAsString() : error.toStdString();
}

TEST(UserSchema, KeepsWhatItDoesNotKnowAndRefusesWhatComesTwice) {
  // A repeated field may come in the packed form, but is written unpacked.
  EXPECT_EQ(reread<CUserGetTimeStampReq>("0A03010203"), bytes("080108020803"));
  EXPECT_EQ(reread<CGetPostCountReq>("0A02080C"), bytes("0808080C"));
  EXPECT_EQ(reread<CUserQueryReq>("0A020102"), bytes("08010802"));
  EXPECT_EQ(reread<CUserGetTimeStampResp>("0A0408011005"), bytes("0A0408011005"));
  EXPECT_EQ(reread<CUserHttpRequestReq>("10022203613D31"), bytes("10022203613D31"));
  // Fields and enum values that the schema does not know are kept, and written again with the message.
  EXPECT_EQ(reread<CInfoValue>("08271201312007"), bytes("08271201312007"));
  EXPECT_EQ(reread<CGetPostCountResp>("A001050801"), bytes("0801A00105"));
  EXPECT_EQ(reread<CTimeStampInfoValue>("0809"), bytes("0809"));
  EXPECT_EQ(reread<CUserHttpRequestReq>("1003"), bytes("1003"));
  EXPECT_EQ(reread<CBrokerParam>("1003"), bytes("1003"));

  EXPECT_EQ(reread<CUserLoginResp>("08010801"), "Bad data format: CUserLoginResp.uid cannot be set twice.");
  EXPECT_EQ(reread<CUserLoginReq>("1A001A00"), "Bad data format: CUserLoginReq.clientVersion cannot be set twice.");
  EXPECT_EQ(reread<CUserHttpRequestResp>("0A027B7D0A027B7D"),
            "Bad data format: CUserHttpRequestResp.data cannot be set twice.");
  EXPECT_EQ(reread<CUserQueryResp>("0A0408010801"), "Bad data format: CUserQueryResults.uid cannot be set twice.");
  EXPECT_EQ(reread<CGetUserStateResp>("08000801"), "Bad data format: CGetUserStateResp.vipstate cannot be set twice.");
  EXPECT_EQ(reread<CReportCoordinateReq>("0900000000000000000900000000000000 00"),
            "Bad data format: CReportCoordinateReq.bdLat cannot be set twice.");
}

TEST_F(UserMessages, ALoginReplyNamesTheUserWhateverItsCode) {
  ASSERT_TRUE(connectNow());
  const auto uidOf = [](const SocketDataAgent& agent) { return agent.as<UserLoginResp>()->uid; };
  EXPECT_EQ(uidOf(loggedIn("088180808010")), "4294967297");
  EXPECT_EQ(engine.uid, "4294967297");
  const auto refused =
      loggedIn("0880808080808080808001", velmora::EConstPBUserLoginRespCodes::PB_USER_LOGIN_RESP_PASSWD_ERROR);
  EXPECT_EQ(refused.code, 401011);
  EXPECT_EQ(uidOf(refused), "9223372036854775808");
  EXPECT_EQ(engine.uid, "9223372036854775808");

  // The challenge, a picture with a code to type, is read only from a login reply whose result code asks for it.
  const char* const challenge = "22020ABC2A027069";
  const auto asked = loggedIn(challenge, RespErrorCodes::CLIENT_NEED_VCODE);
  EXPECT_EQ(asked.as<UserLoginResp>()->vCodeSession, "0abc");
  EXPECT_EQ(asked.as<UserLoginResp>()->vCodeImage, "pi");
  EXPECT_TRUE(uidOf(asked).isNull());
  EXPECT_TRUE(loggedIn(challenge).as<UserLoginResp>()->vCodeSession.isNull());
  EXPECT_EQ(engine.uid, "9223372036854775808");

  // The client ignores this reply, since it contains the uid twice. So the caller receives nothing, for which code 0
  // stands.
  EXPECT_EQ(loggedIn("08010801").code, 0);
}

TEST_F(UserMessages, RepliesBecomeItems) {
  ASSERT_TRUE(connectNow());
  const auto stamps = answered(
      "get_timestamp", [&](const SocketCallback& callback) { user.getTimestamp({}, callback); },
      "0A040801100A 0A040803101E 0A040801100B");
  EXPECT_EQ(stamps.as<UserGetTimeStampResp>()->timestamp, (QMap<int, quint32>{{1, 11}, {3, 30}}));

  // The first row has a nick name, an empty value and an absent one. The second row has no fields.
  const auto rows = answered(
      "query", [&](const SocketCallback& callback) { user.query({}, callback); },
      "0A16 08914E 1207 0803 1203E4BDA0 1204 0804 1200 1202 0805 0A00");
  const auto* const query = rows.as<UserQueryResp>();
  ASSERT_TRUE(query);
  ASSERT_EQ(query->infos.size(), 2);
  EXPECT_EQ(query->infos[0].uid, "10001");
  EXPECT_EQ(query->infos[0].infos[3], "你");
  EXPECT_FALSE(query->infos[0].infos[4].isNull());
  EXPECT_TRUE(query->infos[0].infos.contains(5) && query->infos[0].infos[5].isNull());
  EXPECT_TRUE(query->infos[1].uid.isNull());
  // A name is cut off at 1000 characters, since names stay in memory.
  const QByteArray longName = "0AF107 12EE07 0803 12E907" + QByteArray("61").repeated(1001);
  const auto stranger = answered(
      "query", [&](const SocketCallback& callback) { user.query({}, callback); }, longName);
  ASSERT_TRUE(stranger.as<UserQueryResp>());
  EXPECT_EQ(stranger.as<UserQueryResp>()->infos[0].infos[3].size(), 1000);

  const auto cookie = [&](const char* hex) {
    const auto agent = answered(
        "passport_login", [&](const SocketCallback& callback) { user.passportLogin({}, callback); }, hex);
    return agent.as<UserPassportLoginResp>()->cookie;
  };
  EXPECT_EQ(cookie("1203E4BDA0"), "你");
  EXPECT_TRUE(cookie("1200").isEmpty() && !cookie("1200").isNull());
  EXPECT_TRUE(cookie("1202E4BD").isNull());  // not valid UTF-8
  EXPECT_TRUE(cookie("").isNull());

  const auto set = answered(
      "set_info", [&](const SocketCallback& callback) { user.setInfo({}, callback); }, "0801");
  EXPECT_EQ(set.code, 200000);
  EXPECT_FALSE(set.content.has_value());
}

TEST_F(UserMessages, NotificationsBecomeEvents) {
  QStringList heard;
  const SocketCallback onKick = [&](const SocketDataAgent& agent) {
    const auto* const item = agent.as<UserKickOutNotify>();
    heard += QString("kick %1 %2").arg(item->fromSourceType).arg(item->reason);
  };
  const SocketCallback onSelf = [&](const SocketDataAgent& agent) {
    heard += QString("self %1").arg(agent.as<UserSelfChangeNotify>()->infos.size());
  };
  const SocketCallback onChange = [&](const SocketDataAgent& agent) {
    heard += agent.as<UserChangeNotify>()->toString();
  };
  user.addListener(IUser::USER_KICKOUT, onKick);
  user.addListener(IUser::USER_SELF_CHANGENOTIFY, onSelf);
  user.addListener(IUser::USER_CHANGENOTIFY, onChange);
  const auto tell = [](const char* subCmd, const char* hex, int type = proto::PACK_TYPE_NOTIFY) {
    proto::CProtocolServerResp envelope;
    envelope.set_cmd("user");
    envelope.set_sub_cmd(subCmd);
    envelope.set_type(type);
    if (hex) envelope.set_protocol_content(bytes(hex));
    PlainClient::receiveEmbedded(QByteArray::fromStdString(envelope.SerializeAsString()), SocketDataAgent::ONLINE);
  };
  tell("kickout", "");
  tell("kickout", nullptr);
  tell("kickout", "08010801");
  tell("self_change_notify", "");
  // The user's state four times: "1", empty, absent and "x".
  const char* const fields = "1205 081B 120131 1204 081B 1200 1202 081B 1205 081B 120178";
  tell("change_notify", qPrintable(QString("08914E") + fields));
  tell("change_notify", fields);  // ignored without a uid
  tell("query", "0A00");
  tell("login", "0801");
  user.removeListener(IUser::USER_KICKOUT, onKick);
  user.removeListener(IUser::USER_SELF_CHANGENOTIFY, onSelf);
  user.removeListener(IUser::USER_CHANGENOTIFY, onChange);
  EXPECT_THAT(heard, ElementsAre("kick 0 0", "self 0", "uid:10001 state:1", "uid:10001 state:x"));
  EXPECT_EQ(engine.uid, "0");
}

}  // namespace
}  // namespace velmora
