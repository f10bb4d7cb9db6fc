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

// What a client asked for. Its name is that of an IM operation ("vip.get_info"), of a command of the recruitment server
// ("hire.getjoblist"), or the path of a page ("/promote"), whether that came by HTTP or through the relay.
struct Call {
  QString name;
  QMultiMap<QString, QString> values = {};  // of query and form, or the request's fields ("user_data.id")
  QByteArray body = {};                     // as it came
  QString carrier = {};                     // the IM operation that a command or a relayed page came in
  quint64 uid = 0;                          // who is logged in where it came from
  QByteArray method = {};                   // of a page
  std::function<void()> again = {};         // does it once more, as if it came from the merchant's other device

  QString value(const QString& key) const { return values.value(key); }
};

// What goes wrong with an answer.
struct Fault {
  enum Kind { NONE, SILENT, HUNG_UP, FAILED, REFUSED, SCRIPTED, GARBLED };
  Kind kind = NONE;
  int code = 0;  // of FAILED and REFUSED, where 0 is the usual one; the seed of GARBLED
  QByteArray text = {};

  // Whether the service gets to do what was asked.
  bool reachesService() const { return kind == NONE || kind == GARBLED; }
};

// A web server's page by which it has not done what was asked, whatever carries it.
bool isRefusal(const QByteArray& page);

// The switchboard that every call passes on its way to its service: it notes the call, knows what is to go wrong with
// it, and keeps back the answers that are to come late. Route is its door for tests and the command line.
class Calls {
 public:
  static constexpr int UNTIL_RELEASED = -1;

  // Some calls. A name that ends in "/" or "." stands for all below it, and "*" for all.
  struct Selection {
    QString name;
    QMap<QString, QString> values = {};

    bool has(const Call& call) const;
  };
  struct Rule {
    Selection calls;
    int spared = 0;            // so many pass before it holds
    int oneIn = 1;             // of the others, by lot
    std::optional<int> times;  // none: for good
    Fault fault = {};
    int delayMs = 0;   // or UNTIL_RELEASED
    int jumbleMs = 0;  // up to so much more, for each by lot
  };
  // Sends the answer to a call: now, later or when it is released. Its code tells whether it was done, and can be read
  // also where its text is nonsense.
  using Delivery = std::function<void(std::function<void()> send, bool isDone)>;
  struct Treatment {
    Fault fault;
    Delivery deliver;
  };

  explicit Calls(bool keeps) : keeps_(keeps) {}

  // For the servers.
  void serve(const QString& name) { served_.insert(name); }
  Treatment receive(const Call& call);
  // Complains of what does not fit the call's terms, and of a call without any. Those that receive() gets are judged
  // there.
  void judge(const Call& call);

  const std::set<QString>& served() const { return served_; }
  // What a call may carry; Terms writes it. A name that ends in "/" or "." holds for all below it, and the longest
  // counts.
  using Judgement = std::function<QStringList(const Call& call)>;
  void setTerms(const QString& name, Judgement judge) {
    if (!terms_.emplace(name, std::move(judge)).second) throw std::logic_error("two Terms for " + name.toStdString());
  }
  bool hasTerms(const QString& name) const { return termsOf(name) != nullptr; }
  // Those that change something; Terms says which.
  std::set<QString> changes;
  bool isChange(const Call& call) const;
  // Follows one of them: what it gives is called once the service is done with it, with what the answer's code says of
  // that, and once the answer is sent.
  struct Witness {
    std::function<void(bool isDone)> served;
    std::function<void()> answered;
  };
  std::function<Witness(const Call& call, const Fault& fault)> onChange;
  // Whether it names a thing that was changed, and whose answer is on its way or cannot be read: what has become of
  // that, the client cannot know.
  bool isUnsure(const Call& call) const;
  // Hears of every call, with what goes wrong with it.
  std::function<void(const Call& call, const Fault& fault)> onReceive;
  // A client has done what the protocol does not allow. The newest 1,000 are kept, and each is told when it comes.
  void complain(const QString& complaint);
  QStringList complaints;
  std::function<void(const QString& complaint)> onComplaint;
  Untruths untruths;
  int seed = 0;  // of all that is left to chance
  // By the clients' clock.
  std::function<void(int milliseconds, std::function<void()> run)> later = [](int milliseconds, auto run) {
    QTimer::singleShot(milliseconds, std::move(run));
  };
  // Whether such a call is served or was made: a test that misspells a name would else pass by itself.
  bool knows(const QString& name) const;
  // Oldest first.
  const std::vector<Call>& asked() const { return asked_; }
  void forget() { asked_.clear(); }

  // Of the rules that fit a call the newest fault counts, and the newest delay.
  void add(Rule rule) { rules_.push_back(std::move(rule)); }
  void dropRules(const QString& name);
  int held(const Selection& calls) const;
  // Sends one of their held answers, counted from the oldest.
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
  std::map<QString, int> lots_;    // that were drawn
  std::map<QString, int> unsure_;  // the ids of such things, and how many of their answers
  QObject life_;                   // of what comes later
};

}  // namespace localserver
