// The app is in his pocket over night, and the system may end it there. What he finds in the morning is what he left,
// it speaks of this morning, and what has come meanwhile is told once. The cases find themselves: each screen that has
// a road.
#include "driver/Roads.h"
#include "driver/Sight.h"
#include "driver/Story.h"
#include "driver/deeds/Deeds.h"
#include "driver/deeds/Road.h"
#include "events/CompanyEvents.h"
#include "forms/screen/BasePostView.h"
#include "localserver/World.h"
#include "localserver/chat/ChatServer.h"
#include "localserver/leads/Leads.h"
#include "localserver/line/IMServer.h"
#include "localserver/people/People.h"
#include "runtime/TextField.h"
#include "services/changes/Changes.h"
#include "sql/SQLConnect.h"
#include "sql/proxy/PublishProxy.h"
#include "ui/alerts/TinyAlertView.h"
#include "ui/component/Leaving.h"
#include "ui/component/ViewNavigator.h"
#include "ui/lists/PullDropList.h"
#include "zp/batch/Batch.h"

namespace velmora {
namespace {

constexpr Change<QString> LATE{"late", "刷新"};
constexpr char REFUSED[] = "余额不足", GREETING[] = "明早见";

class Sleeper : public Traveller {
 public:
  explicit Sleeper(const Journey& journey) : Traveller(journey), uid_(journey.merchant.uid) {
    Changes::instance().define(LATE, [this](auto&, const Reply<Nothing>& reply) { late_ = reply; });
  }

  void examine(const QString& road) {
    const QStringList taps = road.split(" > ");
    open(taps);
    if (writes() && screens().currentView()->leaveQuestion().isEmpty()) open(taps);  // it was a search
    const std::shared_ptr<View> left = screens().currentView();
    const bool isForm = !left->leaveQuestion().isEmpty();
    // In the morning what came today is of that day.
    const QString day = QDateTime::fromMSecsSinceEpoch(Clock::instance().now()).toString("MM-dd");
    const QStringList written = words().replaceInStrings(QRegularExpression("^\\d\\d:\\d\\d$"), day);
    Changes::instance().make(LATE, "一辆车");
    settle();

    stage().dispatchEvent(EventObject(Stage::DEACTIVATE));
    server.get<localserver::ChatServer>().customers.say(demo::ZHANG_QING, uid_, GREETING);
    std::exchange(late_, nullptr)(Failure{ResultCode::FAIL_OTHER_SERVER, REFUSED});
    Clock::instance().stepByHand(Clock::instance().now() + 20 * HOUR_MS);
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
    compare(found, isForm ? written : words());
    if (isForm) endThere(taps);
  }

 private:
  static constexpr double A_MINUTE = 60;  // seconds
  static constexpr qint64 HOUR_MS = 3'600'000;

  void open(const QStringList& taps) {
    walk(taps);
    tapOn(taps.last());
    clear();
  }

  // The system ends the app in the background. What he has written is a draft, or stands in the form again; that it
  // does also if the app breaks down there, before he has saved it.
  void endThere(const QStringList& taps) {
    View& form = *screens().currentView();
    stage().dispatchEvent(EventObject(Stage::DEACTIVATE));
    ASSERT_TRUE(form.keepUnsaved()) << screen().toStdString() << " lets go of what he has written";
    if (dynamic_cast<const BasePostView*>(&form) && form.leaveQuestion() == KEEP_DRAFT) {
      EXPECT_FALSE(PublishProxy::getInstance().selectPublishMsgByUid(QString::number(uid_)).empty());
      return;
    }
    for (const char* end : {"ended by the system", "broken down"}) {
      SCOPED_TRACE(end);
      SQLConnect::getInstance().initSQLConnection_Private("");  // nothing reaches the disk any more
      restart();
      wait(3);
      walk(taps);
      tapOn(taps.last());
      wait(1);
      if (isReached("继续编辑")) tap("继续编辑");
      if (shows("已过期")) return;  // a customer who no longer waits
      bool isThere = false;
      for (const Sight::Thing& field : Sight(stage()).seen(a<TextField>())) isThere |= field.text == typed_;
      EXPECT_TRUE(isThere) << describe().toStdString();
    }
  }

  // Into the first field that takes something; false without any.
  bool writes() {
    for (const Sight::Thing& field : Sight(stage()).reached(a<TextField>())) {
      auto& input = static_cast<TextField&>(*field.element);
      if (!input.rules().editable) continue;
      touch(field.middle());
      if (stage().focus() != &input) continue;
      const QString before = input.text();
      for (const char* text : {"好的", "13912345678", "12"}) {
        input.selectAll();
        input.insertText(text);
        rest();
        if (input.text() == before || input.text().isEmpty()) continue;
        typed_ = input.text();
        return true;
      }
    }
    return false;
  }

  QStringList words() {
    static const QRegularExpression BY_CHANCE("\\d+(人|分钟?|秒|小时)");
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
  QString typed_;
  Reply<Nothing> late_;
};

// Fields that no road reaches.
class Ended : public Story {
 protected:
  static constexpr char WORDS[] = "早晚两班";
  struct Form {
    Merchant merchant;
    std::function<void()> open;
    const char* way;  // to the field
    bool isRow = false;
  };

  void rewrite(const Form& form) {
    tap(form.way);
    if (form.isRow) return dynamic_cast<TextField&>(*stage().focus()).insertText(WORDS);
    type(form.way, WORDS);
    tap("确定");
  }
};

TEST_F(Ended, WhatHeHasWrittenStandsThereAgainUntilHeThrowsItAway) {
  const auto quickJob = [this] {
    for (const char* step : {"管理", "发布", "面点师"}) tap(step);
  };
  const auto jobsOfAShop = [this] {
    Framework::getInstance().broadcast(ZPEvent::BATCH_PUBLISH_VIEW_EVENT, int(ZPShopType::cg));
    rest();
  };
  const auto replies = [this] {
    for (const char* step : {"设置", "快捷回复"}) tap(step);
  };
  const auto begin = [this](const Form& form) {
    wait(3);
    if (shows("收下了")) tap("收下了");
    form.open();
  };
  for (const Form& form : {Form{demo::RECRUITER, quickJob, "制作包子"},
                           {demo::RECRUITER, jobsOfAShop, "管理后厨"},
                           {demo::OTHER, replies, "添加新回复", true}}) {
    SCOPED_TRACE(form.way);
    logIn(form.merchant);
    begin(form);
    rewrite(form);
    stage().dispatchEvent(EventObject(Stage::DEACTIVATE));
    restart();
    begin(form);
    see(WORDS);
    stage().dispatchEvent(EventObject(Stage::DEACTIVATE));
    stage().dispatchEvent(EventObject(Stage::ACTIVATE));
    back();
    tap("确定");
    restart();
    begin(form);
    EXPECT_FALSE(shows(WORDS));
  }
}

TEST_F(Ended, WhatHeHasPickedStandsThereAgain) {
  struct Choice {
    Merchant merchant;
    const char *form, *deeds, *shown;
  };
  const char* const pinning = "租房管理 > 双井富力城 两居室 > 未置顶";
  for (const auto& [merchant, form, deeds, shown] :
       {Choice{demo::BROKER, pinning, "置顶时长 > 30天", "30天"},
        {demo::BROKER, pinning, "计划置顶 > 置顶计划 > 每天18:00-23:00", "每天18:00-23:00"},
        {demo::BROKER, pinning, "使用优惠劵 > 2.5元 > 确定", "您使用了1张优惠劵抵扣2.5元"},
        {demo::BROKER, "消息 > 智能推荐 > 小林找房", "对客户说点什么 = 周末可以看房", "周末可以看房"},
        {demo::DEALER, "车源管理 > 精准推广 > 使用中 # 0 > 精准推广 > 修改", "每日预算 = 137", "137"},
        {demo::RECRUITER, nullptr, "店面地址 > 地址 = 望京西园四区8号楼 > 确定", "望京西园四区8号楼"}}) {
    SCOPED_TRACE(shown);
    logIn(merchant);
    server.get<localserver::Leads>().recommend(demo::LIN, merchant.uid);
    const auto open = [&, form = form] {
      wait(3);
      while (!popUp().isEmpty()) back();
      if (form)
        followRoad(*this, form);
      else
        Framework::getInstance().broadcast(ZPEvent::BATCH_SHOPINFO_VIEW_EVENT, int(ZPShopType::cg), std::nullopt);
      wait(1);
    };
    open();
    EXPECT_FALSE(shows(shown));
    followRoad(*this, deeds);
    wait(16);  // for a map that does not answer
    stage().dispatchEvent(EventObject(Stage::DEACTIVATE));
    restart();
    open();
    EXPECT_TRUE(shows(shown)) << describe().toStdString();
  }
}

TEST_F(Ended, ThePlaceThatHeHasBegunForOneJobIsNoOthers) {
  const QString begun = "望京西园四区8号楼";
  const auto openPlaceOf = [this](const char* job) {
    wait(3);
    followRoad(*this, QString("管理 > 职位管理 > %1 > modify.png").arg(job));
    wait(2);
    tap("工作地点：");
  };
  logIn(demo::RECRUITER);
  openPlaceOf("总部 采购专员");
  type("地址", begun);
  stage().dispatchEvent(EventObject(Stage::DEACTIVATE));
  for (const auto& [job, isHis] : {std::pair("南京东路店 迎宾", false), {"总部 采购专员", true}}) {
    restart();
    openPlaceOf(job);
    EXPECT_EQ(shows(begun), isHis) << job << describe().toStdString();
  }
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
    Clock::instance().stepByHand(QDateTime(today(), QTime(23, 58)).toMSecsSinceEpoch());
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
  Clock::instance().stepByHand(Clock::instance().now() + 8 * 3'600'000);
  stage().dispatchEvent(EventObject(Stage::ACTIVATE));
  wait(20);
  isDead = false;
  wait(60);
  EXPECT_TRUE(shows("2位")) << describe().toStdString();
  EXPECT_TRUE(shows("3套新上业主房源"));
  server.calls.complaints.clear();  // the night was a jump of the clock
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
    tap("确定");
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
    tap("确定");
  }
  ASSERT_EQ(board.held(), 2);
  for (int i = 0; i < 2; ++i) {
    board.release(0);
    wait(5);
  }
  tap("意见反馈");
  see(words[1]);
}

TEST_F(Ended, WhatHeHasSentAnewWithOtherWordsStandsThereIfThatIsRefused) {
  const QString words[] = {"希望聊天里可以直接搜索以前发过的房源", "希望职位可以一次全部刷新，不用一条一条来"};
  const localserver::Route board = server["/leavewordsubmit/"];
  board.next(2).hold();
  board.after(1).next().refuse();
  logIn(demo::OTHER);
  tap("设置");
  tap("意见反馈");
  for (const QString& text : words) {
    type(a<TextField>(), text);
    tap("提交");
    waitUntil([this] { return hint().contains("还没有收到回复"); }, 90);
    wait(5);
  }
  back();
  tap("确定");
  for (int i = 0; i < 2; ++i) {
    board.release(0);
    wait(5);
  }
  tap("意见反馈");
  see(words[1]);
}

TEST_F(Ended, APinThatIsRefusedAfterANoticeHasLedHimAwayStandsInItsFormAgain) {
  const localserver::Route commits = server["/business/top/topcommit"];
  const char* const pinning = "租房管理 > 双井富力城 两居室 > 未置顶";
  logIn(demo::BROKER);
  followRoad(*this, pinning);
  followRoad(*this, "置顶时长 > 3天");
  commits.next().hold();
  commits.next().refuse(-1, "暂时不能置顶");
  tap("确认置顶");
  waitUntil([&] { return commits.held() > 0; });
  leaving::toFirstView([] {});
  wait(1);
  commits.release();
  wait(5);
  followRoad(*this, pinning);
  see("3天");
}

class Left : public Story, public testing::WithParamInterface<Deed> {
 public:
  static std::vector<Deed> typed() {
    std::vector<Deed> deeds = DEEDS;
    std::erase_if(deeds,
                  [](const Deed& one) { return !QString(one.road).contains(" = ") || one.manner == Deed::MESSAGE; });
    return deeds;
  }
};

TEST_P(Left, WhatHeIsAskedToGiveUpWhileItIsBeingSentIsThereAgainIfItIsRefused) {
  const Deed& deed = GetParam();
  const localserver::Route calls = server[deed.call];
  if (deed.prepare) deed.prepare(server);
  logIn(deed.merchant);
  wait(3);
  passGreetings(*this);
  followRoad(*this, restOf(deed.road));
  calls.next().hold();
  deed.manner == Deed::WORDLESS ? calls.next().fail() : calls.next().refuse();
  takeStep(*this, lastOf(deed.road));
  wait(1);
  bool isAsked = false;
  while (screen() != "MainInterface") {
    back();
    wait(1);
    if (popUp().isEmpty()) continue;
    if (popUp().first().contains("草稿")) return;  // where he finds it
    isAsked |= popUp().first().contains("已经发出");
    tap("确定");
    wait(1);
  }
  if (calls.held() > 0) calls.release();
  if (!isAsked) return;
  wait(5);
  const QString toField = QString(deed.road).section(" = ", 0, 0), words = QString(deed.road).section(" = ", 1, 1);
  followRoad(*this, restOf(toField));
  wait(1);
  EXPECT_TRUE(shows(words.section(" > ", 0, 0))) << describe().toStdString();
}

INSTANTIATE_TEST_SUITE_P(Forms, Left, testing::ValuesIn(Left::typed()));

class Away : public testing::TestWithParam<Journey> {};

TEST_P(Away, InTheMorningHeFindsWhatHeLeftAndItSpeaksOfThisMorning) {
  for (const QString& road : GetParam().roads) {
    SCOPED_TRACE(road.toStdString());
    Sleeper(GetParam()).examine(road);  // what is of today on one phone is not on the next day's
  }
}

INSTANTIATE_TEST_SUITE_P(Each, Away, testing::ValuesIn(JOURNEYS.begin(), JOURNEYS.end() - 1),
                         [](const auto& one) { return one.param.merchant.account; });

}  // namespace
}  // namespace velmora
