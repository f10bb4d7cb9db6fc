#pragma once

#include "mvc/Framework.h"
#include "services/changes/ChangeWatch.h"

namespace velmora {

// To what something is done: what tells it from others of its kind, and what the merchant calls it, if anything.
struct Thing {
  QString id;
  QString name = {};
  QStringList contents = {};  // what he can make once more, such as posts: by each it is known, too
};

// One wish for a change, its types forgotten. Doing makes it.
struct ChangeWish {
  using End = std::function<void(const ChangeEnd&)>;
  // Reads whether it was done. It ends with an answer when it was, without one when it was not, or with a failure.
  using Proof = std::function<void(const End&)>;

  QString name, deed;
  int patienceMs = 0;
  Thing thing;
  std::any asked;
  bool (*isSame)(const std::any&, const std::any&) = nullptr;
  std::function<void(const Reply<Nothing>&)> getReady = {};
  bool uploads = false;  // before it is sent, however long that takes
  std::function<void(std::function<void(const Outcome<Proof>&)>)> prepare =
      {};                     // may read what the proof compares with
  bool provesAlone = false;   // or it compares with nothing
  bool adds = true;           // done once more it is more, and no state that is there already
  bool isRepeatable = false;  // it is no harm to send it twice
  std::function<void(const End&, const std::function<bool()>& isUnwanted)> send = {};
  std::function<void(const std::any& answer)> follow = {};
  std::function<void(bool isDone)> report = {};
  std::function<QString(const std::any& answer)> words = {};
  QString failed = {};      // in its own words
  QStringList undone = {};  // the changes that this one takes back

  static QString keyOf(const QString& name, const QString& id) { return name + '/' + id; }
  QStringList keys() const {
    QStringList keys{keyOf(name, thing.id)};
    for (const QString& content : thing.contents) keys += keyOf(name, '=' + content);
    return keys;
  }
  // Whether it is done to the same thing.
  bool concerns(const ChangeWish& other) const {
    return std::ranges::any_of(keys(), [theirs = other.keys()](const QString& key) { return theirs.contains(key); });
  }
  // What that one wanted is of no use then. Of what the two only share, such as some of several posts, the rest is.
  bool replaces(const ChangeWish& other) const {
    return thing.id == other.thing.id && (name == other.name || undone.contains(other.name));
  }
  bool isSameAs(const ChangeWish& other) const { return isSame == other.isSame && isSame(asked, other.asked); }
};

// How one kind of change is done. Only the sending is needed; each further word mends what is usual without it.
//
//   Changes::instance()
//       .define(REFRESH, [this](const PostId& id, const auto& reply) { relay_.post("/refresh", ...).confirm(reply); })
//       .to([](const PostId& id) { return Thing{id, titleOf(id)}; })
//       .then([this](const PostId& id, Nothing) { dates_.remove(id); });
//
// What it sends may take Changes::LISTENING_MS, and goes out once: a Call says so with changing().
template <class Asked, class Answered>
class Doing {
 public:
  using Send = std::function<void(const Asked&, const ChangeReply<Answered>&)>;
  using Found = std::optional<Answered>;  // what it answered, if it was done
  // The same, or just whether it was done, where the answer tells nothing more.
  struct Verdict : Found {
    template <class Given>
    Verdict(const Given& given) : Found(given) {}
    Verdict(bool isDone) : Found(isDone ? Found(std::in_place) : Found()) {}
  };

  Doing(const Change<Asked, Answered>& change, Send send) : change_(change), send_(std::move(send)) {}

  // What speaks against it right before it is sent: a failure with its words. What cannot be read ends it, too, and so
  // does his patience.
  Doing& after(std::function<void(const Asked&, const Reply<Nothing>&)> getReady) {
    getReady_ = std::move(getReady);
    return *this;
  }
  // Photos that it takes along have all the time that they need. Until then he can give it up.
  Doing& afterUploading(std::function<void(const Asked&, const Reply<Nothing>&)> upload) {
    uploads_ = true;
    return after(std::move(upload));
  }
  // Data that are no id begin with this: else it does not compile, since all such things would count as one.
  Doing& to(std::function<Thing(const Asked&)> thing) {
    thing_ = std::move(thing);
    return *this;
  }
  // By its members, id and name.
  template <class Record>
  Doing& to(QString Record::*id, QString Record::*name) {
    return to([=](const Asked& asked) { return Thing{asked.*id, asked.*name}; });
  }
  // A state that shows by itself whether it was done. Read it of this very thing: what other changes move too, such as
  // a balance, a title or how many are left, proves nothing.
  Doing& provedBy(std::function<void(const Asked&, const Reply<Found>&)> read) {
    provesAlone_ = true;
    prove_ = [read](const Asked& asked, const Reply<Prover>& ready) {
      ready(Prover([=](const Reply<Found>& reply) { read(asked, reply); }));
    };
    return *this;
  }
  template <class State>
  Doing& provedBy(std::function<void(const Asked&, const Reply<State>&)> read,
                  std::function<Verdict(const Asked&, const State&)> judge) {
    return provedBy([=](const Asked& asked, const Reply<Found>& reply) {
      read(asked,
           [=](const Outcome<State>& state) { state ? reply(Found(judge(asked, *state))) : reply(state.failure()); });
    });
  }
  // A state that shows it only beside the earlier one, such as this post's refreshes: read before it is sent, and again
  // after silence. What shows so adds to what was there.
  template <class State>
  Doing& provedBy(std::function<void(const Asked&, const Reply<State>&)> read,
                  std::function<Verdict(const Asked&, const State& before, const State& after)> compare) {
    prove_ = [=](const Asked& asked, const Reply<Prover>& ready) {
      read(asked, [=](const Outcome<State>& before) {
        if (!before) return ready(before.failure());
        ready(Prover([=](const Reply<Found>& reply) {
          read(asked, [=](const Outcome<State>& after) {
            after ? reply(Found(compare(asked, *before, *after))) : reply(after.failure());
          });
        }));
      });
    };
    return *this;
  }
  // What follows in any case, before the bus and the merchant hear of it.
  Doing& then(std::function<void(const Asked&, const Answered&)> follow) {
    follow_ = std::move(follow);
    return *this;
  }
  // It adds to what is there, although its state shows by itself: he is asked before he gets it twice.
  Doing& adding() {
    adds_ = true;
    return *this;
  }
  // Doing it once more changes nothing, as when a form is saved again: after silence he is not asked.
  Doing& repeatable() {
    isRepeatable_ = true;
    return *this;
  }
  // It takes back what that one does. There may be several.
  Doing& undoing(const EventName& other) {
    undone_ += other.string();
    return *this;
  }
  // Hears of each end, for the usage reports.
  Doing& reporting(std::function<void(const Asked&, bool isDone)> report) {
    report_ = std::move(report);
    return *this;
  }
  // What he reads, in place of "刷新成功" and "刷新失败". A server's own words about a refusal go before these.
  Doing& saying(std::function<QString(const Asked&, const Answered&)> done) {
    words_ = std::move(done);
    return *this;
  }
  // While he waits.
  Doing& orSaying(const QString& failed) {
    failed_ = failed;
    return *this;
  }

  ChangeWish wish(const Asked& asked) const {
    static_assert(std::equality_comparable<Asked>, "a second tap is known by what it carries");
    ChangeWish wish{change_, change_.deed, change_.patienceMs, thing_(asked), asked};
    wish.isSame = [](const std::any& one, const std::any& other) {
      return std::any_cast<const Asked&>(one) == std::any_cast<const Asked&>(other);
    };
    if (getReady_)
      wish.getReady = [asked, getReady = getReady_](const Reply<Nothing>& ready) { getReady(asked, ready); };
    wish.uploads = uploads_;
    wish.provesAlone = provesAlone_;
    wish.adds = adds_ || !provesAlone_;
    wish.isRepeatable = isRepeatable_;
    if (prove_)
      wish.prepare = [asked, prove = prove_](const std::function<void(const Outcome<ChangeWish::Proof>&)>& ready) {
        prove(asked, [ready](const Outcome<Prover>& prover) {
          if (!prover) return ready(prover.failure());
          ready(ChangeWish::Proof([prover = *prover](const ChangeWish::End& end) {
            prover([end](const Outcome<Found>& found) {
              if (!found) return end({.failure = found.failure()});
              end({.answer = *found ? std::any(**found) : std::any()});
            });
          }));
        });
      };
    wish.send = [asked, send = send_](const ChangeWish::End& end, const std::function<bool()>& isUnwanted) {
      const Reply<Answered> reply = [end](const Outcome<Answered>& outcome) {
        outcome ? end({.answer = *outcome}) : end({.failure = outcome.failure()});
      };
      send(asked, {reply, isUnwanted});
    };
    wish.follow = [asked, change = change_, follow = follow_](const std::any& answer) {
      const auto& answered = std::any_cast<const Answered&>(answer);
      if (follow) follow(asked, answered);
      Framework::getInstance().broadcast(change, asked, answered);
    };
    wish.report = [asked, report = report_](bool isDone) {
      if (report) report(asked, isDone);
    };
    wish.words = [asked, words = words_, deed = wish.deed](const std::any& answer) {
      return words ? words(asked, std::any_cast<const Answered&>(answer)) : deed + "成功";
    };
    wish.failed = failed_.isEmpty() ? wish.deed + "失败" : failed_;
    wish.undone = undone_;
    return wish;
  }

 private:
  using Prover = std::function<void(const Reply<Found>&)>;

  const Change<Asked, Answered> change_;
  const Send send_;
  std::function<Thing(const Asked&)> thing_;
  std::function<void(const Asked&, const Reply<Prover>&)> prove_;
  std::function<void(const Asked&, const Reply<Nothing>&)> getReady_;
  bool uploads_ = false, provesAlone_ = false, adds_ = false, isRepeatable_ = false;
  std::function<void(const Asked&, const Answered&)> follow_;
  std::function<void(const Asked&, bool)> report_;
  std::function<QString(const Asked&, const Answered&)> words_;
  QString failed_;
  QStringList undone_;
};

// The beginning of a definition that has to say first to what it is done.
template <class Asked, class Answered>
struct [[nodiscard]] DoingTo {
  Doing<Asked, Answered>& doing;

  template <class... Given>
  Doing<Asked, Answered>& to(Given... thing) const {
    return doing.to(std::move(thing)...);
  }
};

}  // namespace velmora
