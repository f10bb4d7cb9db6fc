/*
 * Decides what happens to each call that reaches the local server. receive() checks the call
 * against the terms for its name, lets the rules pick a fault and a delay, and returns the fault
 * with a function through which the answer has to be sent. That function sends at once, later or
 * when release() asks for it. If the call changes something, the ids in it count as unsure until
 * the answer goes out, and a witness hears when it was served and answered.
 */
#include "localserver/calls/Calls.h"

#include <QtCore/QJsonDocument>
#include <QtCore/QJsonObject>

namespace localserver {
namespace {

constexpr qsizetype MOST_COMPLAINTS = 1000, SHORTEST_ID = 8;

// "/coupons/" covers "/coupons/give", but "/coupons" covers just itself.
bool covers(const QString& pattern, const QString& name) {
  if (pattern == "*") return true;
  const bool open = pattern.endsWith('/') || pattern.endsWith('.');
  return open ? name.startsWith(pattern) : name == pattern;
}

// Returns what looks like an id among the call's values: long numbers such as "15900000001" of a post, and codes such
// as "YH70311037" of a coupon. Leaves out the sender's uid. A value may be a list of ids.
QStringList thingsOf(const Call& call) {
  QStringList things;
  for (const QString& value : call.values)
    for (const QString& one : value.split(',')) {
      // Text that is no number gives 0 and is dropped below. "YH70311037" is read as 70311037, yet
      // kept with its letters.
      const quint64 id = one.mid(one.startsWith("YH") ? 2 : 0).toULongLong();
      if (one.size() >= SHORTEST_ID && id > 0 && id != call.uid) things += one;
    }
  return things;
}

}  // namespace

bool isRefusal(const QByteArray& page) {
  // A page that is not a JSON object gives an empty object here, and a missing code counts as 0,
  // so neither is a refusal.
  const QJsonObject said = QJsonDocument::fromJson(page).object();
  return std::ranges::any_of(std::array{"respCode", "resultcode", "code"},
                             [&](const char* code) { return said[code].toInt() != 0; });
}

bool Calls::Selection::has(const Call& call) const {
  for (auto one = values.begin(); one != values.end(); ++one)
    if (!call.values.contains(one.key(), *one)) return false;
  return covers(name, call.name) || name == (call.carrier.isEmpty() ? call.name : call.carrier);
}

Calls::Treatment Calls::receive(const Call& call) {
  if (keeps_) asked_.push_back(call);
  judge(call);
  Fault fault;
  int delayMs = 0;
  // Rules apply in order, and a later one overrides the fault or the delay of an earlier one, each
  // on its own. With spared 2 and times 1, two matching calls pass, the third is hit, and the rule
  // is then erased.
  for (Rule& rule : rules_) {
    if (!rule.calls.has(call)) continue;
    if (rule.spared > 0) {
      --rule.spared;
      continue;
    }
    // For oneIn 4 the lot is 0 to 3, and 0 hits. A miss does not use up times.
    if (rule.oneIn > 1 && lotOf(call.name, rule.oneIn - 1) != 0) continue;
    if (rule.times) --*rule.times;
    if (rule.fault.kind != Fault::NONE) fault = rule.fault;
    if (rule.delayMs != 0 || rule.jumbleMs != 0) delayMs = rule.delayMs + lotOf(call.name, rule.jumbleMs);
  }
  std::erase_if(rules_, [](const Rule& rule) { return rule.times == 0; });
  if (onReceive) onReceive(call, fault);

  const Delivery deliver = [=, this](const auto& send, bool) {
    if (delayMs == 0) return send();
    if (delayMs == UNTIL_RELEASED) return held_.push_back({call, send});
    // This object may be gone when the time is up; then life is null and the answer is dropped.
    later(delayMs, [life = QPointer(&life_), send] {
      if (life) send();
    });
  };
  if (!isChange(call)) return {fault, deliver};
  const QStringList things = fault.reachesService() ? thingsOf(call) : QStringList();
  for (const QString& thing : things) ++unsure_[thing];
  const Witness witness = onChange ? onChange(call, fault) : Witness{[](bool) {}, [] {}};
  return {fault, [=, this](const auto& send, bool isDone) {
            witness.served(isDone && fault.reachesService());
            const auto sendAndTell = [=, this] {
              // A garbled answer does not lower the counts, so its ids stay unsure: the client
              // cannot tell from it what happened.
              if (fault.kind != Fault::GARBLED)
                for (const QString& thing : things) --unsure_[thing];
              send();
              witness.answered();
            };
            deliver(sendAndTell, isDone);
          }};
}

bool Calls::isUnsure(const Call& call) const {
  return std::ranges::any_of(thingsOf(call), [this](const QString& thing) {
    const auto found = unsure_.find(thing);
    return found != unsure_.end() && found->second > 0;
  });
}

// Returns a pseudo-random number from 0 to `most`. The numbers for a name depend only on the seed, and not on calls
// with other names. So a random test can be repeated.
int Calls::lotOf(const QString& name, int most) {
  // The second lot for "/coupons" with seed 7 comes from "/coupons2/7". The checksum has 16 bits,
  // so no lot exceeds 65535.
  const QString ticket = name + QString::number(++lots_[name]) + (seed == 0 ? "" : '/' + QString::number(seed));
  return qChecksum(ticket.toUtf8()) % (most + 1);
}

bool Calls::isChange(const Call& call) const {
  return std::ranges::any_of(changes, [&](const QString& name) { return covers(name, call.name); });
}

void Calls::judge(const Call& call) {
  if (const Judgement* const judge = termsOf(call.name))
    for (const QString& complaint : (*judge)(call)) complain(call.name + ": " + complaint);
  else if (isServed(call.name))
    complain(
        QString("%1: nothing says what it may carry. Write Terms(world, \"%1\") beside its service, as Terms.h shows")
            .arg(call.name));
}

const Calls::Judgement* Calls::termsOf(const QString& name) const {
  const Judgement* best = nullptr;
  for (const auto& [pattern, judge] : terms_)  // sorted by name: the longest that matches comes last, and wins
    if (pattern == name || (pattern != "/" && covers(pattern, name))) best = &judge;
  return best;
}

void Calls::complain(const QString& complaint) {
  if (complaints.size() == MOST_COMPLAINTS) complaints.removeFirst();
  complaints += complaint;
  if (onComplaint) onComplaint(complaint);
}

// Whether a service handles calls with this name. "/" does not count, because it would match every path, even a
// misspelt one.
bool Calls::isServed(const QString& name) const {
  return std::ranges::any_of(served_, [&](const QString& one) { return one != "/" && covers(one, name); });
}

bool Calls::knows(const QString& name) const {
  // Here the given name is the pattern: "/coupons/" is known if a service or a recorded call lies
  // below it.
  const auto isBelow = [&](const QString& one) { return covers(name, one); };
  return isServed(name) || std::ranges::any_of(served_, isBelow) || std::ranges::any_of(asked_, isBelow, &Call::name);
}

void Calls::dropRules(const QString& name) {
  std::erase_if(rules_, [&](const Rule& rule) { return covers(name, rule.calls.name); });
}

int Calls::held(const Selection& calls) const {
  return int(std::ranges::count_if(held_, [&](const Held& one) { return calls.has(one.call); }));
}

void Calls::release(const Selection& calls, int index) {
  // The index counts just the matching answers, from 0 for the one held longest.
  const auto found = std::ranges::find_if(held_, [&](const Held& one) { return calls.has(one.call) && index-- == 0; });
  if (found == held_.end()) throw std::logic_error("no such answer is held: " + calls.name.toStdString());
  const auto send = std::move(found->send);
  // Erased before sending, because send() may lead to further held answers or releases, which
  // would move the elements.
  held_.erase(found);
  send();
}

}  // namespace localserver
