/*
 * Checks the stage as a whole: the passes that size and place elements, the way touches and keys
 * reach them, painting, frames and tweens. Probes record which hooks run, and boxes are painted
 * rectangles of a known size to lay out or tap. The clock is moved by hand, so passes and
 * animations run when a test advances it or asks the stage directly through validateNow() or
 * picture(). The tap tests depend on the pauses between touches, because a recent tap influences
 * what the next one at that place may reach.
 */
#include <gmock/gmock.h>

#include <QtGui/QWindow>

#include "runtime/Frames.h"
#include "runtime/Stage.h"
#include "runtime/Tween.h"
#include "runtime/UserInput.h"
#include "runtime/Window.h"
#include "test_support/Support.h"

using namespace velmora;
using testing::ElementsAre;

namespace {

// A container that writes its name and the pass to log, if there is one. A wanted width above 0
// replaces the size measured from its children, and the height then counts even if it is 0.
struct Probe : Container {
  std::vector<std::string>* log = nullptr;
  double wantedWidth = 0, wantedHeight = 0;

  void note(const char* pass) {
    if (log) log->push_back(name.toStdString() + " " + pass);
  }
  void commitProperties() override { note("commit"); }
  void measure() override {
    note("measure");
    Container::measure();
    // Comes after the measuring of the container, so that the wanted size is the one that remains.
    if (wantedWidth > 0) setMeasuredSize(wantedWidth, wantedHeight);
  }
  void updateDisplayList(double width, double height) override {
    note("layout");
    Container::updateDisplayList(width, height);
  }
};

std::shared_ptr<Probe> box(double width, double height, QRgb color = 0) {
  auto made = std::make_shared<Probe>();
  made->wantedWidth = width;
  made->wantedHeight = height;
  // The rectangle is drawn once in the wanted size and does not follow when the layout gives the
  // box another one.
  made->graphics().beginFill(color);
  made->graphics().drawRect(0, 0, width, height);
  return made;
}

QRectF placeOf(const Element& element) {
  return {element.x(), element.y(), element.width(), element.height()};
}

}  // namespace

TEST(Stage, RunsEachPassOnceBeforeTheNextFrameWhateverTheNumberOfChanges) {
  Stage stage(400, 300);
  std::vector<std::string> log;
  const auto outer = stage.add<Probe>();
  const auto inner = outer->add<Probe>();
  outer->name = "outer";
  inner->name = "inner";
  inner->wantedWidth = 50;
  inner->wantedHeight = 20;
  outer->log = inner->log = &log;
  int created = 0;
  inner->addEventListener(Element::CREATION_COMPLETE, Listener([&](EventObject&) { ++created; }));
  Clock::instance().advance(Clock::FRAME_MS);
  // Properties are committed from the outside in, sizes measured from the inside out since a
  // parent needs those of its children, and places given from the outside in again.
  EXPECT_THAT(log, ElementsAre("outer commit", "inner commit", "inner measure", "outer measure", "outer layout",
                               "inner layout"));
  EXPECT_EQ(placeOf(*outer), QRectF(0, 0, 50, 20));
  log.clear();
  // Fifteen changes lead to one run of the passes. The outer element commits nothing this time,
  // because just the inner one's properties were invalidated, but it measures and lays out again
  // as its child's size may matter to it.
  for (int i = 0; i < 5; ++i) {
    inner->invalidateProperties();
    inner->setWidth(60 + i);
    inner->setRight(10);
  }
  EXPECT_TRUE(log.empty());
  Clock::instance().advance(Clock::FRAME_MS);
  EXPECT_THAT(log, ElementsAre("inner commit", "inner measure", "outer measure", "outer layout", "inner layout"));
  EXPECT_EQ(created, 1);
  log.clear();
  Clock::instance().advance(1000);
  EXPECT_TRUE(log.empty());
}

TEST(Stage, PlacesByConstraintsPercentRowsColumnsAndTiles) {
  Stage stage(301, 200);
  const auto fill = box(10, 10), corner = box(40, 30), middle = box(40, 31), part = box(10, 10);
  for (const auto& each : {fill, corner, middle, part}) stage.addElement(each);
  fill->setLeft(10);
  fill->setRight(20);
  fill->setTop(5);
  corner->setRight(0);
  corner->setBottom(0);
  middle->setHorizontalCenter(0);
  middle->setVerticalCenter(-10);
  part->setPercentWidth(50);
  stage.validateNow();
  // The left and right edges give the width, 301 - 10 - 20 = 271, in place of the wanted 10.
  EXPECT_EQ(placeOf(*fill), QRectF(10, 5, 271, 10));
  EXPECT_EQ(placeOf(*corner), QRectF(261, 170, 40, 30));
  // The exact place is (301 - 40) / 2 = 130.5 and (200 - 31) / 2 - 10 = 74.5, and both are rounded
  // up to whole pixels. The 150.5 of the half width below becomes 151 in the same way.
  EXPECT_EQ(placeOf(*middle), QRectF(131, 75, 40, 31));
  EXPECT_EQ(placeOf(*part), QRectF(0, 0, 151, 10));

  const auto row = stage.add<Container>(std::make_unique<BoxLayout>(BoxLayout::HORIZONTAL));
  auto& layout = static_cast<BoxLayout&>(row->layout());
  layout.gap = 5;
  layout.paddingLeft = 10;
  layout.verticalAlign = BoxLayout::MIDDLE;
  const auto first = box(30, 20), second = box(1, 10), third = box(1, 10);
  for (const auto& each : {first, second, third}) row->addElement(each);
  second->setPercentWidth(50);
  third->setPercentWidth(50);
  row->setWidth(101);
  stage.validateNow();
  EXPECT_EQ(placeOf(*first), QRectF(10, 0, 30, 20));
  // Padding, the first box and two gaps leave 101 - 10 - 30 - 10 = 51 for two equal shares of
  // 25.5. They become 26 and 25, so the row ends exactly at 101 with no pixel lost.
  EXPECT_EQ(placeOf(*second), QRectF(45, 5, 26, 10));
  EXPECT_EQ(placeOf(*third), QRectF(76, 5, 25, 10));
  first->setIncludeInLayout(false);
  stage.validateNow();
  // An element left out of the layout takes its gap with it, so the second one begins right after
  // the padding of 10.
  EXPECT_EQ(second->x(), 10);

  auto threeInARow = std::make_unique<TileLayout>();
  threeInARow->columnCount = 3;
  const auto tiles = stage.add<Container>(std::move(threeInARow));
  for (int i = 0; i < 5; ++i) tiles->addElement(box(40, 20));
  tiles->setWidth(140);
  stage.validateNow();
  // The fifth tile is in the second column of the second row. A tile of 40 by 20 and a gap of 6
  // put it at 46, 26, and two rows with one gap are 46 high.
  EXPECT_EQ(placeOf(*tiles->childAt(4)), QRectF(46, 26, 40, 20));
  EXPECT_EQ(tiles->height(), 46);
}

TEST(Stage, ComesToRestWhateverTheHooksOfItsElementsDo) {
  struct Restless : Container {
    // Each layout changes the child again and thereby asks for another pass, so the stage must
    // notice that nothing really changes any more.
    void updateDisplayList(double width, double height) override {
      childAt(0)->setPercentWidth(50);
      childAt(0)->setMinSize(10, 10);
      Container::updateDisplayList(width, height);
    }
  };
  LogLines log;
  Stage stage(200, 200);
  const auto parent = stage.add<Restless>();
  parent->add<Element>();
  parent->setWidth(100);
  for (int i = 0; i < 3; ++i) {
    Element* const leaving = parent->add<Element>().get();
    leaving->setPercentWidth(30);
    // These children remove themselves as soon as they get their size, in the middle of the layout
    // of their parent.
    leaving->addEventListener(Element::RESIZE, Listener([leaving](EventObject&) { leaving->removeFromParent(); }));
  }
  stage.picture();
  EXPECT_EQ(parent->numChildren(), 1);
  // The child that remains is the first one, with half of the parent's 100.
  EXPECT_EQ(parent->childAt(0)->width(), 50);
  EXPECT_TRUE(log.lines.isEmpty());
}

TEST(Stage, TellsTapsFromPressesAndMovements) {
  Stage stage(200, 200);
  const auto under = box(200, 200), button = box(50, 50), face = box(20, 20);
  stage.addElement(under);
  stage.addElement(button);
  button->addElement(face);
  button->move(100, 100);
  std::vector<std::string> heard;
  const auto hear = [&](Element& element, const char* who) {
    for (const char* type : {TouchEvent::DOWN, TouchEvent::UP, TouchEvent::OUT, TouchEvent::CLICK})
      element.addEventListener(type, Listener([&heard, who](EventObject& event) {
                                 heard.push_back(std::string(who) + " " + event.type().toStdString());
                               }));
  };
  hear(*button, "button");
  hear(*under, "under");
  stage.tap({110, 110});  // on `face`, a child of the button
  EXPECT_THAT(heard, ElementsAre("button mouseDown", "button mouseUp", "button click"));
  heard.clear();
  stage.touchDown({110, 110});
  stage.touchMove({60, 60});
  stage.touchUp({60, 60});
  // The button still hears of the release, since it was pressed, but as the finger has left it
  // there is no click.
  EXPECT_THAT(heard, ElementsAre("button mouseDown", "button mouseOut", "button mouseUp"));
  heard.clear();
  stage.touchDown({110, 110});
  // The touch passes to the other element: the button hears that the finger is gone, and the
  // release goes to the new owner without a click.
  EXPECT_TRUE(stage.takeTouch(under.get()));
  stage.touchUp({110, 110});
  EXPECT_THAT(heard, ElementsAre("button mouseDown", "button mouseOut", "under mouseUp"));
  heard.clear();
  button->mouseChildren = button->mouseEnabled = false;
  // Without this pause, the tap could count as following the earlier touches in the same place.
  Clock::instance().advance(2 * REACTION_MS);
  stage.tap({110, 110});
  EXPECT_EQ(heard.back(), "under click");
  heard.clear();
  // The pressed element goes away while the finger is on it.
  stage.touchDown({10, 10});
  stage.removeElement(under.get());
  stage.touchMove({12, 12});
  stage.touchUp({12, 12});
  EXPECT_THAT(heard, ElementsAre("under mouseDown", "under mouseOut"));
  // Before the finger is lifted, another element covers the pressed one, or the pressed one stops taking touches.
  stage.addElement(under);
  heard.clear();
  stage.touchDown({10, 10});
  const auto cover = box(200, 200);
  stage.addElement(cover);
  stage.touchUp({10, 10});
  stage.removeElement(cover.get());
  stage.touchDown({10, 10});
  under->mouseEnabled = false;
  stage.touchUp({10, 10});
  // The pressed element gets the release in both cases, but no click, as it could not be hit there
  // any more.
  EXPECT_THAT(heard, ElementsAre("under mouseDown", "under mouseUp", "under mouseDown", "under mouseUp"));
}

TEST(Stage, WhoTapsOnInOnePlaceMeansWhatStoodThereAtTheFirst) {
  Stage stage(200, 200);
  const auto key = box(50, 50), neighbour = box(50, 50), sheet = box(200, 200);
  for (const auto& one : {key, neighbour}) stage.addElement(one);
  neighbour->move(50, 0);
  std::vector<std::string> tapped;
  for (const auto& [element, name] : {std::pair(key, "key"), {neighbour, "neighbour"}, {sheet, "sheet"}})
    element->addEventListener(TouchEvent::CLICK, Listener([&, name](EventObject&) { tapped.push_back(name); }));
  // Taps at the given places with a pause after each, and returns the names of the elements
  // clicked. The pause after the last tap also counts for the next call.
  const auto taps = [&](const std::vector<QPointF>& places, int pause = 100) {
    tapped.clear();
    for (const QPointF& at : places) {
      stage.tap(at);
      Clock::instance().advance(pause);
    }
    return std::exchange(tapped, {});
  };
  // 45 and 55 are on either side of the border between the two keys. Nothing changes here, so fast
  // taps count for whatever they hit.
  EXPECT_THAT(taps({{45, 20}, {45, 20}, {55, 20}, {45, 20}}), ElementsAre("key", "key", "neighbour", "key"));

  const Listener slide([&](EventObject&) { key->move(0, 30); });
  key->addEventListener(TouchEvent::CLICK, slide);
  // The key has moved from 0 to 30, so a tap at 35 hits the same key in its new place and counts.
  EXPECT_THAT(taps({{45, 10}, {45, 35}}), ElementsAre("key", "key")) << "it has moved under his finger";
  key->removeEventListener(TouchEvent::CLICK, slide);
  key->move(0, 0);

  const Listener open([&](EventObject&) { stage.addElement(sheet); });
  key->addEventListener(TouchEvent::CLICK, open);
  // The first tap opens the sheet above the key. The later ones, also the one 2 pixels away, were
  // meant for the key and must not reach the sheet.
  EXPECT_THAT(taps({{45, 20}, {45, 20}, {47, 22}, {45, 20}}), ElementsAre("key"));
  EXPECT_THAT(taps({{150, 150}}), ElementsAre("sheet")) << "elsewhere he has looked";
  stage.removeElement(sheet.get());
  EXPECT_THAT(taps({{45, 20}}), ElementsAre("key"));
  Clock::instance().advance(2 * REACTION_MS);
  EXPECT_THAT(taps({{45, 20}}), ElementsAre("sheet"));
  stage.removeElement(sheet.get());

  Clock::instance().advance(2 * REACTION_MS);
  const std::vector<QPointF> four(4, {45, 20});
  // Unlike the pause of 100 above, 350 between taps is enough for the second one to count for the
  // sheet.
  EXPECT_THAT(taps(four, 350), ElementsAre("key", "sheet", "sheet", "sheet"));
  stage.removeElement(sheet.get());
  const Listener ask([&](EventObject&) { setPendingQuestion(sheet.get()); });
  key->addEventListener(TouchEvent::CLICK, ask);
  // With a question pending, even 800 between taps is too short. The next tap comes 800 + 300 =
  // 1100 after the last one and reaches the sheet.
  EXPECT_THAT(taps(four, 800), ElementsAre("key")) << "he has not read the question";
  Clock::instance().advance(300);
  EXPECT_THAT(taps({{45, 20}}), ElementsAre("sheet"));
  stage.removeElement(sheet.get());
  // The sheet was tapped here a moment ago and is gone now, so a quick further tap must not fall
  // through to the key.
  EXPECT_THAT(taps({{45, 20}}), testing::IsEmpty()) << "nor what it has hidden";
  for (const auto& one : {open, ask}) key->removeEventListener(TouchEvent::CLICK, one);

  Clock::instance().advance(1000);
  const auto row = box(200, 50);
  stage.addElement(row);
  row->addElement(key);
  key->addEventListener(TouchEvent::CLICK, Listener([&](EventObject&) { ignoreOngoingTaps(*key); }));
  // The key stays where it is, but its listener asks for the ongoing taps to be ignored, so one of
  // five counts.
  EXPECT_THAT(taps({{45, 20}, {45, 20}, {45, 20}, {45, 20}, {45, 20}}), ElementsAre("key")) << "he is impatient";
  Clock::instance().advance(2 * REACTION_MS);
  stage.touchDown({45, 20});
  // The row takes the touch over, so it ends without a click on the key and must not make the next
  // tap look like a repetition.
  stage.takeTouch(row.get());
  stage.touchUp({45, 20});
  setNextTouchAge(50);
  EXPECT_THAT(taps({{45, 20}}), ElementsAre("key")) << "he has stroked, and not tapped";
}

TEST(Stage, GivesKeysToThoseOfHighPriorityFirst) {
  Stage stage(100, 100);
  std::vector<int> order;
  for (const int priority : {0, 100, 10})
    stage.addEventListener(KeyEvent::KEY_DOWN, Listener([&order, priority](EventObject& event) {
                             order.push_back(priority);
                             if (priority != 10) return;
                             event.preventDefault();
                             event.stopImmediatePropagation();
                           }),
                           false, priority);
  // The listener with priority 10 prevents the default, which pressKey() reports as true, and
  // stops the event before the one with priority 0 on the same element.
  EXPECT_TRUE(stage.pressKey(KeyEvent::BACK));
  EXPECT_THAT(order, ElementsAre(100, 10));
}

TEST(Stage, PaintsWhatChangedAndKeepsTheBitmapOfWhatOnlyMoves) {
  Stage stage(100, 100);
  int frames = 0;
  stage.setOnPaint([&] { ++frames; });
  const auto card = box(20, 20, 0xff0000), dot = box(10, 10, 0x00ff00);
  stage.addElement(card);
  card->addElement(dot);
  card->setCacheAsBitmap(true);
  EXPECT_EQ(stage.picture().pixel(5, 5), 0xff00ff00);
  card->move(50, 50);
  // The cached bitmap must appear in the new place, with the child that was painted into it.
  EXPECT_EQ(stage.picture().pixel(55, 55), 0xff00ff00);
  EXPECT_EQ(stage.picture().pixel(65, 65), 0xffff0000);
  dot->setVisible(false);
  // A change in a child has to renew the bitmap of its parent, or the green dot would still be
  // seen.
  EXPECT_EQ(stage.picture().pixel(55, 55), 0xffff0000);
  card->setAlpha(0.5);
  EXPECT_NEAR(qAlpha(stage.picture().pixel(55, 55)), 128, 1);
  Clock::instance().advance(100);
  // Taken once the pending paints are done. A stage at rest must then paint nothing for a whole
  // second.
  const int before = frames;
  Clock::instance().advance(1000);
  EXPECT_EQ(frames, before);
  card->setX(51);
  card->setY(51);
  Clock::instance().advance(100);
  // Two changes before the same frame cost one paint.
  EXPECT_EQ(frames, before + 1);
}

TEST(Frames, ComeOnceASecondWhileTheWindowIsHidden) {
  Window window(std::make_shared<Stage>(100, 100));
  int frames = 0;
  const Subscription each = Frames::each([&frames] { ++frames; });
  for (const bool isShown : {true, false, true}) {
    window.setVisible(isShown);
    // The window system shows and hides the window in its own time, so the test waits for that
    // before it counts frames.
    ASSERT_TRUE(waitFor([&] { return window.windowHandle()->isExposed() == isShown; }));
    frames = 0;
    Clock::instance().advance(10'000);
    // 10 seconds with one frame per 16 ms make 625 frames, and with one per second 10.
    EXPECT_NEAR(frames, isShown ? 625 : 10, 1);
  }
}

TEST(Tween, ReachesItsEndTakesOverAndEndsWithItsOwner) {
  std::vector<double> values;
  bool done = false;
  auto tween = std::make_unique<Tween>();
  tween->run(
      0, 10, {0.5, Easing::linear}, [&](double value) { values.push_back(value); }, [&] { done = true; });
  Clock::instance().advance(250);
  EXPECT_NEAR(values.back(), 5, 0.5);
  // This takes over halfway through the first run, whose end is then not reached, so its done
  // callback must not be called.
  tween->run(values.back(), 0, {0.1, Easing::linear}, [&](double value) { values.push_back(value); });
  Clock::instance().advance(1000);
  EXPECT_EQ(values.back(), 0);
  EXPECT_FALSE(done);
  // Fails on a call at once as well as on one after the tween has been destroyed.
  tween->run(0, 1, {1}, [&](double) { FAIL(); });
  tween.reset();
  Clock::instance().advance(1000);
}
