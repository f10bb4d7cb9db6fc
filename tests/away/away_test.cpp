// Tests what the merchant finds after a night with the app in the background, even if the system has ended the app. The
// screens in driver/Roads.h must be as the merchant has left them, with dates as seen from the new day. News must be
// reported once.
#include "driver/Roads.h"
#include "driver/Sight.h"
#include "driver/Story.h"
#include "driver/actions/Road.h"
#include "forms/screen/BasePostView.h"
#include "localserver/World.h"
#include "localserver/chat/ChatServer.h"
#include "localserver/line/IMServer.h"
#include "localserver/people/People.h"
#include "posting/drafts/DraftsModel.h"
#include "runtime/TextField.h"
#include "services/changes/Changes.h"
#include "sql/SQLConnect.h"
#include "ui/alerts/TinyAlertView.h"
#include "ui/component/ViewNavigator.h"
#include "ui/lists/PullDropList.h"
#include "ui/lists/SlidingRow.h"

namespace velmora {
namespace {

constexpr Change<QString> LATE{"late", "刷新"};
constexpr char REFUSED[] = "余额不足", GREETING[] = "明早见";
// Screens that edit a record which the server has already.
const QStringList CHANGES{"ZPJobPublishEditView", "RecommendSettingView"};

class Sleeper : public Traveller {
 public:
  explicit Sleeper(const Journey& journey) : Traveller(journey), uid_(journey.merchant.uid) {
    Changes::instance().define(LATE, [this](auto&, const Reply<Nothing>& reply) { late_ = reply; });
  }

  void examine(const QString& road) {
    const QStringList taps = road.split(" > ");
    open(taps);
    const QStringList before = written();
    // If the screen has a field, but would close without asking about the typed text, this text may be a search, which
    // hides rows of the list. Open the screen again to end the search.
    if (writes() && screens().currentView()->leaveQuestion().isEmpty()) open(taps);
    const std::shared_ptr<View> left = screens().currentView();
    const bool isForm = !left->leaveQuestion().isEmpty();
    // If the screen is a form, the test compares these texts with those of the next day, when a date is shown in place
    // of today's times.
    const QString day = QDateTime::fromMSecsSinceEpoch(Clock::instance().now()).toString("MM-dd");
    const QStringList read = words().replaceInStrings(QRegularExpression("^\\d\\d:\\d\\d$"), day);
    Changes::instance().make(LATE, "一辆车");
    settle();

    stage().dispatchEvent(EventObject(Stage::DEACTIVATE));
    server.get<localserver::ChatServer>().customers.say(demo::ZHANG_QING, uid_, GREETING);
    std::exchange(late_, nullptr)(Failure{ResultCode::FAIL_OTHER_SERVER, REFUSED});
    Clock::instance().setManualTime(Clock::instance().now() + 20 * HOUR_MS);
    wait(A_MINUTE);
    EXPECT_EQ(notifications().filter(GREETING).size(), 1);
    stage().dispatchEvent(EventObject(Stage::ACTIVATE));
    wait(1);
    EXPECT_EQ(screens().currentView(), left);
    EXPECT_TRUE(hint().contains(REFUSED)) << describe().toStdString();
    wait(A_MINUTE);
    EXPECT_FALSE(shows(REFUSED));
    const QStringList found = words();
    if (!isForm) open(taps);
    compare(found, isForm ? read : words());
    if (isForm) endThere(taps, before);
  }

 private:
  static constexpr double A_MINUTE = 60;
  static constexpr qint64 HOUR_MS = 3'600'000;

  void open(const QStringList& taps) {
    walk(taps);
    tapOn(taps.last());
    clear();
  }

  // Ends the app in the background, as the system does, and starts it again. Then lets it crash, and starts it once
  // more. After each start, a new text must be there again, in its form or as a draft; a form that edits a stored
  // record must show the record's old texts.
  void endThere(const QStringList& taps, const QStringList& before) {
    const bool isDraft = dynamic_cast<const BasePostView*>(screens().currentView().get());
    const QStringList wanted = CHANGES.contains(screen()) ? before : written();
    stage().dispatchEvent(EventObject(Stage::DEACTIVATE));
    for (const char* end : {"ended by the system", "broken down"}) {
      SCOPED_TRACE(end);
      SQLConnect::getInstance().initSQLConnection_Private("");  // the merchant's data stay unchanged until the restart
      restart();
      wait(3);
      if (isDraft) {
        Framework::getInstance().broadcast(DraftEvent::SHOW_DRAFT_LIST_VIEW);
        rest();
        tap(a<SlidingRow>().nth(0));
      } else {
        open(taps);
      }
      wait(1);
      EXPECT_EQ(written(), wanted) << describe().toStdString();
    }
  }

  QStringList written() {
    QStringList texts;
    for (const auto& field : fields()) texts += field->text();
    return texts;
  }
  // Types into each field. Returns false if no field accepts a text.
  bool writes() {
    bool isTyped = false;
    for (const auto& field : fields()) {
      const QString before = field->text();
      for (const char* text : {"好的", "13912345678", "12"}) {
        field->setFocus();
        field->selectAll();
        field->insertText(text);
        rest();
        if (field->text() == before || field->text().isEmpty()) continue;
        isTyped = true;
        break;
      }
    }
    return isTyped;
  }

  QStringList words() {
    static const QRegularExpression BY_CHANCE(R"(\d+(人|分钟?|秒|小时)|\((在|离)线\)$)");
    QStringList texts;
    for (const Sight::Thing& thing : Sight(stage()).texts())
      if (!TinyAlertView::instance().contains(thing.element)) texts += QString(thing.text).remove(BY_CHANCE);
    return texts;
  }

  static void compare(const QStringList& found, QStringList wanted) {
    QStringList others;
    for (const QString& text : found)
      if (!wanted.removeOne(text)) others += text;
    EXPECT_TRUE(others.isEmpty()) << "he reads " << others.join(" | ").toStdString() << "\nin place of "
                                  << wanted.join(" | ").toStdString();
  }

  const quint64 uid_;
  Reply<Nothing> late_;
};

// Tests what becomes of typed text if the system ends the app, or if the merchant leaves the screen before the server
// has answered.
class Ended : public Story {};

TEST_F(Ended, TheDescriptionThatHeHasBegunForAJobIsInItsFieldAgainUntilTheJobIsPublished) {
  const QString words = "早晚两班，包吃住";
  const auto openField = [this](const char* description) {
    wait(3);
    if (shows("收下了")) tap("收下了");
    for (const char* step : {"管理", "发布", "面点师"}) tap(step);
    tap(description);
  };
  logIn(demo::RECRUITER);
  openField("制作包子");
  type("制作包子", words);
  back();
  EXPECT_EQ(popUp(), QStringList());
  EXPECT_TRUE(shows("制作包子")) << "the job is as it was";
  restart();
  openField("制作包子");
  see(words);
  tap("确定");
  tap("立即发布");
  restart();
  openField("制作包子");
  EXPECT_FALSE(shows(words));
}

class LateEvening : public Story {
 protected:
  LateEvening() : Story({.now = QDateTime(QDate::currentDate(), QTime(23, 58)).toMSecsSinceEpoch()}) {}
};

TEST_F(LateEvening, WhoIsToComeAgainTomorrowReadsAtMidnightThatItIsTomorrow) {
  auto& state = server.get<localserver::People>().find(demo::BROKER.uid)->state;
  state.set_vipstate(false);
  state.set_remaincounts(state.maxcounts());
  logIn(demo::BROKER);
  tap("推荐");
  see("今天的客户已经推荐完了，明天再来吧。");
  state.set_remaincounts(0);
  server["/refreshcount"].say("21");
  wait(150);
  EXPECT_TRUE(shows("10分钟内推荐房源，即可与客户会话"));
  back();
  EXPECT_TRUE(shows("剩余刷新21次")) << describe().toStdString();
}

TEST_F(LateEvening, ARecruiterReadsAtMidnightWhomHeMayInviteOnTheNewDay) {
  const auto invited = [this](int count) {
    const QString answer = R"({"resultcode":0,"result":{"num":30,"pushed":%1,"sortid":%2}})";
    server["hire.getselectnumber"].say(answer.arg(count).arg(Clock::instance().now()).toUtf8());
  };
  invited(3);
  logIn(demo::RECRUITER);
  wait(3);
  if (shows("收下了")) tap("收下了");
  see("今日已向3位求职者发出邀请");
  invited(0);
  wait(150);
  EXPECT_TRUE(shows("优选30位合适的求职者")) << describe().toStdString();
}

TEST_F(LateEvening, WhoReadsFurtherDownAtMidnightStaysThere) {
  logIn(demo::RECRUITER);
  wait(3);
  if (shows("收下了")) tap("收下了");
  for (const char* step : {"管理", "职位管理"}) tap(step);
  scrollToEnd();
  const ListBase& rows = *get<PullDropList>().list;
  const double position = rows.scrollPosition();
  ASSERT_GT(position, 0);
  wait(150);
  EXPECT_EQ(rows.scrollPosition(), position);
}

TEST_F(LateEvening, ThePostThatHeHasPickedForACustomerStaysPickedAtMidnight) {
  logIn(demo::BROKER);
  server.get<localserver::ChatServer>().customers.say(demo::LIN, demo::BROKER.uid, "在吗？");
  wait(1);
  for (const char* step : {"消息", "小林找房"}) tap(step);
  tap(icon("more.png"));
  for (const char* step : {"帖子", "双井富力城 两居室"}) tap(step);
  const ListBase& rows = *get<PullDropList>().list;
  ASSERT_TRUE(rows.selectedItem());
  wait(150);
  EXPECT_TRUE(rows.selectedItem());
}

TEST_F(LateEvening, WhatHeHasOpenedStaysOpenAtMidnight) {
  struct Menu {
    Merchant merchant;
    QStringList way;
  };
  for (const Menu& menu : {Menu{demo::SHOP, {"管理", "[搬家]景田"}}, {demo::RECRUITER, {"管理", "职位管理"}}}) {
    SCOPED_TRACE(menu.merchant.account);
    Clock::instance().setManualTime(QDateTime(today(), QTime(23, 58)).toMSecsSinceEpoch());
    logIn(menu.merchant);
    wait(3);
    if (shows("收下了")) tap("收下了");
    for (const QString& step : menu.way) tap(step);
    see("查看");
    wait(150);
    EXPECT_TRUE(shows("查看")) << describe().toStdString();
  }
}

TEST_F(LateEvening, TheDeskTellsOfTheMorningAlsoWhenTheLineHasDiedInHisPocket) {
  const auto ownersListings = [this](const char* count) {
    server["/house/gethousecount"].say(QString(R"({"respCode":0,"houseCount":"%1","time":1})").arg(count).toUtf8());
  };
  auto& counts = server.get<localserver::People>().find(demo::BROKER.uid)->counts;
  bool& isDead = server.get<localserver::IMServer>().temper.silent;
  ownersListings("7");
  counts.set_recommend_count(6);
  logIn(demo::BROKER);
  see("7套新上业主房源");
  see("6位");
  stage().dispatchEvent(EventObject(Stage::DEACTIVATE));
  ownersListings("3");
  counts.set_recommend_count(2);
  isDead = true;
  Clock::instance().setManualTime(Clock::instance().now() + 8 * 3'600'000);
  stage().dispatchEvent(EventObject(Stage::ACTIVATE));
  wait(20);
  isDead = false;
  wait(60);
  EXPECT_TRUE(shows("2位")) << describe().toStdString();
  EXPECT_TRUE(shows("3套新上业主房源"));
}

TEST_F(Ended, FeedbackThatHasGoneOutIsNotOfferedAgain) {
  const QString words = "希望聊天里可以直接搜索以前发过的房源";
  const auto open = [this] {
    for (const char* step : {"设置", "意见反馈"}) tap(step);
  };
  logIn(demo::OTHER);
  open();
  type(a<TextField>(), words);
  server["/leavewordsubmit/"].hold();
  tap("提交");
  stage().dispatchEvent(EventObject(Stage::DEACTIVATE));
  server["/leavewordsubmit/"].release();
  wait(3);
  restart();
  wait(3);
  open();
  EXPECT_FALSE(shows(words));
}

TEST_F(Ended, APostThatWaitedForItsPhotosIsSaidNotToHaveGoneOut) {
  album += photo();
  logIn(demo::DEALER);
  followRoad(*this,
             "急求急售 > 发布急求 > 发布急售 > IMTextArea = 急售一台七座车 > 发布城市 > 确定 > 联系人 = 周经理 > "
             "手机号码 = 13812345678 > 添加照片");
  server["/"].hold();
  followRoad(*this, "从相册选择 > 发布 # 0");
  stage().dispatchEvent(EventObject(Stage::DEACTIVATE));
  SQLConnect::getInstance().initSQLConnection_Private("");  // the merchant's data stay unchanged until the restart
  restart();
  server["/"].mend();
  see("“急售一台七座车”发布没有发出");
}

TEST_F(Ended, WhatIsRefusedAfterHeHasLeftStandsInItsFormAgain) {
  const QString words = "希望聊天里可以直接搜索以前发过的房源";
  const localserver::Route board = server["/leavewordsubmit/"];
  logIn(demo::OTHER);
  tap("设置");
  for (const bool isRefused : {true, false}) {
    tap("意见反馈");
    isRefused ? type(a<TextField>(), words) : see(words);
    board.next().hold();
    if (isRefused) board.next().refuse();
    tap("提交");
    back();
    board.release();
    wait(5);
  }
  tap("意见反馈");
  EXPECT_FALSE(shows(words));
}

TEST_F(Ended, WhatIsRefusedStandsThereAlsoIfWhatHeSentBeforeArrivesMeanwhile) {
  const QString words[] = {"希望聊天里可以直接搜索以前发过的房源", "希望职位可以一次全部刷新，不用一条一条来"};
  const localserver::Route board = server["/leavewordsubmit/"];
  board.next(2).hold();
  board.after(1).next().refuse();
  logIn(demo::OTHER);
  tap("设置");
  for (const QString& text : words) {
    tap("意见反馈");
    type(a<TextField>(), text);
    tap("提交");
    back();
  }
  ASSERT_EQ(board.held(), 2);
  for (int i = 0; i < 2; ++i) {
    board.release(0);
    wait(5);
  }
  tap("意见反馈");
  see(words[1]);
}

class Away : public testing::TestWithParam<Journey> {};

TEST_P(Away, InTheMorningHeFindsWhatHeLeftAndItSpeaksOfThisMorning) {
  for (const QString& road : GetParam().roads) {
    SCOPED_TRACE(road.toStdString());
    // Use a new phone for each road (the captions to tap on the way to a screen): the test ends on the next day, when
    // the phone's data are those of yesterday.
    Sleeper(GetParam()).examine(road);
  }
}

INSTANTIATE_TEST_SUITE_P(Each, Away, testing::ValuesIn(JOURNEYS.begin(), JOURNEYS.end() - 1),
                         [](const auto& one) { return one.param.merchant.account; });

}  // namespace
}  // namespace velmora
