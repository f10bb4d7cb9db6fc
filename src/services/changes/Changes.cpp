#include "services/changes/Changes.h"

#include <set>

#include "model/UserInfo.h"
#include "runtime/Stage.h"
#include "services/changes/Refusals.h"
#include "ui/alerts/AlertView.h"
#include "ui/alerts/Hints.h"
#include "ui/alerts/Occupied.h"
#include "ui/alerts/OnceRead.h"
#include "ui/alerts/Reading.h"
#include "ui/component/ViewNavigator.h"
#include "utils/TimeShift.h"

namespace velmora {
namespace {

constexpr char MAY_BE_DONE[] = "没有收到回复，可能已经成功";
constexpr qint64 UNKNOWN_LASTS_MS = 24 * 3'600'000LL;  // then he knows
// What shows only beside an earlier state is moved by others in the long run, and so long may a server be slow.
constexpr qint64 RECENT_MS = 10 * 60'000;
constexpr qint64 TOGETHER_MS = 1000;  // within this, late ends of a batch are one piece of news

bool isNo(int serverCode) {
  return serverCode >= 400'000 && serverCode < 500'000;
}

// Whether the server may have done it all the same: it refuses before it begins, and breaks down in between.
bool isSilence(const Failure& failure) {
  switch (failure.code) {
    case ResultCode::TIMEOUT:
    case ResultCode::FAIL_NETWORK:
    case ResultCode::FAIL_SERVER_DATA:
      return true;
    case ResultCode::FAIL_SERVER:
      return !isNo(failure.serverCode);
    default:
      return false;
  }
}

// Empty where nobody gave one.
QString reasonOf(const ChangeEnd& end) {
  const int code = end.failure->code;
  const bool isUnsent = code == ResultCode::FAIL_OFFLINE || code == ResultCode::FAIL_RECONNECT;
  return isUnsent ? end.words : end.failure->text.trimmed();
}

QString named(const QString& thing, const QString& words) {
  return thing.isEmpty() ? words : QString("“%1”%2").arg(asName(thing), words);
}

// "“两居室”16:45的刷新"
QString namedAt(const ChangeMarks::Mark& mark, const QString& words) {
  return named(mark.name, mark.since > 0 ? TimeShift::ShowTime(mark.since) + "的" + words : words);
}

bool isUnanswered(const ChangeEnd& end) {
  return end.failure && end.failure->code == ResultCode::TIMEOUT;
}

// "4条刷新成功", and below it those that failed, with the reason.
QString sumOf(const ChangeTally& ends, const QString& deed) {
  QStringList lines;
  if (ends.done > 0) lines += QString("%1条%2成功").arg(ends.done).arg(deed);
  if (ends.failed > 0) lines += QString("%1条%2失败").arg(ends.failed).arg(deed);
  if (!ends.reason.isEmpty()) lines += ends.reason;
  return lines.join('\n');
}

}  // namespace

bool isRefusal(const Failure& failure) {
  return failure.code == ResultCode::FAIL_CLIENT || failure.code == ResultCode::FAIL_OTHER_SERVER ||
         isNo(failure.serverCode);
}

struct Changes::Watcher {
  std::weak_ptr<ChangeWatch> watch;
  ChangeWatchPtr held;  // where nobody else holds it
  std::shared_ptr<Timer> patience = std::make_shared<Timer>();
};

struct Changes::Work {
  enum State {
    UNSENT,
    ASKED,    // whether he wants it, since an earlier one may have been done
    SENT,     // its answer can come
    CUT_OFF,  // it cannot, and the truth is still to be read
    UNKNOWN,  // nor can that: he has been told, and the next wish for the same thing begins with a question
    UNDONE,   // he has been told so, and a server that is slow may do it all the same
    DONE,     // but he has not read so yet, or had begun another wish before: that begins with a question
  };

  const ChangeWish wish;
  State state = UNSENT;
  std::list<Watcher> watchers = {};
  bool isAnybodys = false;   // no watch is needed to want it
  bool isOvertaken = false;  // another wish for the same thing was sent since
  bool isSettled = false;    // he knows of it, and wants more
  bool isRead = false;       // that it is done
  bool isMissed = false;     // he has read that no answer has come, and has not tapped since
  int steps = 0;             // only the last thing that it waits for is heard
  qint64 wantedAt = 0;       // his last tap for it, by the clock on the wall
  qint64 since = 0;          // when it was sent, likewise
  ChangeWish::Proof proof = {};
  // The earlier one that it waits for, or of which he is asked, and the question.
  std::weak_ptr<Work> former = {};
  std::weak_ptr<ChangeWatch> reader = {};  // was in front when the answer came
  std::shared_ptr<AlertView> question = {};
  QString asks = {}, found = {};  // its words: of what, and what is known of that

  QString named() const { return namedAt(mark(), wish.deed); }
  bool isSent() const { return state >= SENT; }
  bool isEnded() const { return state >= UNKNOWN; }
  bool isDone() const { return state >= DONE; }
  bool isWatched() const {
    return std::ranges::any_of(watchers, [](const Watcher& one) { return !one.watch.expired(); });
  }
  bool isGivenUp() const { return !isAnybodys && !isWatched(); }
  // Who has asked for it, on the screen to which he comes back if the app is away.
  ChangeWatchPtr onTop() const {
    for (const Watcher& one : watchers)
      if (const ChangeWatchPtr watch = one.watch.lock(); watch && watch->isInFront()) return watch;
    return {};
  }
  // He looks at it.
  ChangeWatchPtr inFront() const { return ViewNavigator::instance().appIsActivate ? onTop() : nullptr; }
  // While the phone sleeps no timer tells it.
  bool isTooLate() const {
    return !isAnybodys && !wish.uploads && Clock::instance().now() - wantedAt > 2 * wish.patienceMs;
  }
  // A question must not come up where he does something else by now.
  bool isWaitedFor() const { return isAnybodys || onTop(); }
  ChangeMarks::Mark mark() const { return {since, wish.thing.name, wish.deed}; }
  // Of a state that shows by itself only the present counts. Beside an earlier one, the later wish would show as well.
  bool isProvable() const {
    return proof && (wish.provesAlone || (!isOvertaken && Clock::instance().now() - since < RECENT_MS));
  }
};

void ChangeTally::add(const ChangeEnd& end) {
  if (end.answer.has_value()) ++done;
  if (!end.failure) return;
  if (isUnanswered(end)) return void(++unanswered);
  ++failed;
  if (refusal.isEmpty()) refusal = end.words;
  if (reason.isEmpty()) reason = reasonOf(end);
}

void ChangeTally::tell(const QString& words) const {
  if (count() == 0) return;  // he wanted none of them
  const QString all = words.contains(reason) ? words : words + '\n' + reason;
  failed + unanswered == 0 ? showSuccess(all) : showWarning(all);
}

Changes& Changes::instance() {
  static Changes changes;
  return changes;
}

Changes::Changes()
    : merchantGone_(UserSession::instance().onEnd([this] {
        if (ApplicationInfo::stage() && ViewNavigator::instance().appIsActivate) marks_.remove();
        for (const WorkPtr& work : works_)
          if (const QStringList keys = work->wish.keys(); work->state == Work::UNSENT && !marks_.find(keys))
            marks_.set(keys, work->mark());
        works_.clear();
        marks_ = {};
        hasNamed_ = false;
      })),
      lineChanged_(UserSession::instance().onLine([this](bool isUp) {
        if (!isUp) return;
        nameThoseLeft();
        callLater(0, UserSession::instance().bound([this] { lineIsBack(); }));
      })) {
  if (UserInfo::isOnline) nameThoseLeft();  // the first login of a run is over before a screen needs this
}

QString Changes::noAnswerYet(const QString& deed) {
  return deed + "还没有收到回复，请先查看结果，再决定是否重试";
}

bool Changes::isOpen(const EventName& change, const QString& thing) const {
  const ChangeWish wish{.name = change, .thing = {thing}};
  return marks_.find(wish.keys()) ||
         std::ranges::any_of(works_, [&](const WorkPtr& work) { return !work->isDone() && work->wish.concerns(wish); });
}

QString Changes::doubtAbout(const ChangeWish& wish) {
  const WorkPtr former = formerOf(std::make_shared<Work>(Work{wish}));
  return former && former->state == Work::UNKNOWN ? former->named() + MAY_BE_DONE + "。" : QString();
}

void Changes::settle(const EventName& change, const QString& thing) {
  const ChangeWish wish{.name = change, .thing = {thing}};
  if (const WorkPtr former = formerOf(std::make_shared<Work>(Work{wish}))) goOn(former);
}

void makeChange(const EventName& change, const std::any& asked, const ChangeWatchPtr& watch) {
  Changes::instance().make(Changes::instance().wishFor(change, asked), watch);
}

ChangeWish Changes::wishFor(const EventName& change, const std::any& asked) const {
  const auto doing = doings_.find(change);
  if (doing == doings_.end()) throw MVCError("nobody does " + change.string());
  return doing->second(asked);
}

void Changes::makeAll(const EventName& change, const std::vector<std::any>& all,
                      std::function<void(const ChangeTally&)> sumUp) {
  struct Batch {
    size_t open;
    std::function<void(const ChangeTally&)> sumUp;
    ChangeTally tally = {};
    ChangeTally late = {};  // of the next news
    QString news = {};
  };
  const auto batch = std::make_shared<Batch>(Batch{all.size(), std::move(sumUp)});
  const auto tellLate = [batch] { tellEnd(batch->news, std::exchange(batch->late, {}).failed == 0); };
  const std::weak_ptr<View> screen = ViewNavigator::instance().currentView();
  for (const std::any& asked : all) {
    const ChangeWish wish = wishFor(change, asked);
    const auto isCounted = std::make_shared<bool>(false);
    const auto count = [=](const ChangeEnd& end) {
      *isCounted = true;
      batch->tally.add(end);
      if (--batch->open == 0) batch->sumUp(batch->tally);
    };
    const auto ended = [=](const ChangeEnd& end) {
      if (!*isCounted) return count(end);
      if (end.isTold || end.words.isEmpty() || isUnanswered(end)) return;
      if (batch->late.count() == 0) callLater(TOGETHER_MS, UserSession::instance().bound(tellLate));
      batch->late.add(end);
      batch->news = batch->late.count() == 1 ? named(wish.thing.name, end.words) : sumOf(batch->late, wish.deed);
    };
    const auto late = [=](const QString& words) {
      if (!*isCounted) count({.failure = Failure{ResultCode::TIMEOUT, words}});
    };
    const auto isInFront = [=] {
      const std::shared_ptr<View> held = screen.lock();
      return !*isCounted && held && ViewNavigator::instance().isInFront(*held);
    };
    make(wish, std::make_shared<ChangeWatch>(ChangeWatch{.ended = ended, .isInFront = isInFront, .late = late}), true);
  }
}

void Changes::make(const ChangeWish& wish, const ChangeWatchPtr& watch, bool isBatch) {
  forgetOld();
  // The newest first: who goes back to what he wanted before does not want what came between.
  for (const WorkPtr& earlier : std::list(works_.rbegin(), works_.rend())) {
    if (earlier->isEnded() || !earlier->wish.concerns(wish)) continue;
    if (!earlier->isOvertaken && earlier->wish.isSameAs(wish)) {
      join(earlier, watch, isBatch);
      // After a login: what it has waited for may have gone with the line.
      return !watch && earlier->state == Work::UNSENT ? getReady(earlier) : void();
    }
    if (!earlier->isSent() && watch) finish(earlier, {});
  }
  const WorkPtr work = works_.emplace_back(std::make_shared<Work>(Work{wish}));
  join(work, watch, isBatch);
  getReady(work);
}

void Changes::join(const WorkPtr& work, const ChangeWatchPtr& watch, bool isBatch) {
  if (!watch) return void(work->isAnybodys = true);
  work->watchers.push_back({watch, isBatch ? watch : nullptr});
  if (work->state != Work::ASKED) startPatience(work, work->watchers.back());
}

// What has not gone out by then does not go out later: he may have put the phone away.
void Changes::startPatience(const WorkPtr& work, const Watcher& watcher) {
  work->wantedAt = Clock::instance().now();
  work->isMissed = false;
  watcher.patience->start(work->wish.patienceMs, [this, weak = std::weak_ptr(work), watch = watcher.watch] {
    const WorkPtr work = weak.lock();
    const ChangeWatchPtr asked = watch.lock();
    if (!work || !asked) return;
    const QString& deed = work->wish.deed;
    if (!work->isSent() && work->wish.isRepeatable && !work->former.expired()) send(work);  // its turn does not come
    work->isMissed = work->isSent() && asked->isInFront();
    if (work->isSent()) return asked->late(noAnswerYet(deed));
    work->wish.uploads ? asked->late(deed + "还没有发出，请稍候") : finishUnsent(work);
  });
}

template <class Function>
auto Changes::during(const WorkPtr& work, Function function) {
  return [this, weak = std::weak_ptr(work), step = ++work->steps, function](const auto&... given) {
    const WorkPtr held = weak.lock();
    if (held && held->steps == step && std::ranges::count(works_, held)) function(held, given...);
  };
}

// The last one that was sent for the same thing, and that may count against this one.
Changes::WorkPtr Changes::formerOf(const WorkPtr& work) {
  const ChangeWish& wish = work->wish;
  const auto found = std::find_if(works_.rbegin(), works_.rend(), [&](const WorkPtr& one) {
    return one != work && one->isSent() && !one->isSettled && one->wish.concerns(wish);
  });
  if (found != works_.rend()) return *found;
  const auto mark = marks_.find(wish.keys());
  if (!mark) return {};
  // All that is known of it is when it was sent, and what the thing was called then.
  ChangeWish earlier = wish;
  earlier.thing.name = mark->name;
  const WorkPtr former = works_.emplace_front(std::make_shared<Work>(Work{earlier, Work::UNKNOWN}));
  former->since = mark->since;
  if (wish.provesAlone) wish.prepare([&](const Outcome<ChangeWish::Proof>& proof) { former->proof = *proof; });
  return former;
}

// What he has wanted before may count against it.
void Changes::meetFormer(WorkPtr work) {
  const WorkPtr former = formerOf(work);
  if (!former) return send(work);
  work->former = former;
  // What is saved again is saved in its order, also when he has left meanwhile: nothing else was in its way.
  if (work->wish.isRepeatable) return void(work->isAnybodys = true);
  !former->isDone() && former->isProvable() ? settle(work, former) : askHim(work, former);
}

// What became of the former one is read before this one is sent.
void Changes::settle(const WorkPtr& work, const WorkPtr& former) {
  former->proof(during(work, [this, former](const WorkPtr& work, const ChangeEnd& found) {
    if (former->isDone() || !std::ranges::count(works_, former)) return meetFormer(work);  // its answer has come
    const bool isDone = found.answer.has_value();
    // It may still be done, or would be done twice.
    const bool isAsked = found.failure || (work->wish.adds && (isDone || former->state == Work::SENT));
    const bool isThere = isDone && !isAsked && former->wish.isSameAs(work->wish);
    if (isAsked) askHim(work, former);
    if (isDone && !isThere) {
      succeed(former, found.answer);
    } else if (!isAsked) {
      goOn(former);
    }
    if (isAsked) return;
    isThere ? succeed(work, found.answer) : send(work);
  }));
}

// It counts against none that follows.
void Changes::goOn(const WorkPtr& former) {
  former->isSettled = true;
  close(*former);
  if (former->isEnded()) works_.remove(former);
}

void Changes::askHim(WorkPtr work, const WorkPtr& former) {
  if (!work->isWaitedFor()) return finishUnsent(work);
  work->state = Work::ASKED;
  work->former = former;
  work->asks = former->named();
  work->found = former->isDone() ? "已经成功" : MAY_BE_DONE;
  for (const Watcher& one : work->watchers) one.patience->stop();
  const bool hasJustAsked = work->onTop() && !isTyping();
  // Of several he is asked at one go. What comes by itself changes no question that stands.
  const auto isOpen = [&](const WorkPtr& one) {
    return hasJustAsked && one->question && one->wish.name == work->wish.name;
  };
  if (const auto other = std::ranges::find_if(works_, isOpen); other != works_.end()) {
    work->question = (*other)->question;
    return updateQuestion(*work->question);
  }
  const auto alert = work->question = std::make_shared<AlertView>();
  const auto answer = [this, question = alert.get()](bool isYes) {
    return UserSession::instance().bound([=, this] { heAnswered(question, isYes); });
  };
  // Whatever closes it but "确定" says no; the buttons have the first word.
  alert->addEventListener(Element::REMOVED, Listener([no = answer(false)](EventObject&) { callLater(0, no); }));
  alert->setButtonsData({{"取消", {answer(false)}}, {"确定", {answer(true)}}});
  updateQuestion(*alert);
  const std::weak_ptr<AlertView> held = alert;
  const auto show = [held] {
    if (const auto wanted = held.lock()) wanted->show();
  };
  hasJustAsked ? show() : onceFree(show);
}

// It goes when nobody needs it any more.
void Changes::updateQuestion(AlertView& question) {
  QStringList asks;
  std::set<QString> found;
  QString deed;
  for (const WorkPtr& one : works_) {
    if (one->question.get() != &question) continue;
    asks += one->asks;
    found.insert(one->found);
    deed = one->wish.deed;
  }
  if (asks.isEmpty()) return question.removeFromParent();
  if (asks.size() > 1) asks = {QString("有%1条%2").arg(asks.size()).arg(deed)};
  const QString known = found.size() == 1 ? *found.begin() : "可能已经成功";
  question.setAlertText(QString("%1%2。确定再次%3吗？").arg(asks.first(), known, deed));
}

void Changes::heAnswered(const AlertView* question, bool isYes) {
  for (const WorkPtr& work : std::list(works_)) {
    if (work->question.get() != question) continue;
    const auto held = std::exchange(work->question, nullptr);
    if (!isYes) {
      work->isAnybodys ? finishUnsent(work) : finish(work, {});
      continue;
    }
    if (const WorkPtr former = work->former.lock()) goOn(former);
    for (const Watcher& one : work->watchers) startPatience(work, one);
    getReady(work);
  }
}

void Changes::getReady(WorkPtr work) {
  work->state = Work::UNSENT;
  work->former.reset();
  if (!work->wish.getReady) return prepare(work);
  work->wish.getReady(during(work, [this](const WorkPtr& work, const Outcome<Nothing>& ready) {
    ready ? prepare(work) : giveUp(work, ready.failure());
  }));
}

// What nobody waits for he has paid for: where it cannot be done now, it goes on after the next login.
void Changes::giveUp(WorkPtr work, const Failure& failure) {
  const bool lacksLine = failure.code == ResultCode::FAIL_OFFLINE || failure.code == ResultCode::FAIL_RECONNECT;
  if (work->isAnybodys && !work->isWatched() && (lacksLine || isSilence(failure))) {
    if (!lacksLine) tellEnd(named(work->wish.thing.name, work->wish.deed + "还没有发出，下次登录后继续"), false);
    return void(works_.remove(work));
  }
  isSilence(failure) ? finishUnsent(work) : finish(work, {.failure = failure});
}

// What would prove it is no reason to refuse; after silence he is asked then.
void Changes::prepare(WorkPtr work) {
  if (!work->wish.prepare) return meetFormer(work);
  work->wish.prepare(during(work, [this](const WorkPtr& work, const Outcome<ChangeWish::Proof>& proof) {
    if (!proof && proof.failure().code == ResultCode::FAIL_OFFLINE) return giveUp(work, proof.failure());
    if (proof) work->proof = *proof;
    meetFormer(work);
  }));
}

void Changes::send(WorkPtr work) {
  const ChangeWish& wish = work->wish;
  if (work->isGivenUp() || work->isTooLate()) return finishUnsent(work);
  work->since = Clock::instance().now();
  if (!wish.isRepeatable && !marks_.set(wish.keys(), work->mark())) return finishUnsent(work, "存储空间不足，");
  for (const WorkPtr& earlier : works_) {
    if (!earlier->isSent() || !wish.replaces(earlier->wish)) continue;
    earlier->isOvertaken = true;
    // Nor would it show which of the two was done.
    if (!wish.provesAlone) work->proof = {};
  }
  work->state = Work::SENT;
  const auto ended = during(work, [this](const WorkPtr& work, const ChangeEnd& end) {
    // Which of two wishes came last shows only how things stand.
    const bool isOutdated = end.answer.has_value() && work->isOvertaken && work->isProvable();
    if (isOutdated || (end.failure && isSilence(*end.failure))) return fallSilent(work);
    end.failure ? finish(work, end) : succeed(work, end.answer);
  });
  wish.send(ended, [held = std::weak_ptr(work)] {
    const WorkPtr work = held.lock();
    return !work || work->isOvertaken || work->isTooLate();
  });
}

void Changes::fallSilent(WorkPtr work) {
  work->state = Work::CUT_OFF;
  if (!work->isProvable()) return leaveOpen(work);
  if (UserInfo::isOnline) readTruth(work);
}

void Changes::lineIsBack() {
  for (const WorkPtr& work : std::list(works_)) {
    // Who was sent to look for himself has done so before long.
    const bool isWanted = work->state == Work::UNKNOWN && Clock::instance().now() - work->since < RECENT_MS;
    if (work->state != Work::CUT_OFF && !isWanted) continue;
    if (work->isProvable())
      readTruth(work);
    else if (!work->isEnded())
      leaveOpen(work);
  }
}

void Changes::readTruth(WorkPtr work) {
  work->proof(during(work, [this](const WorkPtr& work, const ChangeEnd& found) {
    if (found.failure) return UserInfo::isOnline && !work->isEnded() ? leaveOpen(work) : void();
    if (found.answer.has_value()) return succeed(work, found.answer);
    const bool hasLooked = std::exchange(work->state, Work::UNDONE) == Work::UNKNOWN;  // as he was told to
    close(*work);
    tell(work, {.failure = Failure{ResultCode::FAIL_OTHER_SERVER}, .isTold = hasLooked});
  }));
}

void Changes::leaveOpen(WorkPtr work) {
  const ChangeEnd unknown{.failure = Failure{ResultCode::TIMEOUT, noAnswerYet(work->wish.deed)},
                          .isTold = work->isMissed};
  if (work->wish.isRepeatable) return finish(work, unknown);
  work->state = Work::UNKNOWN;
  tell(work, unknown);
}

void Changes::succeed(WorkPtr work, const std::any& answer) {
  work->reader = work->inFront();  // he reads it there, also if what follows closes that screen
  work->wish.follow(answer);
  for (const QString& undone : work->wish.undone) settleUndone(ChangeWish::keyOf(undone, work->wish.thing.id));
  finish(work, {.answer = answer});
}

// What this one has taken back counts no more, unless it may still come.
void Changes::settleUndone(const QString& key) {
  const auto isMeant = [&](const WorkPtr& one) { return one->isSent() && one->wish.keys().contains(key); };
  if (std::ranges::any_of(works_, [&](const WorkPtr& one) { return isMeant(one) && !one->isEnded(); })) return;
  works_.remove_if(isMeant);
  if (const auto mark = marks_.find({key})) marks_.close({key}, mark->since);
}

void Changes::finishUnsent(WorkPtr work, const QString& why) {
  finish(work, {.failure = Failure{ResultCode::FAIL_CLIENT, why + work->wish.deed + "没有发出"}});
}

void Changes::finish(WorkPtr work, const ChangeEnd& end) {
  ++work->steps;
  if (work->isSent()) close(*work);
  const bool hasAdded = work->isSent() && end.answer.has_value() && work->wish.adds && !work->wish.isRepeatable;
  work->isRead = !work->reader.expired();
  if (hasAdded && (!work->isRead || isBegunAgain(work)))
    work->state = Work::DONE;
  else
    works_.remove(work);
  tell(work, end);
  for (const WorkPtr& one : std::list(works_))
    if (one->wish.isRepeatable && one->state == Work::UNSENT && one->former.lock() == work) meetFormer(one);
}

void Changes::tell(const WorkPtr& work, ChangeEnd end) {
  const ChangeWish& wish = work->wish;
  if (end.failure || end.answer.has_value()) wish.report(!end.failure);
  ChangeWatchPtr inFront = std::exchange(work->reader, {}).lock();
  if (!inFront) inFront = work->inFront();
  std::vector<ChangeWatchPtr> watches;
  ChangeWatchPtr reader;  // a batch, where he sees nobody else who asked: it tells of several at once
  const bool isWaitedFor =
      std::ranges::any_of(work->watchers, [](const Watcher& one) { return one.patience->running(); });
  for (const Watcher& one : std::exchange(work->watchers, {})) {
    if (const ChangeWatchPtr watch = one.watch.lock()) watches.push_back(watch);
    if (one.held) reader = one.held;
    if (one.held && isUnanswered(end)) work->watchers.push_back(one);  // what is known later it tells together, too
  }
  if (inFront) reader = inFront;
  // "网络不稳定" answers who has just tapped. Anybody else has to read what has failed.
  const bool isClear = (reader && isWaitedFor) || wish.failed.contains("失败");
  if (end.failure) end.words = textOf(*end.failure, isClear ? wish.failed : wish.deed + "失败");
  if (end.answer.has_value()) end.words = wish.words(end.answer);

  if (const auto question = std::exchange(work->question, nullptr)) updateQuestion(*question);
  bool isTold = end.isTold;
  // A question about it says so.
  for (const WorkPtr& one : works_) {
    if (!one->question || one->former.lock() != work || end.words.isEmpty()) continue;
    isTold = true;
    if (isUnanswered(end)) continue;  // as it says already
    one->found = end.failure ? "没有成功" : "已经成功";
    updateQuestion(*one->question);
  }
  // What he has replaced he does not miss.
  if (end.failure && !isUnanswered(end) && work->isOvertaken) end = {};
  if (!isTold && !reader && !end.words.isEmpty()) tellEnd(named(wish.thing.name, end.words), !end.failure);
  for (const ChangeWatchPtr& watch : watches) {
    end.isTold = isTold || watch != reader;
    watch->ended(end);
  }
}

// Another wish for the same thing is on its way, which he had before he knew of this one's end.
bool Changes::isBegunAgain(const WorkPtr& work) const {
  return std::ranges::any_of(works_,
                             [&](const WorkPtr& one) { return !one->isSent() && one->wish.concerns(work->wish); });
}

void Changes::forgetOld() {
  const qint64 now = Clock::instance().now();
  works_.remove_if([now, this](const WorkPtr& work) {
    if (work->isDone()) return work->isRead && !isBegunAgain(work);
    return (work->state == Work::UNDONE && now - work->since > RECENT_MS) ||
           (work->state == Work::UNKNOWN && now - work->since > UNKNOWN_LASTS_MS);
  });
}

// It is known what became of it, and he is being told.
void Changes::close(const Work& work) {
  marks_.close(work.wish.keys(), work.since);
  onceRead(UserSession::instance().bound([this] { hasRead(); }));
}

void Changes::hasRead() {
  for (const WorkPtr& work : works_)
    if (work->isDone()) work->isRead = true;
  if (!marks_.remove()) onceRead(UserSession::instance().bound([this] { hasRead(); }));
}

// What another run of the app, or another merchant's login, has left open: once, before this one sends anything.
void Changes::nameThoseLeft() {
  if (std::exchange(hasNamed_, true)) return;
  QMap<QString, QList<ChangeMarks::Mark>> left;
  for (const ChangeMarks::Mark& mark : marks_.takeUntold())
    left[mark.deed + (mark.since > 0 ? "可能已经成功，请先查看结果" : "没有发出")] += mark;
  for (const auto& [words, marks] : left.asKeyValueRange())
    tellEnd(marks.size() == 1 ? namedAt(marks.first(), words) : QString("有%1条%2").arg(marks.size()).arg(words),
            false);
}

}  // namespace velmora
