// Tests requests that the running app sends over the IM connection: for data about memberships and posts, and for pages
// that the IM server fetches from other servers.
#include "driver/Story.h"
#include "events/SessionEvents.h"
#include "group/Group.pb.h"
#include "imsocket/IMSocket.h"
#include "imsocket/SocketErrorCode.h"
#include "imsocket/hire/IHire.h"
#include "imsocket/vip/PostItems.h"
#include "localserver/line/IMServer.h"
#include "model/Settings.h"
#include "mvc/Framework.h"
#include "services/membership/OwnPosts.h"
#include "services/membership/VIPBrokerManager.h"
#include "services/membership/VipInfoManager.h"
#include "user/Profile.pb.h"

namespace velmora {
namespace {

using Membership = Story;

// The bean is fetched before the first login and read again after each change of the session, so
// the test also shows that one object is refilled and emptied. Joining name and phone makes one
// comparison cover both: the result is empty only if neither is left.
TEST_F(Membership, TheContactOfPostsIsThatOfWhoeverIsLoggedIn) {
  const auto contact = Framework::getInstance().bean<VipInfoManager>("vipInfoManager");
  logIn(demo::BROKER);
  EXPECT_EQ(contact->linkname + contact->phone, "陈丽华13800001001");
  Framework::getInstance().broadcast(IMEvent::CHANGE_USER);
  EXPECT_EQ(contact->linkname + contact->phone, "");
  logIn(demo::DEALER);
  EXPECT_EQ(contact->linkname + contact->phone, "黄志强13800001003");
}

TEST_F(Membership, TheContactOutlastsALostLine) {
  const auto contact = Framework::getInstance().bean<VipInfoManager>("vipInfoManager");
  logIn(demo::BROKER);
  // The request for the contact fails from here on. If the app asked again after the reconnection
  // and took the failure for an empty contact, the name and phone below would be gone.
  server["vip.get_user_info"].fail();
  server.get<localserver::IMServer>().sessions(demo::BROKER.uid).at(0)->close();
  // The count is taken after the line is cut, so a higher one means that the app has asked again
  // since then and is back.
  const int logins = server["vip.get_info"].count();
  waitUntil([&] { return server["vip.get_info"].count() > logins; }, 60);
  settle();
  EXPECT_EQ(contact->linkname + contact->phone, "陈丽华13800001001");
  EXPECT_EQ(server["vip.get_user_info"].count(), 1);
}

// Covers two kinds of late answer: one to a request that the login causes, which would fill the
// bean, and one to a direct call, which would run its callback.
TEST_F(Membership, WhatWasAskedForOneMerchantDoesNotReachTheNext) {
  const auto contact = Framework::getInstance().bean<VipInfoManager>("vipInfoManager");
  // The hold must be in place before logIn(), which already leads to this request.
  server["vip.get_user_info"].next().hold();
  logIn(demo::BROKER);
  server["vip.get_issue_info"].next().hold();
  bool heard = false;
  VIPBrokerManager broker;
  broker.getIssueInfo([&](const auto&) { heard = true; });
  // Gives the second request time to reach the server. Otherwise the session could end before
  // there is an answer to hold back.
  settle();
  UserSession::instance().end();  // while both requests still wait for their answers
  server["vip.get_user_info"].release();
  server["vip.get_issue_info"].release();
  settle();
  EXPECT_EQ(contact->linkname + contact->phone, "");
  EXPECT_FALSE(heard);
}

TEST_F(Membership, ListsHoldTheirCategories) {
  logIn(demo::BROKER);
  QList<qsizetype> heard;
  // A null answer is recorded as -1, so that a failed request differs from an empty list, which
  // would give 0.
  const auto hear = [&](const auto& posts) { heard += posts ? posts->postList.size() : -1; };
  VIPBrokerManager broker;
  broker.getPostList("8|10", 1, 200, hear);
  broker.getPostList({}, 1, 200, hear);
  server["vip.get_fangchan_postlist"].fail();
  broker.getVipPostList("12", 100301, 1, 1, 20, hear);
  settle();
  EXPECT_EQ(heard, QList<qsizetype>({78, 118, -1}));
  // Compares the whole body, so an added or missing field fails the test just like a wrong value.
  EXPECT_EQ(server["vip.get_fangchan_postlist"].last().body.toHex(' '), "08 01 10 0c 18 01 20 14 28 cd 8f 06 30 00");

  broker.getQrnVipPostList("8|10", 4, 2, 20, hear);
  settle();
  EXPECT_EQ(server["vip.get_fangchan_postlist"].last().body.toHex(' '), "10 08 10 0a 18 02 20 14 30 04");
  server.calls.complaints.clear();  // expected: the test requests page 2 before page 1, for example
}

// Tests the web requests that the IM server makes on behalf of the app.
class MemberPages : public Story {
 protected:
  void SetUp() override {
    logIn(demo::BROKER);
    Settings& settings = Settings::instance();
    // The two invented servers have different names, so the URL from relayed() also shows which of
    // the two settings a call has used.
    settings.refreshServer = "//refresh", settings.accountServer = "//account";
  }
  // Settings is a singleton and outlives the fixture. The copy in before_ is made at construction,
  // before SetUp() changes the servers, and is put back here for the tests that follow.
  ~MemberPages() override { Settings::instance() = before_; }
  void TearDown() override {
    server.calls.complaints.clear();  // about invented servers, ids and cookies
    Story::TearDown();
  }

  // Returns the URL that the app last asked the IM server to request, normalized as a web server does it.
  std::string relayed() {
    // Waits until the request has reached the server. Without this, back() would return an older
    // request, such as one of the login.
    settle();
    proto::user::CUserHttpRequestReq request;
    request.ParseFromString(server.get<localserver::IMServer>().requests.back().protocol_content());
    // Removes dot segments as a web server would, so an id that escapes its place shows up:
    // "//account/myapi/infodeletep/.." would become "//account/myapi/".
    return QUrl(request.url().c_str()).toEncoded(QUrl::NormalizePathSegments).toStdString();
  }

  RelayCalls relay;

 private:
  const Settings before_ = Settings::instance();
};

TEST_F(MemberPages, AnIdDoesNotChangeThePath) {
  const auto ignore = [](const Outcome<QString>&) {};
  // Percent-encoding is no help for "..": dots are unreserved characters, and "%2E%2E" counts as a
  // dot segment, too. The app therefore has to replace the dots, here by "__".
  postDelete(relay, "..", ignore);
  EXPECT_EQ(relayed(), "//account/myapi/infodeletep/__");
  // These characters would start a new segment, a query and a fragment. Encoded, the id remains
  // one segment.
  postRefresh(relay, "7/8?x#", ignore);
  EXPECT_EQ(relayed(), "//refresh/external/velmorarefresh/7%2F8%3Fx%23");
}

TEST_F(Membership, ACommandWithAnUnreadableAnswerEndsByItsTimeOut) {
  logIn(demo::RECRUITER);
  server.get<localserver::IMServer>().onRaw("hire", "http_request", [](auto&, const auto&, std::string& body) {
    // A hexadecimal escape takes in every hexadecimal digit that follows. The letters x and y are
    // none, so each escape ends after two digits; "\x01a" would be the single byte 0x1A.
    body = "\x0A\x01x\x0A\x01y";  // contains the data field twice
    return quint32(SocketErrorCode::SUCCESS);
  });
  std::vector<int> codes;
  IMSocket::hire().hireHttpRequestReq({{}, "getjoblist", 2, {}, {"uid=1"}},
                                      [&](const SocketDataAgent& agent) { codes.push_back(agent.code); });
  // The two waits enclose the time-out: no callback after 4.9 seconds, exactly one after 6.
  wait(4.9);
  EXPECT_TRUE(codes.empty());
  wait(1.1);
  EXPECT_THAT(codes, testing::ElementsAre(SocketErrorCode::SEND_DATA_TIMEOUT));
  tap("设置");
  server.calls.complaints.clear();  // about the command's invented values
}

TEST_F(Membership, NoScreenSpeaksOfGroups) {
  proto::group::CGroupMsgContent message;
  message.set_from_uid(demo::LIN), message.set_gid(9), message.set_msgid(1), message.set_msg_data("群消息");
  auto& line = server.get<localserver::IMServer>();
  for (const Merchant& merchant : demo::MERCHANTS) {
    logIn(merchant);
    // Merchants have different tabs, so the test opens those that are on the screen and skips the
    // others.
    for (const char* tab : {"客户", "收车", "管理", "设置", "工作台"}) {
      if (texts().contains(tab)) tap(tab);
      if (shows(icon("collectCarViewGuide.png"))) back();
    }
    tap("消息");
    const QStringList before = texts();
    // The result 1 proves that the message was delivered to one session. Without it, an unchanged
    // screen would prove nothing.
    ASSERT_EQ(line.notify(merchant.uid, "group", "msg_notify", message), 1);
    wait(1);
    // Compares all texts, so even a changed counter or time would fail the test.
    EXPECT_EQ(texts(), before) << merchant;
  }
  for (const auto& request : line.requests) EXPECT_THAT(request.cmd(), testing::Not(testing::AnyOf("group", "multi")));
}

}  // namespace
}  // namespace velmora
