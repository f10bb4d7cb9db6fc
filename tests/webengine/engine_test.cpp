/*
 * Loads small pages from a local HTTP server into the web engine that the web module supplies, and
 * checks what they show, report, ask and are denied. The fixture is the engine's client: the
 * callbacks only record what happens, and the tests wait until the records show the expected
 * state. The server reads `html` at each request, so a test sets it before it loads a page.
 * Records outlive a load, so a test that expects the same result twice has to clear them in
 * between.
 */
#include <gmock/gmock.h>

#include <QtGui/QMouseEvent>

#include "localserver/World.h"
#include "localserver/web/HttpServer.h"
#include "screens/web/WebModule.h"
#include "test_support/Support.h"

namespace velmora {
namespace {

// An upper limit for conditions that should come true; a wait ends as soon as its condition holds.
constexpr int ENGINE_PATIENCE_MS = 60'000;

// Tests the real web engine. The scripts in the test's pages write their results behind the "#" of the page's address,
// where reports() finds them.
class RealEngine : public testing::Test, public WebEngine::Client {
 protected:
  void SetUp() override {
    http.listen();
    // Also answers paths such as /map or /report that have no handler of their own. `asked` keeps
    // each path, so that a test can tell a real request from a mere change of the fragment.
    http.on("/", [this](const localserver::HttpRequest& request) {
      asked.append(request.path);
      return localserver::HttpResponse{request.path == "/gone" ? 404 : 200, html.toUtf8(), "text/html; charset=utf-8"};
    });
    engine = engineOfWebModule();
    ASSERT_TRUE(engine);
    engine->client = this;
    engine->resize(720, 1000);
    // Half of the widget's 720 pixels, so one page pixel takes two pixels of the picture, and
    // scripts read an innerWidth of 360.
    engine->setPageWidth(360);
    engine->show();
  }
  void pageReadable() override { ++readable; }
  void loadFinished(bool succeeded) override { ends.push_back(succeeded); }
  void pageLost() override {}
  void pageSays(const QString& text, bool isQuestion, std::function<void(bool)> answer) override {
    said.append(text + (isQuestion ? "?" : ""));
    // The answer may be given later or not at all; a test decides that by replacing `hear`.
    hear(answer);
  }
  void addressChanged(const QUrl& now) override { address = now; }
  void pictureAged() override {}

  bool loads(const QString& path) {
    ends.clear();
    engine->load(QUrl(http.address() + path));
    EXPECT_TRUE(waitFor([&] { return !ends.empty(); }, ENGINE_PATIENCE_MS));
    // True only if the load ended exactly once and well. A failure, no end at all or a second end
    // gives false.
    return ends == std::vector{true};
  }
  bool reports(const QString& fragment) {
    return waitFor([&] { return address.fragment() == fragment; }, ENGINE_PATIENCE_MS);
  }

  localserver::World world;
  localserver::HttpServer& http = world.get<localserver::HttpServer>();
  QString html;
  QStringList asked;
  std::vector<bool> ends;
  int readable = 0;
  QStringList said;
  std::function<void(const std::function<void(bool)>&)> hear = [](const auto& answer) { answer(true); };
  QUrl address;
  // Declared last and so destroyed first: callbacks during its destruction still find the other
  // fields alive.
  std::unique_ptr<WebEngine> engine;
};

TEST_F(RealEngine, APageShowsAsOnAPhoneAndHearsOfANewFragment) {
  html = R"(<body bgcolor=red><script>onhashchange = () => { if (location.hash == '#ask') location.hash = innerWidth })"
         "</script>";
  EXPECT_FALSE(loads("/gone"));
  ASSERT_TRUE(loads("/map"));
  // The point lies outside a page that is painted 360 pixels wide, so red there shows that the
  // page was enlarged to the whole widget.
  EXPECT_TRUE(waitFor([&] { return engine->picture().pixelColor(700, 900) == Qt::red; }, ENGINE_PATIENCE_MS));
  engine->load(QUrl(http.address() + "/map#ask"));
  EXPECT_TRUE(reports("360")) << address.toString().toStdString();
  // The second load changed only the fragment, so the page stayed, heard the event and was not
  // requested again.
  EXPECT_EQ(asked.count("/map"), 1);
}

TEST_F(RealEngine, FiguresLookAsInTheApp) {
  html = R"(<script>
    const pen = document.createElement('canvas').getContext('2d');
    const width = face => (pen.font = '40px ' + face, pen.measureText('0123456789').width);
    location.hash = width('sans-serif') == width("'Noto Sans CJK SC'");
  </script>)";
  ASSERT_TRUE(loads("/"));
  EXPECT_TRUE(reports("true")) << address.toString().toStdString();
}

TEST_F(RealEngine, TheLocalMapTellsWhereItsMarkWasPut) {
  const QString map = "/mobile/static/imbaidu.html?rand=1";
  ASSERT_TRUE(loads(map + "#setCenter&上海"));
  // The page must still be the one that got the city above; a fresh one would not know the mark.
  engine->load(QUrl(http.address() + map + "#getPos"));
  EXPECT_TRUE(reports("2&121.470000&31.230000")) << address.toString().toStdString();
  EXPECT_TRUE(address.path().endsWith("/result.html"));
}

TEST_F(RealEngine, NeitherAPageNorATextReachesALocalFile) {
  QTemporaryDir folder;
  QFile secret(folder.filePath("secret.js"));
  ASSERT_TRUE(secret.open(QIODevice::WriteOnly));
  secret.write("found = 'script'");
  secret.close();
  // Tries the file in two ways, as a script and as a request. Since onloadend follows success and
  // failure alike, the page reports in either case, and "nothing" means that both ways failed.
  const QString attack = QString(R"(<script>found = 'nothing'</script><script src="%1"></script><script>
      const file = new XMLHttpRequest;
      file.onload = () => found = 'request';
      file.onloadend = () => location = '%2/report#' + found;
      file.open('GET', '%1');
      file.send();
    </script>)")
                             .arg(QUrl::fromLocalFile(secret.fileName()).toString(), http.address());
  engine->loadText(attack);
  EXPECT_TRUE(reports("nothing")) << address.toString().toStdString();

  // The first half left "nothing" in the address, which would satisfy reports() at once.
  address.clear();
  http.on("/attack", [&](const auto&) { return localserver::HttpResponse{200, attack.toUtf8(), "text/html"}; });
  engine->load(QUrl(http.address() + "/attack"));
  EXPECT_TRUE(waitFor([&] { return asked.count("/report") == 2; }, ENGINE_PATIENCE_MS));
  EXPECT_TRUE(reports("nothing")) << address.toString().toStdString();
}

TEST_F(RealEngine, APageCanBeReadWhileACounterNeverAnswers) {
  http.on("/counter", [](const auto&) { return localserver::HttpResponse(); });
  world["/counter"].silent();
  html =
      "您好<script>onhashchange = () => { if (location.hash == '#ask') location.hash = 'heard' }</script>"
      "<img src=/counter>";
  engine->load(QUrl(http.address() + "/page"));
  EXPECT_TRUE(waitFor([&] { return readable == 1; }, ENGINE_PATIENCE_MS));
  // The unanswered picture holds back the end of the load, yet the text can already be read.
  EXPECT_TRUE(ends.empty());
  engine->load(QUrl(http.address() + "/page#ask"));
  EXPECT_TRUE(reports("heard")) << "it hears of a new fragment, too";
}

TEST_F(RealEngine, AQuestionWaitsForItsAnswerOrTheEndOfThePage) {
  html = "<script>alert('您好'); location.hash = confirm('支付') ? 'yes' : 'no'</script>";
  engine->load(QUrl(http.address() + "/ask"));
  EXPECT_TRUE(reports("yes")) << address.toString().toStdString();
  EXPECT_EQ(said, QStringList({"您好", "支付?"}));

  html = "<script>for (let i = 0; i < 9; ++i) alert(i); location.hash = 'end'</script>";
  const auto alerts = [&] {
    said.clear();
    address.clear();
    engine->load(QUrl(http.address() + "/chatter"));
    EXPECT_TRUE(reports("end")) << address.toString().toStdString();
    return said.size();
  };
  // The page calls alert nine times, but only one call gets to the client. After a touch of any of
  // the three kinds below, three do.
  EXPECT_EQ(alerts(), 1) << "he has not touched the page since it asked twice";
  const QPointingDevice screen("screen", 1, QInputDevice::DeviceType::TouchScreen, QPointingDevice::PointerType::Finger,
                               QInputDevice::Capability::Position, 1, 0);
  QMouseEvent click(QEvent::MouseButtonPress, {9, 9}, {9, 9}, Qt::LeftButton, Qt::LeftButton, {});
  QTouchEvent finger(QEvent::TouchBegin, &screen);
  QKeyEvent key(QEvent::KeyPress, Qt::Key_Return, {});
  for (QEvent* const touch : std::initializer_list<QEvent*>{&click, &finger, &key}) {
    // Goes to every inner widget, so the test need not know which of them takes the input.
    for (auto* const part : engine->findChildren<QWidget*>()) QCoreApplication::sendEvent(part, touch);
    EXPECT_EQ(alerts(), 3) << touch->type();
  }
  QCoreApplication::sendEvent(engine->findChildren<QWidget*>().constLast(), &click);

  const QPointer<WebEngine> left = engine.get();
  // Leaves the question open and destroys the engine from a timer, since the engine is still in
  // the midst of calling its client here.
  hear = [&](const auto&) { QTimer::singleShot(0, [&] { engine.reset(); }); };
  left->load(QUrl(http.address() + "/again"));
  EXPECT_TRUE(waitFor([&] { return !left; }, ENGINE_PATIENCE_MS));
  // Keeps the event loop running for a while, so that anything late from the destroyed engine
  // would show.
  waitFor([] { return false; }, 500);
}

}  // namespace
}  // namespace velmora
