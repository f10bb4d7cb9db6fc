#include "services/changes/Changes.h"

#include "sql/proxy/CustomKeyValueProxy.h"
#include "ui/alerts/AlertView.h"
#include "ui/alerts/Hints.h"

namespace velmora {
namespace {

constexpr qint64 MARK_LASTS_MS = 7 * 24 * 3'600'000LL;  // then he knows
constexpr qint64 SUM_IS_READ_MS = 2'500;

CustomKeyValueProxy& marks() {
  return CustomKeyValueProxy::getInstance();
}

QString markOf(const QString& key) {
  return "change/" + key;
}

// Whether the server may have done it all the same: it refuses before it begins, and breaks down in between.
bool isSilence(const Failure& failure) {
  switch (failure.code) {
    case ResultCode::TIMEOUT:
    case ResultCode::FAIL_NETWORK:
    case ResultCode::FAIL_SERVER_DATA:
      return true;
    case ResultCode::FAIL_SERVER:
      return failure.serverCode < 400'000 || failure.serverCode >= 500'000;
    default:
      return false;
  }
}

bool isMarked(const QString& key) {
  const QString since = marks().select(markOf(key));
  return !since.isEmpty() && Clock::instance().now() - since.toLongLong() < MARK_LASTS_MS;
}

bool isMarked(const ChangeWish& wish) {
  return std::ranges::any_of(wish.keys(), [](const QString& key) { return isMarked(key); });
}

QString wordsFor(const Failure& failure, const QString& failed) {
  return failure.code == ResultCode::FAIL_OFFLINE ? textOf(failure) : textOf(failure, failed);
}

// Empty where nobody gave one.
QString reasonOf(const ChangeEnd& end) {
  return end.failure->code == ResultCode::FAIL_OFFLINE ? end.words : end.failure->text.trimmed();
}

QString named(const Thing& thing, const QString& words) {
  return thing.name.isEmpty() ? words : QString("“%1”%2").arg(thing.name, words);
}

void askWhetherAgain(const QString& former, const QString& deed, std::function<void()> again) {
  const auto alert = std::make_shared<AlertView>();
  alert->setAlertText(QString("%1上次%2没有收到回复，可能已经成功。确定再次%2吗？").arg(former, deed));
  alert->setButtonsData({{"取消"}, {"确定", {UserSession::instance().bound(std::move(again))}}});
  alert->show();
}

}  // namespace

struct Changes::Work {
  const ChangeWish wish;
  std::list<std::weak_ptr<ChangeWatch>> watches = {};
  bool isBegun = false, isSent = false;
};

void ChangeTally::tell(const QString& words) const {
  tellEnd(words.contains(reason) ? words : words + '\n' + reason, failed + unanswered == 0);
}

Changes& Changes::instance() {
  static Changes changes;
  return changes;
}

Changes::Changes()
    : merchantGone_(UserSession::instance().onEnd([this] {
        works_.clear();
        open_.clear();
      })) {}

QString Changes::noAnswerYet(const QString& deed) {
  return deed + "还没有收到回复，请先查看结果，再决定是否重试";
}

bool Changes::isOpen(const EventName& change, const QString& thing) const {
  const ChangeWish wish{.name = change, .thing = {thing}};
  return std::ranges::any_of(works_, [&](const WorkPtr& work) { return work->wish.concerns(wish); }) ||
         std::ranges::any_of(open_, [&](const Open& open) { return open.wish.concerns(wish); }) || isMarked(wish);
}

void makeChange(const EventName& change, const std::any& asked, const ChangeWatchPtr& watch) {
  Changes& changes = Changes::instance();
  const auto doing = changes.doings_.find(change);
  if (doing == changes.doings_.end()) throw MVCError("nobody does " + change.string());
  changes.make(doing->second(asked), watch);
}

void Changes::makeAll(const EventName& change, const std::vector<std::any>& all, qint64 patienceMs,
                      std::function<void(const ChangeTally&)> sumUp) {
  struct Batch {
    ChangeTally tally;
    size_t ended = 0;
    std::vector<std::any> doubtful;  // not made, since the former may have been done
    std::vector<ChangeWatchPtr> watches;
    Timer patience;
    std::function<void(const ChangeTally&)> sumUp;
    std::function<void(const std::vector<std::any>&)> offerToRepeat;

    void end() {
      const std::vector<ChangeWatchPtr> held = std::exchange(watches, {});
      patience.stop();
      tally.unanswered = int(held.size()) - tally.done - tally.failed;
      if (const auto tell = std::exchange(sumUp, nullptr)) tell(tally);
      if (!doubtful.empty()) offerToRepeat(std::exchange(doubtful, {}));
    }
  };
  const auto batch = std::make_shared<Batch>();
  batch->sumUp = UserSession::instance().bound(std::move(sumUp));
  batch->offerToRepeat = UserSession::instance().bound([=, this](const auto& doubtful) {
    callLater(SUM_IS_READ_MS, UserSession::instance().bound([=, this] { offerToRepeat(change, doubtful); }));
  });
  for (const std::any& asked : all) {
    const auto count = [batch, asked](const ChangeEnd& end) {
      const bool isRefused = end.failure && end.failure->code != ResultCode::TIMEOUT;
      if (end.answer.has_value()) ++batch->tally.done;
      if (isRefused) ++batch->tally.failed;
      if (isRefused && batch->tally.refusal.isEmpty()) batch->tally.refusal = end.words;
      if (isRefused && batch->tally.reason.isEmpty()) batch->tally.reason = reasonOf(end);
      if (!end.answer.has_value() && !end.failure) batch->doubtful.push_back(asked);
      if (++batch->ended == batch->watches.size()) batch->end();
    };
    batch->watches.push_back(std::make_shared<ChangeWatch>(ChangeWatch{.ended = count}));
  }
  batch->patience.start(patienceMs, [weak = std::weak_ptr(batch)] {
    if (const auto held = weak.lock()) held->end();
  });
  const std::vector<ChangeWatchPtr> watches = batch->watches;
  for (size_t i = 0; i < all.size(); ++i) makeChange(change, all[i], watches[i]);
}

void Changes::offerToRepeat(const EventName& change, const std::vector<std::any>& all) {
  const ChangeWish first = doings_.at(change)(all.front());
  const QString former = all.size() > 1 ? QString("有%1条").arg(all.size()) : named(first.thing, {});
  askWhetherAgain(former, first.deed, [=, this] {
    for (const std::any& asked : all) close(doings_.at(change)(asked));
    makeAll(change, all, LISTENING_MS, [deed = first.deed](const ChangeTally& tally) {
      QString words = QString("%1成功%2条").arg(deed).arg(tally.done);
      if (tally.failed > 0) words += QString("，失败%1条").arg(tally.failed);
      if (tally.unanswered > 0) words += QString("，%1条还没有收到回复").arg(tally.unanswered);
      tally.tell(words);
    });
  });
}

void Changes::make(const ChangeWish& wish, const ChangeWatchPtr& watch) {
  const auto last =
      std::find_if(works_.rbegin(), works_.rend(), [&](const WorkPtr& work) { return work->wish.concerns(wish); });
  const bool waits = last != works_.rend();
  if (waits && (*last)->wish.isSameAs(wish)) return (*last)->watches.push_back(watch);
  works_.push_back(std::make_shared<Work>(Work{wish, {watch}}));
  if (!waits) begin(works_.back());
}

bool Changes::giveUp(const ChangeWatchPtr& watch) {
  for (const WorkPtr& work : std::list(works_)) {
    const auto isThis = [&](const auto& one) { return one.lock() == watch; };
    if (std::ranges::none_of(work->watches, isThis)) continue;
    if (work->isSent) return true;
    work->watches.remove_if(isThis);
    if (work->watches.empty()) finish(work, {});
    return false;
  }
  return false;
}

template <class Function>
auto Changes::during(const WorkPtr& work, Function function) {
  return [this, work, function](const auto&... given) {
    if (std::ranges::count(works_, work)) function(given...);
  };
}

void Changes::begin(WorkPtr work) {
  work->isBegun = true;
  const ChangeWish& wish = work->wish;
  const auto found = std::ranges::find_if(open_, [&](const Open& open) { return open.wish.concerns(wish); });
  if (found != open_.end()) return found->proof ? settle(work, Open(*found)) : askHim(work);
  if (!isMarked(wish)) return prepare(work);
  if (!wish.provesAlone) return askHim(work);
  wish.prepare(during(work, [this, work](const Outcome<ChangeWish::Proof>& proof) {
    proof ? settle(work, {work->wish, *proof}) : finish(work, {.failure = proof.failure()});
  }));
}

// What became of the former one is read before this one is sent.
void Changes::settle(const WorkPtr& work, const Open& former) {
  former.proof(during(work, [this, work, former](const ChangeEnd& found) {
    const ChangeWish& wish = work->wish;
    if (found.failure) return askHim(work);
    if (!found.answer.has_value()) return prepare(work);
    close(former.wish);
    if (former.wish.isSameAs(wish)) return succeed(work, found.answer);
    former.wish.follow(found.answer);
    former.wish.report(true);
    prepare(work);
  }));
}

void Changes::askHim(WorkPtr work) {
  const ChangeWish wish = work->wish;
  std::vector<ChangeWatchPtr> asking;
  const bool isBatch = std::ranges::any_of(work->watches, [](const auto& one) { return !one.expired(); });
  for (const auto& one : work->watches)
    if (const ChangeWatchPtr watch = one.lock(); watch && watch->again) asking.push_back(watch);
  finish(work, {});
  if (isBatch && asking.empty()) return;
  askWhetherAgain(named(wish.thing, {}), wish.deed, [this, wish, asking] {
    close(wish);
    for (const ChangeWatchPtr& watch : asking) watch->again();
    if (asking.empty()) make(wish, {});
  });
}

// What cannot be read now is no reason to refuse; after silence he is asked then.
void Changes::prepare(const WorkPtr& work) {
  if (!work->wish.prepare) return send(work, {});
  work->wish.prepare(during(work, [this, work](const Outcome<ChangeWish::Proof>& proof) {
    if (!proof && proof.failure().code == ResultCode::FAIL_OFFLINE) return finish(work, {.failure = proof.failure()});
    send(work, proof ? *proof : ChangeWish::Proof());
  }));
}

void Changes::send(const WorkPtr& work, const ChangeWish::Proof& proof) {
  work->isSent = true;
  if (!work->wish.isRepeatable)
    for (const QString& key : work->wish.keys()) marks().insert(markOf(key), QString::number(Clock::instance().now()));
  work->wish.send(during(work, [this, work, proof](const ChangeEnd& end) {
    if (end.failure && isSilence(*end.failure)) return fallSilent(work, proof);
    close(work->wish);
    end.failure ? finish(work, end) : succeed(work, end.answer);
  }));
}

// The truth counts. As long as it says that nothing was done, the next wish reads it again: the server may be slow.
void Changes::fallSilent(const WorkPtr& work, const ChangeWish::Proof& proof) {
  const ChangeWish& wish = work->wish;
  if (!wish.isRepeatable) {
    open_.remove_if([&](const Open& open) { return open.wish.concerns(wish); });
    open_.push_back({wish, proof});
  }
  const ChangeEnd unknown{.failure = Failure{ResultCode::TIMEOUT, noAnswerYet(wish.deed)}};
  if (!proof) return finish(work, unknown);
  proof(during(work, [this, work, unknown](const ChangeEnd& found) {
    if (found.failure) return finish(work, unknown);
    if (!found.answer.has_value()) return finish(work, {.failure = Failure{ResultCode::FAIL_OTHER_SERVER}});
    close(work->wish);
    succeed(work, found.answer);
  }));
}

void Changes::succeed(const WorkPtr& work, const std::any& answer) {
  work->wish.follow(answer);
  finish(work, {.answer = answer});
}

void Changes::finish(WorkPtr work, ChangeEnd end) {
  const ChangeWish& wish = work->wish;
  works_.remove(work);
  std::vector<ChangeWatchPtr> watches;
  for (const auto& one : work->watches)
    if (const ChangeWatchPtr watch = one.lock()) watches.push_back(watch);
  if (end.failure || end.answer.has_value()) wish.report(!end.failure);
  if (end.failure) end.words = wordsFor(*end.failure, wish.failed);
  if (end.answer.has_value()) end.words = wish.words(end.answer);

  const auto reader = std::ranges::find_if(watches, [](const ChangeWatchPtr& watch) { return watch->isInFront(); });
  if (reader == watches.end() && !end.words.isEmpty()) tellEnd(named(wish.thing, end.words), !end.failure);
  for (auto watch = watches.begin(); watch != watches.end(); ++watch) {
    end.isTold = watch != reader;
    (*watch)->ended(end);
  }
  beginWaiting();
}

// Those that no earlier one holds up any more.
void Changes::beginWaiting() {
  const auto isFree = [this](const WorkPtr& work) {
    const auto holdsUp = [&](const WorkPtr& earlier) { return earlier->wish.concerns(work->wish); };
    return !work->isBegun && *std::ranges::find_if(works_, holdsUp) == work;
  };
  while (true) {
    const auto next = std::ranges::find_if(works_, isFree);
    if (next == works_.end()) return;
    begin(*next);
  }
}

void Changes::close(const ChangeWish& wish) {
  open_.remove_if([&](const Open& open) { return open.wish.concerns(wish); });
  for (const QString& key : wish.keys()) marks().deleteInfo(markOf(key));
}

}  // namespace velmora
