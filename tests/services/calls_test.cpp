/*
 * Sends requests to local servers and compares each outcome, written as one line of text, with the
 * expected one. A test sets `page`, `status` or `socketCode`, builds a request with call() and
 * reads it with nameOf() and note(), which appends to `heard`; outcome() then waits for an entry
 * and empties the list. The handlers keep the last request and count it in `asked`, so a test can
 * check what was sent and how often. Deadlines are reached by advancing the Clock, in several
 * tests together with IMSocket::pollingTimeOut().
 */
#include "../imsocket/transport_Line.h"
#include "hire/Hire.pb.h"
#include "localserver/web/HttpServer.h"
#include "services/calls/PlainCalls.h"
#include "services/calls/RelayCalls.h"
#include "services/calls/WebCalls.h"
#include "services/changes/Changes.h"
#include "services/passport/PPUManager.h"
#include "services/recruiter/HireCalls.h"
#include "services/recruiter/ZPServerErrorMsg.h"
#include "user/Profile.pb.h"
#include "utils/JSONUtil.h"

namespace velmora {
namespace {

using testing::ElementsAre;

// Base of the tests on the three ways to call a web server: directly, through the IM server, and as a recruitment
// command. The test decides what the server answers.
class Calls : public Line {
 protected:
  enum Way { WEB, RELAY, HIRE };

  // The callers below are built before this body runs, so the server's address, set here, is there
  // only for a lookup at the time of a call.
  Calls() {
    http.listen();
    Settings::instance().webServer = http.address();
    http.on("/", [this](const localserver::HttpRequest& request) {
      webRequest = request;
      ++asked;
      return localserver::HttpResponse{status, page};
    });
    serve<proto::user::CUserHttpRequestResp>("user", relayRequest);
    serve<proto::hire::CHireHttpRequestResp>("hire", hireRequest);
    EXPECT_TRUE(connectNow());
    Control::getInstance().loggedIn();
    PPUManager::getinstance().ppu = "PPU=\"good\"";
    PPUManager::getinstance().isGetPPUSuccess = true;
  }
  // Settings and PPUManager outlive the fixture, so without this the next test would inherit the
  // address and the cookie.
  ~Calls() override {
    PPUManager::getinstance().forget();
    Settings::instance().webServer = Settings().webServer;
  }

  // One handler serves both services, whose answers differ only in type. `seen` is kept by
  // reference, so it must live as long as requests can arrive.
  template <class Answer, class Request>
  void serve(const char* service, Request& seen) {
    server.onRaw(service, "http_request", [this, &seen](auto&, const auto& envelope, std::string& body) {
      // Parsing clears the message first, so no field of an earlier request, such as its cookie,
      // remains.
      seen.ParseFromString(envelope.protocol_content());
      ++asked;
      if (isSilent) return localserver::IMServer::NO_ANSWER;
      Answer answer;
      answer.set_data(page.toStdString());
      body = answer.SerializeAsString();
      return socketCode;
    });
  }

  // WEB_ENVELOPE makes the recruitment command read respCode and respData, so the same page serves
  // all three ways.
  Call call(Way way) {
    if (way == WEB) return web->get("/orders");
    return way == RELAY ? relay->get("http://site/orders") : hire->command("orders").in(WEB_ENVELOPE);
  }
  // Writes a success as its plain value and a failure as code/serverCode/text, for example
  // 9/1010002/ with an empty text.
  Reply<QString> note() {
    return [this](const Outcome<QString>& outcome) {
      if (outcome) return heard.append(*outcome);
      const Failure& failure = outcome.failure();
      heard.append(QString("%1/%2/%3").arg(failure.code).arg(failure.serverCode).arg(failure.text));
    };
  }
  // Joins all that was heard so far with " and ", so two outcomes show up as two entries. If
  // nothing comes before waitFor() gives up, the result is empty.
  QString outcome() {
    waitFor([&] { return !heard.isEmpty(); });
    return std::exchange(heard, {}).join(" and ");
  }
  static std::optional<QString> nameOf(const Json& data) {
    return data.isObject() ? std::optional(data["name"].text()) : std::nullopt;
  }
  QString outcomeOf(const Call& call) {
    call.read(nameOf, note());
    return outcome();
  }

  localserver::HttpServer& http = world.get<localserver::HttpServer>();
  QByteArray page = R"({"respCode":0,"respData":{"name":"王女士"}})";
  int status = 200;
  quint32 socketCode = SocketErrorCode::SUCCESS;
  int asked = 0;
  bool isSilent = false;
  localserver::HttpRequest webRequest;
  proto::user::CUserHttpRequestReq relayRequest;
  proto::hire::CHireHttpRequestReq hireRequest;
  // The callers are optional so that a test can destroy them while their requests are still on the
  // way.
  std::optional<WebCalls> web{std::in_place};
  std::optional<RelayCalls> relay{std::in_place};
  std::optional<HireCalls> hire{std::in_place};
  QStringList heard;
};

TEST_F(Calls, EveryPageIsDataOrAFailureAndStaysOutOfTheLog) {
  // 800002 stands for a refusal with the server's own code and text, 800001 for a success without
  // usable data, and 800000 for a page without a readable envelope. The code may be a number or a
  // string, but a missing one does not count as 0.
  const std::pair<const char*, const char*> cases[] = {
      {R"({"respCode":0,"respData":{"name":"王女士"}})", "王女士"},
      {R"({"respCode":"0","respData":{"name":"王女士"}})", "王女士"},
      {R"({"respCode":2,"errMsg":"王女士没有下一页","respData":{}})", "800002/2/王女士没有下一页"},
      {R"({"respCode":0})", "800001/0/"},
      {R"({"respData":{"name":"王女士"}})", "800000/0/"},
      {"[]", "800000/0/"},
      {"<html>王女士，请登录", "800000/0/"},
      {"", "800000/0/"},
  };
  LogLines log;
  for (const Way way : {WEB, RELAY, HIRE})
    for (const auto& [text, expected] : cases) {
      page = text;
      EXPECT_EQ(outcomeOf(call(way)), expected) << way << text;
    }
  EXPECT_THAT(log.lines.filter("王女士") + log.lines.filter("good"), testing::IsEmpty());
  // One refusal with code 2, sent three ways, makes 3 lines. The HTML and the empty text are no
  // JSON, which makes 6 in the next check; "[]" does parse.
  EXPECT_EQ(log.lines.filter("orders.2").size(), 3);
  EXPECT_EQ(log.lines.filter("orders.json error").size(), 6);

  page = R"({"respCode":0,"respData":{"name":")" + QByteArray(JSONUtil::LONGEST, 'x') + "\"}}";
  for (const Way way : {WEB, RELAY, HIRE}) EXPECT_EQ(outcomeOf(call(way)), way == WEB ? "500000/0/" : "800000/0/");
  page = R"({"respCode":0,"respData":{"name":"王女士"}})";
  status = 502;
  EXPECT_EQ(outcomeOf(call(WEB)), "500000/0/");
  status = 401;
  socketCode = RespErrorCodes::CLIENT_OP_NOT_PERMIT;
  for (const Way way : {RELAY, WEB}) EXPECT_EQ(outcomeOf(call(way)), "100002/0/") << "the session has ended";
}

TEST_F(Calls, PagesOfOtherFormsCanBeRead) {
  page = "17";
  call(RELAY).readText(note());
  EXPECT_EQ(outcome(), "17");

  page = R"({"resultcode":-99,"resultmsg":"余额不足","result":{"name":"套餐"}})";
  // By default -99 is a refusal. readPage() hands over the whole page in spite of the code, and
  // the lenient envelope accepts the result in spite of it.
  const Call confirm = hire->command(ZPInterfaceConfig::DOWNLOAD_CONFIRM_NEW);
  EXPECT_EQ(outcomeOf(confirm), "800002/-99/余额不足");
  confirm.readPage([](const Json& whole) { return whole["result"]["name"].text(); }, note());
  EXPECT_EQ(outcome(), "套餐");
  EXPECT_EQ(outcomeOf(confirm.in(LENIENT_HIRE_ENVELOPE)), "套餐");
  // Without a result there is nothing to accept, so even the lenient envelope reports the refusal.
  page = R"({"resultcode":"-2","resultmsg":"职位已关闭"})";
  EXPECT_EQ(outcomeOf(confirm.in(LENIENT_HIRE_ENVELOPE)), "800002/-2/职位已关闭");
}

TEST_F(Calls, TypedValuesAreEscapedOnce) {
  // The id is the largest unsigned 64-bit number, which a double or a signed integer could not
  // hold. 1250 fen become 12.5, and 5%25 is already escaped: a second escaping would make it
  // 5%2525.
  const Parameters values{{"job", "C++ & 销售=100%#1"},
                          {"id", Q_UINT64_C(18446744073709551615)},
                          {"price", Money::fromFen(1250)},
                          Parameter::escaped("jobcontent", "5%25")};
  const auto pairs =
      ElementsAre("job=C%2B%2B %26 销售%3D100%25%231", "id=18446744073709551615", "price=12.5", "jobcontent=5%25");
  outcomeOf(hire->command(ZPInterfaceConfig::PUBLISH_JOBT_DATA, values));
  EXPECT_EQ(hireRequest.cmd(), "publishjob");
  EXPECT_EQ(hireRequest.method(), 2);
  EXPECT_THAT(hireRequest.postparam(), pairs);
  outcomeOf(relay->post("http://site/promote", values));
  EXPECT_EQ(relayRequest.method(), 2);
  EXPECT_THAT(relayRequest.postparam(), pairs);
  // The new parameter must join the existing query and stand before the fragment. Its own & is
  // escaped, or the server would see a second parameter, b.
  outcomeOf(relay->get("http://site/state?v=1#top", {{"hid", "1&b=2"}}));
  EXPECT_EQ(relayRequest.method(), 1);
  EXPECT_EQ(relayRequest.url(), "http://site/state?v=1&hid=1%26b%3D2#top");

  outcomeOf(web->post(withQuery("/jobs", {{"page", 2}}), values));
  EXPECT_EQ(webRequest.method, "POST");
  EXPECT_EQ(webRequest.value("page"), "2");
  EXPECT_EQ(webRequest.value("job"), "C++ & 销售=100%#1");
  EXPECT_EQ(webRequest.value("jobcontent"), "5%");
}

TEST_F(Calls, TheCookieGoesByItsRule) {
  const auto sent = [&](Cookie rule) {
    outcomeOf(hire->command("orders", {}, rule));
    return hireRequest.has_cookie() ? hireRequest.cookie() : "none";
  };
  EXPECT_EQ(sent(Cookie::REFRESHING), "PPU=\"good\"");
  EXPECT_EQ(sent(Cookie::RAW), "PPU=\"good\"");
  EXPECT_EQ(sent(Cookie::NONE), "none");
  // From here on RAW sends an empty cookie field, while REFRESHING leaves the field out. The
  // request before has the field, so "none" shows that a new request came without it.
  PPUManager::getinstance().forget();
  EXPECT_EQ(sent(Cookie::RAW), "");
  EXPECT_EQ(sent(Cookie::REFRESHING), "none");
}

// The servers do answer here, but the clock passes the deadline first. Nothing may be heard at
// 49,999 ms, and 1 ms later the read fails with code 9. The late answer must not be added to what
// the next read hears.
TEST_F(Calls, SilenceEndsAtTheDeadlineAndALateAnswerIsNotHeard) {
  for (const Way way : {WEB, RELAY, HIRE}) {
    call(way).within(50'000).read(nameOf, note());
    Clock::instance().advance(49'999);
    IMSocket::pollingTimeOut();
    EXPECT_THAT(heard, testing::IsEmpty()) << way;
    Clock::instance().advance(1);
    EXPECT_EQ(outcome(), way == WEB ? "9/0/" : "9/1010002/");
    EXPECT_EQ(outcomeOf(call(way)), "王女士");
  }
}

// If a read gets no answer, the app sends it once more while the merchant is still waiting. It does not repeat changes,
// or reads with a deadline of their own.
TEST_F(Calls, AReadGoesOutOnceMoreOverTheLineAndNothingElseDoes) {
  const auto pass = [this](qint64 milliseconds) {
    Clock::instance().advance(milliseconds);
    IMSocket::pollingTimeOut();
    settle();
  };
  for (const Way way : {RELAY, HIRE}) {
    SCOPED_TRACE(way);
    isSilent = true;
    asked = 0;
    call(way).read(nameOf, note());
    ASSERT_TRUE(waitFor([&] { return asked == 1; }));
    isSilent = false;
    pass(Caller::ANSWER_MS + 1);
    EXPECT_EQ(outcome(), "王女士");
    EXPECT_EQ(asked, 2);

    isSilent = true;
    call(way).changing().read(nameOf, note());
    call(way).within(Caller::ANSWER_MS).read(nameOf, note());
    // With ANSWER_MS at 10 seconds, this passes 130 seconds in steps, so a repeat would have time
    // to go out. Each of the two reads is sent once, which takes `asked` from 2 to 4.
    for (int i = 0; i < 13; ++i) pass(Caller::ANSWER_MS);
    EXPECT_EQ(outcome(), "9/1010002/ and 9/1010002/");
    EXPECT_EQ(asked, 4);
  }
}

TEST_F(Calls, APageThatIsOnlyReadGoesOutOnceMoreToo) {
  PlainCalls plain;
  const auto page = [&] { return plain.get(http.address() + "/orders"); };
  // A deadline of its own or changing() stops the repeat, and a post is not repeated even without
  // them.
  const std::pair<Call, bool> cases[] = {{web->get("/orders"), true},
                                         {page(), true},
                                         {web->get("/orders").within(Caller::LISTENING_MS), false},
                                         {page().within(Caller::LISTENING_MS), false},
                                         {web->get("/refresh").changing().within(0), false},
                                         {page().changing().within(0), false},
                                         {web->post("/refresh"), false}};
  for (const auto& [call, goesAgain] : cases) {
    const int before = world["/"].count();
    world["/"].next().silent();
    call.read(nameOf, note());
    ASSERT_TRUE(waitFor([&] { return world["/"].count() > before; }));
    Clock::instance().advance(Caller::ANSWER_MS);
    // The repeat must be answered before the clock moves on by LISTENING_MS, or it could time out
    // too.
    if (goesAgain) waitFor([&] { return !heard.isEmpty(); });
    settle();
    Clock::instance().advance(Changes::LISTENING_MS);
    EXPECT_EQ(outcome(), goesAgain ? "王女士" : "9/0/");
    EXPECT_EQ(world["/"].count(), before + 1 + goesAgain);
  }
}

// If a read gets no answer in time, the app sends it a second time. Meanwhile, the site's gateway may report that the
// first request has failed. The app must still wait for the second answer.
TEST_F(Calls, AReadThatGoesOutOnceMoreOutlivesTheFailureOfTheFirst) {
  world["/"].next(2).hold();
  world["/"].next().fail(504);
  web->get("/orders").read(nameOf, note());
  ASSERT_TRUE(waitFor([&] { return world["/"].held() == 1; }));
  Clock::instance().advance(Caller::ANSWER_MS);
  ASSERT_TRUE(waitFor([&] { return world["/"].held() == 2; }));
  world["/"].release(0);
  // Lets the 504 arrive before the second answer is released, so that the order of the two is
  // certain.
  settle();
  world["/"].release();
  EXPECT_EQ(outcome(), "王女士");
}

// If a request was sent twice, the first answer counts, even if it belongs to the first request and comes after
// ANSWER_MS (10 seconds). Otherwise a page whose answers always take 12 seconds would be shown much too late, or never.
TEST_F(Calls, OfAReadThatGoesOutOnceMoreTheFirstAnswerCounts) {
  for (const Way way : {WEB, RELAY, HIRE}) {
    world["*"].hold();
    call(way).read(nameOf, note());
    ASSERT_TRUE(waitFor([&] { return world["*"].held() == 1; }));
    Clock::instance().advance(Caller::ANSWER_MS + 1);
    IMSocket::pollingTimeOut();
    ASSERT_TRUE(waitFor([&] { return world["*"].held() == 2; }));
    world["*"].release(0);
    EXPECT_EQ(outcome(), "王女士") << way;
    // The second request is still held. It has to go before the next way starts, which waits for
    // exactly one held request.
    world["*"].mend();
    world["*"].release();
    settle();
  }
}

TEST_F(Calls, WhatIsOnItsWayWhenTheLineBreaksHasFailed) {
  isSilent = true;
  call(RELAY).read(nameOf, note());
  ASSERT_TRUE(waitFor([&] { return asked == 1; }));
  socket.closeSocket();
  UserSession::instance().lineChanged(false);
  Clock::instance().advance(0);
  EXPECT_EQ(outcome(), "9/1010002/");
  UserSession::instance().end();
}

// The server may close an idle connection at the very moment when the next call begins to use it.
TEST_F(Calls, ALineThatBreaksCostsNoReadAndRepeatsNoChange) {
  const auto failure = QString("%1/0/").arg(ResultCode::FAIL_NETWORK);
  PlainCalls plain;
  const std::pair<Call, QString> cases[] = {{web->get("/orders"), "王女士"},
                                            {plain.get(http.address() + "/orders"), "王女士"},
                                            {plain.get(http.address() + "/refresh").changing(), failure},
                                            {web->get("/refresh").changing(), failure},
                                            {web->post("/refresh"), failure}};
  for (const auto& [call, expected] : cases) {
    world["/"].next().hangUp();
    EXPECT_EQ(outcomeOf(call), expected);
  }
  // The handler does not see a request that is hung up on, so these are the repeats of the two
  // reads.
  EXPECT_EQ(asked, 2);

  // No server is expected on this port, so the connection is refused before a request can leave. A
  // change then reports FAIL_RECONNECT, while a read still reports FAIL_NETWORK.
  const QString nobody = "http://127.0.0.1:1";
  Settings::instance().webServer = nobody;
  EXPECT_EQ(outcomeOf(plain.get(nobody)), failure);
  for (const Call& call : {plain.get(nobody).changing(), web->post("/refresh").changing()})
    EXPECT_EQ(outcomeOf(call), QString("%1/0/").arg(ResultCode::FAIL_RECONNECT)) << "it surely never left";
}

TEST_F(Calls, WithoutTheLineOrBeforeTheLoginTheyFailAtOnce) {
  socket.closeSocket();
  for (const Way way : {RELAY, HIRE}) {
    call(way).read(nameOf, note());
    // The failure does not come from within read(), but only when the clock runs what is due.
    EXPECT_THAT(heard, testing::IsEmpty());
    Clock::instance().advance(0);
    EXPECT_EQ(outcome(), "100001/1010004/");
  }
  EXPECT_THAT(troubles, testing::IsEmpty());
  EXPECT_EQ(outcomeOf(call(WEB)), "王女士");

  // Accepts the connection but sends nothing, so the socket is connected while the login is still
  // open.
  QTcpServer mute;
  ASSERT_TRUE(mute.listen(QHostAddress::LocalHost));
  socket.init(ClientType::CLIENT_TYPE_MOBILE);
  socket.connect({"127.0.0.1", mute.serverPort()}, nullptr);
  ASSERT_TRUE(waitFor([&] { return socket.getConnected(); }));
  call(HIRE).read(nameOf, note());
  Clock::instance().advance(0);
  EXPECT_EQ(outcome(), "100001/1010004/");
}

TEST_F(Calls, NothingIsHeardOnceTheMerchantOrTheCallerIsGone) {
  const std::function<void()> ends[] = {[] { UserSession::instance().end(); },
                                        [&] { web.reset(), relay.reset(), hire.reset(); }};
  for (const auto& end : ends) {
    asked = 0;
    for (const Way way : {WEB, RELAY, HIRE}) call(way).read(nameOf, note());
    end();
    ASSERT_TRUE(waitFor([&] { return asked == 3; }));
    settle();
    Clock::instance().advance(WebCalls::LISTENING_MS);
    EXPECT_THAT(heard, testing::IsEmpty());
  }
}

TEST(RecruitmentErrors, TheClientsOwnCodesComeBeforeTheRanges) {
  // 1010002 is also above 500000, so it would get the general text if the ranges were checked
  // first. 400000 and 499999 are the ends of one range, and below it there is no text.
  const std::pair<int, const char*> cases[] = {
      {1010002, "数据处理超时"}, {1010006, "服务器返回未知"}, {500000, "服务器返回未知"},
      {499999, "请求数据异常"},  {400000, "请求数据异常"},
  };
  for (const auto& [code, start] : cases)
    EXPECT_TRUE(ZPServerErrorMsg::getZPServerErrorMsg(code).startsWith(start)) << code;
  EXPECT_EQ(ZPServerErrorMsg::getZPServerErrorMsg(399999), "");
}

}  // namespace
}  // namespace velmora
