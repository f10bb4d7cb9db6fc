// Tests random taps, while answers come late, never, or an hour after the phone was put away. Whatever happens:
//
// - The app sends only what the merchant has asked for last.
// - If a change may have been made already, the app asks the merchant before it sends the change again.
// - The merchant reads of each success.
//
// The last two rules do not apply to SAVE, which is repeatable.
//
// WISHES=1000-9000 runs other random seeds; a single seed prints each step.
#include <QtCore/QTemporaryDir>
#include <random>

#include "ScreenTest.h"
#include "model/Settings.h"
#include "model/UserInfo.h"
#include "runtime/UserInput.h"
#include "services/changes/Changes.h"
#include "sql/SQLManager.h"

namespace velmora::wishes {
namespace {

struct Wish {
  QString id;
  int version = 0;
  bool operator==(const Wish&) const = default;
};
using UserAction = Change<Wish, int>;
constexpr UserAction PUSH{"push", "推送"}, PIN{"pin", "置顶"}, PUBLISH{"publish", "发布"}, SAVE{"save", "保存"};
constexpr const UserAction* USER_ACTIONS[] = {&PUSH, &PIN, &PUBLISH, &SAVE};

std::vector<unsigned> seeds() {
  const QStringList range = qEnvironmentVariable("WISHES", "1-300").split('-');
  std::vector<unsigned> all;
  for (unsigned seed = range.first().toUInt(); seed <= range.last().toUInt(); ++seed) all.push_back(seed);
  return all;
}

struct Post : Screen {
  Post() : Screen("房源") {}
  using Screen::ask;
};

class Wishes : public ScreenTest, public testing::WithParamInterface<unsigned> {
 protected:
  // The merchant's last request for one action on one post.
  struct Word {
    Wish wish = {};
    int at = 0;               // the step in which the merchant made the request
    bool isInformed = false;  // the merchant has agreed to repeat a request that may have succeeded already
    bool isSpent = true;      // nothing is left to send, for example because it was sent or cancelled
    bool isPaid = false;
    std::set<Post*> screens = {};  // the screens that wait for the result
  };
  struct Sent {
    QString thing;
    const UserAction* action;
    Reply<int> reply;
    int number;
  };

  Wishes() {
    UserSession::instance().end();
    Settings::instance().dataFolder = folder_.path();
    sql_.initSQLDB("1001");
    user_.setIsOffline(false);
    for (const UserAction* action : USER_ACTIONS) define(*action);
    open();
  }
  ~Wishes() override {
    UserSession::instance().end();
    user_.setIsOffline(true);
  }

  void define(const UserAction& action) {
    ChangeDefinition<Wish, int>& definition =
        Changes::instance()
            .define(action, [this, &action](const Wish& wish, const auto& reply) { send(action, wish, reply); })
            .to([](const Wish& wish) {
              return ChangeTarget{wish.id, wish.id};
            });
    definition.saying([](auto&, int number) { return QString("成功%1").arg(number); });
    if (&action == &SAVE) definition.repeatable();
    if (&action == &PUBLISH) definition.publishing();
    const auto getReady = [this](const Wish&, const Reply<Nothing>& ready) {
      chance(2) ? ready(Nothing()) : preparing_.push_back(ready);
    };
    &action == &PUBLISH ? definition.afterUploading(getReady) : definition.after(getReady);
    if (&action == &PIN)
      definition
          .payingFirst([this](const Wish& wish, const Reply<ChangeKind::Opening>& found) {
            found(chance(2) ? ChangeKind::Opening() : [this, wish] { order_ = wish, showTill(); });
          })
          .reporting([this](const Wish& wish, bool isDone) {
            if (isDone && order_ && order_->id == wish.id) order_.reset();
          });
  }

  static QString thingOf(const UserAction& action, const Wish& wish) { return action.string() + ' ' + wish.id; }
  bool chance(int of) { return int(random_() % unsigned(of)) == 0; }
  void say(const QString& text) { story_ += QString::number(step_) + ". " + text + '\n'; }

  // The simulated server: send() receives a change, and answer() answers one.

  void send(const UserAction& action, const Wish& wish, const Reply<int>& reply) {
    const QString thing = thingOf(action, wish);
    say("sent: " + thing + " v" + QString::number(wish.version));
    Word& word = words_[thing];
    EXPECT_FALSE(word.isSpent) << "he does not want it any more";
    EXPECT_EQ(word.wish, wish) << "he wants something else by now";
    if (&action != &SAVE) {
      EXPECT_GE(word.at, fulfilledAt_[thing]) << "he has got it since he asked for it";
      EXPECT_TRUE(word.isInformed || !isDoubtful(action, thing)) << "he was not asked";
    }
    word.isSpent = true;
    sent_.push_back({thing, &action, reply, ++number_});
    open_[thing].insert(number_);
  }
  bool isDoubtful(const UserAction& action, const QString& thing) {
    return !open_[thing].empty() || (&action == &PUBLISH && fulfilledAt_.value(thing) > 0);
  }
  void answer() {
    const size_t which = random_() % sent_.size();
    const Sent one = sent_[which];
    sent_.erase(sent_.begin() + qsizetype(which));
    const unsigned how = random_() % 4;
    say(QString("answer to %1: %2").arg(one.thing).arg(how));
    if (how == 0) return one.reply(Failure{ResultCode::TIMEOUT});
    std::set<int>& open = open_[one.thing];
    if (how == 1) {
      open.erase(one.number);
      return one.reply(Failure{ResultCode::FAIL_OTHER_SERVER, "不行"});
    }
    open.erase(open.begin(), open.upper_bound(one.number));
    fulfilledAt_[one.thing] = step_;
    if (one.action != &SAVE) words_[one.thing].isSpent = true;
    if (one.action != &SAVE) toTell_.insert(one.number);
    one.reply(one.number);
  }

  // The merchant's actions

  void open() { screens_.push_back(ScreenTest::open<Post>().get()); }
  void showTill() {
    say("at the till");
    words_[thingOf(PIN, *order_)].isSpent = true;
    callLater(0, [this] { ScreenTest::open<Screen>("支付"); });
  }
  bool isAtTill() const { return screens_.empty() || ViewNavigator::instance().currentView().get() != screens_.back(); }
  bool isAsked() const { return labelOf("取消", *stage) != nullptr; }

  void live() {
    ++step_;
    pass(0.5);
    if (isAsked()) return decide();
    if (TinyAlertView::instance().showing()) return TinyAlertView::instance().closeHint();
    if (isAtTill()) return chance(2) ? pay() : leave();
    if (chance(8)) return leave();
    if (chance(12)) return say("another screen"), open();
    if (chance(20)) return putAway();
    if (chance(30)) return logInAnew();
    if (!screens_.back()->busy()) tap();
  }
  void tap() {
    const UserAction& action = *USER_ACTIONS[random_() % std::size(USER_ACTIONS)];
    const Wish wish{chance(4) ? "b" : "a", chance(3)};
    const QString thing = thingOf(action, wish);
    say("tap: " + thing + " v" + QString::number(wish.version));
    asked_ = thing;
    Word& word = words_[thing];
    // False if the tap only repeats a request that still has to be sent.
    const bool isNew = word.isSpent || word.wish != wish;
    if (isNew) word = {wish};
    word.isSpent = false;
    word.at = step_;
    word.screens.insert(screens_.back());
    const auto begun = [&] { return preparing_.size() + sent_.size(); };
    const size_t before = begun();
    runAsUserInput([&] { screens_.back()->ask(action, wish); });
    if (isNew && begun() == before && !isAsked()) word.isSpent = true;  // ignored: the same change is under way
  }
  void decide() {
    const bool isYes = chance(2);
    say(isYes ? "yes" : "no");
    words_[asked_].isInformed = isYes;
    words_[asked_].isSpent = !isYes || words_[asked_].at <= fulfilledAt_[asked_];
    ScreenTest::tap(isYes ? "确定" : "取消");
  }
  void pay() {
    say("pays");
    goBack();
    if (!order_) return;  // the order is no longer needed, so the payment stays in the merchant's account
    const Wish wish = *std::exchange(order_, {});
    Word& word = words_[thingOf(PIN, wish)];
    word = {wish, word.at, true, false, true};
    Changes::instance().make(PIN, wish);
  }
  void leave() {
    say("back");
    if (isAtTill()) return order_.reset(), goBack();
    for (auto& [thing, word] : words_)
      if (word.screens.erase(screens_.back()) > 0 && word.screens.empty() && !word.isPaid && !thing.startsWith("save"))
        word.isSpent = true;
    screens_.pop_back();
    back();
    if (!preparing_.empty() && chance(2)) getReady();  // while the screen slides away
    pass(1);
    if (screens_.empty()) open();
  }
  // Puts the phone away, which may fall asleep meanwhile.
  void putAway() {
    say("in his pocket");
    ViewNavigator::instance().appIsActivate = false;
    if (chance(2)) Clock::instance().setManualTime(Clock::instance().now() + 3'600'000);
    if (!sent_.empty()) answer();
    pass(16);
    ViewNavigator::instance().appIsActivate = true;
    stage->dispatchEvent(EventObject(Stage::ACTIVATE));
  }
  // Logs in again. Changes that were sent stay open, and all others are dropped.
  void logInAnew() {
    say("logs in anew");
    while (!screens_.empty()) screens_.pop_back(), goBack();
    for (int i = 0; i < 100 && (i == 0 || PassingHint::instance().stage()); ++i) pass(10);
    UserSession::instance().end();
    for (const bool isOffline : {true, false}) user_.setIsOffline(isOffline);
    sent_.clear();
    preparing_.clear();
    for (auto& [thing, word] : words_) word.isSpent = true;
    order_.reset();
    open();
  }
  void getReady() {
    say("ready");
    const auto ready = preparing_.front();
    preparing_.erase(preparing_.begin());
    ready(Nothing());
  }
  void read(const QString& text) {
    static const QRegularExpression success("成功(\\d+)$");
    for (const QString& line : text.split('\n'))
      if (const int number = success.match(line).captured(1).toInt(); number > 0) told_[number].insert(line);
  }
  void pass(double time) {
    for (; time > 0; time -= 0.5) {
      seconds(0.5);
      if (TinyAlertView::instance().showing()) read(TinyAlertView::instance().text());
      for (const QString& text : PassingHint::instance().texts()) read(text);
    }
  }

  std::mt19937 random_{GetParam()};
  int step_ = 0, number_ = 0;
  std::vector<Post*> screens_;
  std::map<QString, Word> words_;
  QMap<QString, int> fulfilledAt_;
  // The numbers of the sent requests that may have succeeded without the app knowing it. If a request succeeds, its
  // number and all lower ones are removed. The keys come from thingOf(): an action and a post.
  std::map<QString, std::set<int>> open_;
  std::vector<Sent> sent_;
  std::vector<Reply<Nothing>> preparing_;
  std::optional<Wish> order_;
  QString asked_, story_;
  std::set<int> toTell_;
  std::map<int, std::set<QString>> told_;

 private:
  QTemporaryDir folder_;
  SQLManager sql_;
  UserInfo user_;
};

TEST_P(Wishes, AreFulfilledOnce) {
  constexpr int STEPS = 60;
  while (step_ < STEPS && !HasFailure()) {
    live();
    if (!preparing_.empty() && chance(3)) getReady();
    if (!sent_.empty() && chance(4)) answer();
    if (chance(5)) pass(16);
  }
  // Finally everything is answered, and the merchant reads all hints.
  for (int i = 0; i < 100 || (i < 1000 && PassingHint::instance().stage()); ++i) {
    ++step_;
    while (!preparing_.empty()) getReady();
    if (!sent_.empty()) answer();
    pass(1);
    if (isAsked()) decide();
    TinyAlertView::instance().closeHint();
  }
  for (Post* const screen : screens_) EXPECT_FALSE(screen->busy());
  for (const int number : toTell_) EXPECT_EQ(told_[number].size(), 1u) << "he reads once of success " << number;
  if (HasFailure() || seeds().size() == 1) std::printf("%s", qUtf8Printable(story_));
}

INSTANTIATE_TEST_SUITE_P(By, Wishes, testing::ValuesIn(seeds()));

}  // namespace
}  // namespace velmora::wishes
