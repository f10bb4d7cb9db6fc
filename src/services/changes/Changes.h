#pragma once

#include <map>

#include "services/changes/ChangeDefinition.h"

namespace velmora {

// The results of several changes of one kind.
struct ChangeTally {
  int done = 0, failed = 0, unanswered = 0;
  int fulfilled = 0;     // of those done: not sent, since an earlier try has succeeded
  QString refusal = {};  // the text of the first failure
  // A reason why a change has failed or was not sent. A text that only says that it has failed does not count. Empty if
  // no reason was given.
  QString reason = {};

  int count() const { return done + failed + unanswered; }
  void add(const ChangeEnd& end);
  // Shows `words`, and below them `reason`, unless `words` contains it. They are shown as a success if no change has
  // failed or is unanswered. Shows nothing if count() is 0, for example because the merchant has declined to repeat the
  // changes.
  void tell(const QString& words) const;
};

// The changes under way. Each attempt to make a change is called a try (ChangeTry). A second tap with the same data
// begins no new try: the screen waits for the one that is under way. After patienceMs without an answer, a tap begins a
// new try.
//
// Before a try is sent, the merchant is asked whether to repeat the change in these cases:
//
// - The same change to the same thing was sent less than 20 hours ago, and has had no answer. It may have succeeded,
//   and a second one may cost money. If the earlier try succeeds before the new one is sent, the new one is dropped,
//   unless it is an edit that saves other data.
// - The same was published less than 20 hours ago.
//
// The merchant is not asked if the change is repeatable(), harmless() or paid for already (ChangeWatch::isPaid).
//
// A change that was not sent yet is dropped in these cases, unless the exception on the right applies:
//
//   patienceMs has passed                      it uploads photos or is paid for
//   the merchant closes the screen             it is repeatable() or paid for, or another watch waits for it
//   the disk is full                           it is repeatable() or harmless()
//   a later change replaces or undoes it
//   a check or an upload before it has failed
//   the merchant has to pay first, but another screen is in front
//   the merchant logs out
//
// If a paid change cannot be sent, OpenOrders makes it after the next login, or tells the merchant that the money is in
// their account.
//
// A change that was sent goes on, even if the screen is closed. The merchant is told once how it ended: on the screen
// that waits for it, or else by a hint. If no answer comes within patienceMs, a hint asks them to check the result. A
// later answer still counts, until LISTENING_MS has passed.
class Changes {
 public:
  // How long the answer to a change is awaited. The merchant is told long before, after patienceMs, that none has come.
  static constexpr qint64 LISTENING_MS = 120'000;

  static Changes& instance();

  // Defines how this change is made. The object that defines it must exist for as long as the change can be made.
  template <class Asked, class Answered>
  decltype(auto) define(const Change<Asked, Answered>& change,
                        std::type_identity_t<typename ChangeDefinition<Asked, Answered>::Send> send = {}) {
    const auto definition = std::make_shared<ChangeDefinition<Asked, Answered>>(change, std::move(send));
    kinds_[change] = definition;
    if constexpr (std::same_as<Asked, Nothing>)
      return definition->to([](Nothing) { return ChangeTarget(); });
    else if constexpr (std::convertible_to<Asked, QString>)
      return definition->to([](const Asked& id) { return ChangeTarget{id}; });
    else
      return ChangeDefinitionTo<Asked, Answered>{*definition};
  }

  // Makes the change. Always pass a watch: without one, the change counts as paid for, and the merchant is not asked
  // whether to repeat it. Only OpenOrders::Shop::sell may pass none, after a payment. A hint then tells the merchant
  // how the change ended.
  template <class Asked, class Answered, Fits<Asked> Given>
  void make(const Change<Asked, Answered>& change, const Given& asked, const ChangeWatchPtr& watch = {}) {
    makeChange(change, std::make_any<Asked>(asked), watch);
  }
  // Makes the change for each element of the list. Calls `sumUp` once, when each change has ended or has had no answer
  // within patienceMs. If an answer comes later, a hint tells the merchant. For an empty list, `sumUp` is not called.
  template <class Asked, class Answered>
  void makeAll(const Change<Asked, Answered>& change, const QList<Asked>& all,
               std::function<void(const ChangeTally&)> sumUp) {
    makeAll(change, std::vector<std::any>(all.begin(), all.end()), std::move(sumUp));
  }
  // Whether the change is under way for the thing with this id, or has ended there without an answer in the last 20
  // hours.
  bool isOpen(const EventName& change, const QString& thing) const;

 private:
  class UnderWay;
  friend void makeChange(const EventName& change, const std::any& asked, const ChangeWatchPtr& watch);
  friend void abandonChange(const ChangeWatch& watch);

  Changes();
  ~Changes();
  std::shared_ptr<const ChangeKind> kindOf(const EventName& change) const;
  void makeAll(const EventName& change, const std::vector<std::any>& all,
               std::function<void(const ChangeTally&)> sumUp);

  std::map<QString, std::shared_ptr<const ChangeKind>> kinds_;  // by the change's name
  const std::unique_ptr<UnderWay> underWay_;
};

}  // namespace velmora
