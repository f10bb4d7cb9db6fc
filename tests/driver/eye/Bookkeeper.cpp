#include "driver/eye/Bookkeeper.h"

#include "driver/Sight.h"
#include "driver/actions/UserActions.h"
#include "localserver/line/IMServer.h"
#include "localserver/pay/Till.h"
#include "localserver/people/People.h"
#include "localserver/posts/Posts.h"
#include "services/changes/Changes.h"

namespace velmora {
namespace {

// The longest time from a tap to the call that it causes, in seconds. The app may have to upload photos before the
// call.
constexpr double LONGEST_WORK = 100;
// The merchant must be told of a change this soon after its answer. Several changes are reported together, which takes
// a while.
constexpr qint64 SOON_MS = 20'000;
// The merchant must be told at the latest this long after the call was sent, even if no answer has come.
constexpr qint64 LONGEST_MS = 180'000;
const QRegularExpression DONE(
    "(?<!草稿|没有发送)成功|已提交|推广已|取消推送|已为您优化|优化完成|信息(正在)?审核中|已关闭"),
    UNKNOWN("没有收到回复"), ASKED("确定仍要"), UNSURE("可能已经成功");
// Changes whose success a screen shows, so that no hint is needed. They count as reported when the app has received the
// answer. For a published job, this screen may open late, since the app may first invite job seekers.
const QStringList SHOWN_BY_ITS_SCREEN{"hire.close", "hire.publishjob", "hire.batchpublishjob"};
const QString RUN = "hire.batchdooptimized";  // the screen that sent this call shows its result
const QString REPORTS = "/logreport/";        // may be sent at any time, and twice without harm
// An answer to a customer's order is a chat message. The app may repeat it without asking, and may send it late if the
// phone was offline.
const QString ORDER_ANSWER = "orders.rush";
constexpr char EDITED_POST[] = "<InfoID>", PREMIUM_JOB[] = "hire.dooptimized type=2";

// Whether a repetition of this call does no harm: it would not cost, publish or order anything once more. False if
// USER_ACTIONS lacks the exact name, as for a call with an id in its path.
bool isHarmless(const QString& call) {
  const auto isIt = [&](const velmora::UserAction& one) { return one.call == call; };
  const auto isHarmful = [&](const velmora::UserAction& one) { return isIt(one) && one.adds(); };
  return std::ranges::any_of(USER_ACTIONS, isIt) && std::ranges::none_of(USER_ACTIONS, isHarmful);
}

bool says(const QString& text) {
  return text.contains(DONE) || text.contains(UNKNOWN);
}

// Whether a text may report a change. Caches the result, since most texts are seen ten times a second.
bool mayTell(const QString& text) {
  static QHash<QString, bool> known;
  const auto found = known.constFind(text);
  return found != known.cend() ? *found : known[text] = says(text) || text.contains(ASKED);
}

}  // namespace

Bookkeeper::Bookkeeper(Driver& app, const Hands& hands, std::function<void(const QString&)> complain)
    : app_(app), hands_(hands), complain_(std::move(complain)), sessionOver_(UserSession::instance().onEnd([this] {
        for (const auto& actions : {open_, doubtful_})
          for (const UserActionPtr& action : actions) action->isOver = true;
      })) {}

Bookkeeper::Holdings Bookkeeper::holdingsOf(quint64 merchant) {
  using namespace localserver;
  const Person* const person = app_.server.get<People>().find(merchant);
  if (!person) return {};
  Posts& posts = app_.server.get<Posts>();
  Holdings holdings{.fen = std::llround(app_.server.get<Till>().yuanOf(*person) * 100)};
  for (const QList<Post>& list : {person->posts, posts.shownOf(*person)})
    for (const Post& post : list) {
      const Standing& standing = posts.standing(post);
      QString words = QString("%1 %2 %3 %4 %5")
                          .arg(post.id)
                          .arg(post.text)
                          .arg(standing.freeRefreshes)
                          .arg(standing.top)
                          .arg(standing.smart);
      for (const auto& [product, count] : standing.refreshes) words += QString(" %1:%2").arg(product).arg(count);
      holdings.posts += words;
    }
  return holdings;
}

// After a post was changed outside the app, the merchant may repeat an earlier change of this post, which may have been
// undone. A change of the balance (`post` is 0) undoes nothing, so repeating a change is still a fault.
void Bookkeeper::allowOutsideChange(quint64 merchant, quint64 post) {
  if (post == 0) return void(balances_.erase(merchant));
  const QRegularExpression named(QString("(?<!\\d)%1(?!\\d)").arg(post));
  const auto isMeant = [&](const UserAction& action) {
    return action.merchant == merchant && action.content.contains(named);
  };
  for (const auto& actions : {open_, doubtful_})
    for (const UserActionPtr& action : actions) action->mayRepeat = action->mayRepeat || isMeant(*action);
}

std::vector<void*> Bookkeeper::lineOf(quint64 merchant) {
  std::vector<void*> line;
  for (const auto& session : app_.server.get<localserver::IMServer>().sessions(merchant)) line.push_back(session.get());
  return line;
}

localserver::Calls::Witness Bookkeeper::follow(const localserver::Call& call, const localserver::Fault& fault,
                                               const std::function<void()>& heard) {
  const auto action =
      std::make_shared<UserAction>(UserAction{.merchant = call.uid, .name = call.name, .words = call.name});
  action->id = call.value("msgid");
  action->isTold = call.name == RUN;
  for (auto value = call.values.begin(); value != call.values.end(); ++value) {
    if (QStringList{"token", "msgid", "sms_code", "time"}.contains(value.key())) continue;
    action->words += QString(" %1=%2").arg(value.key(), value->left(60));
    action->content += QString("%1=%2 ").arg(value.key(), *value);
  }
  for (const UserActionPtr& former : doubtful_)
    if (former->isSameAs(*action) && (action->id.isEmpty() || action->id != former->id) && !former->mayRepeat)
      complain_("perhaps done twice, and he was not asked: " + wordsFor(*action));
  if (hands_.idle() > LONGEST_WORK && !mayComeTwice(*action))
    complain_(QString("he did nothing for %1 s, and then it went out: %2").arg(hands_.idle()).arg(action->words));
  action->before = holdingsOf(call.uid);
  action->sent = Clock::instance().ticks();
  action->line = lineOf(call.uid);
  action->known = newsInSight();
  const auto known = balances_.find(call.uid);
  if (known != balances_.end() && action->before.fen < known->second)
    complain_(QString("%1 yuan went by themselves").arg(double(known->second - action->before.fen) / 100));
  const bool isClear = fault.kind == localserver::Fault::NONE || fault.kind == localserver::Fault::REFUSED;
  // A garbled answer that can still be parsed may say anything, even that the change was not made. So the merchant may
  // make it again.
  action->mayRepeat = action->isMisled = fault.kind == localserver::Fault::GARBLED && fault.code != 0;
  const bool isDoubtful = fault.reachesService() && fault.code == 0 && !mayComeTwice(*action);
  return {.served =
              [=, this](bool isDone) {
                // If this call has the same values as an earlier change, but another name, it may have undone that
                // change, as a cancellation does. The merchant may then make the earlier change again.
                for (const UserActionPtr& former : doubtful_)
                  if (isDone && former->name != action->name && former->content == action->content)
                    former->mayRepeat = true;
                if (isDoubtful && isDone) doubtful_.push_back(action);
                settle(action);
              },
          .answered =
              [=, this] {
                const bool isHeard =
                    !action->isOver && Clock::instance().ticks() - action->sent < Changes::LISTENING_MS;
                if (isClear && isHeard && action->line == lineOf(action->merchant)) {
                  doubtful_.remove(action);
                  heard();
                }
                if (isClear && action->line == lineOf(action->merchant)) action->heard = Clock::instance().ticks();
                action->isTold = action->isTold || (action->heard && SHOWN_BY_ITS_SCREEN.contains(action->name));
              }};
}

// Whether the call may be repeated unasked: it does no harm, or the server recognises the repetition.
bool Bookkeeper::mayComeTwice(const UserAction& action) {
  return action.name.startsWith(REPORTS) || isHarmless(action.name) || action.name == ORDER_ANSWER ||
         action.content.contains(EDITED_POST) ||
         QString(action.name + action.content).remove(QRegularExpression("ids=\\S+")).startsWith(PREMIUM_JOB);
}

void Bookkeeper::settle(const UserActionPtr& action) {
  const Holdings after = holdingsOf(action->merchant);
  balances_[action->merchant] = after.fen;
  action->isDone = after != action->before;
  action->spent = action->before.fen - after.fen;
  if (!action->isDone) return;
  ++actions_;
  const double since = hands_.idle() * 1000;
  const auto isHisWish = [&](const UserAction& former) {
    return former.mayRepeat && double(action->sent - former.sent) > since;
  };
  for (const UserActionPtr& former : open_)
    if (former->isSameAs(*action) && !isHisWish(*former))
      complain_("done twice, and he was not told of the first: " + wordsFor(*action));
  open_.push_back(action);
}

void Bookkeeper::look() {
  // An alert counts as read even if the merchant closes it while it is still appearing.
  const std::shared_ptr<AlertView> alert = alertInFront(app_.stage());
  const QString said = hintLines().join('\n') + (alert ? alert->prompLabel->text() : QString());
  if (open_.empty() && doubtful_.empty()) return;
  const QStringList seen = newsInSight();
  const bool isAsked = !seen.filter(ASKED).isEmpty();
  for (const UserActionPtr& action : open_) {
    action->mayRepeat = action->mayRepeat || isAsked;
    const auto isNews = [&](const QString& text) { return !text.contains(UNSURE) && !action->known.contains(text); };
    // A hint or an alert that reports a result counts as a report about this change, even after a logout. Other texts
    // on the screen count only until the merchant's session has ended.
    action->isTold = action->isTold || says(said) || (!action->isOver && std::ranges::any_of(seen, isNews));
  }
  doubtful_.remove_if([&](const UserActionPtr& action) {
    const auto isNews = [&](const QString& text) { return text.contains(DONE) && !action->known.contains(text); };
    return isAsked || said.contains(DONE) || std::ranges::any_of(seen, isNews);
  });
  judge();
}

// Returns the visible texts that may tell the merchant whether one of their changes was made.
QStringList Bookkeeper::newsInSight() const {
  QStringList news;
  const Sight sight(app_.stage());
  for (const Sight::Thing& one : sight.things())
    if (!one.text.isEmpty() && mayTell(one.text) && sight.isSeen(one)) news += one.text;
  return news;
}

void Bookkeeper::judge() {
  const qint64 now = Clock::instance().ticks();
  open_.remove_if([&](const UserActionPtr& action) {
    if (action->isTold) return true;
    if (action->isOver) return false;
    const bool isLate = (action->heard && now - *action->heard > SOON_MS) || now - action->sent > LONGEST_MS;
    if (isLate && !action->isMisled) complain_("he was never told what was done: " + wordsFor(*action));
    return isLate;
  });
}

bool Bookkeeper::isOpen() const {
  return std::ranges::any_of(open_, [](const UserActionPtr& action) { return !action->isOver; });
}

QString Bookkeeper::wordsFor(const UserAction& action) {
  return action.spent == 0 ? action.words : QString("%1 (%2 yuan)").arg(action.words).arg(double(action.spent) / 100);
}

}  // namespace velmora
