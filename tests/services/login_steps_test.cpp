/*
 * Plays the servers that the app asks after the login and checks what the managers keep from their
 * answers. page() sets the answer of the recruitment service, load() requests the profile and
 * waits for the outcome, and the tests then look at profile(), which still holds the values of the
 * load before if a load fails. The manager, the line and the databases are shared within a test,
 * so the order of its loads matters.
 */
#include "../imsocket/transport_Line.h"
#include "../sql/Databases.h"
#include "hire/Hire.pb.h"
#include "imsocket/vip/VipItems.h"
#include "localserver/desk/DeskServices.h"
#include "localserver/zp/HireService.h"
#include "model/BaseIdentityChoose.h"
#include "model/Chat.h"
#include "model/WorkBenchData.h"
#include "services/membership/VIPBrokerManager.h"
#include "services/membership/VipUserInfoManager.h"
#include "services/recruiter/ZPUserInfoManager.h"
#include "sql/proxy/CustomKeyValueProxy.h"

namespace velmora {
namespace {

// Tests what the app requests after the IM login: the recruiter's profile and the memberships.
class LoginSteps : public Databases {
 protected:
  LoginSteps() {
    recruiter.userInfo = std::make_shared<UserInfo>();
    recruiter.zpUserInfo = std::make_shared<ZPUserInfo>();
    recruiter.userInfo->selfUid = "1001";
    recruiter.userInfo->account = "zhaopin";
    EXPECT_TRUE(line.connectNow());
    Control::getInstance().loggedIn();
  }
  // Makes the recruitment server answer with this page from now on.
  void page(const std::string& json, int code = SocketErrorCode::SUCCESS) {
    // The text and the code are captured by value, because the handler is called long after page()
    // has returned.
    line.server.onRaw("hire", "http_request", [=](auto&, const auto&, std::string& body) {
      proto::hire::CHireHttpRequestResp reply;
      reply.set_data(json);
      body = reply.SerializeAsString();
      return quint32(code);
    });
  }
  bool load() {
    std::optional<bool> loaded;
    recruiter.getZPUserVipInfo([&](const Outcome<Nothing>& outcome) { loaded = bool(outcome); });
    EXPECT_TRUE(waitFor([&] { return loaded.has_value(); }));
    return loaded.value_or(false);
  }

  // Line is itself a test fixture with an abstract TestBody(), so it needs this empty body to be
  // used as a member. The fixture can then derive from Databases and still have a connection.
  struct : Line {
    void TestBody() override {}
  } line;
  ZPUserInfoManager recruiter;
  ZPUserInfo& profile() { return *recruiter.zpUserInfo; }
};

TEST_F(LoginSteps, TheRecruitersProfileIsLoadedOrTheLoginFails) {
  // The code comes as a string and the phone as a number, and both must be understood. The empty
  // company name is replaced by the account, "zhaopin", and without isvip the user is a normal
  // one.
  page(R"({"resultcode":"0","result":{"companyname":"","phone":13800001002,"hasPost":1}})");
  EXPECT_TRUE(load());
  EXPECT_EQ(profile().companyName(), "zhaopin");
  EXPECT_EQ(profile().userType, ZPUserType::ZPUserNormal);
  EXPECT_EQ(profile().phone, "13800001002");
  EXPECT_EQ(profile().createdJob, 1);
  EXPECT_EQ(profile().imageUrl(), ZPUserInfo::DEFAULT_LOGO);
  EXPECT_FALSE(ChatConfig::SHOW_VISITORS_CARDS);

  // The name has 15 characters, so it is shown as its first 14 and three dots, while companyName()
  // keeps it whole.
  page(R"({"resultcode":0,"result":{"companyname":"一二三四五六七八九十一二三四五","isvip":1}})");
  EXPECT_TRUE(load());
  EXPECT_EQ(profile().shownCompanyName(), "一二三四五六七八九十一二三四...");
  EXPECT_EQ(profile().companyName(), "一二三四五六七八九十一二三四五");
  EXPECT_TRUE(profile().isVip());
  // For a member, isThisVip() must return exactly 1, since usage reports contain the number.
  EXPECT_EQ(WorkBenchData::getInstance().isThisVip(BaseIdentityChooseType::ZP), 1);
  // In UTF-16 the emoji takes two units, so this name has 15 as well. A cut after 14 would split
  // the emoji, so only the 13 characters before it are shown.
  profile().setCompanyName("一二三四五六七八九十一二三😀");
  EXPECT_EQ(profile().shownCompanyName(), "一二三四五六七八九十一二三...");

  // Each of these must fail and leave the membership from the load before in place. The first has
  // a good page, so there the socket code alone decides.
  const std::pair<const char*, int> failures[] = {
      {R"({"resultcode":0,"result":{"isvip":1}})", SocketErrorCode::SEND_DATA_TIMEOUT},
      {R"({"resultcode":-2,"result":{"isvip":1}})", SocketErrorCode::SUCCESS},
      {R"({"result":{"isvip":1}})", SocketErrorCode::SUCCESS},
      {R"({"resultcode":0})", SocketErrorCode::SUCCESS},
      {"<html>", SocketErrorCode::SUCCESS},
      {"", SocketErrorCode::SUCCESS},
  };
  for (const auto& [text, code] : failures) {
    page(text, code);
    EXPECT_FALSE(load()) << text;
    EXPECT_TRUE(profile().isVip()) << text;
  }
}

TEST_F(LoginSteps, ALateAnswerLeavesTheNextUserAlone) {
  page(R"({"resultcode":0,"result":{"isvip":0}})");
  std::optional<bool> result;
  recruiter.getZPUserVipInfo([&](const Outcome<Nothing>& outcome) { result = bool(outcome); });
  // The user changes after the request has gone out but before its answer is taken in. The answer
  // says isvip 0, so it would show if it were written to the new user's profile.
  recruiter.userInfo->selfUid = "1002";
  profile().userType = ZPUserType::ZPUserVIP;
  ASSERT_TRUE(waitFor([&] { return result.has_value(); }));
  EXPECT_FALSE(*result);
  EXPECT_EQ(profile().userType, ZPUserType::ZPUserVIP);
}

TEST_F(LoginSteps, TheSwitchIsOnUntilTheUserTurnsItOff) {
  page("");
  load();
  EXPECT_EQ(profile().zpPhoneListenerSwitch, 1);
  recruiter.setPhoneListenerValue(0);
  EXPECT_EQ(profile().zpPhoneListenerSwitch, 0);
  recruiter.cleanLocalData();
  EXPECT_EQ(profile().zpPhoneListenerSwitch, 1);
  EXPECT_TRUE(ChatConfig::SHOW_VISITORS_CARDS);
  // The server's page is empty and this load fails, so the 0 can only come from what was stored on
  // the device. cleanLocalData() resets the value in memory, not the stored one.
  load();
  EXPECT_EQ(profile().zpPhoneListenerSwitch, 0);
}

TEST_F(LoginSteps, MembershipsComeOrTheStepFails) {
  line.world.get<localserver::DeskServices>();
  VIPBrokerManager broker;
  std::vector<int> codes;
  const auto note = [&](const auto& told) { codes.push_back(told ? int(ResultCode::SUCCESS) : told.failure().code); };
  broker.checkIsVip(note);
  broker.getIssueInfo(note);
  ASSERT_TRUE(waitFor([&] { return codes.size() == 2; }));
  EXPECT_THAT(codes, testing::Each(ResultCode::FAIL_SERVER));
  // An empty body is a valid message without entries, so it counts as a success with no
  // memberships. The 99 below marks a failure, which must not be mistaken for that.
  line.server.onRaw("vip", "get_info", [](auto&, auto&, auto&) { return quint32(SocketErrorCode::SUCCESS); });
  std::optional<size_t> memberships;
  broker.checkIsVip([&](const auto& told) { memberships = told ? told->vipInfos.size() : 99; });
  EXPECT_TRUE(waitFor([&] { return memberships == 0u; }));

  VipUserInfoManager owner;
  owner.vipUserInfo = std::make_shared<VipUserInfo>();
  owner.vipUserInfo->isVipBroker = true;
  owner.vipUserInfo->setUserServerCompany("国贸安居房产");
  owner.cleanLocalData();
  EXPECT_EQ(owner.vipUserInfo->userServerCompany(), "个人");
}

}  // namespace
}  // namespace velmora
