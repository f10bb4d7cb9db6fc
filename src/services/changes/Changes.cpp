#include "services/changes/Changes.h"

#include <list>

#include "model/UserInfo.h"
#include "model/UserSession.h"
#include "runtime/Finger.h"
#include "runtime/Stage.h"
#include "services/changes/ChangeMarks.h"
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

bool lacksLine(const Failure& failure) {
  return failure.code == ResultCode::FAIL_OFFLINE || failure.code == ResultCode::FAIL_RECONNECT;
}

bool isUnanswered(const ChangeEnd& end) {
  return end.failure && end.failure->code == ResultCode::TIMEOUT;
}

QString named(const QString& thing, const QString& words) {
  return thing.isEmpty() ? words : QString("“%1”%2").arg(asName(thing), words);
}

// "“两居室”16:45的刷新", or "有2条刷新"
QString namesOf(const QList<ChangeMarks::Mark>& marks, const QString& deed) {
  const ChangeMarks::Mark& first = marks.first();
  if (marks.size() > 1) return QString("有%1条%2").arg(marks.size()).arg(deed);
  return named(first.name, first.since > 0 ? TimeShift::ShowTime(first.since) + "的" + deed : deed);
}

constexpr char LOOK_FIRST[] = "可能已经成功，请先查看结果";

// That nothing has come yet, and that he should look before he tries again.
QString noAnswerYet(const QString& deed) {
  return deed + "还没有收到回复，请先查看结果，再决定是否重试";
}

}  // namespace

bool isRefusal(const Failure& failure) {
  return failure.code == ResultCode::FAIL_CLIENT || failure.code == ResultCode::FAIL_OTHER_SERVER ||
         isNo(failure.serverCode);
}

void ChangeTally::add(const ChangeEnd& end) {
  if (end.answer.has_value()) ++done;
  if (!end.failure) return;
  if (isUnanswered(end)) return void(++unanswered);
  ++failed;
  if (refusal.isEmpty()) refusal = end.words;
  if (reason.isEmpty()) reason = lacksLine(*end.failure) ? end.words : end.failure->text.trimmed();
}

void ChangeTally::tell(const QString& words) const {
  if (count() == 0) return;  // he wanted none of them
  const QString all = words.contains(reason) ? words : words + '\n' + reason;
  failed + unanswered == 0 ? showSuccess(all) : showWarning(all);
}

class Changes::UnderWay : private Owner {
 public:
  // A change, and what he wants it to do.
  struct Wish {
    std::shared_ptr<const ChangeKind> kind;
    std::any asked;
    Thing thing = kind->thing(asked);

    static QString keyOf(const QString& change, const QString& id) { return change + '/' + id; }
    QStringList keys() const {
      QStringList keys{keyOf(kind->name, thing.id)};
      for (const QString& content : thing.contents) keys += keyOf(kind->name, '=' + content);
      return keys;
    }
    bool undoes(const Wish& other) const {
      return thing.id == other.thing.id && kind->undone.contains(other.kind->name);
    }
    // Whether it is done to the same thing.
    bool concerns(const Wish& other) const {
      return undoes(other) || other.undoes(*this) ||
             std::ranges::any_of(keys(), [theirs = other.keys()](const QString& key) { return theirs.contains(key); });
    }
    bool operator==(const Wish& other) const { return kind == other.kind && kind->isSame(asked, other.asked); }
  };

  using Watcher = std::function<ChangeWatchPtr()>;  // null once nobody waits any more

  // One try to fulfil a wish.
  struct Work {
    explicit Work(const Wish& wish) : wish(wish) {}

    const Wish wish;
    std::vector<Watcher> watchers;
    bool isPaid = false;
    qint64 wantedAt = 0;  // his last tap for it, by the clock on the wall; 0 while he is asked about it
    qint64 sentAt = 0;    // likewise; 0 before
    std::optional<ChangeMarks::Mark> earlier = {};  // a try before it that has had no answer
    std::optional<ChangeEnd> done = {};             // that one's success, which came while he was asked
    Timer patience;

    std::vector<ChangeWatchPtr> watches() const {
      std::vector<ChangeWatchPtr> all;
      for (const Watcher& one : watchers)
        if (const ChangeWatchPtr watch = one()) all.push_back(watch);
      return all;
    }
    ChangeWatchPtr inFront() const {
      for (const ChangeWatchPtr& watch : watches())
        if (watch->isInFront()) return watch;
      return {};
    }
    // While the phone sleeps no timer tells it.
    bool isTooLate() const {
      return !isPaid && !wish.kind->uploads && Clock::instance().now() - wantedAt > 2 * wish.kind->patienceMs;
    }
  };
  using WorkPtr = std::shared_ptr<Work>;

  UnderWay()
      : merchantGone_(UserSession::instance().onEnd([this] {
          if (ApplicationInfo::stage() && ViewNavigator::instance().appIsActivate) marks_.remove();
          works_.clear();
          marks_ = {};
          hasNamed_ = false;
        })),
        lineChanged_(UserSession::instance().onLine([this](bool isUp) {
          if (isUp) nameThoseLeft();
        })) {
    if (UserInfo::isOnline) nameThoseLeft();  // the first login of a run is over before a screen needs this
  }

  bool isOpen(const QString& key) const {
    return marks_.find({key}) ||
           std::ranges::any_of(works_, [&](const WorkPtr& work) { return work->wish.keys().contains(key); });
  }

  // This and what follows may end the work, and with it the last reference that they were given.
  void make(const std::vector<std::pair<Wish, Watcher>>& wishes) {
    std::vector<WorkPtr> doubtful;
    for (const auto& [wish, watcher] : wishes) {
      const auto isMeant = [&](const WorkPtr& one) { return one->wish.concerns(wish); };
      // The newest one: who goes back to what he wanted before does not want what came between.
      const auto last = std::find_if(works_.rbegin(), works_.rend(), isMeant);
      const bool isSame =
          last != works_.rend() && (*last)->wish == wish && (!(*last)->sentAt || (*last)->patience.running());
      const WorkPtr work = isSame ? *last : std::make_shared<Work>(wish);
      watcher ? claim(work, watcher) : void(work->isPaid = true);
      if (isSame && work->wantedAt) startPatience(work);
      if (isSame) continue;
      // He corrects what has not gone out. Where its form has gone, nothing else shows him that it never will.
      for (const WorkPtr& earlier : std::list(works_))
        if (!earlier->sentAt && isMeant(earlier))
          earlier->watches().empty() ? finishUnsent(earlier) : finish(earlier, {});
      works_.push_back(work);
      work->earlier = marks_.find(wish.keys());
      const bool isAsked = work->earlier && wish.kind->again == ChangeKind::ADDS;
      isAsked ? doubtful.push_back(work) : getReady(work);
    }
    if (!doubtful.empty()) ask(doubtful);
  }

 private:
  // A function of the work that does nothing once that has ended.
  template <class Function>
  auto during(const WorkPtr& work, Function function) {
    return [this, weak = std::weak_ptr(work), function](const auto& given) {
      const WorkPtr held = weak.lock();
      if (held && std::ranges::count(works_, held)) function(held, given);
    };
  }

  // Once nobody waits any more, what would add something and has not gone out ends.
  void claim(const WorkPtr& work, const Watcher& watcher) {
    work->watchers.push_back(watcher);
    if (work->wish.kind->again == ChangeKind::CHANGES_NOTHING) return;
    const auto left = during(work, [this](const WorkPtr& work, auto) {
      if (!work->sentAt && !work->isPaid && work->watches().empty())
        work->wantedAt ? finishUnsent(work) : finish(work, {});
    });
    watcher()->claim = std::shared_ptr<void>(nullptr, bound(left));
  }

  // They may have been done already.
  void ask(const std::vector<WorkPtr>& works) {
    QList<ChangeMarks::Mark> marks;
    Money price;
    for (const WorkPtr& work : works) {
      marks += *work->earlier;
      price = price + work->wish.thing.price;
    }
    const auto asked = std::make_shared<std::vector<WorkPtr>>(works);
    const auto answer = [this, asked](bool isYes) {
      return UserSession::instance().bound([=, this] {
        for (const WorkPtr& work : std::exchange(*asked, {})) {
          if (!std::ranges::count(works_, work)) continue;
          if (!isYes) {
            work->isPaid ? finishUnsent(work) : finish(work, {});
          } else if (work->done) {
            finish(work, *work->done);
          } else {
            marks_.close(work->wish.keys(), Clock::instance().now());
            getReady(work);
          }
        }
      });
    };
    const QString& deed = works.front()->wish.kind->deed;
    const QString sum = price > Money() ? "（共" + price.text() + "元）" : QString();
    const QString question = namesOf(marks, deed) + "没有收到回复，可能已经成功。确定再次" + deed + sum + "吗？";
    const auto show = [=] {
      const auto alert = AlertView::ask(question, answer(true));
      // Whatever closes it but "确定" says no; the button has the first word.
      alert->addEventListener(Element::REMOVED, Listener([no = answer(false)](EventObject&) { callLater(0, no); }));
    };
    isHisDeed() ? show() : onceFree(UserSession::instance().bound(show));
  }

  void getReady(WorkPtr work) {
    startPatience(work);
    const auto& [kind, asked, thing] = work->wish;
    // Should the app end before it is sent, he reads so.
    if (const QStringList keys = work->wish.keys(); !work->isPaid && !marks_.find(keys))
      marks_.set(keys, {0, thing.name, kind->deed});
    const auto ready = [this](const WorkPtr& work, const Outcome<ChangeKind::Sending>& sending) {
      if (!sending) return cannotSend(work, sending.failure());
      const auto& [kind, asked, thing] = work->wish;
      if (work->isPaid || !kind->payment) return send(work, *sending);
      const auto found = [this, send = *sending](const WorkPtr& work, const Outcome<ChangeKind::Opening>& open) {
        if (!open) return cannotSend(work, open.failure());
        *open ? payFirst(work, *open) : this->send(work, send);
      };
      kind->payment(asked, during(work, found));
    };
    kind->getReady(asked, during(work, ready));
  }

  // It begins anew once he has paid, and then he is not asked again.
  void payFirst(WorkPtr work, const ChangeKind::Opening& open) {
    if (work->isTooLate() || !work->inFront()) return finishUnsent(work);
    work->earlier.reset();
    finish(work, {});
    open();
  }

  // What he has paid for goes on after the next login.
  void cannotSend(WorkPtr work, const Failure& failure) {
    const auto& [kind, asked, thing] = work->wish;
    if (work->isPaid && work->watches().empty() && (isSilence(failure) || lacksLine(failure))) {
      works_.remove(work);
      return tellEnd(named(thing.name, kind->deed + "还没有发出，下次登录后继续"), false);
    }
    isSilence(failure) ? finishUnsent(work) : finish(work, {.failure = failure});
  }

  // What has not gone out by then does not go out later: he may have put the phone away.
  void startPatience(const WorkPtr& work) {
    work->wantedAt = Clock::instance().now();
    const ChangeKind& kind = *work->wish.kind;
    work->patience.start(kind.patienceMs, [this, &kind, weak = std::weak_ptr(work)] {
      const WorkPtr work = weak.lock();
      if (!work->sentAt && !kind.uploads && !work->isPaid) return finishUnsent(work);
      const QString words = work->sentAt ? noAnswerYet(kind.deed) : kind.deed + "还没有发出，请稍候";
      if (work->sentAt && !work->inFront()) tellEnd(named(work->wish.thing.name, words), false);
      for (const ChangeWatchPtr& watch : work->watches()) watch->late(words);
    });
  }

  void send(WorkPtr work, const ChangeKind::Sending& sending) {
    const Wish& wish = work->wish;
    if (work->isTooLate()) return finishUnsent(work);
    const qint64 now = Clock::instance().now();
    if (!marks_.set(wish.keys(), {now, wish.thing.name, wish.kind->deed}) && wish.kind->again == ChangeKind::ADDS)
      return finishUnsent(work, "存储空间不足，");
    work->sentAt = now;
    if (!work->patience.running()) startPatience(work);
    sending(during(work, [this](const WorkPtr& work, const ChangeEnd& end) { answered(work, end); }));
  }

  void finishUnsent(WorkPtr work, const QString& why = {}) {
    finish(work, {.failure = Failure{ResultCode::FAIL_CLIENT, why + work->wish.kind->deed + "没有发出"}});
  }

  void answered(WorkPtr work, const ChangeEnd& end) {
    const Wish& wish = work->wish;
    if (end.failure && isSilence(*end.failure))
      return finish(work, {.failure = Failure{ResultCode::TIMEOUT, noAnswerYet(wish.kind->deed)}});
    if (!end.answer.has_value()) return finish(work, end);
    joinTries(work, end);
    const ChangeWatchPtr reader = work->inFront();  // he reads it there, also if what follows closes that screen
    settleUndone(*work);
    if (wish.kind->follow) wish.kind->follow(wish.asked, end.answer);
    wish.kind->broadcast(wish.asked, end.answer);
    finish(work, end, reader);
  }

  // The first success counts for all tries that have not gone out, and where they add nothing, for the others, too:
  // unless he has wanted something else in between. While he is asked, it is the answer to that.
  void joinTries(const WorkPtr& done, const ChangeEnd& end) {
    const std::list<WorkPtr> later(std::next(std::ranges::find(works_, done)), works_.end());
    const bool addsNothing = done->wish.kind->again == ChangeKind::CHANGES_NOTHING;
    for (const WorkPtr& other : later) {
      if (!other->wish.concerns(done->wish)) continue;
      const bool isNext = !addsNothing || !other->earlier || other->earlier->since == done->sentAt;
      if (!isNext || !(other->wish == done->wish)) return;
      if (!other->wantedAt) other->done = end;
      if (!other->wantedAt || (other->sentAt && !addsNothing)) continue;
      std::ranges::move(other->watchers, std::back_inserter(done->watchers));
      done->sentAt = std::max(done->sentAt, other->sentAt);
      works_.remove(other);
    }
  }

  // What came before and counts no more is not told either.
  void settleUndone(const Work& by) {
    for (const QString& undone : by.wish.kind->undone) marks_.close({Wish::keyOf(undone, by.wish.thing.id)}, by.sentAt);
    for (const WorkPtr& earlier : std::list(works_)) {
      if (earlier.get() == &by) return;
      if (!by.wish.undoes(earlier->wish)) continue;
      earlier->earlier.reset();
      finish(earlier, {});
    }
  }

  // Its mark has had its answer. What is open besides is a try before it that had none: true if that is so.
  bool settle(const WorkPtr& work, bool isDone) {
    const QStringList keys = work->wish.keys();
    marks_.close(keys, work->sentAt);
    if (isDone) work->earlier.reset();
    const auto later = std::ranges::find_if(works_, [&](const WorkPtr& one) {
      return one->earlier && one->earlier->since == work->sentAt && one->wish.concerns(work->wish);
    });
    if (later != works_.end())
      (*later)->earlier = work->earlier;
    else if (work->earlier && work->wantedAt)
      marks_.set(work->earlier->keys, *work->earlier);
    return work->earlier.has_value();
  }

  void finish(WorkPtr work, ChangeEnd end, ChangeWatchPtr reader = {}) {
    const Wish& wish = work->wish;
    const ChangeKind& kind = *wish.kind;
    works_.remove(work);
    const bool isDone = end.answer.has_value();
    const bool isOpen = !isUnanswered(end) && settle(work, isDone);
    if (kind.report && (end.failure || isDone)) kind.report(wish.asked, !end.failure);
    if (!reader) reader = work->inFront();
    if (isDone) end.words = kind.words ? kind.words(wish.asked, end.answer) : kind.deed + "成功";
    if (end.failure) end.words = textOf(*end.failure, reader ? kind.failed : kind.deed + "失败");
    if (end.failure && isOpen) end.words += QString("\n上一次") + LOOK_FIRST;
    end.isTold = isUnanswered(end) && !work->patience.running();  // he knows that by then
    if (!end.isTold && !reader && !end.words.isEmpty()) tellEnd(named(wish.thing.name, end.words), !end.failure);
    for (const ChangeWatchPtr& watch : work->watches()) {
      ChangeEnd his = end;
      his.isTold |= watch != reader;
      watch->ended(his);
    }
    forgetOnceRead();
  }

  void forgetOnceRead() {
    onceRead(UserSession::instance().bound([this] {
      if (!marks_.remove()) forgetOnceRead();
    }));
  }

  // What another run of the app, or another merchant's login, has left open: once, before this one sends anything.
  void nameThoseLeft() {
    if (std::exchange(hasNamed_, true)) return;
    QMap<QString, QList<ChangeMarks::Mark>> left;
    for (const ChangeMarks::Mark& mark : marks_.takeUntold())
      left[mark.deed + (mark.since > 0 ? LOOK_FIRST : "没有发出")] += mark;
    for (const auto& [words, marks] : left.asKeyValueRange()) tellEnd(namesOf(marks, words), false);
  }

  std::list<WorkPtr> works_;  // oldest first
  ChangeMarks marks_;
  bool hasNamed_ = false;
  const Subscription merchantGone_, lineChanged_;
};

Changes::Changes() : underWay_(std::make_unique<UnderWay>()) {}
Changes::~Changes() = default;

Changes& Changes::instance() {
  static Changes changes;
  return changes;
}

bool Changes::isOpen(const EventName& change, const QString& thing) const {
  return underWay_->isOpen(UnderWay::Wish::keyOf(change, thing));
}

std::shared_ptr<const ChangeKind> Changes::kindOf(const EventName& change) const {
  const auto kind = kinds_.find(change);
  if (kind == kinds_.end()) throw MVCError("nobody does " + change.string());
  return kind->second;
}

void makeChange(const EventName& change, const std::any& asked, const ChangeWatchPtr& watch) {
  Changes& changes = Changes::instance();
  Changes::UnderWay::Watcher watcher;
  if (watch) watcher = [weak = std::weak_ptr(watch)] { return weak.lock(); };
  changes.underWay_->make({{{changes.kindOf(change), asked}, watcher}});
}

void Changes::makeAll(const EventName& change, const std::vector<std::any>& all,
                      std::function<void(const ChangeTally&)> sumUp) {
  struct Batch {
    size_t open;
    ChangeTally tally = {};
  };
  const auto batch = std::make_shared<Batch>(Batch{all.size()});
  std::vector<std::pair<UnderWay::Wish, UnderWay::Watcher>> wishes;
  for (const std::any& asked : all) {
    const auto isCounted = std::make_shared<bool>(false);
    const auto count = [=](const ChangeEnd& end) {
      if (std::exchange(*isCounted, true)) return;
      batch->tally.add(end);
      if (--batch->open == 0) sumUp(batch->tally);
    };
    const auto watch = std::make_shared<ChangeWatch>(ChangeWatch{count});
    watch->isInFront = [isCounted] { return !*isCounted; };
    watch->late = [count](const QString& words) { count({.failure = Failure{ResultCode::TIMEOUT, words}}); };
    wishes.emplace_back(UnderWay::Wish{kindOf(change), asked}, [watch] { return watch; });
  }
  underWay_->make(wishes);
}

}  // namespace velmora
