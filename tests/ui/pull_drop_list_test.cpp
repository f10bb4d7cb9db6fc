/*
 * Checks a list that refreshes when it is pulled down and loads more near its end. The list shows
 * its progress as a prompt row in the owner's own collection, at the front for a refresh and at
 * the back for loading, so the tests read the count and the promptState of `posts` to see what it
 * is doing. A refresh or a loading ends by removeRefresh() or removeLoading(), or by a timeout
 * event. The fixture records the events in `seen`. The last suite closes the list at chosen
 * moments and checks that neither the list nor a prompt row stays behind.
 */
#include "UiTest.h"
#include "ui/alerts/TinyAlertView.h"
#include "ui/lists/PullDropList.h"
#include "ui/lists/PullDropListRenderer.h"

using namespace velmora;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

struct Post : PullDropListDataItem {
  int number = -1;
};

// The same class shows records and prompts. For a prompt it keeps the text and the height of the
// base class and reads no number.
struct PostRow : PullDropListRenderer {
  void createChildren() override {
    PullDropListRenderer::createChildren();
    title = add<Label>();
  }
  void commitProperties() override {
    PullDropListRenderer::commitProperties();
    if (!isPrompt()) title->setText(QString("第%1条").arg(record<Post>().number));
  }
  void measure() override {
    PullDropListRenderer::measure();
    if (!isPrompt()) setMeasuredSize(measuredWidth(), 100);
  }
  QString promptText() const { return _label->visible() ? _label->text() : QString(); }
  bool busy() const { return _busy->visible(); }
  std::shared_ptr<Label> title;
};

// The steps are public because the suite at the end takes pointers to them from outside the class.
class PullDropListTest : public UiTest {
 public:
  PullDropListTest() {
    list->setItemRenderer<PostRow>();
    for (const char* type : {PullDropList::START_REFRESH, PullDropList::START_LOADING, PullDropList::REFRESH_TIME_OUT,
                             PullDropList::LOADING_TIME_OUT})
      list->addEventListener(type, Listener([this](EventObject& event) {
                               // Recorded before onEvent runs, because the handler set there looks
                               // at seen.back().
                               seen.push_back(event.type().toStdString());
                               if (onEvent) onEvent();
                             }));
    list->setWidth(720);
    list->setHeight(1000);
    stage->addElement(list);
    fill(10000);
  }
  void fill(int count) {
    std::vector<std::shared_ptr<Post>> all;
    for (int i = 0; i < count; ++i) {
      all.push_back(std::make_shared<Post>());
      all.back()->number = i;
    }
    posts->setItems(all);
    list->setData(posts);
    frames(2);
  }
  // Pulls the list down by this distance, for which the finger moves twice as far.
  void pull(double distance) {
    stage->touchDown({300, 100});
    for (int i = 0; i <= 10; ++i) {
      // The first 20 units start the drag. For pull(120) the finger then goes from 120 to 360 in
      // steps of 24, one a frame, and stays down.
      stage->touchMove({300, 100 + 20 + distance * 2 * i / 10});
      frames();
    }
  }
  void release() {
    stage->touchUp({300, 600});
    frames(2);
  }
  void refresh() {
    pull(120);
    release();
  }
  void toEnd() {
    list->list->scrollToEnd();
    frames(3);
  }
  void fling() {
    // Four quick moves without a rest before the finger lifts, so the list runs on by itself.
    stage->touchDown({300, 900});
    for (int i = 1; i < 5; ++i) {
      stage->touchMove({300, 900.0 - 100 * i});
      frames();
    }
    stage->touchUp({300, 500});
    frames(3);
  }
  void flingToEnd() {
    // The finger covers just 400 of these 1500 units, so the list has to reach its end by its own
    // run.
    list->list->scrollTo(list->list->maxScrollPosition() - 1500);
    frames(2);
    fling();
    seconds(2);
  }
  // Has no parameter, so that a Moment can point to it.
  void pullFar() { pull(120); }
  void refreshWell() {
    refresh();
    list->removeRefresh();
  }
  void refreshLong() {
    refresh();
    // Longer than a refresh may last: a test below finds it still running after 9 seconds and
    // timed out after 10.5.
    seconds(11);
  }
  void loadLong() {
    toEnd();
    seconds(11);
  }
  // Needs at least one item, as does last().
  quint32 first() const { return posts->at(0)->promptState; }
  quint32 last() const { return posts->at(posts->count() - 1)->promptState; }
  // The list must have made a row for this index, since the result is dereferenced.
  PostRow& row(int index) const { return static_cast<PostRow&>(*list->list->rowAt(index)); }

  std::shared_ptr<ListOf<Post>> posts = std::make_shared<ListOf<Post>>();
  std::shared_ptr<PullDropList> list = std::make_shared<PullDropList>();
  std::vector<std::string> seen;
  std::function<void()> onEvent;
};

TEST_F(PullDropListTest, ShowsThePromptWhilePulledAndRefreshesWhenLetGoFarEnough) {
  pull(30);
  EXPECT_FALSE(list->refreshPrompt->visible());
  release();
  seconds(1);
  pull(60);
  EXPECT_TRUE(list->refreshPrompt->visible());
  // The scroll position is negative while the list is pulled, and the prompt ends exactly where
  // the first row begins.
  EXPECT_EQ(list->refreshPrompt->y() + list->refreshPrompt->height(), -std::floor(list->list->scrollPosition()));
  EXPECT_EQ(list->label->text(), "下拉刷新");
  release();
  seconds(1);
  EXPECT_THAT(seen, IsEmpty());
  pull(120);
  EXPECT_EQ(list->label->text(), "松开即可刷新");
  release();
  EXPECT_THAT(seen, ElementsAre("startRefresh"));
  // On release the prompt above the rows gives way to a prompt row in the data, hence 10001 items.
  EXPECT_FALSE(list->refreshPrompt->visible());
  ASSERT_EQ(posts->count(), 10001);
  seconds(1);
  EXPECT_TRUE(row(0).busy());
  EXPECT_EQ(row(0).height(), 80);
  EXPECT_FALSE(row(0).title->visible());
  refresh();  // ignored, as a refresh is running
  EXPECT_THAT(seen, ElementsAre("startRefresh"));

  list->removeRefresh();
  frames();
  EXPECT_EQ(row(0).promptText(), "刷新成功");
  seconds(0.5);
  // A repeated call while the success message shows must not take a real record away.
  list->removeRefresh();
  seconds(1);  // until the success message has gone and the rows have moved up
  EXPECT_EQ(posts->count(), 10000);
  for (int i = 0; i < 5; ++i) {
    EXPECT_EQ(row(i).title->text(), QString("第%1条").arg(i));
    EXPECT_TRUE(row(i).title->visible());
    EXPECT_EQ(row(i).promptText(), "");
  }
  stage->tap({300, 250});
  seconds(20);
  EXPECT_THAT(seen, ElementsAre("startRefresh"));
  EXPECT_EQ(list->list->selectedIndex(), 2);
}

TEST_F(PullDropListTest, ATapWhileTheDoneRowGoesIsForTheRowThatHeSawThere) {
  // Three records fill less than the screen, 10000 far more. The message row is 80 high, so 330
  // lies on record 2, drawn from 280 to 380 until the rows move up. Afterwards record 3 is at this
  // place, or nothing if there are three. The longer hold lets the rows move under the finger
  // before it lifts.
  for (const int count : {3, 10000})
    for (const double held : {0.05, 0.5}) {
      fill(count);
      refreshWell();
      // The success message lasts one second: it is still there at 0.97 and gone at 1.02.
      seconds(0.97);
      ASSERT_EQ(posts->count(), count + 1);
      seconds(0.05);
      ASSERT_EQ(posts->count(), count);
      stage->touchDown({300, 80 + 250});
      seconds(held);
      stage->touchUp({300, 80 + 250});
      EXPECT_EQ(list->list->selectedIndex(), 2);
    }
}

TEST_F(PullDropListTest, NoTimerOfOneRefreshReachesTheNext) {
  refresh();
  seconds(9);
  list->removeRefresh(false);
  refresh();
  // Now 18 seconds have passed since the first refresh began, but the second has run for 9. A
  // timer left from the first would have ended it.
  seconds(9);
  EXPECT_EQ(first(), PullDropListDataItem::REFRESHING);
  // removeRefresh() shows a success message, which a timer removes after a second. If a new refresh begins earlier, the
  // timer must not end it.
  list->removeRefresh();
  posts->removeAt(0);
  refresh();
  seconds(1.5);
  EXPECT_EQ(first(), PullDropListDataItem::REFRESHING);
  seconds(9);
  EXPECT_EQ(first(), PullDropListDataItem::DATA);
  EXPECT_THAT(seen, ElementsAre("startRefresh", "startRefresh", "startRefresh", "refreshTimeOut"));

  // The screen that owns the list may remove all rows before it ends the refresh.
  refresh();
  posts->clear();
  list->removeRefresh();
  fill(50);
  stage->tap({300, 250});
  seconds(20);
  // Four starts and one timeout. The refresh that ended on an empty collection adds no timeout.
  EXPECT_EQ(seen.size(), 5u);
}

TEST_F(PullDropListTest, ATapIsNoPullWhateverTheOwnerForgot) {
  refresh();
  seconds(1);
  posts = std::make_shared<ListOf<Post>>();
  // The screen shows new rows, but forgets to end the refresh. The tap must not start another refresh then.
  fill(50);
  stage->tap({300, 250});
  EXPECT_THAT(seen, ElementsAre("startRefresh"));
}

TEST_F(PullDropListTest, ATapIsNoPullWhereTheListHasSwungTooFar) {
  list->list->scrollTo(750);
  frames(2);
  stage->touchDown({300, 100});
  // The finger covers 750 units, so it brings the list to its top at most, and it lifts while
  // moving. The list then swings beyond the top by itself, where the label asks to let go although
  // no finger is down.
  for (int i = 1; i < 6; ++i) {
    stage->touchMove({300, 100.0 + 150 * i});
    frames();
  }
  stage->touchUp({300, 850});
  frames(2);
  ASSERT_EQ(list->label->text(), "松开即可刷新");
  list->list->scrollTo(0);
  seconds(1);
  stage->tap({300, 250});
  EXPECT_THAT(seen, IsEmpty());
}

TEST_F(PullDropListTest, APromptIsNoRecordToChoose) {
  // Counts SELECT, which must come neither for the busy row nor for the success message in its
  // place.
  int chosen = 0;
  list->addEventListener(ListBase::SELECT, Listener([&](EventObject&) { ++chosen; }));
  refresh();
  seconds(1);
  stage->tap({360, 40});
  list->removeRefresh();
  frames(2);
  stage->tap({360, 40});
  EXPECT_EQ(chosen, 0);
  stage->touchDown({360, 40});  // a finger that begins on the prompt can still pull the list
  for (const double y : {60, 200}) stage->touchMove({360, y});
  EXPECT_LT(list->list->scrollPosition(), -40);
  release();
  seconds(2);
  stage->tap({360, 40});
  EXPECT_EQ(chosen, 1);
}

TEST_F(PullDropListTest, LoadsMoreNearTheEnd) {
  list->list->scrollTo(5000);
  frames(2);
  EXPECT_THAT(seen, IsEmpty());
  toEnd();
  EXPECT_THAT(seen, ElementsAre("startLoading"));
  EXPECT_EQ(last(), PullDropListDataItem::LOADING_MORE);
  // The prompt row was added below the former end, so the list has to scroll once more to show it.
  toEnd();
  EXPECT_EQ(row(10000).promptText(), "加载更多");
  const auto more = std::make_shared<Post>();
  // Continues the records 0 to 9999, so its number equals its row index once the prompt is gone.
  more->number = 10000;
  list->addNewDataItem<Post>({more});
  // removeLoading() should be called before addNewDataItem(). In the wrong order, it still removes the prompt.
  list->removeLoading();
  toEnd();
  EXPECT_EQ(row(10000).title->text(), "第10000条");
  EXPECT_EQ(seen.size(), 1u);  // the list loads at most once in two seconds
  seconds(2);
  list->list->scrollTo(5000);
  frames(2);
  toEnd();
  EXPECT_EQ(seen.size(), 2u);
  seconds(10);
  EXPECT_THAT(seen, ElementsAre("startLoading", "startLoading", "loadingTimeOut"));
  EXPECT_EQ(last(), PullDropListDataItem::DATA);

  // While this is off, the end brings no event. It is turned on again after fill(15), so that the
  // small height alone, 1500 units in a list of 1000, holds the loading back.
  list->loadingSwitch = false;
  list->list->scrollTo(0);
  toEnd();
  fill(15);  // so few rows, at most two screens high, load nothing more
  list->loadingSwitch = true;
  toEnd();
  EXPECT_EQ(seen.size(), 3u);
}

// A moment at which the test closes the list, for example during a refresh. `reach` leads to this moment.
struct Moment {
  // Becomes part of the test's name, such as PulledDestroyed, so it may hold only letters and
  // digits.
  const char* name;
  // A step used together with an event must not touch `list` once the event has come, as the
  // handler sets it to null.
  void (PullDropListTest::*reach)();
  // The list is closed in the handler of this event. If null, it is closed after `reach` has returned.
  const char* event = nullptr;
};

class PullDropListClosed : public PullDropListTest, public testing::WithParamInterface<std::tuple<Moment, bool>> {};

TEST_P(PullDropListClosed, LeavesNothingBehind) {
  const auto& [moment, destroyed] = GetParam();
  // May run in the handler and again after the step, so the second call does nothing. The flag is
  // copied under its own name because a C++17 lambda cannot capture a structured binding.
  const auto closeIt = [this, destroyed = destroyed] {
    if (!list) return;
    if (destroyed) list->destroy();
    stage->removeElement(list.get());
    list.reset();
  };
  if (moment.event)
    onEvent = [&, event = moment.event] {
      if (seen.back() == event) closeIt();
    };
  const std::weak_ptr<PullDropList> watched = list;
  (this->*moment.reach)();
  // Without this check a moment that never came would pass unnoticed, since the list is closed
  // below in any case.
  if (moment.event) {
    EXPECT_FALSE(list) << "the moment was not reached";
  }
  closeIt();
  // After some moments, such as Pulled, the finger is still down.
  stage->touchUp({300, 600});
  // Outlasts the timers of the message, the refresh and the loading, which must not act on a
  // closed list.
  seconds(30);
  EXPECT_TRUE(watched.expired());
  // The collection belongs to the owner and lives on, so the closed list must have taken its
  // prompt row out.
  EXPECT_EQ(posts->count(), 10000);
  EXPECT_EQ(first(), PullDropListDataItem::DATA);
  EXPECT_EQ(last(), PullDropListDataItem::DATA);
}

INSTANTIATE_TEST_SUITE_P(
    Moments, PullDropListClosed,
    testing::Combine(testing::Values(Moment{"Pulled", &PullDropListTest::pullFar},
                                     Moment{"Refreshing", &PullDropListTest::refresh},
                                     Moment{"Refreshed", &PullDropListTest::refreshWell},
                                     Moment{"Flinging", &PullDropListTest::fling},
                                     Moment{"Loading", &PullDropListTest::toEnd},
                                     Moment{"OnRefresh", &PullDropListTest::refresh, "startRefresh"},
                                     Moment{"OnRefreshTimeOut", &PullDropListTest::refreshLong, "refreshTimeOut"},
                                     Moment{"OnLoading", &PullDropListTest::flingToEnd, "startLoading"},
                                     Moment{"OnLoadingTimeOut", &PullDropListTest::loadLong, "loadingTimeOut"}),
                     testing::Bool()),
    [](const auto& info) {
      return std::string(std::get<0>(info.param).name) + (std::get<1>(info.param) ? "Destroyed" : "Dropped");
    });

}  // namespace
