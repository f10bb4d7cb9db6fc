#include "../ui/UiTest.h"
#include "runtime/Window.h"
#include "screens/web/PageFrame.h"
#include "test_support/StandInWebEngine.h"
#include "ui/alerts/AlertView.h"
#include "ui/alerts/Hints.h"

namespace velmora {
namespace {

// A window that shows a screen with a web page. Above the page, there is room for a header.
class WebPages : public UiTest {
 protected:
  WebPages() {
    StandInWebEngine::install();
    window.show();
    page->setTop(100);
    page->setBottom(0);
    page->setPercentWidth(100);
    for (const char* type : {WebPage::FINISHED, WebPage::FAILED, WebPage::ADDRESS_CHANGED})
      page->addEventListener(type, [this](EventObject& event) { told += event.type(); });
    const auto screen = std::make_shared<View>();
    screen->addChild(page);
    navigator->pushView(screen);
    seconds(1);
  }

  // The pointer is null before the first load and after the engine's deletion, so call this only
  // while an engine exists.
  static StandInWebEngine& engine() { return *StandInWebEngine::newest; }
  // Judges by position: an engine that was moved out of the window is not live, although it keeps
  // its size.
  bool isLive() const { return window.rect().intersects({engine().mapTo(&window, QPoint()), engine().size()}); }
  // Reads the stage's own painting, so it sees the picture that stands in for the engine. The
  // point lies inside the page, which begins at 100.
  QColor colourAtLeftEdge() const { return stage->picture().pixelColor(2, 300); }

  Window window{stage};
  std::shared_ptr<WebPage> page = std::make_shared<WebPage>();
  QStringList told;
};

TEST_F(WebPages, OnlyAddressesOfTheWebReachTheEngine) {
  for (const char* address : {"file:///etc/passwd", "FILE://host/etc/passwd", "/etc/passwd", "javascript:alert(1)",
                              "data:text/html,x", "qrc:/x", "view-source:http://site/", "http:", ""}) {
    // Forgets the engine of an earlier load, so that a new one would be noticed below.
    StandInWebEngine::newest.clear();
    page->load(address);
    // A refusal is also reported later, not from within load().
    EXPECT_TRUE(told.isEmpty());
    seconds(1);
    EXPECT_EQ(std::exchange(told, {}), QStringList{WebPage::FAILED}) << address;
    EXPECT_FALSE(StandInWebEngine::newest) << address;
  }
  // The scheme is accepted in capitals too, and the address comes back with it in small letters
  // and with its fragment.
  page->load("HTTPS://site/job#top");
  seconds(1);
  EXPECT_THAT(told, testing::ElementsAre(WebPage::ADDRESS_CHANGED, WebPage::FINISHED));
  EXPECT_EQ(page->address(), QUrl("https://site/job#top"));
}

TEST_F(WebPages, WithoutAnEngineALoadFails) {
  WebPage::makeEngine = [] { return nullptr; };
  page->loadText("<p>您好");
  seconds(1);
  EXPECT_EQ(told, QStringList{WebPage::FAILED});
}

TEST_F(WebPages, AHintCanBeReadAboveAPageThatGoesOn) {
  page->load("http://site/");
  const auto isOnPage = [&](double y) {
    const QPointF at(toPixels(stage->width() / 2), toPixels(y));
    // childAt() returns null where no child widget lies, which shows a gap left by the engine.
    return window.childAt(at.toPoint()) != nullptr;
  };
  page->setTop(100);
  seconds(1);
  EXPECT_TRUE(isOnPage(1000));
  showWarning("精品职位无法修改城市！");
  seconds(1);
  EXPECT_FALSE(isOnPage(1000));
  seconds(2);
  EXPECT_TRUE(isOnPage(1000));
  showPassingHint("支付失败", false);
  seconds(1);
  // The passing hint takes room near the top only, so the page goes on at 640.
  EXPECT_FALSE(isOnPage(130));
  EXPECT_TRUE(isOnPage(640));
}

TEST_F(WebPages, APictureStandsInBelowAnAlertAndInASlide) {
  page->load("http://site/");
  seconds(1);
  EXPECT_TRUE(isLive());
  EXPECT_EQ(engine().size(), QSize(720, 1180));
  EXPECT_EQ(engine().pageWidth, 360);
  colourAtLeftEdge();

  engine().colour = Qt::red;
  AlertView::say("支付失败");
  seconds(1);
  EXPECT_FALSE(isLive());
  // Full red is 255, and about half of it remains.
  EXPECT_NEAR(colourAtLeftEdge().red(), 128, 2);  // dimmed by the alert
  EXPECT_EQ(colourAtLeftEdge().blue(), 0);
  engine().colour = Qt::blue;
  // Tells the page that its picture is out of date. Without a new one, the red would remain.
  engine().client->pictureAged();
  EXPECT_EQ(colourAtLeftEdge().red(), 0);
  PopUpManager::getInstance().cleanPool();
  seconds(1);
  EXPECT_TRUE(isLive());

  engine().colour = Qt::green;
  navigator->pushView(std::make_shared<View>());
  seconds(0.2);
  EXPECT_FALSE(isLive());
  EXPECT_EQ(colourAtLeftEdge(), QColor(Qt::green));
  seconds(1);
  EXPECT_FALSE(isLive());
  std::optional<bool> answer;
  engine().client->pageSays("离开？", true, [&](bool isYes) { answer = isYes; });
  EXPECT_EQ(answer, false);  // answered with no, since another screen is open
  navigator->popView();
  seconds(1);
  EXPECT_TRUE(isLive());
  // One load in total: neither the alert nor the other screen made the page load again.
  EXPECT_EQ(engine().loaded.size(), 1);
}

TEST_F(WebPages, TheQuestionOfAPageGoesWithIt) {
  page->load("http://site/");
  seconds(1);
  std::optional<bool> answer;
  engine().client->pageSays("确认支付？", true, [&](bool isYes) { answer = isYes; });
  seconds(1);
  ASSERT_EQ(PopUpManager::getInstance().numWindows(), 1);
  page->close();
  seconds(1);
  EXPECT_EQ(PopUpManager::getInstance().numWindows(), 0);
  // Closing the page answers no, so the engine is not left waiting.
  EXPECT_EQ(answer, false);
}

TEST_F(WebPages, APageThatCanBeReadStaysThoughItsLoadNeverEnds) {
  // This engine does not report the end of a load by itself, so the frame has to decide.
  StandInWebEngine::installSilent();
  const auto frame = std::make_shared<PageFrame>();
  std::vector<bool> ends;
  frame->onEnd = [&](bool hasCome) { ends.push_back(hasCome); };
  const auto screen = std::make_shared<View>();
  screen->addChild(frame);
  navigator->pushView(screen);
  frame->load("http://site/");
  seconds(2);
  // A readable page counts as arrived, so the following minute brings no failure. The second load
  // never becomes readable and ends with false.
  engine().client->pageReadable();
  seconds(60);
  EXPECT_EQ(ends, std::vector{true});

  frame->load("http://site/other");
  seconds(60);
  EXPECT_EQ(ends, (std::vector{true, false}));
}

TEST_F(WebPages, AHiddenPageLoadsAtItsSizeAndEndsWithItsScreen) {
  page->setVisible(false);
  page->load("http://site/");
  seconds(1);
  EXPECT_FALSE(isLive());
  // The hidden engine has its full size already, so the page is laid out as it will be shown.
  EXPECT_EQ(engine().size(), QSize(720, 1180));

  told.clear();
  // The listener gives up the test's pointer and removes the page in the middle of its own event.
  // The temporary returned by std::exchange keeps the page alive until the call ends. No FINISHED
  // may follow.
  page->addEventListener(WebPage::ADDRESS_CHANGED,
                         [this](EventObject&) { std::exchange(page, {})->removeFromParent(); });
  engine().load(QUrl("http://site/result.html"));
  seconds(1);
  EXPECT_EQ(told, QStringList{WebPage::ADDRESS_CHANGED});
  // Deferred deletions wait for an event loop, so they are carried out here by hand.
  QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
  EXPECT_FALSE(StandInWebEngine::newest);
}

}  // namespace
}  // namespace velmora
