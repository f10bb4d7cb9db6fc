// Tests each call that changes something, with an answer that is late, lost, refused and so on. The merchant must be
// told what the server really did, and nothing may be done twice.
#include <QtCore/QThread>
#include <ranges>

#include "Doer.h"
#include "driver/Sight.h"
#include "driver/actions/UserActions.h"
#include "localserver/car/CarStock.h"
#include "localserver/line/IMServer.h"
#include "localserver/posts/Elsewhere.h"
#include "localserver/web/HttpServer.h"
#include "localserver/web/WebSessions.h"
#include "model/UserInfo.h"
#include "ui/component/ToggleSwitch.h"
#include "ui/component/ViewNavigator.h"

namespace velmora {
namespace {

// How a change ends. LOST: the server makes the change, but its answer does not arrive. UNHEARD: the server neither
// makes the change nor answers.
enum End {
  LATE,
  LOST,
  UNHEARD,
  REFUSED,
  UNDER_A_CHAT,
  AFTER_LEAVING,
  AFTER_A_LOGIN,
  CUT,
  HOURS_AGO,
  CORRECTED,
  GONE_ON,
  REFUSED_LATE,
  IN_HIS_POCKET,
  AFTER_A_RESTART,
  FREE_NO_MORE,
  GONE,
  SESSION_ENDED,
  WITHOUT_A_LINE,
  ASLEEP,
  IN_A_HURRY
};
constexpr const char* ENDS[] = {"Late",         "Lost",         "Unheard",      "Refused",       "UnderAChat",
                                "AfterLeaving", "AfterALogin",  "Cut",          "HoursAgo",      "Corrected",
                                "GoneOn",       "RefusedLate",  "InHisPocket",  "AfterARestart", "FreeNoMore",
                                "Gone",         "SessionEnded", "WithoutALine", "Asleep",        "InAHurry"};
constexpr double LONGEST_PATIENCE = 155, LISTENING = 121, LONGEST_RUN = 20;
constexpr double READING = 20;
constexpr char REFUSAL[] = "今天不行";
constexpr int NOT_FOUND = 404;
constexpr qint64 HOUR_MS = 3'600'000;
constexpr char SWITCH[] = "switch";
// Screens that show other texts each time they are opened: some lists open a row, sort themselves or find the phone's
// location, and some forms start empty.
const QStringList READ_ANEW{"ZPJobListView", "ZPTalentSelectionListView", "QFYHouseListView",
                            "HouseListView", "BrokerRegistrationView",    "ZPJobPublishView",
                            "JJPublishView", "ZFVipHouseListView",        "IntelligentView",
                            "CarPostView"};

// Whether a step before the last one selects a row by its position, as in "推送中 # 0 > 优先推送". After the change,
// another row may be there.
bool goesByPlaces(const QString& road) {
  return withoutLastStep(road).contains(" # ");
}

class EachChange : public Doer, public testing::WithParamInterface<std::tuple<int, int>> {
 protected:
  const UserAction& action = USER_ACTIONS[std::get<0>(GetParam())];
  const int end = std::get<1>(GetParam());
  const QString road = action.road;

  localserver::Route calls() { return server[action.call]; }

  // Follows the road (the taps that lead to the change), and prepares the server's answer before the last tap. Returns
  // when the server has received the call.
  void begin() {
    logIn(action.merchant);
    if (action.prepare) action.prepare(server);
    for (const QString& one : withoutLastStep(road).split(" > ", Qt::SkipEmptyParts)) {
      const QString from = screen();
      step(one);
      screen() == from ? stepsThere.append(one) : stepsThere.clear();
    }
    heard.clear();
    before = calls().count();
    form = screen();
    hasWritten = !ViewNavigator::instance().currentView()->leaveQuestion().isEmpty();
    if (end == UNHEARD || end == HOURS_AGO)
      calls().silent();
    else if (end != REFUSED)
      calls().hold();
    if (end == REFUSED || end == REFUSED_LATE)
      action.manner == UserAction::WORDLESS ? calls().next().fail(NOT_FOUND) : calls().next().refuse(0, REFUSAL);
    step(lastOf(road));
    waitUntil([this] { return calls().count() > before; }, LONGEST_PATIENCE);
  }
  // The free posts and refreshes are used up right before the merchant's last tap. The merchant must not pay a price
  // that was not on the screen.
  void payOnlyWhatHeHasRead() {
    logIn(action.merchant);
    if (action.prepare) action.prepare(server);
    const localserver::Person& merchant = person(action.merchant.uid);
    const auto balance = [&] { return server.get<localserver::Till>().yuanOf(merchant); };
    const double had = balance();
    go(withoutLastStep(road));
    const QStringList read = texts() + popUp();
    for (const localserver::Post& post : merchant.posts)
      server.get<localserver::Posts>().standing(post).freeRefreshes = 0;
    server.get<localserver::CarStock>().freePosts(merchant) = 0;
    step(lastOf(road));
    wait(3);
    const double paid = had - balance();
    if (paid <= 0) return;
    const QRegularExpression price(QString("(^|[^\\d.])%1(\\.0+)?元").arg(paid));
    EXPECT_FALSE(read.filter(price).isEmpty()) << paid << " yuan: " << read.join(" | ").toStdString();
  }
  // Right before the merchant's last tap, all their posts are closed. That must not be reported as a network fault.
  void doItToWhatIsGone() {
    logIn(action.merchant);
    if (action.prepare) action.prepare(server);
    go(withoutLastStep(road));
    heard.clear();
    server.get<localserver::Elsewhere>().closeAll(action.merchant.uid);
    step(lastOf(road));
    wait(3);
    EXPECT_THAT(heard.filter("网络"), testing::IsEmpty());
  }
  // The website ends the merchant's session right before the last tap. The change must succeed at once or at the next
  // try, and the app must not ask whether to make it again.
  void doItWithoutASession() {
    logIn(action.merchant);
    if (action.prepare) action.prepare(server);
    go(withoutLastStep(road));
    heard.clear();
    const QString asking = screen();
    const auto isDone = [&] { return isToldDone() || (action.closes && screen() != asking); };
    server.get<localserver::WebSessions>().end(QByteArray::number(action.merchant.uid));
    step(lastOf(road));
    waitUntil([&] { return isDone() || isTold("正在重新连接"); }, LONGEST_RUN);
    EXPECT_FALSE(isToldFailed() || isToldUnknown());
    if (!isDone()) {
      heard.clear();
      backToTheTabs();
      go(road);
      EXPECT_FALSE(isTold(ASKED));
      waitUntil(isDone, LONGEST_RUN);
    }
    // These complaints concern the old session.
    server.calls.complaints.removeIf([](const QString& one) { return one.contains("cookie"); });
  }
  // The phone has no connection when the merchant taps, and gets one after an hour. The change must not be sent then.
  void doItWithoutALine() {
    logIn(action.merchant);
    if (action.prepare) action.prepare(server);
    go(withoutLastStep(road));
    heard.clear();
    // Counts the changes that the server has received. Reads may have the same call name, but carry no values.
    const auto made = [this] {
      return std::ranges::count_if(calls().asked(), [](const auto& call) { return !call.values.isEmpty(); });
    };
    const auto madeBefore = made();
    auto& line = server.get<localserver::IMServer>();
    auto& web = server.get<localserver::HttpServer>();
    const quint16 webPort = web.port();
    line.gone();
    web.close();
    step(lastOf(road));
    wait(LISTENING);
    EXPECT_FALSE(heard.isEmpty() && action.manner != UserAction::WATCHED);
    Clock::instance().setManualTime(Clock::instance().now() + HOUR_MS);
    ASSERT_TRUE(line.listen() && web.listen(webPort));
    wait(LISTENING);
    if (!velmora::UserInfo::isOnline) logIn(action.merchant);
    wait(READING);
    EXPECT_EQ(made(), madeBefore);
  }
  // The phone sleeps for an hour right after the last tap, and then the app's requests are answered. The change must
  // not be sent so late. An exception is "/ershouche/transitpost", whose photos were being uploaded, so isWorthTrying()
  // leaves it out.
  void doItAsleep() {
    logIn(action.merchant);
    if (action.prepare) action.prepare(server);
    go(withoutLastStep(road));
    const localserver::Route all = server["*"];
    all.hold();
    step(lastOf(road));
    const int before = calls().count();
    Clock::instance().setManualTime(Clock::instance().now() + HOUR_MS);
    all.mend();
    if (all.held() > 0) all.release();
    wait(READING);
    EXPECT_EQ(calls().count(), before);
    server.calls.complaints.removeIf([](const QString& one) { return one.contains("keep-alive"); });
  }
  // The merchant goes on tapping at the place of the last step. These further taps must not make a different change.
  void tapOnThere() {
    constexpr double PAUSES[] = {0.35, 0.5, 0.65, 0.8};
    constexpr int TAPS = 8;
    logIn(action.merchant);
    if (action.prepare) action.prepare(server);
    go(withoutLastStep(road));
    const Listener note([&](EventObject& touch) { place = static_cast<TouchEvent&>(touch).at(); });
    stage().addEventListener(TouchEvent::DOWN, note, true);
    const size_t asked = server.calls.asked().size();
    step(lastOf(road));
    const double pause = PAUSES[std::get<0>(GetParam()) % std::size(PAUSES)];
    for (int i = 0; i < TAPS; ++i) {
      touch(place);
      wait(pause);
    }
    QStringList others;
    for (const localserver::Call& call : server.calls.asked() | std::views::drop(asked))
      if (server.calls.isChange(call) && !localserver::Calls::Selection{action.call}.has(call)) others += call.name;
    others.removeAll("hire.pushjobseekerlist");  // sent automatically after a job was published
    EXPECT_THAT(others, testing::IsEmpty()) << "a tap each " << pause << " s: " << describe().toStdString();
  }
  // Waits until the app has given up on the answer and closed its connection. The server needs a moment of real time to
  // notice that. Until then, settle() would take the closed connection for the app's next request, and return too
  // early.
  void outlastTheApp() {
    wait(LISTENING);
    QThread::msleep(50);
    wait(READING);
  }
  // Tries to make the change again: first on the current screen, and then on the whole road from the main screen.
  // Answers no if the app asks whether to repeat the change.
  void tryAgain() {
    takeTheLastStep();
    try {
      backToTheTabs();
      go(withoutLastStep(road));
      if (!isAsked()) step(lastOf(road));
      sayNo();
    } catch (const Stuck&) {
    }
  }
  // Repeats the road's steps on the current screen; only the last one if the road types a text, which is still there.
  // Returns true if the change is sent again, if the merchant reads something new, or if the steps are no longer
  // possible.
  bool isNextTapAnswered() {
    readHints();
    heard.clear();
    const auto before = calls().count();
    try {
      if (!road.contains(" = "))
        for (const QString& one : stepsThere) step(one);
      step(lastOf(road));
    } catch (const Stuck&) {
      return true;
    }
    const auto isAnswered = [&] {
      return calls().count() > before || (!heard.isEmpty() && !isTold("还没有收到回复"));
    };
    for (double seconds = 0; !isAnswered() && seconds < LONGEST_RUN; ++seconds) wait(1);
    sayNo();
    return isAnswered();
  }
  // Acts as the merchant on another device: spends money, and refreshes the post that was to be changed. Leaves out
  // jobs: a refreshed job moves to the top of the job list, which opens the menu of its first row by itself. The road's
  // next tap on this row would then close the menu.
  void doItElsewhere() {
    auto& elsewhere = server.get<localserver::Elsewhere>();
    const QList<localserver::Post> posts = server.get<localserver::People>().find(action.merchant.uid)->posts;
    for (const localserver::Post& post : posts) {
      const bool isJob = localserver::ids::JOBS.has(post.id);
      if (isJob || !calls().last().values.values().contains(QString::number(post.id))) continue;
      elsewhere.refresh(action.merchant.uid, post.id);
      eye.allowOutsideChange(action.merchant.uid, post.id);
    }
    elsewhere.spend(action.merchant.uid, 1);
    eye.allowOutsideChange(action.merchant.uid);
  }
  // Returns the last one of the road's steps that type a text, such as "售价: = 7.9".
  QString typed() const { return road.split(" > ").filter(" = ").last(); }
  // Types another text in the same field, and repeats the road's last tap. Returns false if the screen is gone.
  bool correct() {
    correction = typed().section(" = ", 1);
    correction += correction.back().isDigit() ? "1" : "呢";
    try {
      step(typed().section(" = ", 0, 0) + " = " + correction);
      step(lastOf(road));
    } catch (const Stuck&) {
      return false;
    }
    return true;
  }
  // Touches the screen's header while the answer is still missing. The app then knows that the merchant is using the
  // screen, and is not only waiting for the answer.
  void touchTheHeader() {
    const QPointF title(stage().width() / 2, 60);
    stroke(title, title - QPointF(0, 50));
  }
  // Returns a choice of the pop-up that differs from `one` only in its number, such as another amount; `one` itself if
  // there is none.
  QString reworded(const QString& one) {
    const auto shape = [](QString text) { return text.replace(QRegularExpression("\\d+"), "0"); };
    for (const QString& choice : popUp())
      if (choice != one && shape(choice) == shape(one) && shape(one) != one) return choice;
    return one;
  }
  // Repeats the steps on the current screen except the last one. Chooses another number than before if the pop-up
  // offers one.
  void wishAgain() {
    // Nothing has to be repeated if a step has typed a text, as in "售价: = 7.9": the text is still in its field.
    if (road.contains(" = ")) return;
    try {
      for (const QString& one : stepsThere) step(reworded(one));
    } catch (const Stuck&) {
    }
  }
  void takeTheLastStep() {
    try {
      if (shows(lastOf(road).section(QRegularExpression(" [#@=] "), 0, 0))) step(lastOf(road));
      sayNo();
    } catch (const Stuck&) {
    }
  }
  // Whether the app asks for confirmation, since the change may have been made already.
  bool isAsked() { return popUp().join(' ').contains(ASKED); }
  void sayNo() {
    if (isAsked()) tap("取消");
  }
  void sayYes() {
    if (isAsked()) tap("确定");
  }
  // Returns the screen's texts and the states of its switches, once no hint covers them.
  QStringList read() {
    readHints();
    QStringList all = texts();
    for (const Sight::Thing& one : Sight(stage()).seen(a<ToggleSwitch>()))
      all +=
          QString("switch at %1: %2").arg(one.middle().y()).arg(dynamic_cast<ToggleSwitch&>(*one.element).selected());
    return all;
  }
  // Goes to the main screen, and from there along the road to the screen `name`. Returns false if it cannot be reached.
  bool returnTo(const QString& name) {
    try {
      backToTheTabs();
      for (const QString& one : withoutLastStep(road).split(" > ", Qt::SkipEmptyParts)) {
        step(one);
        if (screen() == name) return true;
      }
    } catch (const Stuck&) {
    }
    return false;
  }
  static bool carries(const localserver::Call& call, const QString& text) {
    return QString(call.body).contains(text) || !call.values.values().filter(text).isEmpty();
  }
  // Returns how many calls repeat an earlier call. Leaves out chat messages that are sent again with the same id, since
  // the server does not deliver these twice.
  int repeats() {
    const std::vector<localserver::Call> all = calls().asked();
    QStringList sent;
    std::set<QString> ids;
    for (size_t i = before; i < all.size(); ++i) {
      QMultiMap<QString, QString> values = all[i].values;
      // Skip reads. They may have the same call name as the change, but carry no values. This also skips changes whose
      // only value is in the path, such as "/external/velmorarefresh/1".
      if (values.isEmpty()) continue;
      if (values.contains("msgid") && !ids.insert(values.value("msgid")).second) continue;
      for (const char* changing : {"token", "msgid", "time", "sms_code"}) values.remove(changing);
      QString text;
      for (auto value = values.begin(); value != values.end(); ++value) text += value.key() + '=' + *value + ' ';
      sent += text;
    }
    return int(sent.removeDuplicates());
  }

  static constexpr char ASKED[] = "确定仍要", UNKNOWN[] = "没有收到回复";
  bool isTold(const char* words) { return !heard.filter(words).isEmpty(); }
  bool isToldUnknown() {
    if (action.manner == UserAction::WATCHED) return shows("再次检测试下");
    return action.manner == UserAction::MESSAGE ? shows("消息发送失败") : isTold(UNKNOWN);
  }
  bool isToldDone() {
    const QRegularExpression done(action.done, QRegularExpression::MultilineOption);  // one hint may report two changes
    return !texts().filter(done).isEmpty() ||
           std::ranges::any_of(heard, [&](const QString& one) { return one.contains(done) && !one.contains(ASKED); });
  }
  bool isToldFailed() { return !heard.filter(QRegularExpression("失败|不给力|不稳定|超时|未能|异常")).isEmpty(); }

  int before = 0;          // value of calls().count() before the change
  QStringList stepsThere;  // the road's steps on the screen `form`, except the last one
  QString form;            // the screen on which the road's last step is taken
  bool hasWritten = false;
  QString correction;
  QPointF place;  // where the merchant touched last, for IN_A_HURRY
};

TEST_P(EachChange, IsMadeOnceAndToldAsItEnded) {
  if (end == FREE_NO_MORE) return payOnlyWhatHeHasRead();
  if (end == GONE) return doItToWhatIsGone();
  if (end == SESSION_ENDED) return doItWithoutASession();
  if (end == WITHOUT_A_LINE) return doItWithoutALine();
  if (end == ASLEEP) return doItAsleep();
  if (end == IN_A_HURRY) return tapOnThere();
  begin();
  const QString asking = screen();
  const auto answer = [this] {
    calls().mend();
    calls().release();
  };
  const auto waitUntilTold = [&] {
    if (action.manner == UserAction::WATCHED) backToTheTabs();
    // A screen that closes by itself also counts as a success message.
    waitUntil([&] { return isToldDone() || (action.closes && screen() != asking); }, LONGEST_RUN);
  };
  switch (end) {
    case LATE:
      waitUntil([this] { return isToldUnknown() || isToldDone(); }, LONGEST_PATIENCE);
      if (screen() == asking && !isToldDone() && action.manner != UserAction::MESSAGE) {
        EXPECT_TRUE(isNextTapAnswered());
      }
      tryAgain();
      if (action.adds() && action.manner != UserAction::MESSAGE) {
        EXPECT_EQ(repeats(), 0);
      }
      answer();
      waitUntilTold();
      break;
    case LOST:
      outlastTheApp();
      EXPECT_TRUE(isToldDone() || isToldUnknown());
      if (!isToldDone()) tryAgain();
      break;
    case UNHEARD:
    case REFUSED:
      end == UNHEARD ? outlastTheApp() : wait(3);
      calls().mend();
      EXPECT_FALSE(heard.isEmpty() && !isToldUnknown() && action.manner != UserAction::WATCHED);
      EXPECT_FALSE(isToldDone()) << heard.join(" || ").toStdString();
      if (action.manner == UserAction::WATCHED) return;
      if (hasWritten && screen() != form) {
        EXPECT_TRUE(returnTo(form) && !ViewNavigator::instance().currentView()->leaveQuestion().isEmpty())
            << "what he had written is gone";
      }
      heard.clear();
      backToTheTabs();
      go(road);
      sayYes();  // if the app asks, as it may do after a missing or an unreadable answer
      waitUntil([this] { return calls().count() > before + 1; });
      return;
    case HOURS_AGO:
      // The first try has got no answer, and the change was not made. Then the merchant uses another device. Hours
      // later, the change must be sent when the merchant tries again on this phone.
      outlastTheApp();
      calls().mend();
      backToTheTabs();
      doItElsewhere();
      server.get<localserver::IMServer>().breakLines();  // as after a sleep of the phone
      Clock::instance().setManualTime(Clock::instance().now() + 3 * HOUR_MS);
      wait(5);
      waitUntil([] { return velmora::UserInfo::isOnline; }, LONGEST_PATIENCE);
      heard.clear();
      go(road);
      sayYes();
      waitUntil([this] { return calls().count() > before + 1; });
      return;
    case CORRECTED:
      waitUntil([this] { return isToldUnknown() || isToldDone(); }, LONGEST_PATIENCE);
      heard.clear();
      if (!correct()) return answer();
      // The app may ask whether to send the corrected text, since the first change may have succeeded already. Say yes.
      sayYes();
      waitUntil([this] { return calls().count() > before + 1; }, LONGEST_PATIENCE);
      answer();
      EXPECT_TRUE(carries(calls().last(), correction)) << correction.toStdString();
      return;
    case UNDER_A_CHAT:
      openChat(action.merchant.uid);
      answer();
      waitUntilTold();
      break;
    case GONE_ON:
    case REFUSED_LATE: {
      waitUntil([this] { return isToldUnknown() || isToldDone(); }, LONGEST_PATIENCE);
      readHints();
      if (screen() != asking) return answer();
      const bool isForm = !ViewNavigator::instance().currentView()->leaveQuestion().isEmpty();
      touchTheHeader();
      heard.clear();
      if (end == GONE_ON) wishAgain();
      calls().release();
      if (end == GONE_ON) waitUntilTold();
      wait(3);
      calls().mend();
      if (screen() != asking) return;
      // A tap on a switch may have opened a question. Until it is answered, the switch already shows the new state.
      // Cancel the question, so that the switch shows its true state again.
      if (popUp().contains("取消")) tap("取消");
      const QStringList left = read();
      if (end == GONE_ON && isForm) {
        back();
        EXPECT_THAT(popUp(), testing::IsEmpty());
      } else if (!goesByPlaces(road) && returnTo(asking) && !READ_ANEW.contains(asking)) {
        QStringList news = read();
        // A refused text is still in its field, so only the switches are compared.
        if (end == REFUSED_LATE) news = news.filter(SWITCH);
        news.removeIf([&](const QString& text) {
          return left.contains(text) || text.startsWith("请") || text.contains("结束还有");
        });
        EXPECT_THAT(news, testing::IsEmpty());
      }
      return;
    }
    case AFTER_LEAVING:
      backToTheTabs();
      answer();
      waitUntilTold();
      break;
    case IN_HIS_POCKET:
      stage().dispatchEvent(EventObject(Stage::DEACTIVATE));
      answer();
      wait(READING);
      heard.clear();
      stage().dispatchEvent(EventObject(Stage::ACTIVATE));
      waitUntilTold();
      if (hasWritten && popUp().isEmpty()) {
        EXPECT_NE(screen(), form) << "one more tap, and it is done twice";
      }
      break;
    case AFTER_A_RESTART:
      stage().dispatchEvent(EventObject(Stage::DEACTIVATE));
      answer();
      wait(3);
      heard.clear();
      restart();
      waitUntil([] { return velmora::UserInfo::isOnline; }, LONGEST_PATIENCE);
      wait(3);
      EXPECT_TRUE(isTold("可能已经成功，请先查看结果"));
      tryAgain();
      break;
    case AFTER_A_LOGIN:
      logIn(action.merchant);
      answer();
      tryAgain();
      break;
    case CUT:
      for (const auto& session : server.get<localserver::IMServer>().sessions()) session->reset();
      server.get<localserver::HttpServer>().hangUp();
      outlastTheApp();
      EXPECT_TRUE(isToldDone() || isToldUnknown());
      break;
  }
  EXPECT_FALSE(isToldFailed());
  if (action.adds() && action.manner != UserAction::MESSAGE) {
    EXPECT_EQ(repeats(), 0);
  }
}

// Whether to test the action with this End. Leaves out ends that make no sense for it, or that test nothing new.
bool isWorthTrying(const UserAction& action, int end) {
  const bool isUsual = action.manner == UserAction::USUAL || action.manner == UserAction::HARMLESS;
  switch (end) {
    case LATE:
      // Leave out the optimisation run (WATCHED): it waits only ten seconds for an answer, so it ends before the late
      // one.
      return action.manner != UserAction::WATCHED;
    case HOURS_AGO:
      return action.manner != UserAction::WATCHED && action.manner != UserAction::MESSAGE;
    case CORRECTED:
      return action.manner != UserAction::MESSAGE && QString(action.road).contains(" = ");
    case GONE_ON:
      return isUsual;
    case REFUSED_LATE:
      return isUsual && !goesByPlaces(action.road);
    case AFTER_A_RESTART:
      return action.manner != UserAction::WATCHED && action.manner != UserAction::MESSAGE;
    case SESSION_ENDED:
      // Leave out the optimisation run (WATCHED): its screen reports a lost session in other words than this test
      // expects.
      return action.manner != UserAction::WATCHED;
    case WITHOUT_A_LINE:
      return action.manner != UserAction::MESSAGE;
    case ASLEEP:
      return action.manner != UserAction::MESSAGE && action.manner != UserAction::WATCHED &&
             action.call != QString("/ershouche/transitpost");
    case FREE_NO_MORE:
      // Leave out this refresh: only the site's answer tells whether it was free, so no price can be on the screen
      // before the tap.
      return action.call != QString("/external/velmorarefresh/");
    default:
      return true;
  }
}

std::vector<std::tuple<int, int>> allCases() {
  std::vector<std::tuple<int, int>> all;
  for (int action = 0; action < std::ssize(USER_ACTIONS); ++action)
    for (int end = 0; end < std::ssize(ENDS); ++end)
      if (isWorthTrying(USER_ACTIONS[action], end)) all.emplace_back(action, end);
  return all;
}

std::string nameOf(const testing::TestParamInfo<std::tuple<int, int>>& one) {
  const auto& [action, end] = one.param;
  const QString call = QString(USER_ACTIONS[action].call).replace(QRegularExpression("\\W+"), "_");
  return QString("%1%2_%3").arg(action).arg(call, ENDS[end]).toStdString();
}

INSTANTIATE_TEST_SUITE_P(All, EachChange, testing::ValuesIn(allCases()), nameOf);

TEST(ChangesAtTheServer, HaveARoadEach) {
  localserver::World world;
  for (const UserAction& action : USER_ACTIONS) world.calls.changes.erase(action.call);
  EXPECT_THAT(world.calls.changes, testing::IsEmpty()) << "Each needs a row in tests/driver/actions/UserActions.cpp.";
}

}  // namespace
}  // namespace velmora
