/*
 * Runs the web clients against a local HTTP server: calls with a login cookie, plain loaders and
 * the upload of usage reports. The fixture connects the clients' static hooks to its own cookie,
 * and each test registers handlers or faults, starts a call and waits for the outcome. Report
 * tests move the shared clock forward instead of waiting through real pauses. Since settings,
 * hooks and the report queue are static, the fixture sets them up for each test and clears the
 * hooks and the queue afterwards.
 */
#include <gtest/gtest.h>

#include "localserver/web/WebServices.h"
#include "model/Config.h"
#include "model/UserSession.h"
#include "runtime/Guard.h"
#include "test_support/Support.h"
#include "utils/HttpLoader.h"
#include "utils/LoadURL.h"
#include "utils/ReportLog.h"
#include "utils/URLLoaderAutoOperatePPU.h"

namespace velmora {
namespace {

class Web : public testing::Test, public CallbackOwner {
 protected:
  // The server must listen before its address is read. The queue is reset here too, so that
  // reports left by other tests do not count.
  Web() {
    web.http.listen();
    Settings::instance().appServer = web.http.address();
    Config::clientType = 7;
    URLLoaderAutoOperatePPU::uidString = "1001";
    URLLoaderAutoOperatePPU::readPPU = [this] { return ppu; };
    URLLoaderAutoOperatePPU::storePPU = [this](const QString& renewed) { ppu = renewed; };
    logIn();
    ReportLog::resetForTest();
    // Echoes two parameters as name/page, so a test sees how they arrived after encoding and
    // decoding.
    web.http.on("/who", web.loggedIn([](const localserver::HttpRequest& request) {
      return localserver::HttpResponse{200, (request.value("name") + "/" + request.value("page")).toUtf8()};
    }));
  }
  // The hooks hold a pointer to this fixture, so they must be replaced before it is gone.
  ~Web() override {
    ReportLog::resetForTest();
    URLLoaderAutoOperatePPU::readPPU = [] { return QString(); };
    URLLoaderAutoOperatePPU::storePPU = [](const QString&) {};
  }

  void logIn() {
    const QByteArray cookie = sessions.issueCookie("1001");
    // Keeps the part before the first semicolon, which is the name and value without the
    // attributes.
    ppu = QString::fromUtf8(cookie.left(cookie.indexOf(';')));
  }

  static localserver::HttpServer::Handler setCookie(const QByteArray& header) {
    // Copies the header, because the handler is still used after the caller's argument has gone.
    return [=](const auto&) { return localserver::HttpResponse{200, "", "text/plain", {{"Set-Cookie", header}}}; };
  }
  // Starts the call; its outcome is added to answers.
  void call(const URLRequest& request) {
    // This reference ends with the method, while the tests wait for the outcome after it has
    // returned.
    const auto loader = std::make_shared<URLLoaderAutoOperatePPU>(request);
    const auto keep = bound(
        [this](EventObject& event) { answers += event.type() + ":" + static_cast<WebEvent&>(event).dataAsString; });
    loader->addEventListener(loader->COMPLETE, keep);
    loader->addEventListener(loader->IO_ERROR, keep);
    loader->start();
  }
  // Returns the first outcome as type:text, or "silence" if none comes in time, so a missing
  // answer shows up as a failed comparison.
  QString answerTo(const URLRequest& request) {
    answers.clear();
    call(request);
    return waitFor([&] { return !answers.isEmpty(); }) ? answers.first() : "silence";
  }

  // Must be declared before the two references below, which are taken from it.
  localserver::World world{{.bare = true}};
  localserver::WebSessions& sessions = world.get<localserver::WebSessions>();
  localserver::WebServices& web = world.get<localserver::WebServices>();
  // The stored cookie as PPU=value. Empty means that there is none.
  QString ppu;
  QStringList answers;
};

TEST_F(Web, CallsCarryTheCookieTheClientTypeAndTheUid) {
  const QString who = web.http.address() + "/who";
  // Parameters join the query that the address already has. The signs &, = and + would split or
  // change the name if they were not escaped.
  EXPECT_EQ(answerTo({who + "?page=2&size=1", "GET", {{"name", "李&=+雷"}, {"uid", "5"}}}), "complete:李&=+雷/2");
  // The percent sign is escaped as well, otherwise %41 would arrive as A.
  EXPECT_EQ(answerTo({who, "POST", {{"name", "a b"}, {"page", "%41"}}}), "complete:a b/%41");
  ppu = "PPU=\"stolen\"";
  EXPECT_EQ(answerTo({who}), "ioError:not logged in");
  EXPECT_EQ(ppu, "");
  EXPECT_EQ(answerTo({who}), "ioError:not logged in");
  // A refusal concerns the cookie that was sent. If another one has been stored while the call was
  // under way, it must survive.
  ppu = "PPU=\"stolen\"";
  answers.clear();
  call({who});
  ppu = "PPU=\"fetched since\"";
  ASSERT_TRUE(waitFor([&] { return !answers.isEmpty(); }));
  EXPECT_EQ(ppu, "PPU=\"fetched since\"");
  web.http.close();
  EXPECT_EQ(answerTo({who}), "ioError:");
}

TEST_F(Web, OnlyAPassportCookieForTheSameUserRenewsTheCookie) {
  const QString who = web.http.address() + "/who", before = ppu;
  // Replaces the handler of /who, so from here on that path checks no login and just sends the
  // given header.
  const auto answerWith = [&](const QByteArray& header) {
    web.http.on("/who", setCookie(header));
    answerTo({who});
    return ppu;
  };
  EXPECT_EQ(answerWith("session=1; Path=/"), before);
  // The name must match as a whole, not merely end in PPU.
  EXPECT_EQ(answerWith("XPPU=\"1\""), before);
  EXPECT_EQ(answerWith("PPU=\"new\"; Path=/; Expires=Wed, 21 Oct 2099 07:28:00 GMT"), "PPU=\"new\"");
  // A server deletes a cookie by sending an empty or an expired one.
  for (const char* gone : {"PPU=; Expires=Thu, 01 Jan 1970 00:00:00 GMT", "PPU=\"\"", "PPU=\"old\"; Max-Age=0",
                           "PPU=\"old\"; Expires=Thu, 01 Jan 1970 00:00:00 GMT"}) {
    // The previous round has emptied the cookie, so each round needs a fresh one to lose.
    ppu = "PPU=\"new\"";
    EXPECT_EQ(answerWith(gone), "") << gone;
  }
  // Two headers of the same name, in lower case: the cookie must be found whatever the case, and
  // next to another cookie.
  web.http.on("/two", [](const auto&) {
    return localserver::HttpResponse{
        200, "", "text/plain", {{"set-cookie", "PPU=\"newer\""}, {"set-cookie", "lang=zh"}}};
  });
  answerTo({web.http.address() + "/two"});
  EXPECT_EQ(ppu, "PPU=\"newer\"");
  // By the server's clock, the cookie is good for an hour, however far this device's clock is ahead.
  web.http.on("/behind", [](const auto&) {
    return localserver::HttpResponse{200,
                                     "",
                                     "text/plain",
                                     {{"Date", "Wed, 21 Oct 2015 07:28:00 GMT"},
                                      {"Set-Cookie", "PPU=\"hour\"; Expires=Wed, 21 Oct 2015 08:28:00 GMT"}}};
  });
  answerTo({web.http.address() + "/behind"});
  // Checks the cookie and puts back the value that the following steps compare with.
  EXPECT_EQ(std::exchange(ppu, "PPU=\"newer\""), "PPU=\"hour\"");

  answers.clear();
  // The handler of /who still sends the expired cookie of the last round. Had the answer been
  // accepted after the change of user, the stored cookie would be gone.
  call({web.http.address() + "/who"});
  URLLoaderAutoOperatePPU::uidString = "1002";
  ASSERT_TRUE(waitFor([&] { return !answers.isEmpty(); }));
  EXPECT_EQ(answers, QStringList("ioError:")) << "another user's answer";
  EXPECT_EQ(ppu, "PPU=\"newer\"");

  answers.clear();
  // The answer offers a new cookie, which must not bring back a login that has ended meanwhile.
  call({web.http.address() + "/two"});
  ppu = "";
  UserSession::instance().end();
  ASSERT_TRUE(waitFor([&] { return !answers.isEmpty(); }));
  EXPECT_EQ(answers, QStringList("ioError:")) << "nobody is logged in";
  EXPECT_EQ(ppu, "");
}

TEST_F(Web, TheCookieStaysWithItsHostWhenRedirected) {
  localserver::HttpServer other(world);
  other.listen();
  // The cookie travels in a header named ppu, and this handler sends back what it received.
  const auto tellCookie = [](const localserver::HttpRequest& request) {
    return localserver::HttpResponse{200, "cookie=" + request.header("ppu")};
  };
  other.on("/there", tellCookie);
  web.http.on("/there", tellCookie);
  // The handler below refers to this variable, so a new value changes where the next call is led.
  QByteArray target = "/there";
  web.http.on("/away", [&](const auto&) {
    return localserver::HttpResponse{302, "", "text/plain", {{"Location", target}}};
  });
  EXPECT_EQ(answerTo({web.http.address() + "/away"}), "complete:cookie=" + ppu);
  target = other.address().toUtf8() + "/there";
  EXPECT_EQ(answerTo({web.http.address() + "/away"}), "complete:cookie=");
  // The path now leads to itself, and the call must end with an error instead of following for
  // ever.
  target = "/away";
  EXPECT_EQ(answerTo({web.http.address() + "/away"}), "ioError:") << "round and round";

  const QString before = ppu;
  other.on("/there", setCookie("PPU=\"theirs\""));
  target = other.address().toUtf8() + "/there";
  answerTo({web.http.address() + "/away"});
  EXPECT_EQ(ppu, before) << "nor does another host renew it";
}

// A network with a login page of its own answers every request with that page.
TEST_F(Web, ReportsThatWereLedAwayAreSentAgain) {
  int uploads = 0;
  web.http.on("/portal", [](const auto&) { return localserver::HttpResponse{200, "log in, please"}; });
  web.http.on("/logreport/batup", [&](const auto&) {
    ++uploads;
    return localserver::HttpResponse{302, "", "text/plain", {{"Location", "/portal"}}};
  });
  ReportLog::startReport("1", "x");
  // The portal's page arrives with status 200, yet it must not count as delivery. Waiting for the
  // upload to end ensures that the client has seen that page before the clock moves.
  ASSERT_TRUE(waitFor([&] { return uploads == 1 && !ReportLog::isUploading(); }));
  Clock::instance().advance(100'000);
  EXPECT_TRUE(waitFor([&] { return uploads == 2; }));
}

TEST_F(Web, HttpLoaderServesOneRequest) {
  QStringList told;
  const auto load = [&](const QString& path) {
    told.clear();
    const auto loader = std::make_shared<HttpLoader>();
    loader->addListener(HttpLoader::COMPLETE, [&](const QString& text) { told += "complete:" + text; });
    loader->addListener(HttpLoader::ERROR, [&] { told += "error"; });
    loader->load(web.http.address() + path);
    // A loader takes one request even while the first is under way, and the refused second one
    // must not disturb the first.
    EXPECT_THROW(loader->load(web.http.address() + path), Error);
    EXPECT_TRUE(waitFor([&] { return !told.isEmpty(); }));
    return told.join(',');
  };
  EXPECT_TRUE(load("/config/dictConfig.xml").contains("<dict k1=\"1\" k2=\"*\" v=\"1\"/>"));
  EXPECT_EQ(load("/config/none.xml"), "error");
  EXPECT_EQ(load("/config/../../CMakeLists.txt"), "error");
  // An empty address throws at once instead of being reported to the listeners.
  EXPECT_THROW(std::make_shared<HttpLoader>()->load(""), Error);
}

TEST_F(Web, LoadURLTellsProgressAndOutcome) {
  web.http.on("/big", [](const auto&) { return localserver::HttpResponse{200, QByteArray(300'000, 'x')}; });
  // No handler is registered for /small, so the second round ends in an error.
  for (const bool there : {true, false}) {
    QStringList told;
    const auto loader = std::make_shared<LoadURL>();
    for (const char* type : {LoadURL::COMPLETE, LoadURL::ERROR, LoadURL::PROGRESS})
      loader->addEventListener(type, [&](EventObject& event) { told += event.type(); });
    loader->startLoad(web.http.address() + (there ? "/big" : "/small"));
    ASSERT_TRUE(waitFor([&] { return told.contains("complete") || told.contains("error"); }));
    // The outcome must come after the progress events, not between them.
    EXPECT_EQ(told.last(), there ? "complete" : "error");
    if (there) {
      EXPECT_EQ(loader->getURLInfo().size(), 300'000);
      EXPECT_EQ(loader->getProgress(), std::pair(300'000LL, 300'000LL));
    }
  }

  // The length is given because the zero byte would end a C string. These bytes are not valid
  // UTF-8, so passing them through text would change them.
  const QByteArray noText("\xFF\0\xD8", 3);
  web.http.on("/bytes", [&](const auto&) { return localserver::HttpResponse{200, noText}; });
  const auto loader = std::make_shared<LoadURL>();
  loader->startLoadEx(web.http.address() + "/bytes", LoadURL::BINARY);
  EXPECT_TRUE(waitFor([&] { return loader->getURLBytes() == noText; }));
}

// Returns the report without the fields that differ from run to run.
QString fields(const QString& report) {
  QStringList kept;
  for (const QString& pair : report.split('&'))
    if (!pair.startsWith("os=") && !pair.startsWith("fpv=") && !pair.startsWith("token=")) kept += pair;
  return kept.join('&');
}

// Three reports are started but two arrive, as one without an event name is not sent. Extra fields
// follow the fixed ones, so k may occur twice, and a line break becomes a space.
TEST_F(Web, ReportsNameTheirEventInAFixedOrder) {
  ReportLog::startReport("1001", "");
  ReportLog::startReport("1001", "login_1", {"k", "note"}, {"xml", "two\nlines"});
  ReportLog::startReport("1001", "odd", {"cid", "vip"}, {"12"});
  ASSERT_TRUE(waitFor([&] { return web.reports.size() == 1 && !ReportLog::isUploading(); }));
  EXPECT_EQ(fields(web.reports[0]),
            "t=android&k=login_1&v=3.0.0&uid=1001&mac=&industryid=-1&isvip=-1&k=xml&note=two lines");
  Clock::instance().advance(100'000);
  ASSERT_TRUE(waitFor([&] { return web.reports.size() == 2; })) << "the rest follows after the pause";
  // Two names with one value do not match, so nothing is added after the fixed fields.
  EXPECT_TRUE(web.reports[1].endsWith("&isvip=-1"));
}

TEST_F(Web, RefusedReportsAreAllThereWhenTheServerComesBack) {
  int uploads = 0;
  web.http.onRequest = [&](const auto&) { ++uploads; };
  // Moves the clock by one second per check until another request arrives, so the length of the
  // client's pause need not be known.
  const auto nextUpload = [&] {
    return waitFor([&, before = uploads] {
      if (uploads == before) Clock::instance().advance(1000);
      return uploads > before;
    });
  };
  // Each of the three faults meets two new reports, while the earlier ones are still waiting.
  for (const char* fault : {"/ fail 503", "/ hangup", "/ silent"}) {
    addFault(world.calls, fault);
    ReportLog::startReport("1", "first");
    ReportLog::startReport("1", "second");
    ASSERT_TRUE(nextUpload());
  }
  EXPECT_TRUE(web.reports.empty());

  world["/"].mend();
  ASSERT_TRUE(nextUpload());
  ASSERT_TRUE(waitFor([&] { return !web.reports.empty(); }));
  // Three rounds of two make six: nothing was lost, and nothing was sent twice.
  EXPECT_EQ(web.reports.size(), 6);
  EXPECT_EQ(web.reports.filter("&k=first&").size(), 3);
}

// A report answered with 404 is given up, unlike those that met a 503, a hangup or silence in the
// test above.
TEST_F(Web, ReportsThatNobodyTakesDoNotPileUp) {
  addFault(world.calls, "/ next 1 fail 404");
  ReportLog::startReport("1", "refused");
  ASSERT_TRUE(waitFor([] { return !ReportLog::isUploading(); }));
  // The unanswered upload keeps the client busy while 1,500 more reports are added.
  addFault(world.calls, "/ next 1 silent");
  for (int i = 0; i < 1500; ++i) ReportLog::startReport("1", QString("event%1").arg(i));
  const auto hasLast = [&] { return !web.reports.filter("&k=event1499&").isEmpty(); };
  ASSERT_TRUE(waitFor([&] {
    Clock::instance().advance(1000);
    return hasLast();
  }));
  // At least 499 of the 1,500 were dropped, yet the newest one got through.
  EXPECT_LE(web.reports.size(), 1001);
  EXPECT_TRUE(web.reports.filter("&k=refused&").isEmpty());
}

TEST_F(Web, TheServerSetsTheBatchSizeAndThePause) {
  // The cases build on each other. The first sets 2 reports and 30 seconds, rounding 2.9 down and
  // reading the number in quotes. The next three hold unusable values, which must leave both
  // settings as they were.
  const struct {
    const char* answer;
    quint32 count;
    double seconds;
  } cases[] = {{R"({"internum":2.9,"intertime":"30"})", 2, 30},
               {R"({"internum":0,"intertime":"soon"})", 2, 30},
               {"<html>", 2, 30},
               {R"({"internum":-5,"intertime":1e300})", 2, 30},
               {R"({"internum":1,"intertime":0.5})", 1, 0.5}};
  int uploads = 0;
  web.http.onRequest = [&](const auto&) { ++uploads; };
  for (const auto& one : cases) {
    web.reportAnswer = one.answer;
    // The size is read before the loop, since the answer may change it. Exactly one full batch is
    // started, so it goes out without moving the clock.
    const qsizetype before = web.reports.size(), count = ReportLog::BatchUploadCount;
    for (qsizetype i = 0; i < count; ++i) ReportLog::startReport("1", "x");
    ASSERT_TRUE(waitFor([&] { return web.reports.size() == before + count; }));
    // The server has answered, but the client may not have received it yet.
    waitFor([&] { return ReportLog::BatchUploadCount == one.count && !ReportLog::isUploading(); });
    EXPECT_EQ(ReportLog::BatchUploadCount, one.count) << one.answer;
    EXPECT_EQ(ReportLog::AUTO_UPLOAD_TIMER_SECONDS, one.seconds) << one.answer;
  }
  // One upload per case: a full batch travels in a single request.
  EXPECT_EQ(uploads, int(std::size(cases)));
}

}  // namespace
}  // namespace velmora
