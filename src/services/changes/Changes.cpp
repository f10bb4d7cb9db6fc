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

// Whether the server may have done it all the same: it refuses before it begins, and breaks down in between.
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

// "“两居室”16:45的刷新", or "有2条刷新"
QString namesOf(const QList<ChangeTry>& tries, const QString& action) {
  const ChangeTry& first = tries.first();
  if (tries.size() > 1) return QString("有%1条%2").arg(tries.size()).arg(action);
  return named(first.name, first.isUnsent() ? action : TimeShift::ShowTime(first.since) + "的" + action);
}

constexpr char LOOK_FIRST[] = "可能已经成功，请先查看结果";

// That nothing has come yet, and that he should look before he tries again.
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
  if (end.isFulfilled) reason = "其中有的" + end.words;
  if (!end.failure || end.isFulfilled) return;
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

class Changes::UnderWay : private CallbackOwner {
 public:
  // A change, and what he wants it to do.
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

    const std::optional<Wish> wish = {};  // none once no answer can come
    QStringList undone = {};              // by which is found what counts no more once this is done
    std::vector<ChangeWatchPtr> watches = {};
    bool isPaid = false;
    std::function<bool()> isWaiting = makeIdleCheck();  // by that who has paid, and has no screen that waits
    std::shared_ptr<const QString> hint = {};           // reads of silence until he taps it away
    Timer patience = {};

    const ChangeKind& kind() const { return *wish->kind; }
    bool addsNothing() const { return kind().again == ChangeKind::CHANGES_NOTHING; }
    bool isAsked() const { return state <= FULFILLED; }
    bool isLeft() const { return watches.empty() && !isPaid; }
    // Whether it is done to the same thing.
    bool concerns(const Try& other) const {
      return isFoundBy(other.keys) || isFoundBy(other.undone) || other.isFoundBy(undone);
    }
    ChangeWatchPtr inFront() const {
      const auto found = std::ranges::find_if(watches, [](const auto& watch) { return watch->isInFront(); });
      return found == watches.end() ? nullptr : *found;
    }
    // While the phone sleeps no timer tells it.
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
    if (UserInfo::isOnline) nameThoseLeft();  // the first login of a run is over before a screen needs this
  }

  bool isOpen(const QString& key) {
    load();
    return std::ranges::any_of(tries_, [&](const TryPtr& one) {
      return one->keys.contains(key) && (one->wish || (one->state == ChangeTry::SENT && !one->isOld()));
    });
  }

  // This and what follows may end a try, and with it the last reference that they were given.
  void make(const std::vector<std::pair<Wish, ChangeWatchPtr>>& wishes) {
    load();
    std::vector<TryPtr> doubtful;
    QList<ChangeTry> doubts;
    for (const auto& [wish, watch] : wishes) {
      auto one = std::make_shared<Try>(++last_, wish);
      const auto isMeant = [wanted = one](const TryPtr& other) { return other->wish && other->concerns(*wanted); };
      // The newest one: who goes back to what he wanted before does not want what came between.
      const auto last = std::find_if(tries_.rbegin(), tries_.rend(), isMeant);
      const bool isKnown = last != tries_.rend() && (*last)->wish == wish && (*last)->state <= ChangeTry::SENT &&
                           ((*last)->isUnsent() || (*last)->patience.running());
      // After a login what he has paid for begins anew: what it has waited for may have gone with the line.
      const bool isOnceMore = isKnown && (watch || !(*last)->isPaid || (*last)->state != ChangeTry::PREPARED);
      if (isOnceMore) one = *last;
      if (isKnown && !isOnceMore) one->watches = (*last)->watches, forget(*last);
      if (watch) one->watches.push_back(watch);
      one->isPaid |= !watch || watch->isPaid;
      if (isOnceMore && !one->isAsked()) startPatience(one);
      if (isOnceMore) continue;
      // He corrects what has not gone out. Where its form has gone, nothing else shows him that it never will.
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

  // He leaves who waits like this. What would add or cost something, and has not gone out, ends.
  void leave(const ChangeWatch& watch) {
    for (const TryPtr& one : std::list(tries_)) {
      const auto isIt = [&](const ChangeWatchPtr& one) { return one.get() == &watch; };
      const bool isLeft = std::erase_if(one->watches, isIt) > 0 && one->isLeft();
      if (isLeft && one->state == ChangeTry::PREPARED && !one->addsNothing()) finishUnsent(one);
    }
  }

 private:
  // A function of the try that does nothing once that has ended.
  template <class Function>
  auto during(const TryPtr& one, Function function) {
    return [this, weak = std::weak_ptr(one), function](const auto& given) {
      const TryPtr held = weak.lock();
      if (held && std::ranges::count(tries_, held)) function(held, given);
    };
  }

  // The last try before it that may have done the same, or has published it. Null without one.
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
      // Whatever closes it but "确定" says no; the button has the first word.
      alert->addEventListener(Element::REMOVED, Listener([no = answer(false)](EventObject&) { callLater(0, no); }));
    };
    isHandlingUserInput() ? show() : onceUserIdle(UserSession::instance().bound(show));
  }

  void getReady(TryPtr one) {
    one->state = ChangeTry::PREPARED;
    startPatience(one);
    if (!one->isPaid) one->store();  // should the app end before it is sent, he reads so
    const auto ready = [this](const TryPtr& one, const Outcome<ChangeKind::Sending>& sending) {
      if (!sending) return cannotSend(one, sending.failure());
      if (one->isPaid || !one->kind().payment) return send(one, *sending);
      const auto found = [this, send = *sending](const TryPtr& one, const Outcome<ChangeKind::Opening>& open) {
        if (!open) return cannotSend(one, open.failure());
        if (!*open) return this->send(one, send);
        if (one->isTooLate() || !one->inFront()) return finishUnsent(one);
        finish(one, {});  // it begins anew once he has paid, and then he is not asked
        (*open)();
      };
      one->kind().payment(one->wish->asked, during(one, found));
    };
    one->kind().getReady(one->wish->asked, during(one, ready));
  }

  // What he has paid for goes on after the next login.
  void cannotSend(TryPtr one, const Failure& failure) {
    if (one->isPaid && one->watches.empty() && (isSilence(failure) || lacksLine(failure))) {
      forget(one);
      return showPassingHint(named(one->name, one->action + "还没有发出，下次登录后继续"), false);
    }
    isSilence(failure) ? finishUnsent(one) : finish(one, {.failure = failure});
  }

  // What has not gone out by then does not go out later: he may have put the phone away. Photos have all their time.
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

  // What the success of one says of the others.
  void settleOthers(const TryPtr& done) {
    // He has wanted nothing else since.
    bool isNext = std::exchange(done->state, ChangeTry::SETTLED) == ChangeTry::SENT;
    for (const TryPtr& other : std::list(tries_)) {
      const bool isLater = other->number > done->number, isSame = other->wish == done->wish;
      if (other == done || !std::ranges::count(tries_, other) || !other->concerns(*done)) continue;
      if (!isLater && other->isFoundBy(done->undone)) {
        // An edit that he has made in another form is none of this one's, unless he has been told to look after it.
        const bool isOtherEdit = other->wish && other->wish->kind == done->wish->kind && other->kind().edits &&
                                 !isSame && other->patience.running();
        if (isOtherEdit) other->state = ChangeTry::SETTLED;
        if (!isOtherEdit) other->wish ? finish(other, {}) : forget(other);
      } else if (done->addsNothing()) {
        // The first success counts for all tries.
        if (isLater) isNext = isNext && isSame;
        if (!isNext || !isLater) continue;
        std::ranges::move(other->watches, std::back_inserter(done->watches));
        forget(other);
      } else if (other->isFoundBy(done->keys) && (other->wish || other->state == ChangeTry::SENT)) {
        // What he has asked for before it was fulfilled goes out no more, but for a correction of what is stored.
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
    // Here he reads it, also if what follows closes that screen.
    const std::vector<ChangeWatchPtr> watches = one->watches;
    ChangeWatchPtr reader = one->inFront();
    if (isDone && kind.follow) kind.follow(asked, end.answer);
    if (isDone) kind.broadcast(asked, end.answer);
    const Try* const doubt = doubtAbout(*one);
    const bool isOpen = doubt && doubt->state == ChangeTry::SENT;
    if (isDone ? kind.publishes : isUnanswered(end) && one->state == ChangeTry::SENT) {
      // Without the wish, which may hold photos.
      const auto known = std::make_shared<Try>(static_cast<const ChangeTry&>(*one));
      std::ranges::replace(tries_, one, known);
      known->hint = one->hint;  // it stays although nothing more comes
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
    end.isTold = isUnanswered(end) && !one->patience.running();  // he knows that by then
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

  // The disk follows what he has read.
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

  // What another run of the app, or another merchant's login, has left open: once, before this one sends anything.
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

  std::list<TryPtr> tries_;   // oldest first, also those of earlier runs
  std::vector<qint64> read_;  // the numbers of those that the disk knows otherwise until he has read it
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
