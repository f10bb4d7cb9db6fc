#pragma once

#include <QtCore/QMap>
#include <QtCore/QPointer>
#include <QtCore/QStringList>
#include <QtCore/QTimer>
#include <functional>
#include <map>
#include <optional>
#include <set>
#include <vector>

#include "localserver/calls/Nonsense.h"

namespace localserver {

// A client's request. Its name is one of these:
// - an IM operation, such as "vip.get_info"
// - a command of the recruitment server, such as "hire.getjoblist"
// - the path of a web page, such as "/promote", even if it is requested through the IM server
struct Call {
  QString name;
  QMultiMap<QString, QString> values = {};  // from the query and form, or an IM request's fields ("user_data.id")
  QByteArray body = {};                     // as received
  // The IM operation in which a client has sent this command or page request; empty for all other calls.
  QString carrier = {};
  quint64 uid = 0;                   // the sender, by login or cookie; 0 for nobody
  QByteArray method = {};            // the HTTP method of a page
  std::function<void()> again = {};  // simulates that another device of the merchant sends the same call

  QString value(const QString& key) const { return values.value(key); }
};

// A fault that the server simulates when it answers a call.
struct Fault {
  enum Kind { NONE, SILENT, HUNG_UP, FAILED, REFUSED, SCRIPTED, GARBLED };
  Kind kind = NONE;
  // For FAILED and REFUSED, the error code to answer with; 0 stands for the usual one. For GARBLED, the seed of
  // garbledPage() or garbledMessage().
  int code = 0;
  QByteArray text = {};

  // Whether the service receives the call in spite of the fault.
  bool reachesService() const { return kind == NONE || kind == GARBLED; }
};

// Whether this page of a web server says that the request failed or was refused.
bool isRefusal(const QByteArray& page);

// Receives every call before its service does. Records the call, and decides which fault and which delay to simulate.
// Set faults and delays through Route.
class Calls {
 public:
  static constexpr int UNTIL_RELEASED = -1;

  // Selects calls by name and values. "/post/" also selects "/post/1", "vip." also "vip.get_info", and "*" selects all
  // calls. The name of an IM operation also selects the commands and page requests that clients send in it
  // (Call::carrier).
  struct Selection {
    QString name;
    QMap<QString, QString> values = {};

    bool has(const Call& call) const;
  };
  struct Rule {
    Selection calls;
    int spared = 0;            // how many calls pass before the rule applies
    int oneIn = 1;             // the rule applies to one in so many calls, at random; 1 for each call
    std::optional<int> times;  // how many times it still applies; nullopt for always
    Fault fault = {};
    int delayMs = 0;   // of the answer; or UNTIL_RELEASED
    int jumbleMs = 0;  // the longest random delay to add; each answer gets a random delay of its own
  };
  // Calls `send`, which sends the answer to a call: now, later or when the answer is released. `isDone` is whether the
  // service has reported success.
  using Delivery = std::function<void(std::function<void()> send, bool isDone)>;
  struct Treatment {
    Fault fault;
    Delivery deliver;
  };

  explicit Calls(bool keeps) : keeps_(keeps) {}

  // The servers call serve() for each name that they handle, and receive() for each call.
  void serve(const QString& name) { served_.insert(name); }
  Treatment receive(const Call& call);
  // Checks a call by its Terms, and records a complaint for each mistake. Also records one if a service handles the
  // call, but nobody has written Terms for it. receive() calls this for each call.
  void judge(const Call& call);

  const std::set<QString>& served() const { return served_; }
  // A Judgement returns what is wrong with a call; empty if nothing is. setTerms() sets it for the calls with this
  // name. "/post/" also stands for "/post/1", and "vip." for "vip.get_info", but "/" only for itself. If several names
  // match a call, the longest counts.
  using Judgement = std::function<QStringList(const Call& call)>;
  void setTerms(const QString& name, Judgement judge) {
    if (!terms_.emplace(name, std::move(judge)).second) throw std::logic_error("two Terms for " + name.toStdString());
  }
  bool hasTerms(const QString& name) const { return termsOf(name) != nullptr; }
  // The names of all calls that change something, added by Terms::changes().
  std::set<QString> changes;
  bool isChange(const Call& call) const;
  // Lets a test follow the calls that change something. onChange is called when such a call arrives. It returns two
  // functions that are called later, unless the server stays silent:
  // - `served` when the answer is ready, with whether the service reports success
  // - `answered` when the answer was sent, or when Fault::HUNG_UP has broken the connection
  struct Witness {
    std::function<void(bool isDone)> served;
    std::function<void()> answered;
  };
  std::function<Witness(const Call& call, const Fault& fault)> onChange;
  // Whether the call names a post, a coupon or the like whose state the client cannot know. This is so after a change
  // whose answer is not sent yet, or was garbled.
  bool isUnsure(const Call& call) const;
  // Called for each call that receive() gets, with the fault to simulate.
  std::function<void(const Call& call, const Fault& fault)> onReceive;
  // Records that a client has done what the protocol does not allow, and calls onComplaint. The newest 1,000 are kept.
  void complain(const QString& complaint);
  QStringList complaints;
  std::function<void(const QString& complaint)> onComplaint;
  Untruths untruths;
  int seed = 0;  // of the random decisions of Route::oneIn() and jumble()
  // Runs a function after a delay. Tests replace it, so that the delay is measured by the clients' clock.
  std::function<void(int milliseconds, std::function<void()> run)> later = [](int milliseconds, auto run) {
    QTimer::singleShot(milliseconds, std::move(run));
  };
  // Whether the name selects any calls: those that a service handles, or that a client has sent. The class Route throws
  // if not, because a test with a misspelt name would pass without having tested anything.
  bool knows(const QString& name) const;
  // Returns the recorded calls, oldest first.
  const std::vector<Call>& asked() const { return asked_; }
  void forget() { asked_.clear(); }

  // Adds a fault or a delay. If several rules apply to a call, the newest fault and the newest delay count.
  void add(Rule rule) { rules_.push_back(std::move(rule)); }
  void dropRules(const QString& name);
  int held(const Selection& calls) const;
  // Sends one of the held answers to these calls; index 0 is the oldest. Throws if there is none.
  void release(const Selection& calls, int index);

 private:
  struct Held {
    Call call;
    std::function<void()> send;
  };

  int lotOf(const QString& name, int most);
  const Judgement* termsOf(const QString& name) const;
  bool isServed(const QString& name) const;

  const bool keeps_;
  std::set<QString> served_;
  std::vector<Call> asked_;
  std::vector<Rule> rules_;
  std::vector<Held> held_;
  std::map<QString, Judgement> terms_;
  std::map<QString, int> lots_;  // how many random numbers lotOf() has drawn for the calls with each name
  // How many changes of a post, a coupon or the like have no answer yet, or had a garbled one. The key is the id of the
  // post or coupon.
  std::map<QString, int> unsure_;
  QObject life_;  // when it is destroyed, delayed answers are dropped
};

}  // namespace localserver
