#include "driver/eye/GoodNews.h"

#include "driver/actions/UserActions.h"
#include "model/UserInfo.h"
#include "mvc/Framework.h"
#include "runtime/Clock.h"
#include "ui/alerts/AlertView.h"
#include "ui/component/ViewNavigator.h"

namespace velmora {
namespace {

// After two minutes nobody listens any more, and what became of it is looked up: soon, or when he opens its list again.
constexpr qint64 LATEST_MS = 200'000, LATEST_LOOK_MS = 3'600'000;
// An answer that something newer has overtaken is not believed, and what it is about is read first.
constexpr qint64 DISBELIEF_MS = 20'000;

// A call may be meant by some words. One that ends in "/" stands for all below it.
struct Saying {
  QRegularExpression words;
  QString call;

  // Whatever succeeds may be told so.
  bool isVague() const { return QString("成功").contains(words); }
  bool isOf(const QString& name) const { return name == call || (call.endsWith('/') && name.startsWith(call)); }
};

const std::vector<Saying>& sayings() {
  static const std::vector<Saying> all = [] {
    std::vector<Saying> sayings;
    for (const UserAction& action : USER_ACTIONS) sayings.push_back({QRegularExpression(action.done), action.call});
    return sayings;
  }();
  return all;
}

}  // namespace

std::function<void()> GoodNews::follow(const localserver::Call& call, const localserver::Fault& fault) {
  using localserver::Fault;
  const bool isTaken = fault.reachesService() || fault.kind == Fault::SCRIPTED;  // a test knows what it says
  const auto isHis = [&](const QString& value) { return !hands_.typed().isEmpty() && value.contains(hands_.typed()); };
  const auto heard = std::make_shared<std::optional<qint64>>();
  if (isTaken)
    taken_.push_back({call.name, hands_.buttonHere(),
                      std::ranges::any_of(call.values, isHis) ? hands_.typed() : QString(), Clock::instance().ticks(),
                      heard});
  return [heard] { *heard = Clock::instance().ticks(); };
}

void GoodNews::look(Stage& stage) {
  noteLogin();
  if (!ViewNavigator::instance().appIsActivate) return;
  readHint();
  readPanel(stage);
  readScreen();
}

// What was on its way when the line went is looked up after the next login.
void GoodNews::noteLogin() {
  const bool isOnline = Framework::getInstance().bean<UserInfo>("userInfo")->status == UserInfo::ONLINE;
  if (isOnline && !isOnline_) onlineSince_ = Clock::instance().ticks();
  isOnline_ = isOnline;
}

// A hint may tell several ends, and is shown anew with each.
void GoodNews::readHint() {
  const QStringList lines = hintLines();
  const QStringList former = std::exchange(hint_, lines);
  for (const QString& line : lines)
    if (!former.contains(line)) read(line);
}

void GoodNews::readPanel(const Stage& stage) {
  const std::shared_ptr<AlertView> alert = alertInFront(stage);
  if (alert_.lock() == alert) return;
  alert_ = alert;
  if (alert) read(wordsOn(*alert->prompt));
}

void GoodNews::readScreen() {
  const std::shared_ptr<View> screen = ViewNavigator::instance().currentView();
  if (screen_.lock() == screen) return;
  screen_ = screen;
  static const QRegularExpression result("^(恭喜，.*成功！|发布成功\n.*)$");
  if (!screen || told_.lock() == screen) return;
  std::function<void(const Element&)> look = [&](const Element& element) {
    for (int i = 0; i < element.numChildren(); ++i) look(*element.childAt(i));
    if (const auto* const label = dynamic_cast<const TextLabel*>(&element))
      if (const QString words = label->block().plainText(); words.contains(result)) {
        told_ = screen;
        if (hint_.filter("成功").isEmpty()) read(words);  // else both tell the same
      }
  };
  look(*screen);
}

void GoodNews::read(const QString& words) {
  static const QRegularExpression good("成功|已提交|信息(正在)?审核中"), doubtful("确定仍要|可能|没有|未能|失败|请勿"),
      ofThisDevice("草稿|^(删除|保存)成功！$");
  if (words.contains("没有收到回复"))
    for (Taken& one : taken_)
      if (one.told.isEmpty() && (!*one.heard || Clock::instance().ticks() - **one.heard < DISBELIEF_MS))
        one.doubted = Clock::instance().ticks();
  if (!words.contains(good) || words.contains(doubtful) || words.contains(ofThisDevice)) return;
  if (words.startsWith("刷新") && hands_.haveDragged()) return;  // he has pulled a list
  const auto tells = [&](const Saying& one) { return words.contains(one.words) && !one.isVague(); };
  if (std::ranges::none_of(sayings(), tells)) return;

  const qint64 now = Clock::instance().ticks();
  taken_.remove_if([&](const Taken& one) {
    return now - std::max(one.at, onlineSince_) > (one.isUnheard() ? LATEST_LOOK_MS : LATEST_MS);
  });
  const Fits isMeant = [](const Taken& taken, const QString& words) {
    const auto isOf = [&](const Saying& one) { return one.isOf(taken.name); };
    return std::ranges::none_of(sayings(), isOf) ||
           std::ranges::any_of(sayings(), [&](const Saying& one) { return isOf(one) && words.contains(one.words); });
  };
  const auto isCorrected = [&](const Taken& one) { return hands_.haveCorrected(one.button, one.typed, one.at); };
  // Perhaps after he was asked whether to send it again.
  const auto hasGoneOut = [&](const Taken& former) {
    return std::ranges::any_of(taken_, [&](const Taken& one) {
      return (one.button == former.button || one.name == former.name) && !isCorrected(one);
    });
  };
  // Who reads a name in quotes knows which one is meant.
  const Fits isAsWished = [&](const Taken& taken, const QString& words) {
    return isMeant(taken, words) && (words.startsWith("“") || !isCorrected(taken) || hasGoneOut(taken));
  };
  if (findCall(words, isAsWished)) return;
  complain_(findCall(words, isMeant)
                ? QString("he reads \"%1\", but what he has corrected since never went out").arg(words)
                : QString("he reads \"%1\", and no such call was taken since he was told of the last").arg(words));
}

bool GoodNews::findCall(const QString& words, const Fits& fits, std::set<const Taken*> tried) {
  for (const bool isFree : {true, false})  // the words of an older one would go with it
    for (Taken& one : taken_) {
      if (one.told.isEmpty() != isFree || !fits(one, words) || !tried.insert(&one).second) continue;
      if (!isFree && !findCall(one.told, fits, tried)) continue;
      one.told = words;
      return true;
    }
  return false;
}

}  // namespace velmora
