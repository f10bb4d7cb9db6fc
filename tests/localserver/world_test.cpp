/*
 * Exercises the local server that stands in for the real one in the app's tests: how services
 * register, how calls are checked, and how faults, delays and held answers behave. Tests of single
 * parts create a World and call it directly. Those based on Roads send real requests over four
 * different roads and collect the answers as short texts, so one table of expectations can cover
 * them all. The last tests check that random faults and garbled data can be repeated with a seed,
 * and that posts and customers' messages behave plausibly.
 */
#include "../imsocket/msg_Chat.h"
#include "imsocket/hire/IHire.h"
#include "imsocket/sign/ISign.h"
#include "localserver/Demo.h"
#include "localserver/calls/Nonsense.h"
#include "localserver/calls/Terms.h"
#include "localserver/chat/ChatServer.h"
#include "localserver/desk/DeskServices.h"
#include "localserver/posts/Elsewhere.h"
#include "localserver/zp/HireService.h"
#include "runtime/Http.h"

namespace velmora {
namespace {

using localserver::World;
using testing::ElementsAre;

// A small service that exists just for these tests. It adds a web call to the world and answers
// with its own counter, which shows whether two worlds share state. The handler refers to this
// object, so the object must outlive the calls to it.
struct Coupons {
  explicit Coupons(World& world) {
    world.get<localserver::HttpServer>().on("/coupons/count", [this](const auto&) {
      return localserver::HttpResponse{200, QByteArray::number(count)};
    });
  }
  int count = 0;
};
// Defining this object is enough to make Coupons part of the worlds created later. The tests never
// name it.
const World::Member<Coupons> coupons;

TEST(World, ServicesJoinByThemselvesAndEachWorldHasItsOwn) {
  World one, other;
  // Besides full names, beginnings that end in "/" or "." are accepted and stand for a group of
  // calls. A misspelt name throws even below a known beginning, as does "orders" without its dot.
  for (const char* name : {"/coupons/count", "/coupons/", "orders.rush", "vip.", "hire.getuserinfo2", "/voiceupload"})
    EXPECT_NO_THROW(one[name]) << name;
  for (const char* name : {"/coupons/cuont", "orders", "hire.getuserinfo3"}) EXPECT_ANY_THROW(one[name]) << name;
  one.get<Coupons>().count = 3;
  EXPECT_EQ(one.get<Coupons>().count, 3);
  EXPECT_EQ(other.get<Coupons>().count, 0);
}

TEST(World, SaysOfEachCallWhatItMayCarry) {
  World world;
  // The coupon call is exempt because it deliberately has no terms. Another test needs it that
  // way.
  for (const QString& name : world.calls.served())
    EXPECT_TRUE(world.calls.hasTerms(name) || name.startsWith("/coupons/")) << name.toStdString() << " takes anything";
}

TEST(World, TakesTheTermsOfACallOnce) {
  World world;
  EXPECT_ANY_THROW(localserver::Terms(world, "/promote"));
}

TEST(World, ComplainsOfACallThatMayCarryAnything) {
  World world;
  // Just the first call may cause a complaint, as it is served but has no terms. The second is not
  // served at all, and ElementsAre with one matcher would fail on a second complaint.
  for (const char* name : {"/coupons/count", "/nobody/serves"}) world.calls.judge({.name = name});
  EXPECT_THAT(world.calls.complaints, ElementsAre(testing::Truly([](const QString& complaint) {
                return complaint.contains("Terms(world, \"/coupons/count\")");
              })));
}

TEST(World, HoldsNobodyToItsTermsOnALineWhereHeIsNotLoggedIn) {
  World world;
  const auto complaintsOf = [&](quint64 uid) {
    // The same values are judged twice, with a uid and with 0 for a connection without a login.
    // Taking the complaints out with exchange() keeps the first result from counting in the
    // second.
    world.calls.judge({.name = "/refreshcount",
                       .values = {{"cateId", "8|10"}, {"productId", "100301"}},
                       .carrier = "user.http_request",
                       .uid = uid,
                       .method = "POST"});
    return std::exchange(world.calls.complaints, {}).size();
  };
  EXPECT_EQ(complaintsOf(localserver::demo::SHOP), 1);
  EXPECT_EQ(complaintsOf(0), 0);
}

TEST(World, NamesThePortThatAnotherProgramUses) {
  QTcpServer other;
  ASSERT_TRUE(other.listen(QHostAddress::LocalHost));
  const quint16 port = other.serverPort();
  // The occupied port is tried first for the IM server and then for the web server. The other one
  // gets port 0, which lets the system pick a free port.
  for (const auto& [im, web] : {std::pair(port, quint16(0)), std::pair(quint16(0), port)}) {
    World world;
    EXPECT_FALSE(world.listen("127.0.0.1", im, web));
    EXPECT_THAT(world.errorText().toStdString(), testing::HasSubstr("port " + std::to_string(port)));
  }
}

// Base of the tests on the four ways to call the local server: a web page, a page that the IM server fetches, a
// recruitment command and an IM operation. Records each answer as "code text".
class Roads : public Chat {
 protected:
  void SetUp() override {
    world.get<localserver::DeskServices>();
    world.get<localserver::HireService>().onCommand("list",
                                                    [this](auto&, const auto& values) { return serve(values); });
    users.onRelayed("/relayed", [this](auto&, const auto& request) { return serve(request.values); });
    web.http.on("/page", [this](const auto& request) {
      return localserver::HttpResponse{200, serve(request.values).toUtf8()};
    });
    ASSERT_TRUE(web.http.listen());
    login("fangchan");
    // The part before the first semicolon is the name and value of the cookie. The attributes
    // after it do not belong in a request.
    cookie = world.get<localserver::WebSessions>().issueCookie(QByteArray::number(uidOf("fangchan"))).split(';')[0];
  }
  // The pages of three roads end here, so served tells whether a handler ran at all. A request
  // with p=2 gets "page2".
  QString serve(const QMultiMap<QString, QString>& values) {
    ++served;
    return "page" + values.value("p");
  }
  // Makes a callback that adds the answer to the list. The text is taken from the response just
  // when the call succeeded and the type fits; otherwise the entry ends after the space, as in
  // "500000 ".
  template <class Response, class Text>
  SocketCallback note(Text text) {
    return bound([this, text](const SocketDataAgent& agent) {
      const auto* const response = agent.as<Response>();
      answers += QString("%1 %2").arg(agent.code).arg(response && agent.code == OK ? text(*response) : "");
    });
  }
  // Picks the road by the name of the call. Any name other than the three tested for goes to the
  // sign-in state, which ignores the page.
  void send(const QString& name, const QString& page = "1") {
    const auto data = [](const auto& response) { return QString(response.data); };
    if (name == "/page") {
      // The subscription is stored so that it lasts until the answer has come.
      requests.push_back(sendHttp({.url = QUrl(web.http.address() + "/page?p=" + page)}, [this](const auto& reply) {
        answers += QString("%1 %2").arg(reply.status).arg(reply.ok() ? QString(reply.body) : "");
      }));
    } else if (name == "/relayed") {
      UserHttpRequestReq item;
      item.url = "https://web.example/relayed?p=" + page, item.cookie = cookie;
      IMSocket::user().httpRequest(item, note<UserHttpRequestResp>(data));
    } else if (name == "hire.list") {
      HireHttpRequestReq item;
      item.cmd = "list", item.postparam = {"p=" + page};
      IMSocket::hire().hireHttpRequestReq(item, note<HireHttpRequestResp>(data));
    } else {
      IMSocket::sign().getState(
          {}, note<GetStateResp>([](const auto& state) { return QString::number(state.sign_day_count); }));
    }
  }
  // Gives the oldest answer that has not been taken yet. If none arrives in time, "none" makes the
  // comparison fail with a readable text.
  QString nextAnswer() {
    return waitFor([&] { return !answers.isEmpty(); }) ? answers.takeFirst() : "none";
  }
  QString answerTo(const QString& name, const QString& page = "1") {
    send(name, page);
    return nextAnswer();
  }

  QString cookie;
  int served = 0;
  QStringList answers;
  std::vector<Subscription> requests;
};

TEST_F(Roads, AFaultTakesTheFormOfItsRoadAndHitsOneCall) {
  // The same fault looks different on each road: "fail" is 500 for a web page but 500000 over the
  // IM connection, and "refuse" is a successful answer with an error inside for pages, but an
  // error code for an IM operation.
  const struct {
    const char *name, *fault, *answer;
  } cases[] = {
      {"/page", "fail", "500 "},
      {"/page", "fail 503", "503 "},
      {"/page", "refuse -7 余额不足", R"(200 {"code":-7,"errMsg":"余额不足","msg":"余额不足","respCode":-7})"},
      {"/page", "say \"{ a\"", "200 { a"},
      {"/page", "garble", "200 <html>"},
      {"/relayed", "fail", "500000 "},
      {"/relayed", "refuse", R"(200000 {"code":-1,"errMsg":"","msg":"","respCode":-1})"},
      {"/relayed", "garble", "200000 <html>"},
      {"hire.list", "refuse -2 不行", R"(200000 {"resultcode":-2,"resultmsg":"不行"})"},
      {"hire.list", "say {", "200000 {"},
      {"sign.get_state", "refuse 410002", "410002 "},
      {"sign.get_state", "fail", "500000 "},
  };
  for (const auto& one : cases) {
    SCOPED_TRACE(QString("%1 %2").arg(one.name, one.fault).toStdString());
    const QString good = answerTo(one.name);
    addFault(world.calls, QString("%1 next %2").arg(one.name, one.fault));
    // A call on another road comes between the fault and its target, and must neither be hit by
    // the fault nor use it up. The last five characters leave out the code, which differs by road.
    EXPECT_EQ(answerTo(one.name == QString("/page") ? "/relayed" : "/page").right(5), "page1") << "another call";
    served = 0;
    EXPECT_THAT(answerTo(one.name).toStdString(), testing::StartsWith(one.answer));
    // Garbling needs a real answer to spoil, so the handler runs once. The other faults replace
    // the answer, and the handler must not run.
    EXPECT_EQ(served, one.fault == QString("garble") ? 1 : 0);
    EXPECT_EQ(answerTo(one.name), good);
  }
  // These lack a call or a fault, lack the number of a delay, count zero calls, carry an extra
  // word, or name an unknown call.
  for (const char* wrong : {"", "/page", "/page late", "/page next 0 fail", "/page silent twice", "/pgae fail"})
    EXPECT_THROW(addFault(world.calls, wrong), std::invalid_argument) << wrong;
}

// ./run recognises the local server by this answer.
TEST_F(Roads, AnEmptyRequestIsAnsweredWithTheServersNameDespiteFaults) {
  addFault(world.calls, "* silent");
  QTcpSocket socket;
  socket.connectToHost(QHostAddress::LocalHost, web.http.port());
  socket.write("\r\n\r\n");
  // peek() leaves the bytes in the socket, so each look sees the answer from its beginning, even
  // if it arrives in pieces.
  EXPECT_TRUE(waitFor([&] { return socket.peek(1000).contains("velmora-localserver"); }));
}

TEST_F(Roads, HeldAnswersComeInTheOrderThatTheTestChooses) {
  for (const char* name : {"/page", "/relayed", "hire.list"}) {
    SCOPED_TRACE(name);
    const auto route = world[name];
    // Three rules overlap here. Page 1 never gets an answer, the second and third calls are held
    // back, and page 3 also fails, so its held answer is the error.
    route.with("p", "1").silent();
    route.after(1).next(2).hold();
    route.with("p", "3").fail(500);
    for (const int page : {1, 2, 3}) {
      send(name, QString::number(page));
      // Waiting for each call to arrive fixes the order on the server, on which the rules about
      // the second and third call depend.
      ASSERT_TRUE(waitFor([&] { return route.count() == page; }));
    }
    EXPECT_THAT(answerTo(name, "4").toStdString(), testing::HasSubstr("page4"));
    EXPECT_EQ(route.held(), 2);
    // The index counts the held answers from 0, so 1 is page 3 with its error. The release without
    // an index then gives page 2, and a further one throws because nothing is held any more.
    route.release(1);
    EXPECT_EQ(nextAnswer(), "500 ");
    route.release();
    EXPECT_THAT(nextAnswer().toStdString(), testing::HasSubstr("page2"));
    EXPECT_ANY_THROW(route.release());
    // Mending removes the rules but not the record of calls, so the values of p below include
    // those from before it.
    route.mend();
    route.late(1);
    EXPECT_THAT(answerTo(name).toStdString(), testing::HasSubstr("page1"));
    EXPECT_THAT(route.values("p"), ElementsAre("1", "2", "3", "4", "1"));
  }
  // The recruitment command travels inside this IM operation, so its five calls are counted there
  // too. The login made in SetUp() is on record as well.
  EXPECT_EQ(world["hire.http_request"].count(), 5);
  EXPECT_EQ(world["user.login"].last().value("username"), "fangchan");
}

TEST_F(Roads, JumbledAnswersOvertakeEachOther) {
  const QStringList pages{"1", "2", "3", "4", "5", "6"};
  world["/relayed"].jumble(200);
  for (const QString& page : pages) send("/relayed", page);
  ASSERT_TRUE(waitFor([&] { return answers.size() == pages.size(); }));
  QStringList inOrder = answers;
  // Sorting as text gives the order of sending, since the page numbers have one digit each.
  inOrder.sort();
  EXPECT_NE(answers, inOrder);
}

TEST(Chance, IsTheSameAgainWithTheSameSeed) {
  const auto lost = [](int seed) {
    World world;
    world.calls.seed = seed;
    addFault(world.calls, "* onein 12 silent");
    std::vector<int> lost;
    for (int call = 0; call < 1200; ++call)
      if (world.calls.receive({.name = "vip.get_info"}).fault.kind == localserver::Fault::SILENT) lost.push_back(call);
    return lost;
  };
  // One call in 12 out of 1200 gives 100 on average. The margin of 30 allows for chance, and the
  // fixed seed keeps the result the same in every run.
  EXPECT_NEAR(double(lost(1).size()), 100, 30);
  EXPECT_EQ(lost(1), lost(1));
  EXPECT_NE(lost(1), lost(2));
}

TEST(Elsewhere, ChangesWhatIsShownOfAPostAndOfAJob) {
  World world;
  auto& elsewhere = world.get<localserver::Elsewhere>();
  for (const quint64 uid : {localserver::demo::BROKER, localserver::demo::RECRUITER}) {
    const auto shown = [&] {
      return world.get<localserver::Posts>().shownOf(*world.get<localserver::People>().find(uid));
    };
    // A copy of the post is needed, because shown() returns a new list each time and the post
    // changes its id below.
    const localserver::Post post = shown().last();
    const auto alike = [&] { return std::ranges::count(shown(), post.text, &localserver::Post::text); };
    elsewhere.refresh(uid, post.id);
    // After the refresh another post is last, so the refreshed one has moved. The copy then makes
    // two posts with the same text, and closing the first leaves one.
    EXPECT_NE(shown().last().id, post.id);
    elsewhere.copy(uid, post.id);
    EXPECT_EQ(alike(), 2);
    elsewhere.close(uid, post.id);
    EXPECT_EQ(alike(), 1);
  }
}

TEST(Customers, DateAndNumberTheirWordsByTheirOwnPhones) {
  World world;
  // The clock stands still, so differences between the numbers come from the phone's setting
  // alone. The former clock is restored at the end of the test.
  const QScopedValueRollback<std::function<qint64()>> clock(World::clock, [] { return 1'700'000'000'000; });
  auto& messages = world.get<localserver::ChatServer>().messages;
  const auto write = [&] { return messages.write(localserver::demo::LIN, localserver::demo::BROKER, "在吗？"); };
  const quint64 right = write();
  EXPECT_NEAR(double(right), 1.7e12, 1000);
  messages.misset(localserver::demo::LIN, 24 * 3600);
  const quint64 fast = write();
  // One day is 86,400,000 ms, and the number must be larger by exactly that amount.
  EXPECT_EQ(fast, right + 24 * 3600 * 1000);
  messages.misset(localserver::demo::LIN, 0);
  // With the clock set right again, the time alone would give a number a day lower than the last
  // one. The phone therefore continues from its last number.
  EXPECT_EQ(write(), fast + 1) << "a phone numbers what it sends in order";
}

TEST(Nonsense, IsTheSameForASeedAndOftenKeepsTheForm) {
  const QByteArray page = R"({"respCode":0,"respData":[{"id":1,"title":"a"},{"id":2,"title":"b"}]})";
  proto::user::CUserLoginReq message;
  message.set_username("fangchan"), message.set_passwd("secret"), message.set_status(1);
  const QByteArray bytes = QByteArray::fromStdString(message.SerializeAsString());
  int pages = 0, messages = 0;
  for (int seed = 1; seed <= 100; ++seed) {
    const QByteArray text = localserver::garbledPage(page, seed), body = localserver::garbledMessage(bytes, seed);
    EXPECT_EQ(text, localserver::garbledPage(page, seed));
    // Counts the pages that were changed but are still JSON objects. Such pages get past the
    // parser and reach the code that reads the fields.
    pages += QJsonDocument::fromJson(text).isObject() && text != page;
    // Parsing overwrites message, which is harmless since its original bytes were saved before the
    // loop.
    messages += message.ParseFromString(body.toStdString()) && message.has_username() && body != bytes;
  }
  // The limits are low on purpose: of 100 seeds, more than 20 pages and more than 10 messages must
  // keep their form.
  EXPECT_GT(pages, 20);
  EXPECT_GT(messages, 10);
  // Seed 0 is the exception, as its result must not be parseable at all.
  EXPECT_FALSE(message.ParseFromString(localserver::garbledMessage(bytes, 0).toStdString()));
}

}  // namespace
}  // namespace velmora
