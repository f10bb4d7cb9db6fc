#include "services/changes/Changes.h"

#include <list>

#include "model/UserInfo.h"
#include "model/UserSession.h"
#include "runtime/Stage.h"
#include "runtime/UserInput.h"
#include "services/changes/ChangeTry.h"
#include "ui/alerts/AlertView.h"
#include "ui/alerts/HintText.h"
#include "ui/alerts/Hints.h"
#include "ui/alerts/OnceRead.h"
#include "ui/alerts/UserActivity.h"
#include "ui/component/ViewNavigator.h"
#include "utils/TimeShift.h"

namespace velmora {
namespace {

bool isNo(int serverCode) {
  return serverCode >= 400'000 && serverCode < 500'000;
}

// Whether the server may have made the change in spite of the failure. This is possible after a time-out or a server
// error, but not after a refusal.
bool isSilence(const Failure& failure) {
  constexpr int SILENT[] = {ResultCode::TIMEOUT, ResultCode::FAIL_NETWORK, ResultCode::FAIL_SERVER_DATA};
  return std::ranges::count(SILENT, failure.code) > 0 ||
         (failure.code == ResultCode::FAIL_SERVER && !isNo(failure.serverCode));
}

bool lacksLine(const Failure& failure) {
  return failure.code == ResultCode::FAIL_OFFLINE || failure.code == ResultCode::FAIL_RECONNECT;
}

bool isUnanswered(const ChangeEnd& end) {
  return end.failure && end.failure->code == ResultCode::TIMEOUT;
}

QString named(const QString& thing, const QString& words) {
  return thing.isEmpty() ? words : QString("“%1”%2").arg(nameForHint(thing), words);
}

// Returns a name for these tries, such as "“两居室”16:45的刷新" or "有2条刷新".
QString namesOf(const QList<ChangeTry>& tries, const QString& action) {
  const ChangeTry& first = tries.first();
  if (tries.size() > 1) return QString("有%1条%2").arg(tries.size()).arg(action);
  return named(first.name, first.isUnsent() ? action : TimeShift::ShowTime(first.since) + "的" + action);
}

constexpr char LOOK_FIRST[] = "可能已经成功，请先查看结果";

// Returns a text which says that no answer has come yet, and that the merchant should look before trying again.
QString noAnswerYet(const QString& action) {
  return action + "还没有收到回复，请先查看结果，再决定是否重试";
}

}  // namespace

bool isRefusal(const Failure& failure) {
  return failure.code == ResultCode::FAIL_CLIENT || failure.code == ResultCode::FAIL_OTHER_SERVER ||
         isNo(failure.serverCode);
}

void ChangeTally::add(const ChangeEnd& end) {
  if (end.answer.has_value() || end.isFulfilled) ++done;
  if (end.isFulfilled) reason = QString("成功的当中有%1条%2").arg(++fulfilled).arg(end.words);
  if (!end.failure || end.isFulfilled) return;
  if (isUnanswered(end)) return void(++unanswered);
  ++failed;
  if (refusal.isEmpty()) refusal = end.words;
  if (reason.isEmpty()) reason = lacksLine(*end.failure) ? end.words : end.failure->text.trimmed();
}

void ChangeTally::tell(const QString& words) const {
  // There is nothing to tell: the merchant has declined to repeat these changes, or has replaced or undone them.
  if (count() == 0) return;
  const QString all = words.contains(reason) ? words : words + '\n' + reason;
  failed + unanswered == 0 ? showSuccess(all) : showWarning(all);
}

class Changes::UnderWay : private CallbackOwner {
 public:
  // A change together with its data, as the merchant wants it.
  struct Wish {
    std::shared_ptr<const ChangeKind> kind;
    std::any asked;
    ChangeTarget thing = kind->thing(asked);

    static QString keyOf(const QString& change, const QString& id) { return change + '/' + id; }
    bool operator==(const Wish& other) const { return kind == other.kind && kind->isSame(asked, other.asked); }
  };

  struct Try : ChangeTry {
    explicit Try(const ChangeTry& known) : ChangeTry(known) {}
    Try(qint64 number, const Wish& wish)
        : ChangeTry{number, wish.kind->action, wish.thing.name, {Wish::keyOf(wish.kind->name, wish.thing.id)}},
          wish(wish) {
      for (const QString& content : wish.thing.contents) keys += Wish::keyOf(wish.kind->name, '=' + content);
      for (const QString& change : wish.kind->undone) undone += Wish::keyOf(change, wish.thing.id);
    }

    // The change and its data. nullopt in a try that can get no answer any more: in one of an earlier session, and in
    // the copy that finish() keeps of a try that has ended.
    const std::optional<Wish> wish = {};
    QStringList undone = {};  // the keys of what this change undoes or replaces
    std::vector<ChangeWatchPtr> watches = {};
    bool isPaid = false;
    // Whether the merchant has only waited since the try began. Only used for a purchase that OpenOrders makes without
    // a watch: if so, the hint that no answer has come stays open until a tap or an answer. Otherwise, the hint closes
    // by itself, so that it does not interrupt the merchant.
    std::function<bool()> isWaiting = makeIdleCheck();
    // The hint which says that no answer has come. It stays until the merchant taps it away or an answer comes.
    std::shared_ptr<const QString> hint = {};
    Timer patience = {};

    const ChangeKind& kind() const { return *wish->kind; }
    bool addsNothing() const { return kind().again == ChangeKind::CHANGES_NOTHING; }
    bool isAsked() const { return state <= FULFILLED; }
    bool isLeft() const { return watches.empty() && !isPaid; }
    // Whether both tries make the same kind of change to the same thing, or one of them undoes the other.
    bool concerns(const Try& other) const {
      return isFoundBy(other.keys) || isFoundBy(other.undone) || other.isFoundBy(undone);
    }
    ChangeWatchPtr inFront() const {
      const auto found = std::ranges::find_if(watches, [](const auto& watch) { return watch->isInFront(); });
      return found == watches.end() ? nullptr : *found;
    }
    // Whether it is too late to send the change, because the phone has slept. While the phone is awake, the timer
    // `patience` drops the change after patienceMs. The limit here is twice as long, so that the timer comes first.
    bool isTooLate() const {
      return !isPaid && !kind().uploads && Clock::instance().now() - since > 2 * kind().patienceMs;
    }
  };
  using TryPtr = std::shared_ptr<Try>;

  UnderWay()
      : merchantGone_(UserSession::instance().onEnd([this] {
          if (ApplicationInfo::stage() && ViewNavigator::instance().appIsActivate) writeDown();
          tries_.clear();
          read_.clear();
          hasLoaded_ = hasNamed_ = false;
        })),
        lineChanged_(UserSession::instance().onLine([this](bool isUp) {
          if (isUp) nameThoseLeft();
        })) {
    // This object may be created after the first login, and has then missed the notice that the connection is up.
    if (UserInfo::isOnline) nameThoseLeft();
  }

  bool isOpen(const QString& key) {
    load();
    return std::ranges::any_of(tries_, [&](const TryPtr& one) {
      return one->keys.contains(key) && (one->wish || (one->state == ChangeTry::SENT && !one->isOld()));
    });
  }

  // Many of the functions below take a TryPtr by value and not by reference. They may remove the try from `tries_`,
  // which must not destroy it while they still use it.
  void make(const std::vector<std::pair<Wish, ChangeWatchPtr>>& wishes) {
    load();
    std::vector<TryPtr> doubtful;
    QList<ChangeTry> doubts;
    for (const auto& [wish, watch] : wishes) {
      auto one = std::make_shared<Try>(++last_, wish);
      const auto isMeant = [wanted = one](const TryPtr& other) { return other->wish && other->concerns(*wanted); };
      // Ignore a second tap: if the newest try for this thing has the same data and is under way, only wait for that
      // try. Two cases are no second tap, and begin a new try:
      // - The merchant was told that the earlier try has had no answer, and taps again.
      // - The merchant has chosen A, then B, then A again. The last A must be sent, too, or B would stay.
      const auto last = std::find_if(tries_.rbegin(), tries_.rend(), isMeant);
      const bool isKnown = last != tries_.rend() && (*last)->wish == wish && (*last)->state <= ChangeTry::SENT &&
                           ((*last)->isUnsent() || (*last)->patience.running());
      // A null `watch` means that OpenOrders makes a purchase after a payment. After each login, OpenOrders makes the
      // unfinished purchases again. If an earlier paid try for the same purchase is still PREPARED, replace it: one of
      // its checks may wait for an answer that was lost with the former connection.
      const bool isOnceMore = isKnown && (watch || !(*last)->isPaid || (*last)->state != ChangeTry::PREPARED);
      if (isOnceMore) one = *last;
      if (isKnown && !isOnceMore) one->watches = (*last)->watches, forget(*last);
      if (watch) one->watches.push_back(watch);
      one->isPaid |= !watch || watch->isPaid;
      if (isOnceMore && !one->isAsked()) startPatience(one);
      if (isOnceMore) continue;
      // The new change replaces earlier changes to the same thing that were not sent yet, so end them. If no screen
      // waits for an earlier one, tell the merchant that it was not sent.
      for (const TryPtr& earlier : std::list(tries_))
        if (earlier->isUnsent() && isMeant(earlier))
          earlier->watches.empty() ? finishUnsent(earlier) : finish(earlier, {});
      tries_.push_back(one);
      const Try* const doubt = wish.kind->again == ChangeKind::ADDS && !one->isPaid ? doubtAbout(*one) : nullptr;
      if (doubt) doubts += *doubt;
      doubt ? doubtful.push_back(one) : getReady(one);
    }
    if (!doubtful.empty()) ask(doubtful, doubts);
  }

  // Ends this watch. If the change has no other watch, and its checks or uploads are still under way (PREPARED), drops
  // it, unless it is repeatable(), which addsNothing() tells, or paid for.
  void leave(const ChangeWatch& watch) {
    for (const TryPtr& one : std::list(tries_)) {
      const auto isIt = [&](const ChangeWatchPtr& one) { return one.get() == &watch; };
      const bool isLeft = std::erase_if(one->watches, isIt) > 0 && one->isLeft();
      if (isLeft && one->state == ChangeTry::PREPARED && !one->addsNothing()) finishUnsent(one);
    }
  }

 private:
  // Returns the function, wrapped so that it does nothing once the try has ended.
  template <class Function>
  auto during(const TryPtr& one, Function function) {
    return [this, weak = std::weak_ptr(one), function](const auto& given) {
      const TryPtr held = weak.lock();
      if (held && std::ranges::count(tries_, held)) function(held, given);
    };
  }

  // Returns the earlier try that `wanted` may repeat by mistake; null if there is none. Among the earlier tries of the
  // same change to the same thing, it is the newest that has had no answer or has published something. Tries that are
  // too old (isOld()) do not count.
  const Try* doubtAbout(const Try& wanted) const {
    const Try* doubt = nullptr;
    for (const TryPtr& one : tries_) {
      const bool isDoubt = one->state == ChangeTry::SENT || one->state == ChangeTry::PUBLISHED;
      if (one->number < wanted.number && isDoubt && !one->isOld() && one->isFoundBy(wanted.keys)) doubt = one.get();
    }
    return doubt;
  }

  void ask(const std::vector<TryPtr>& tries, const QList<ChangeTry>& doubts) {
    Money price;
    for (const TryPtr& one : tries) price = price + one->wish->thing.price;
    const auto asked = std::make_shared<std::vector<TryPtr>>(tries);
    const auto answer = [this, asked](bool isYes) {
      return UserSession::instance().bound([=, this] {
        for (const TryPtr& one : std::exchange(*asked, {})) {
          if (!std::ranges::count(tries_, one)) continue;
          if (isYes && one->state == ChangeTry::FULFILLED)
            finishFulfilled(one);
          else if (isYes && !one->isLeft())
            getReady(one);
          else
            isYes || one->isPaid ? finishUnsent(one) : finish(one, {});
        }
      });
    };
    const QString& action = doubts.first().action;
    const QString sum = price > Money() ? "（共" + price.text() + "元）" : QString();
    const QString question =
        doubts.first().state == ChangeTry::PUBLISHED
            ? named(doubts.first().name, "已" + action + "，确定再" + action + "一条吗？")
            : namesOf(doubts, action) + "没有收到回复，可能已经成功。确定仍要" + action + sum + "吗？";
    const auto show = [=, this] {
      if (std::ranges::all_of(*asked, &Try::isLeft, &TryPtr::operator*)) return answer(false)();
      const auto alert = AlertView::ask(question, answer(true));
      // "确定" (OK) answers yes, any other way to close the alert answers no. The no is delayed: "确定" also closes the
      // alert, and only the first answer counts.
      alert->addEventListener(Element::REMOVED, Listener([no = answer(false)](EventObject&) { callLater(0, no); }));
    };
    isHandlingUserInput() ? show() : onceUserIdle(UserSession::instance().bound(show));
  }

  void getReady(TryPtr one) {
    one->state = ChangeTry::PREPARED;
    startPatience(one);
    // Store the try now: if the app ends before the change is sent, the merchant is told after the next login that it
    // was not sent. A paid change is stored in OpenOrders already.
    if (!one->isPaid) one->store();
    const auto ready = [this](const TryPtr& one, const Outcome<ChangeKind::Sending>& sending) {
      if (!sending) return cannotSend(one, sending.failure());
      if (one->isPaid || !one->kind().payment) return send(one, *sending);
      const auto found = [this, send = *sending](const TryPtr& one, const Outcome<ChangeKind::Opening>& open) {
        if (!open) return cannotSend(one, open.failure());
        if (!*open) return this->send(one, send);
        if (one->isTooLate() || !one->inFront()) return finishUnsent(one);
        // End this try. After the payment, OpenOrders makes the change anew, without asking whether to repeat it.
        finish(one, {});
        (*open)();
      };
      one->kind().payment(one->wish->asked, during(one, found));
    };
    one->kind().getReady(one->wish->asked, during(one, ready));
  }

  // Ends a try that is not sent because a check or an upload before it has failed, and tells the merchant. If the
  // change is paid for and no screen or other code waits for it (it has no watch), OpenOrders has begun it after a
  // payment. Then OpenOrders begins it again after the next login, unless the check has refused it.
  void cannotSend(TryPtr one, const Failure& failure) {
    if (one->isPaid && one->watches.empty() && (isSilence(failure) || lacksLine(failure))) {
      forget(one);
      return showPassingHint(named(one->name, one->action + "还没有发出，下次登录后继续"), false);
    }
    isSilence(failure) ? finishUnsent(one) : finish(one, {.failure = failure});
  }

  // Starts the time limit, patienceMs. When it has passed:
  // - A change that was sent goes on, and the merchant is told that no answer has come.
  // - An unsent change that uploads photos or is paid for goes on with a new time limit.
  // - Any other unsent change is dropped, since the merchant would not expect it any more.
  void startPatience(const TryPtr& one) {
    if (one->isUnsent()) one->since = Clock::instance().now();
    one->patience.start(one->kind().patienceMs, [this, weak = std::weak_ptr(one)] {
      const TryPtr one = weak.lock();
      if (one->isUnsent()) {
        if (!one->isPaid && !one->kind().uploads) return finishUnsent(one);
        if (one->inFront()) showWarning(one->action + "还没有发出，请稍候");
        return startPatience(one);
      }
      const QString words = named(one->name, noAnswerYet(one->action));
      const bool isBuyer = one->isPaid && one->watches.empty() && one->isWaiting();
      if (isBuyer) one->hint = showLasting(words);
      if (!isBuyer && !one->inFront()) showPassingHint(words, false);
      for (const ChangeWatchPtr& watch : std::vector(one->watches))
        watch->late(watch->isUncovered ? words : noAnswerYet(one->action));
    });
  }

  void send(TryPtr one, const ChangeKind::Sending& sending) {
    if (one->isTooLate()) return finishUnsent(one);
    one->state = ChangeTry::SENT;
    one->since = Clock::instance().now();
    if (!one->store() && one->kind().again == ChangeKind::ADDS) return finishUnsent(one, "存储空间不足，");
    if (one->kind().uploads || !one->patience.running()) startPatience(one);
    sending(during(one, [this](const TryPtr& one, const ChangeEnd& end) { answered(one, end); }));
  }

  void finishUnsent(TryPtr one, const QString& why = {}) {
    finish(one, {.failure = Failure{ResultCode::FAIL_CLIENT, why + one->action + "没有发出"}});
  }
  void finishFulfilled(TryPtr one) {
    const QString words = "上一次已经成功，这一次没有" + one->action;
    finish(one, {.failure = Failure{ResultCode::FAIL_CLIENT, words}, .isFulfilled = true});
  }

  void answered(TryPtr one, const ChangeEnd& end) {
    if (end.failure && isSilence(*end.failure))
      return finish(one, {.failure = Failure{ResultCode::TIMEOUT, noAnswerYet(one->action)}});
    if (end.answer.has_value()) settleOthers(one);
    one->hint.reset();
    for (const ChangeWatchPtr& watch : std::vector(one->watches)) watch->hint.reset();
    finish(one, end);
  }

  // Ends or updates other tries for the same thing after this one has succeeded.
  void settleOthers(const TryPtr& done) {
    // Whether this success also ends the next later try. It does so until the loop comes to a later try with other
    // data. It ends none if a later try has succeeded before `done`: that success has changed the state of `done` from
    // SENT to SETTLED.
    bool isNext = std::exchange(done->state, ChangeTry::SETTLED) == ChangeTry::SENT;
    for (const TryPtr& other : std::list(tries_)) {
      const bool isLater = other->number > done->number, isSame = other->wish == done->wish;
      if (other == done || !std::ranges::count(tries_, other) || !other->concerns(*done)) continue;
      if (!isLater && other->isFoundBy(done->undone)) {
        // `done` has replaced or undone this earlier try, so end it without a message. There is one exception: an edit
        // with other data may come from another form. Let it go on, so that the merchant learns how it ends, unless
        // they were told already that it has had no answer.
        const bool isOtherEdit = other->wish && other->wish->kind == done->wish->kind && other->kind().edits &&
                                 !isSame && other->patience.running();
        if (isOtherEdit) other->state = ChangeTry::SETTLED;
        if (!isOtherEdit) other->wish ? finish(other, {}) : forget(other);
      } else if (done->addsNothing()) {
        // This success also counts for the later tries that follow `done` directly and have the same data, so end them.
        // Let the first one with other data go on, and all after it. Example: after A, A, B and A, the success of the
        // first A ends only the second one. B and the last A go on.
        if (isLater) isNext = isNext && isSame;
        if (!isNext || !isLater) continue;
        std::ranges::move(other->watches, std::back_inserter(done->watches));
        forget(other);
      } else if (other->isFoundBy(done->keys) && (other->wish || other->state == ChangeTry::SENT)) {
        // `done` has succeeded, so do not send another try for the same thing. When the merchant began that try, they
        // did not know of the success, and they may not want the change twice. Only an edit whose data differ from
        // those of `done` is still sent.
        if (other->isUnsent() && other->kind().edits && !isSame) continue;
        if (other->isAsked())
          other->state = ChangeTry::FULFILLED;
        else if (other->isUnsent())
          finishFulfilled(other);
        else if (!isLater)
          other->wish ? void(other->state = ChangeTry::SETTLED) : forget(other);
      }
    }
  }

  void finish(TryPtr one, ChangeEnd end) {
    const ChangeKind& kind = one->kind();
    const std::any& asked = one->wish->asked;
    const bool isDone = end.answer.has_value();
    // Find out now which screen shows the result: `follow` and the listeners of the broadcast may close that screen.
    const std::vector<ChangeWatchPtr> watches = one->watches;
    ChangeWatchPtr reader = one->inFront();
    if (isDone && kind.follow) kind.follow(asked, end.answer);
    if (isDone) kind.broadcast(asked, end.answer);
    const Try* const doubt = doubtAbout(*one);
    const bool isOpen = doubt && doubt->state == ChangeTry::SENT;
    if (isDone ? kind.publishes : isUnanswered(end) && one->state == ChangeTry::SENT) {
      // Keep the try, so that the merchant can be asked before they repeat the change. Drop its data, which may contain
      // photos.
      const auto known = std::make_shared<Try>(static_cast<const ChangeTry&>(*one));
      std::ranges::replace(tries_, one, known);
      known->hint = one->hint;  // keeps the hint open which says that no answer has come
      if (isDone) known->state = ChangeTry::PUBLISHED;
      if (isDone) read_.push_back(one->number);
    } else {
      forget(one);
    }
    if (kind.report && (end.failure || isDone)) kind.report(asked, !end.failure);
    if (!reader) reader = one->inFront();
    if (isDone) end.words = kind.words ? kind.words(asked, end.answer) : kind.action + "成功";
    if (end.failure) end.words = textOf(*end.failure, reader ? kind.failed : kind.action + "失败");
    if (end.failure && !isUnanswered(end) && !end.isFulfilled && isOpen) end.words += QString("\n上一次") + LOOK_FIRST;
    // If `patience` is no longer running, the merchant was told before that no answer has come.
    end.isTold = isUnanswered(end) && !one->patience.running();
    if (!end.isTold && !reader && !end.words.isEmpty()) showPassingHint(named(one->name, end.words), !end.failure);
    for (const ChangeWatchPtr& watch : watches) {
      ChangeEnd his = end;
      his.isTold |= watch != reader;
      if (end.failure && watch->isUncovered) his.words = named(one->name, end.words);
      watch->ended(his);
    }
    writeDownOnceRead();
  }

  void forget(TryPtr one) {
    tries_.remove(one);
    read_.push_back(one->number);
  }

  // Removes or updates the stored tries whose results the merchant has had time to read. Returns false if it must be
  // called again, for one of these reasons:
  // - Writing to the disk has failed.
  // - A makeAll() is still under way, so its results are not shown yet. Then nothing is written: if the app ends now,
  //   the merchant is told of the stored tries after the next login.
  bool writeDown() {
    const auto isToCome = [](const ChangeWatchPtr& watch) { return watch->isSummedUp && watch->isInFront(); };
    for (const TryPtr& one : tries_)
      if (std::ranges::any_of(one->watches, isToCome)) return false;
    std::erase_if(read_, [this](qint64 number) {
      const auto known = std::ranges::find(tries_, number, [](const TryPtr& one) { return one->number; });
      return known == tries_.end() ? ChangeTry::remove(number) : (*known)->store();
    });
    return read_.empty();
  }
  void writeDownOnceRead() {
    onceRead(UserSession::instance().bound([this] {
      if (!writeDown()) writeDownOnceRead();
    }));
  }

  void load() {
    if (std::exchange(hasLoaded_, true)) return;
    for (const ChangeTry& one : ChangeTry::stored()) tries_.push_back(std::make_shared<Try>(one));
    if (!tries_.empty()) last_ = std::max(last_, tries_.back()->number);
  }

  // Tells the merchant after a login which changes of an earlier session were not sent or have had no answer. Must run
  // before a new change is sent: otherwise, the new change could be taken for an old one.
  void nameThoseLeft() {
    load();
    if (std::exchange(hasNamed_, true)) return;
    QMap<QString, QList<ChangeTry>> left;
    for (const TryPtr& one : std::list(tries_)) {
      if (one->wish || std::exchange(one->isNamed, true) || one->state == ChangeTry::PUBLISHED) continue;
      left[one->action + (one->isUnsent() ? "没有发出" : LOOK_FIRST)] += *one;
      one->isUnsent() || one->isOld() ? forget(one) : read_.push_back(one->number);
    }
    for (const auto& [words, tries] : left.asKeyValueRange()) showPassingHint(namesOf(tries, words), false);
    if (!left.empty()) writeDownOnceRead();
  }

  std::list<TryPtr> tries_;  // oldest first, also those of earlier runs
  // The numbers of the tries whose rows on the disk are outdated: the tries have ended, or the merchant was told of
  // them after a login. The rows are removed or updated once the merchant has had time to read the messages about the
  // tries. If the app ends before, the merchant is told of the tries after the next login.
  std::vector<qint64> read_;
  qint64 last_ = 0;
  bool hasLoaded_ = false, hasNamed_ = false;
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
  changes.underWay_->make({{{changes.kindOf(change), asked}, watch}});
}

ChangeWatchPtr makeChangeWatch(std::function<void(const ChangeEnd&)> ended) {
  const auto watch = std::make_shared<ChangeWatch>(ChangeWatch{std::move(ended), makeIdleCheck()});
  watch->late = [weak = std::weak_ptr(watch)](const QString& words) {
    if (const ChangeWatchPtr watch = weak.lock(); watch->isInFront()) watch->hint = showLasting(words);
  };
  return watch;
}

void abandonChange(const ChangeWatch& watch) {
  Changes::instance().underWay_->leave(watch);
}

void Changes::makeAll(const EventName& change, const std::vector<std::any>& all,
                      std::function<void(const ChangeTally&)> sumUp) {
  struct Batch {
    size_t open;
    ChangeTally tally = {};
  };
  const auto batch = std::make_shared<Batch>(Batch{all.size()});
  std::vector<std::pair<UnderWay::Wish, ChangeWatchPtr>> wishes;
  for (const std::any& asked : all) {
    const auto isCounted = std::make_shared<bool>(false);
    const auto count = [=](const ChangeEnd& end) {
      if (std::exchange(*isCounted, true)) return;
      batch->tally.add(end);
      if (--batch->open == 0) sumUp(batch->tally);
    };
    const auto watch = std::make_shared<ChangeWatch>(ChangeWatch{count});
    watch->isInFront = [isCounted] { return !*isCounted; };
    watch->isSummedUp = true;
    watch->late = [count](const QString& words) { count({.failure = Failure{ResultCode::TIMEOUT, words}}); };
    wishes.emplace_back(UnderWay::Wish{kindOf(change), asked}, watch);
  }
  underWay_->make(wishes);
}

}  // namespace velmora
