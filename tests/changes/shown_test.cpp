// Tests that lists and figures show a change at once. After each change in USER_ACTIONS, the main screen and the
// screens on the road to the change must read the same when their lists are refreshed, and after a new login.
#include "Doer.h"
#include "driver/Roads.h"
#include "driver/Sight.h"
#include "driver/actions/UserActions.h"
#include "runtime/Stage.h"
#include "ui/component/ViewNavigator.h"
#include "ui/lists/PullDropList.h"
#include "ui/tabs/IMTabItem.h"
#include "ui/tabs/MyClientTab.h"
#include "ui/tabs/TarvikTabItem.h"

namespace velmora {
namespace {

// Lists that may change when they are refreshed. A listing that the merchant has grabbed (to get the owner's phone
// number) stays in this list, with a button to call the owner, until the merchant pulls the list.
const QStringList KEEPS_ROWS{"QFYHouseListView"};
// A recruiter's desk shows how many jobs could be refreshed, as found by the last check. This number may be outdated,
// so readScreen() removes the text.
constexpr char LAST_CHECK[] = "^刷新职位 .*";
// An estate agent's desk counts the owners' listings that are new since the last visit to their list. readAll() visits
// that list, so readWithName() removes this text.
constexpr char NEW_LISTINGS[] = "^(\\d+套新上业主房源|Orvane人工认证，真实业主房源)$";

class Shown : public Doer, public testing::WithParamInterface<int> {
 protected:
  const UserAction& action = USER_ACTIONS[size_t(GetParam())];

  // Scrolls the list to its top, and returns the texts of the screen. Leaves out times, which differ between two
  // readings.
  QStringList readScreen() {
    dismissGuides(*this);
    readHints();
    if (const auto area = Sight(stage()).scrollArea()) stage().wheel(area->middle(), std::numeric_limits<int>::max());
    rest();
    return texts()
        .replaceInStrings(QRegularExpression("\\d\\d:\\d\\d|\\d+(分钟|小时)"), "#")
        .replaceInStrings(QRegularExpression(LAST_CHECK), "");
  }
  QStringList readWithName() {
    const QString name = screen() + ": ";
    return readScreen()
        .replaceInStrings(QRegularExpression(NEW_LISTINGS), "")
        .replaceInStrings(QRegularExpression("^"), name);
  }
  // Calls `look` at each tab, and then returns to the tab that was selected before.
  template <class Tab>
  void atEachTab(const std::function<void()>& look) {
    const auto tabs = [this] { return Sight(stage()).reached(a<Tab>()); };
    const auto isSelected = [](const Sight::Thing& one) { return static_cast<const Tab&>(*one.element).selected(); };
    dismissGuides(*this);  // a guide covers the tabs when a list is first opened
    const Sight::Things all = tabs();
    const auto selected = std::ranges::find_if(all, isSelected);
    if (selected == all.end()) return look();
    const int former = int(selected - all.begin());
    look();  // look at the current tab first: a change of the tab resets its filter
    for (int i = 0; i < std::ssize(all); ++i) {
      if (i == former) continue;
      tap(a<Tab>().nth(i));
      look();
    }
    tap(a<Tab>().nth(former));
  }
  void atEachList(const std::function<void()>& look) {
    if (screen() == "ChatView" || !ViewNavigator::instance().currentView()->leaveQuestion().isEmpty()) return;
    const auto atBothSides = [&] {
      look();
      if (!shows(a<MyClientTab>())) return;
      tap(a<MyClientTab>());
      look();
      tap(a<MyClientTab>());
    };
    atEachTab<TarvikTabItem>([&] { atEachTab<IMTabItem>(atBothSides); });
  }
  // Follows the road (the taps that lead to the action's button), and returns the texts of the screens on the way. Ends
  // early if a step is impossible, for example because its target is gone. Leaves out chats, pop-ups and forms with
  // unsaved changes.
  QStringList readTheRoad() {
    QStringList all;
    const auto read = [&] { all += readWithName(); };
    tap(a<TarvikTabItem>().nth(0));
    atEachList(read);
    try {
      for (const QString& one : withoutLastStep(action.road).split(" > ", Qt::SkipEmptyParts)) {
        const QString from = screen();
        step(one);
        if (screen() != from && popUp().isEmpty()) atEachList(read);
      }
    } catch (const Stuck&) {
    }
    return all;
  }
  // Returns the texts of readTheRoad(), and those of the screens that JOURNEYS reaches by one tap. Skips a screen if
  // its button is not on the first tab.
  QStringList readAll() {
    QStringList all = readTheRoad();
    for (const Journey& journey : JOURNEYS) {
      if (journey.merchant.uid != action.merchant.uid || journey.phone != JOURNEYS.front().phone) continue;
      for (const QString& door : journey.roads) {
        if (door.contains(" > ")) continue;
        backToTheTabs();
        tap(a<TarvikTabItem>().nth(0));
        if (!shows(door.endsWith(".png") ? icon(door) : Target(door))) continue;
        step(door);
        if (screen() != "MainInterface") atEachList([&] { all += readWithName(); });
      }
    }
    backToTheTabs();
    return all;
  }
  void expectSameAfterAPull() {
    const QStringList shown = readScreen();
    if (Sight(stage()).seen(a<PullDropList>()).empty() || KEEPS_ROWS.contains(screen())) return;
    if (screen() == "ZPJobListView" && lastOf(action.road) == "刷新") return;  // the row still shows its old time
    pull();
    expectSame(readScreen(), shown);
  }
  void expectSame(QStringList now, QStringList before) {
    if (now == before) return;
    for (const QString& text : QStringList(before))
      if (now.removeOne(text)) before.removeOne(text);
    ADD_FAILURE() << screen().toStdString() << " showed [" << before.join(" | ").toStdString() << "] for ["
                  << now.join(" | ").toStdString() << "]";
  }
};

TEST_P(Shown, IsWhatTheServerHas) {
  logIn(action.merchant);
  if (action.prepare) action.prepare(server);
  readTheRoad();
  step(lastOf(action.road));
  wait(3);
  QString last;
  backToTheTabs([&] {
    if (popUp().isEmpty() && std::exchange(last, screen()) != screen()) atEachList([this] { expectSameAfterAPull(); });
  });
  atEachList([this] { expectSameAfterAPull(); });

  // Do not compare the texts with those after a new login. A recruiter's desk shows the result of an optimisation run
  // only until the app checks the jobs again, as it does after a login.
  if (action.manner == UserAction::WATCHED) return;
  // readAll() follows the road, too. If the road types a text into a field, the field still shows it at the next
  // reading. So read everything once in advance, and ignore the result.
  if (QString(action.road).contains(" = ")) readAll();
  QStringList shown = readAll();
  logIn(action.merchant);
  // Ignore this reading, too. If the road contains a search for résumés, the search screen opens with the last results,
  // which the app forgets at a login. This reading searches again, so the next one finds the same texts as before the
  // login.
  readAll();
  QStringList now = readAll();
  // Ignore the order of the texts on a recruiter's main screen. Its message list is sorted by time, and one row shows
  // the time of the last login, so this row may have moved.
  const auto place = [](const QString& text) { return text.startsWith("MainInterface") ? text : QString(); };
  if (action.merchant.uid == demo::RECRUITER.uid)
    for (QStringList* const texts : {&shown, &now}) std::ranges::stable_sort(*texts, {}, place);
  expectSame(now, shown);
}

INSTANTIATE_TEST_SUITE_P(Everywhere, Shown, testing::Range(0, int(USER_ACTIONS.size())), [](const auto& one) {
  return std::to_string(one.param) +
         QString(USER_ACTIONS[size_t(one.param)].call).remove(QRegularExpression("\\W")).toStdString();
});

}  // namespace
}  // namespace velmora
