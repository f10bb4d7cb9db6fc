// Tests that nothing is lost if the app ends while it writes to the disk, for example because the battery is empty.
// After the next start, the merchant must read the same as if the app had gone on, or be told what happened. Tries only
// a few of the many writes; ENDS=all tries each.
#include "Doer.h"
#include "Ending.h"
#include "chat/cards/ChatCards.h"
#include "chat/talk/ChatController.h"
#include "chat/talk/ChatRequests.h"
#include "contacts/UserInfoManager.h"
#include "driver/Sight.h"
#include "driver/actions/UserActions.h"
#include "localserver/chat/ChatServer.h"
#include "localserver/leads/Leads.h"
#include "localserver/zp/MessageStream.h"
#include "model/UserInfo.h"
#include "runtime/Stage.h"
#include "runtime/TextField.h"
#include "ui/alerts/PassingHint.h"
#include "ui/core/PopUpManager.h"

namespace velmora {
namespace {

const bool TRIES_ALL = qEnvironmentVariable("ENDS") == "all";

class Mortal : public Doer {
 public:
  explicit Mortal(const Merchant& merchant) : merchant_(merchant) {
    ending_.onCome = [this] {
      lastRead_ = heard + PassingHint::instance().texts();
      for (const Sight::Thing& one : Sight(stage()).texts()) *lastRead_ += one.text;
    };
  }

  void TestBody() override {}
  using Doer::backToTheTabs;
  using Doer::go;
  using Doer::heard;
  using Doer::step;
  using Doer::TearDown;

  // Does the work, and ends the app at this step (see Ending::comeAtStep). Returns false if the work ends before that
  // step.
  bool endsAt(int step, const std::function<void()>& work) {
    ending_.comeAtStep(step);
    try {
      work();
      for (int i = 0; i < 40 && !ending_.hasCome(); ++i) wait(0.1);
    } catch (const Stuck&) {
      if (!ending_.hasCome()) throw;
    }
    const bool hasCome = ending_.hasCome();
    ending_.comeAtStep(Ending::NEVER);
    return hasCome;
  }
  void startAnew() {
    heard.clear();
    lastRead_.reset();
    log.errors.clear();
    eye.takeFindings();
    restart();
    for (int i = 0; i < 10 && !velmora::UserInfo::isOnline; ++i) wait(0.5);
    if (!velmora::UserInfo::isOnline) logIn(merchant_);  // the login was not stored yet
    wait(3);
  }
  bool reads(const QString& words) {
    const QRegularExpression expression(words, QRegularExpression::MultilineOption);
    return !lastRead_.value_or(heard + texts()).filter(expression).isEmpty();
  }
  // Returns the sorted texts of the message list, without times.
  QStringList messages() {
    PopUpManager::getInstance().cleanPool();
    if (shows("收下了")) tap("收下了");
    tap(Target("消息").nth(0));
    QStringList all = texts();
    all.replaceInStrings(QRegularExpression("\\d\\d:\\d\\d"), "#");
    all.sort();
    return all;
  }

 private:
  const Merchant merchant_;
  Ending ending_{server};
  std::optional<QStringList> lastRead_;
};

class EachUserAction : public testing::TestWithParam<int> {};

TEST_P(EachUserAction, IsDoneOrCanBeDone) {
  // Most actions write to the disk three times. The app can end right before and right after each write, which makes 6
  // steps. Without ENDS=all, only one of the first 4 is tested, and another one for the next action.
  constexpr int FEW = 4;
  const UserAction& action = USER_ACTIONS[size_t(GetParam())];
  for (int step = TRIES_ALL ? 0 : GetParam() % FEW;; ++step) {
    SCOPED_TRACE(step);
    Mortal app(action.merchant);
    const localserver::Route calls = app.server[action.call];
    app.logIn(action.merchant);
    if (action.prepare) action.prepare(app.server);
    app.go(withoutLastStep(action.road));
    app.heard.clear();
    const int before = calls.count();
    const QString asking = app.screen();
    if (!app.endsAt(step, [&] { app.step(lastOf(action.road)); })) break;
    const int sent = calls.count() - before;
    // The merchant may also see the success without a message: a screen shows a count or closes, or the chat shows the
    // sent text.
    const bool isTold = app.reads(action.done + QString("|已发送给")) || (action.closes && app.screen() != asking) ||
                        action.manner == UserAction::MESSAGE;
    app.startAnew();
    if (sent > 0) {
      EXPECT_TRUE(isTold || app.reads("可能已经成功|没有发送成功")) << app.heard.join(" || ").toStdString();
    } else {
      app.backToTheTabs();
      app.go(action.road);
      if (app.alert().contains("确定仍要")) app.tap("确定");
      app.waitUntil([&] { return calls.count() > before; });
    }
    app.TearDown();
    if (!TRIES_ALL) break;
  }
}

INSTANTIATE_TEST_SUITE_P(Ends, EachUserAction, testing::Range(0, int(USER_ACTIONS.size())), [](const auto& one) {
  return std::to_string(one.param) +
         QString(USER_ACTIONS[size_t(one.param)].call).remove(QRegularExpression("\\W")).toStdString();
});

TEST(Ends, LeaveWhatHeSendsInTheFieldOrInTheChat) {
  constexpr char WORDS[] = "您想看哪套？";
  for (int step = 0;; ++step) {
    SCOPED_TRACE(step);
    Mortal app(demo::BROKER);
    app.logIn(demo::BROKER);
    app.server.get<localserver::ChatServer>().customers.say(demo::LIN, demo::BROKER.uid, "在吗？");
    app.go("消息 > 在吗？");
    if (app.shows(icon("quickAnswer.png"))) app.tap(icon("quickAnswer.png"));
    app.type(a<TextField>(), WORDS);
    for (const char* away : {Stage::DEACTIVATE, Stage::ACTIVATE}) app.stage().dispatchEvent(EventObject(away));
    if (!app.endsAt(step, [&] { app.tap("发送"); })) break;
    app.startAnew();
    const bool isTold = app.reads("发给小林找房的消息没有发送成功");
    PopUpManager::getInstance().cleanPool();
    app.go("消息 > 小林找房");
    EXPECT_TRUE(app.shows(WORDS));
    EXPECT_EQ(isTold, app.shows("消息发送失败"));
    app.backToTheTabs();
    app.startAnew();
    EXPECT_FALSE(app.reads("没有发送成功")) << "a second time";
  }
}

TEST(Ends, LeaveAPostWhosePhotosAreOnTheirWayAsHeWroteItOrPublishedOnce) {
  constexpr char PRICE[] = "2930";
  // Begin with step 1. At step 0, right before the first write, the post is not stored yet, so it could not be found
  // after the restart.
  for (int step = 1;; ++step) {
    SCOPED_TRACE(step);
    Mortal app(demo::OTHER);
    const localserver::Route published = app.server["/service/fabu/velmora"];
    app.logIn(demo::OTHER);
    app.go(
        QString("发布 > 房产 > 合租 > 北京 # 0 > 请选择卧室 > 确定 > 面积: = 18 > 租金: = %1 > 添加照片 > 从相册选择")
            .arg(PRICE));
    app.server["/"].late(1500);
    if (!app.endsAt(step, [&] { app.step("发布"), app.wait(5); })) break;
    const bool isOut = published.count() > 0;
    app.startAnew();
    app.backToTheTabs();
    app.go("发布 > 房产 > 草稿箱");
    if (!app.shows("合租")) {
      EXPECT_TRUE(isOut);
      continue;
    }
    app.go("合租");
    EXPECT_TRUE(app.shows(PRICE));
    EXPECT_FALSE(app.shows("添加照片"));
    app.go("发布 # 0");
    const auto isAsked = [&] { return app.alert().contains("确定仍要发布吗"); };
    app.waitUntil([&] { return isAsked() || published.count() > isOut; }, 20);
    EXPECT_EQ(published.count(), isOut || !isAsked());
    if (isOut || !isAsked()) continue;
    app.tap("确定");
    app.waitUntil([&] { return published.count() == 1; }, 20);
  }
}

TEST(Ends, LeaveACardThatHeSendsAgainInTheChat) {
  for (int step = 0;; ++step) {
    SCOPED_TRACE(step);
    Mortal app(demo::BROKER);
    app.logIn(demo::BROKER);
    const PostCardVo card{
        Framework::getInstance().bean<UserInfoManager>("userInfoManager")->getFriend(QString::number(demo::LIN)),
        QString::number(demo::TWO_ROOMS_TO_LET), PostChatVo::FROM_LIST, Concession::NOT_CHOSEN};
    const auto send = [&] {
      HandleToken::make(ChatEvent::SEND_POST_CARD, card)
          ->req(Framework::getInstance().getControllerById(ChatController::ID));
      app.wait(2);
    };
    app.server["msg.send"].fail();
    send();
    app.wait(3);
    app.server["msg.send"].mend();
    if (!app.endsAt(step, send)) break;
    app.startAnew();
    const bool isTold = app.reads("发给小林找房的消息没有发送成功");
    PopUpManager::getInstance().cleanPool();
    app.go("消息 > 小林找房");
    EXPECT_TRUE(app.shows("双井富力城 两居室"));
    // At step 0, the app ends before it has stored that the card is being sent again. The merchant knows of the first
    // failure already, so the app does not report it.
    EXPECT_EQ(isTold, step > 0 && app.shows("消息发送失败"));
  }
}

using localserver::World;

struct Arrival {
  const char* name;
  Merchant merchant;
  void (*come)(World& server, quint64 merchant);
};

const std::vector<Arrival> ARRIVALS{
    {"Words", demo::BROKER,
     [](World& server, quint64 uid) {
       server.get<localserver::ChatServer>().customers.say(demo::CAO_YING, uid, "在吗？");
     }},
    {"Visitor", demo::BROKER,
     [](World& server, quint64 uid) { server.get<localserver::Leads>().visit(demo::CAO_YING, uid, 0); }},
    {"Recommended", demo::BROKER,
     [](World& server, quint64 uid) { server.get<localserver::Leads>().recommend(demo::LIN, uid); }},
    {"Selected", demo::BROKER,
     [](World& server, quint64 uid) { server.get<localserver::Leads>().select(demo::LIN, uid, "想租两居"); }},
    {"Friend", demo::BROKER,
     [](World& server, quint64 uid) { server.get<localserver::ChatServer>().friends.ask(demo::SU_TING, uid, "您好"); }},
    {"Applicant", demo::RECRUITER,
     [](World& server, quint64 uid) { server.get<localserver::MessageStream>().apply(uid); }},
};

class EachArrival : public testing::TestWithParam<Arrival> {};

// The app ends while it receives news in the background. After a restart, the news must be there. The test begins with
// step 1, right after the first write: the server does not send delivered news again, so this write must store it.
TEST_P(EachArrival, IsStillNews) {
  const auto& [name, merchant, come] = GetParam();
  std::map<int, QStringList> read;
  for (int step = 1; !read.contains(0); ++step) {
    Mortal app(merchant);
    app.logIn(merchant);
    app.wait(3);
    app.stage().dispatchEvent(EventObject(Stage::DEACTIVATE));
    const bool hasEnded = app.endsAt(step, [&] { come(app.server, merchant.uid); });
    if (hasEnded)
      app.startAnew();
    else
      app.stage().dispatchEvent(EventObject(Stage::ACTIVATE));
    app.wait(1);
    read[hasEnded ? step : 0] = app.messages();
  }
  EXPECT_GT(read.size(), 1u);
  for (const auto& [step, messages] : read) EXPECT_EQ(messages, read[0]) << step;
}

INSTANTIATE_TEST_SUITE_P(Ends, EachArrival, testing::ValuesIn(ARRIVALS),
                         [](const auto& one) { return std::string(one.param.name); });

class EachLogin : public testing::TestWithParam<Merchant> {};

TEST_P(EachLogin, BringsAllTheSame) {
  constexpr int FEW = 37;
  const Merchant& merchant = GetParam();
  std::map<int, QStringList> read;
  for (int step = TRIES_ALL ? 0 : int(merchant.uid % FEW); !read.contains(-1); step += TRIES_ALL ? 1 : FEW) {
    Mortal app(merchant);
    localserver::ChatServer& chat = app.server.get<localserver::ChatServer>();
    chat.customers.say(demo::LIN, merchant.uid, "在吗？");
    chat.customers.say(demo::CAO_YING, merchant.uid, "还在吗？");
    const bool hasEnded = app.endsAt(step, [&] { app.startLogin(merchant), app.wait(5); });
    if (hasEnded) app.startAnew();
    read[hasEnded ? step : -1] = app.messages();
  }
  for (const auto& [step, messages] : read) EXPECT_EQ(messages, read[-1]) << step;
}

INSTANTIATE_TEST_SUITE_P(Ends, EachLogin, testing::ValuesIn(demo::MERCHANTS),
                         [](const auto& one) { return one.param.account; });

}  // namespace
}  // namespace velmora
