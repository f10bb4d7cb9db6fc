/*
 * Drives a scrolling list through a stage with simulated touches and a clock moved by hand, and
 * checks its rows, its scroll position and the records its events name. Records change at once,
 * but rows follow at the next frame, which is why frame() stands between a change and the checks.
 * EntryRow counts how many rows are made and filled. Many tests concern taps that come just after
 * rows have moved. There the event must name the record the user aimed at, or none.
 */
#include <gmock/gmock.h>

#include "runtime/ListBase.h"
#include "runtime/Stage.h"
#include "runtime/UserInput.h"
#include "test_support/Support.h"

using namespace velmora;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

struct Entry : Item {
  Entry(int id, double height) : id(id), height(height) {}
  int id;
  double height;
};

struct EntryRow : Element, ItemRenderer {
  EntryRow() { ++made; }
  void setData(const std::shared_ptr<Item>& data) override {
    record = std::static_pointer_cast<Entry>(data);
    // Counted before onFill runs, so a fill that throws counts too.
    ++filled;
    invalidateSize();
    if (onFill) onFill(*record);
  }
  void measure() override { setMeasuredSize(10, record->height); }
  bool paintsAt(const QPointF&) const override { return true; }
  std::shared_ptr<Entry> record;
  static inline int made = 0, filled = 0;
  // Shared by all rows and set to lambdas that refer to locals of a test, so the fixture clears it
  // when the test ends.
  static inline std::function<void(const Entry&)> onFill;
};

// The members at the end exist before the constructor's body runs, in the order stage, records,
// list. The list gets the records while they are still empty, and fill() later replaces their
// contents, so the list has to learn of them through a change.
struct ListTest : testing::Test {
  ~ListTest() override { EntryRow::onFill = nullptr; }
  ListTest() {
    EntryRow::made = EntryRow::filled = 0;
    list->setRenderer<EntryRow>();
    list->setItems(records);
    list->setWidth(300);
    list->setHeight(1000);
  }
  void fill(int count) {
    std::vector<std::shared_ptr<Entry>> all;
    // The heights repeat as 60, 80, 100, 120, 140, so five rows take 500 and record 1 stands at 60
    // to 140. The places tapped below rely on this.
    for (int i = 0; i < count; ++i) all.push_back(std::make_shared<Entry>(i, 60 + i % 5 * 20));
    records->setItems(all);
    frame();
  }
  static void frame() { Clock::instance().advance(Clock::FRAME_MS); }
  // Leaves the finger down, so that a test can look at the list during the drag. A caller that
  // wants the release calls touchUp() itself.
  void drag(double from, double to, int steps = 10) {
    stage.touchDown({100, from});
    for (int i = 1; i <= steps; ++i) {
      frame();
      stage.touchMove({100, from + (to - from) * i / steps});
    }
  }
  // Checks that the rows are in order, leave no gap, and fill the visible part of the list.
  void expectSeamless() {
    // NAN means that no row has been seen yet. If none is found at all, the last comparison fails,
    // since NAN is not greater than or equal to anything.
    double at = NAN;
    for (int i = 0; i < records->count(); ++i) {
      const auto row = list->rowAt(i);
      if (!row) continue;
      if (!std::isnan(at)) {
        EXPECT_NEAR(row->y(), at, 0.01) << i;
      }
      at = row->y() + row->height();
      EXPECT_EQ(std::static_pointer_cast<EntryRow>(row)->record, records->at(i));
    }
    // The last row must reach the bottom of the list at 1000, or the end of the content where that
    // comes earlier.
    EXPECT_GE(at, std::min(1000.0, list->contentHeight() - list->scrollPosition()) - 0.01);
  }
  Stage stage{300, 1000};
  std::shared_ptr<ListOf<Entry>> records = std::make_shared<ListOf<Entry>>();
  std::shared_ptr<ListBase> list = stage.add<ListBase>();
};

}  // namespace

TEST_F(ListTest, MakesRowsForWhatIsSeenOnlyAndReusesThem) {
  fill(100000);
  // A height of 1000 shows about 10 rows of 100 on average. The limit leaves a few to spare beyond
  // the edges.
  EXPECT_LE(EntryRow::made, 14);
  for (int i = 0; i < 200; ++i) {
    list->scrollTo(list->scrollPosition() + 90);
    frame();
  }
  expectSeamless();
  EXPECT_LE(EntryRow::made, 18);
  // 200 steps of 90 pass 18000 pixels, or about 180 rows. With those of the first screen that is
  // some 190 fills, so 260 leaves room, but filling the rows again at each step would go far
  // beyond it.
  EXPECT_LT(EntryRow::filled, 260);
  list->scrollToEnd();
  frame();
  expectSeamless();
  EXPECT_TRUE(list->rowAt(99999));
  EXPECT_NEAR(list->scrollPosition(), list->maxScrollPosition(), 0.01);
  list->scrollTo(0);
  frame();
  EXPECT_EQ(list->rowAt(0)->y(), 0);
}

TEST_F(ListTest, FlingsResistsBeyondItsTopAndSpringsBack) {
  fill(100);
  drag(500, 700);
  frame();
  // The finger has gone 200 down from the top, but the list follows by less than 150, since it
  // resists there. The rows still move exactly with the scroll position.
  EXPECT_LT(list->scrollPosition(), -50);
  EXPECT_GT(list->scrollPosition(), -150);
  EXPECT_EQ(list->rowAt(0)->y(), -list->scrollPosition());
  stage.touchUp({100, 700});
  Clock::instance().advance(1000);
  EXPECT_EQ(list->scrollPosition(), 0);
  drag(800, 300);
  stage.touchUp({100, 300});
  const double released = list->scrollPosition();
  Clock::instance().advance(3000);
  // The finger itself moved the list before the release, so the further 200 can come from the
  // fling alone.
  EXPECT_GT(list->scrollPosition(), released + 200);
  expectSeamless();
}

TEST_F(ListTest, ATapCatchesItWhileItMovesButCountsOnceItSeemsStill) {
  fill(5);
  int clicks = 0;
  list->addEventListener(ListBase::ITEM_CLICK, Listener([&](EventObject&) { ++clicks; }));
  // The five rows take 500 of the 1000 pixels, so there is nothing to scroll. The drag pulls the
  // list beyond its top, and the release lets it spring back.
  drag(500, 700);
  stage.touchUp({100, 700});
  frame();
  stage.tap({100, 70});
  EXPECT_EQ(clicks, 0);
  while (list->scrollPosition() < -1) frame();
  // Tap in another place than before. The list has moved since the first tap, so there is something else in the old
  // place now, and the stage would ignore a quick second tap there (isStrayTap()).
  stage.tap({100, 170});
  EXPECT_EQ(clicks, 1);
}

// The rows between the start and the end were never measured, and are not as high as the first ones.
TEST_F(ListTest, ReachesBothEndsThroughRowsOfUnknownHeight) {
  std::vector<std::shared_ptr<Entry>> all;
  // The first 15 rows are 200 high and the others 40 to 129, so a guess from the first ones is far
  // off for the rest.
  for (int i = 0; i < 300; ++i) all.push_back(std::make_shared<Entry>(i, i < 15 ? 200 : 40 + i * 37 % 90));
  records->setItems(all);
  frame();
  list->scrollToEnd();
  frame();
  ASSERT_TRUE(list->rowAt(299));
  EXPECT_NEAR(list->rowAt(299)->y() + list->rowAt(299)->height(), 1000, 0.01);
  stage.touchDown({100, 100});
  // This first movement starts the drag, so that each later step of 17 can be compared with what
  // the rows do.
  stage.touchMove({100, 120});
  for (int i = 1; i < 2000 && !(list->rowAt(0) && list->scrollPosition() <= 0); ++i) {
    int watched = 0;
    while (!list->rowAt(watched)) ++watched;
    const double y = list->rowAt(watched)->y();
    // The finger goes on far beyond the stage, so one touch is enough for the whole way up.
    stage.touchMove({100, 120.0 + i * 17});
    frame();
    expectSeamless();
    // While rows above are measured for the first time, the watched one must move by just the 17
    // of the finger. Beyond the top the list resists, so the comparison no longer holds there.
    if (list->scrollPosition() > 0) {
      ASSERT_NEAR(list->rowAt(watched)->y(), y + 17, 0.01) << i;
    }
  }
  EXPECT_TRUE(list->rowAt(0));
  stage.touchUp({100, 900});
  Clock::instance().advance(2000);
  EXPECT_EQ(list->rowAt(0)->y(), 0);
}

TEST_F(ListTest, KeepsWhatIsSeenInPlaceWhileRecordsComeAndGoAboveIt) {
  fill(100);
  list->scrollTo(2000);
  frame();
  int index = 0;
  while (!list->rowAt(index)) ++index;
  const auto record = records->at(index + 2);
  const auto row = list->rowAt(index + 2);
  const double y = row->y();
  records->prepend(std::make_shared<Entry>(-1, 333));
  records->insertAt(3, {std::make_shared<Entry>(-2, 10), std::make_shared<Entry>(-3, 500)});
  // The records inserted before now stand at 0, 3 and 4, so this removes the former records 2 and
  // 3, with heights of 100 and 120. In all, the content above the seen rows grows by 333 + 10 +
  // 500 - 100 - 120 = 623, and the scroll position has to make up for it.
  records->removeAt(5, 2);
  frame();
  // The record must keep the very same row object, not just get an equal one.
  EXPECT_EQ(list->rowAt(records->indexOf(record.get())), row);
  EXPECT_NEAR(row->y(), y, 0.01);
  expectSeamless();
  list->scrollTo(0);
  frame();
  // At the very top the rule is different: the new record comes into view instead of staying
  // hidden above.
  records->prepend(std::make_shared<Entry>(-4, 50));
  frame();
  EXPECT_EQ(list->rowAt(0)->height(), 50);
  record->height = 77;
  // The updated record is removed before the next frame, so the pending update must not outlive
  // it.
  records->itemUpdated(record.get());
  records->clear();
  frame();
  EXPECT_EQ(list->numRows(), 0);
  EXPECT_EQ(list->maxScrollPosition(), 0);
}

TEST_F(ListTest, ShowsItsEndStillWhenAllRecordsAreReplacedThere) {
  std::vector<std::shared_ptr<Entry>> all;
  for (int i = 0; i < 100; ++i) all.push_back(std::make_shared<Entry>(i, 90));
  records->setItems(all);
  frame();
  list->scrollToEnd();
  frame();
  const double end = list->scrollPosition();
  records->removeAt(0, 100);
  records->insertAt(0, all);
  // No frame has run since the records were replaced, so the list must accept the old position
  // before it has laid out the new rows. With 100 rows of 90 the end is at 9000 - 1000 = 8000, and
  // the last row stands at 8910 - 8000 = 910.
  list->scrollTo(end);
  frame();
  ASSERT_TRUE(list->rowAt(99));
  EXPECT_NEAR(list->rowAt(99)->y(), 910, 0.01);
}

TEST_F(ListTest, ATapMeansTheRecordThatTheFingerWasPutOn) {
  fill(20);
  std::vector<std::pair<int, int>> selections;
  int clicks = 0;
  list->addEventListener(ListBase::SELECT, Listener([&](EventObject& event) {
                           const auto& change = static_cast<IndexChangeEvent&>(event);
                           selections.emplace_back(change.oldIndex, change.newIndex);
                         }));
  list->addEventListener(ListBase::ITEM_CLICK, Listener([&](EventObject&) { ++clicks; }));
  stage.tap({100, 70});
  stage.tap({100, 70});
  // The second tap on the selected row is a click but no change of the selection.
  EXPECT_EQ(selections, (std::vector<std::pair<int, int>>{{-1, 1}}));
  EXPECT_EQ(clicks, 2);
  const auto tapped = records->at(1);
  stage.touchDown({100, 70});
  // With the finger down, the record is filled again and pushed from index 1 to 2, to stand at 70
  // to 150. Neither the old index nor the new row may decide what was tapped.
  records->itemUpdated(records->at(0).get());
  records->itemUpdated(tapped.get());
  records->prepend(std::make_shared<Entry>(-1, 10));
  frame();
  stage.touchUp({100, 78});
  EXPECT_EQ(list->selectedItem(), tapped);
  drag(500, 300);
  stage.touchUp({100, 300});
  EXPECT_EQ(clicks, 3);
}

TEST_F(ListTest, ARecordThatMovesAndChangesAtOnceIsDrawnAnew) {
  fill(5);
  const auto moved = records->at(3);
  const int before = EntryRow::filled;
  records->removeAt(3);
  records->insertAt(0, moved);
  moved->height = 200;
  records->itemUpdated(moved.get());
  frame();
  // Exactly one more fill: none would leave the old height on the row, and two would mean that the
  // move and the update were handled separately.
  EXPECT_EQ(EntryRow::filled, before + 1);
  EXPECT_EQ(list->rowAt(0)->height(), 200);
  expectSeamless();
}

TEST_F(ListTest, ATapRightAfterRowsHaveMovedByThemselvesIsForTheOneThatStoodThere) {
  fill(20);
  std::vector<int> clicked;
  list->addEventListener(ListBase::ITEM_CLICK, Listener([&](EventObject& event) {
                           clicked.push_back(records->at(static_cast<IndexChangeEvent&>(event).newIndex)->id);
                         }));
  // The cast is to a reference, so it throws if something other than a row is at that place.
  const auto idAt = [&](double y) { return dynamic_cast<EntryRow&>(*stage.hit({100, y})).record->id; };
  // Makes a change, taps at once, and returns the ids clicked up to then, including those from
  // taps within the change itself. It also checks that a tap 400 ms later counts for the row that
  // is there now. The last pause keeps that tap from influencing the next case.
  const auto tapsRightAfter = [&](const std::function<void()>& change) {
    change();
    frame();
    // The user aimed at the row that was here before the change. The tap counts for that row, if it still exists.
    stage.tap({100, 70});
    const std::vector<int> atOnce = std::exchange(clicked, {});
    Clock::instance().advance(400);
    stage.tap({100, 70});
    EXPECT_THAT(std::exchange(clicked, {}), ElementsAre(idAt(70)));
    Clock::instance().advance(400);
    return atOnce;
  };
  // Record 1 stands at 60 to 140. The new row pushes it to 120 and brings record 0 to the tapped
  // place, yet the click must name record 1.
  int seen = idAt(70);
  EXPECT_THAT(tapsRightAfter([&] { records->prepend(std::make_shared<Entry>(-1, 60)); }), ElementsAre(seen));
  seen = idAt(70);
  EXPECT_THAT(tapsRightAfter([&] { records->removeAt(0); }), ElementsAre(seen));
  seen = idAt(70);
  EXPECT_THAT(tapsRightAfter([&] { records->removeAt(1); }), IsEmpty()) << "it has gone";
  seen = idAt(70);
  EXPECT_THAT(tapsRightAfter([&] { records->itemUpdated(records->at(1).get()); }), ElementsAre(seen));
  EXPECT_THAT(tapsRightAfter([&] { records->append(std::make_shared<Entry>(99, 60)); }), ElementsAre(seen));
  // The removed row is below the tapped one, which does not move. So the tap counts as usual.
  EXPECT_THAT(tapsRightAfter([&] { records->removeAt(3); }), ElementsAre(seen));
  const auto prependWhileBusy = [&] {
    records->prepend(std::make_shared<Entry>(-3, 60));
    frame();
    Clock::instance().advance(1000);
    // The tap is handled 1000 ms after the change but is 900 ms old, so the finger came down just
    // 100 ms after the rows had moved.
    setNextTouchAge(900);
  };
  seen = idAt(70);
  EXPECT_THAT(tapsRightAfter(prependWhileBusy), ElementsAre(seen)) << "the app hears of the tap much later";
  seen = idAt(70);
  const int pressed = idAt(300);
  const auto prependUnderAFinger = [&] {
    stage.touchDown({100, 300});
    records->prepend(std::make_shared<Entry>(-2, 60));
    frame();
    stage.touchUp({100, 300});
  };
  // The first id belongs to the finger that was already down at 300 when the rows moved, the
  // second to the tap at 70 right afterwards.
  EXPECT_THAT(tapsRightAfter(prependUnderAFinger), ElementsAre(pressed, seen));
  const Listener remove([&](EventObject&) { records->removeAt(0); });
  list->rowAt(5)->addEventListener(TouchEvent::CLICK, remove);
  // The first tap removes a row, so other rows move. Since the user's own tap has moved them, a second tap right
  // afterwards is not ignored.
  EXPECT_EQ(tapsRightAfter([&] { stage.tap({100, list->rowAt(5)->y() + 5}); }).size(), 2u);
  const Listener replace([&](EventObject&) { records->setItems({std::make_shared<Entry>(50, 200)}); });
  list->rowAt(7)->addEventListener(TouchEvent::CLICK, replace);
  // After all rows have been replaced, a tap that follows at once is ignored.
  EXPECT_EQ(tapsRightAfter([&] { stage.tap({100, list->rowAt(7)->y() + 5}); }).size(), 1u);
}

TEST_F(ListTest, ATapForARowThatHasJustMovedReachesNothingElse) {
  fill(20);
  std::vector<int> clicked;
  list->addEventListener(ListBase::ITEM_CLICK, Listener([&](EventObject& event) {
                           clicked.push_back(records->at(static_cast<IndexChangeEvent&>(event).newIndex)->id);
                         }));
  const auto idAt = [&](double y) { return dynamic_cast<EntryRow&>(*stage.hit({100, y})).record->id; };
  const auto bar = stage.add<EntryRow>();
  // The bar is not a row of the list, so nothing calls setData() on it. It needs a record all the
  // same, because measure() reads the height from there.
  bar->record = std::make_shared<Entry>(0, 100);
  bar->setWidth(300);
  bar->move(0, 900);
  list->setHeight(900);
  frame();
  int pressed = 0, taps = 0;
  bar->addEventListener(TouchEvent::CLICK, Listener([&](EventObject&) { ++pressed; }));
  stage.addEventListener(TouchEvent::CLICK, Listener([&](EventObject&) { ++taps; }));

  const int seen = idAt(70);
  records->prepend(std::make_shared<Entry>(-1, 60));
  frame();
  stage.tap({100, 70});
  // The stage hears one click, so a tap passed on to another row is not delivered twice.
  EXPECT_EQ(taps, 1);
  EXPECT_THAT(clicked, ElementsAre(seen));
  stage.tap({100, 70});
  // Each() also holds for an empty list. The second tap may thus be ignored or count for the same
  // record, but may not name another one.
  EXPECT_THAT(std::exchange(clicked, {}), testing::Each(seen)) << "the second tap of a double one";

  Clock::instance().advance(400);
  records->prepend(std::make_shared<Entry>(-2, 60));
  frame();
  // Record 8 stood at 800 to 920 and has moved down by 60. The spot of it that was at 890 is now
  // at 950, where the bar lies, and the bar must not receive the tap instead.
  stage.tap({100, 890});
  EXPECT_EQ(pressed, 0) << "the row now ends below the bar";

  clicked.clear();
  // Five moves, 200 ms apart, put several records in the tapped place within a short time, so the
  // tap counts for none.
  for (int i = 3; i < 8; ++i) {
    Clock::instance().advance(200);
    records->prepend(std::make_shared<Entry>(-i, 60));
    frame();
  }
  stage.tap({100, 270});
  EXPECT_THAT(clicked, IsEmpty()) << "nobody can tell which one he saw";
}

TEST_F(ListTest, ATapTellsOfNoOtherRecordWhenTheListChangesUnderIt) {
  fill(6);
  std::vector<int> clicked;
  list->addEventListener(ListBase::ITEM_CLICK, Listener([&](EventObject& event) {
                           clicked.push_back(records->at(static_cast<IndexChangeEvent&>(event).newIndex)->id);
                         }));
  const Listener remove([&](EventObject&) { records->removeAt(0); });
  // The priority lets this listener run before those with a lower one on the row, so the record is
  // gone before a click on it can be reported.
  list->rowAt(0)->addEventListener(TouchEvent::CLICK, remove, false, 1);
  stage.tap({100, 10});
  EXPECT_EQ(records->count(), 5);
  EXPECT_TRUE(clicked.empty());
  frame();
  list->addEventListener(ListBase::SELECT,
                         Listener([&](EventObject&) { records->prepend(std::make_shared<Entry>(-1, 10)); }));
  stage.tap({100, 100});
  // Record 2 was tapped at index 1, and the SELECT listener pushed it to index 2. A click sent
  // afterwards with the old index would name record 1.
  EXPECT_EQ(clicked, std::vector<int>{2});
}

TEST_F(ListTest, StaysWholeWhenRowsFailOrOthersChangeTheRecordsMeanwhile) {
  const auto expectRows = [&](int count) {
    frame();
    // A fill may change the records while the first frame lays out the rows, so a second frame
    // lets the list settle.
    frame();
    int seen = 0;
    const auto& content = list->childAt(0);
    // Rows kept for reuse may remain as hidden children, so the count takes the visible ones.
    for (int i = 0; i < content->numChildren(); ++i) seen += content->childAt(i)->visible();
    EXPECT_EQ(seen, count);
    expectSeamless();
  };
  LogLines log;
  EntryRow::onFill = [](const Entry& entry) {
    if (entry.id == 2) throw std::runtime_error("a record that cannot be shown");
  };
  fill(5);
  expectRows(5);

  // Filling record 1 shortens the list to three records, right in the middle of the layout that
  // asked for the row.
  EntryRow::onFill = [&](const Entry& entry) {
    if (entry.id == 1 && records->count() > 3) records->removeAt(3, records->count() - 3);
  };
  records->setItems(records->toVector());  // each row is filled again
  expectRows(3);

  // Another listener receives each change before the list does.
  const auto first = std::make_shared<ListOf<Entry>>();
  // Subscribed before the list gets these records, so it runs first. When it removes a record in
  // answer to an insertion, the list hears of the removal before it hears of the insertion.
  const Subscription trim = first->onChange([&](const ListChange& change) {
    if (change.kind == ListChange::INSERTED && first->count() > 3) first->removeAt(3);
    if (change.kind == ListChange::REMOVED && first->count() < 3) throw std::runtime_error("a listener that fails");
  });
  first->setItems(records->toVector());
  list->setItems(first);
  records = first;
  records->prepend(std::make_shared<Entry>(7, 50));
  expectRows(3);
  EXPECT_THROW(records->removeAt(0), std::runtime_error);
  // The exception kept the removal from being told to the list, so the list has to find the right
  // number of records by itself when it lays out its rows again.
  list->invalidateDisplayList();
  expectRows(2);
}

TEST_F(ListTest, ForgetsTheFingerWhenItLeavesTheStage) {
  fill(30);
  drag(500, 300);
  stage.removeElement(list.get());
  // The list is off the stage now and does not hear of this release.
  stage.touchUp({100, 300});
  stage.addElement(list);
  Clock::instance().advance(1000);
  const double before = list->scrollPosition();
  stage.touchDown({100, 300});
  // A movement of 5 is still a tap, so it selects a row and does not scroll. If the list still
  // held on to the earlier drag, its position would change here.
  stage.touchMove({100, 295});
  stage.touchUp({100, 295});
  Clock::instance().advance(1000);
  EXPECT_EQ(list->scrollPosition(), before);
  EXPECT_GE(list->selectedIndex(), 0);
}
