#include "driver/eye/GoodNews.h"

#include "driver/actions/UserActions.h"
#include "model/UserInfo.h"
#include "mvc/Framework.h"
#include "runtime/Clock.h"
#include "ui/alerts/AlertView.h"
#include "ui/component/ViewNavigator.h"

namespace velmora {
namespace {

// The success of a call may be reported until LATEST_MS after the call: the app waits two minutes for an answer, and
// then the hint may have to wait until earlier ones were read. If the merchant has read that no answer has come,
// LATEST_LOOK_MS applies: they may look at the result much later.
constexpr qint64 LATEST_MS = 200'000, LATEST_LOOK_MS = 3'600'000;
// A hint that no answer has come may be outdated, since hints wait until earlier ones were read. So it may also concern
// a call that was answered up to this long before the hint appeared.
constexpr qint64 DISBELIEF_MS = 20'000;

// Words that report the success of a call. A call that ends in "/" stands for all pages below it.
struct Saying {
  QRegularExpression words;
  QString call;

  // Whether the expression is so general that it fits a bare "成功" (success), which may report the success of any
  // call.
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
  // Only these calls can have succeeded: those that reach the service, and those whose answer the test has written
  // itself.
  const bool isTaken = fault.reachesService() || fault.kind == Fault::SCRIPTED;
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

// Remembers when the merchant came online. If the connection breaks during a call, the app may learn the result only
// after the next login. So the time limits for reporting that result begin at the login.
void GoodNews::noteLogin() {
  const bool isOnline = Framework::getInstance().bean<UserInfo>("userInfo")->status == UserInfo::ONLINE;
  if (isOnline && !isOnline_) onlineSince_ = Clock::instance().ticks();
  isOnline_ = isOnline;
}

// Reads only new texts. When another text is added to the passing hint, the former ones are still there.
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
        // Ignore the screen's text if a hint reports a success, too. Both report the same success, and readHint() has
        // handled the hint already.
        if (hint_.filter("成功").isEmpty()) read(words);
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
  // After the merchant has pulled a list, "刷新" (refresh) refers to that list, and not to a change at the server.
  if (words.startsWith("刷新") && hands_.haveDragged()) return;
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
  // Whether the merchant's correction of this call's text was sent, too. If the app has asked before sending the
  // correction, it was sent by the button of that question, such as "确定" (OK). So a call with the same name counts as
  // well.
  const auto hasGoneOut = [&](const Taken& former) {
    return std::ranges::any_of(taken_, [&](const Taken& one) {
      return (one.button == former.button || one.name == former.name) && !isCorrected(one);
    });
  };
  // Whether these words may report the success of this call. If the merchant has corrected the text since, they would
  // think that the correction has arrived, so it must have been sent, too. That is not necessary if the report names
  // what was changed, as in “两居室”推送成功: the merchant then knows which call is meant.
  const Fits isAsWished = [&](const Taken& taken, const QString& words) {
    return isMeant(taken, words) && (words.startsWith("“") || !isCorrected(taken) || hasGoneOut(taken));
  };
  if (findCall(words, isAsWished)) return;
  complain_(findCall(words, isMeant)
                ? QString("he reads \"%1\", but what he has corrected since never went out").arg(words)
                : QString("he reads \"%1\", and no such call was taken since he was told of the last").arg(words));
}

bool GoodNews::findCall(const QString& words, const Fits& fits, std::set<const Taken*> tried) {
  // First try the calls whose success was not reported yet. The others are usually older, so read() soon removes them
  // from `taken_`, and with them the report that is stored there. But the new report is needed longer: findCall() may
  // have to assign it to another call when a later report comes.
  for (const bool isFree : {true, false})
    for (Taken& one : taken_) {
      if (one.told.isEmpty() != isFree || !fits(one, words) || !tried.insert(&one).second) continue;
      if (!isFree && !findCall(one.told, fits, tried)) continue;
      one.told = words;
      return true;
    }
  return false;
}

}  // namespace velmora
