// After each change every list and figure reads as after a pull, and after a new login: on the screens of the road to
// it and on the main one, behind all their tabs.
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

// An owner's listing that he has grabbed stays there, with the button to call him.
const QStringList KEEPS_ROWS{"QFYHouseListView"};
// How many of his jobs would gain from it a recruiter's desk tells as it was when it was last asked.
constexpr char LAST_CHECK[] = "^刷新职位 .*";

class Shown : public Doer, public testing::WithParamInterface<int> {
 protected:
  const UserAction& action = USER_ACTIONS[size_t(GetParam())];

  // From the top of its list. The local server's time of day is not the story's, and minutes pass.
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
    return readScreen().replaceInStrings(QRegularExpression("^"), name);
  }
  // He ends at the one where he was.
  template <class Tab>
  void atEachTab(const std::function<void()>& look) {
    const auto tabs = [this] { return Sight(stage()).reached(a<Tab>()); };
    const auto isSelected = [](const Sight::Thing& one) { return static_cast<const Tab&>(*one.element).selected(); };
    const Sight::Things all = tabs();
    const auto selected = std::ranges::find_if(all, isSelected);
    if (selected == all.end()) return look();
    const int former = int(selected - all.begin());
    look();  // first of all at what he has left, with its filter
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
  // All that he reads on the way to the last step, as far as it leads.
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
  // That, and what lies one tap from the tabs.
  QStringList readAll() {
    QStringList all = readTheRoad();
    for (const Journey& journey : JOURNEYS) {
      if (journey.merchant.uid != action.merchant.uid || journey.phone != JOURNEYS.front().phone) continue;
      for (const QString& door : journey.roads) {
        if (door.contains(" > ")) continue;
        backToTheTabs();
        if (!shows(door)) continue;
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
    if (screen() == "ZPJobListView" && lastOf(action.road) == "刷新") return;  // its row tells the former time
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

  if (action.manner == UserAction::WATCHED) return;     // his desk tells how it went until he asks again
  if (QString(action.road).contains(" = ")) readAll();  // what he has begun to write stands there from now on
  QStringList shown = readAll();
  logIn(action.merchant);
  readAll();  // what he has searched for is offered again
  QStringList now = readAll();
  // The offer among a recruiter's messages bears the time of his login, and so its place.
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
