#pragma once

#include "mvc/Framework.h"
#include "services/changes/ChangeWatch.h"
#include "services/changes/Edited.h"
#include "utils/Money.h"

namespace velmora {

// To what something is done: what tells it from others of its kind, and what the merchant calls it, if anything.
struct ChangeTarget {
  QString id;
  QString name = {};
  QStringList contents = {};  // what he can make once more, such as posts: by each it is known, too
  Money price = {};           // what it costs or offers in all: he reads it where he is asked about it
};

// How one kind of change is done, its types forgotten.
struct ChangeKind {
  using Sending = std::function<void(const std::function<void(const ChangeEnd&)>& end)>;
  using Opening = std::function<void()>;
  // What the same does once more.
  enum Again { ADDS, HARMS_NOBODY, CHANGES_NOTHING };

  QString name;
  QString action;  // as the merchant calls it
  int patienceMs = 0;
  bool uploads = false;  // before it is sent, however long that takes
  bool edits = false;    // what he has touched of a record, and nothing else
  bool publishes = false;
  Again again = ADDS;
  QString failed = {};      // in its own words
  QStringList undone = {};  // the changes that count no more once this one is done
  std::function<bool(const std::any&, const std::any&)> isSame = {};
  std::function<ChangeTarget(const std::any& asked)> thing = {};
  std::function<void(const std::any& asked, const Reply<Sending>&)> getReady = {};
  std::function<void(const std::any& asked, const Reply<Opening>&)> payment = {};
  std::function<void(const std::any&asked, const std::any&answer)> follow = {}, broadcast = {};
  std::function<void(const std::any& asked, bool isDone)> report = {};
  std::function<QString(const std::any& asked, const std::any& answer)> words = {};
};

// How one kind of change is done. Only the sending is needed; each further word mends what is usual without it.
//
//   Changes::instance()
//       .define(REFRESH, [this](const PostId& id, const auto& reply) { relay_.post("/refresh", ...).confirm(reply); })
//       .to([](const PostId& id) { return ChangeTarget{id, titleOf(id)}; })
//       .then([this](const PostId& id, Nothing) { dates_.remove(id); });
//
// What it sends may take Changes::LISTENING_MS, and goes out once: a Call says so with changing().
template <class Asked, class Answered>
class ChangeDefinition : public ChangeKind {
 public:
  using Send = std::function<void(const Asked&, const Reply<Answered>&)>;

  ChangeDefinition(const Change<Asked, Answered>& change, Send sending)
      : ChangeKind{change, change.action, change.patienceMs} {
    static_assert(std::equality_comparable<Asked>, "a second tap is known by what it carries");
    failed = action + "失败";
    isSame = typed<Asked, Asked>(std::equal_to<Asked>());
    getReady = [sending = std::move(sending)](const std::any& asked, const Reply<Sending>& ready) {
      ready(ended(std::bind_front(sending, std::any_cast<const Asked&>(asked))));
    };
    broadcast = typed<Asked, Answered>([change](const Asked& asked, const Answered& answered) {
      Framework::getInstance().broadcast(change, asked, answered);
    });
  }

  // A record that he has edited is read right before it is sent, which takes Caller::ANSWER_MS at most. Where that
  // tells nothing, what the form shows is saved.
  template <class Record>
  ChangeDefinition& over(
      std::function<void(const Asked&, const Reply<Record>&)> read,
      std::function<void(const Asked&, const std::optional<Record>& now, const Reply<Answered>&)> save) {
    edits = true;
    getReady = [=](const std::any& wish, const Reply<Sending>& ready) {
      const Asked& asked = std::any_cast<const Asked&>(wish);
      read(asked, thenSave<Record>(ready, [=](const auto& now) { ready(ended(std::bind_front(save, asked, now))); }));
    };
    return *this;
  }
  // What speaks against it right before it is sent: a failure with its words. What cannot be read ends it, too, and so
  // does his patience.
  ChangeDefinition& after(std::function<void(const Asked&, const Reply<Nothing>&)> ready) {
    getReady = [ready = std::move(ready), next = getReady](const std::any& asked, const Reply<Sending>& reply) {
      ready(std::any_cast<const Asked&>(asked),
            [=](const Outcome<Nothing>& done) { done ? next(asked, reply) : reply(done.failure()); });
    };
    return *this;
  }
  // What he has to pay for first, read after all that speaks against it: the function that opens the page for that, or
  // none. It runs only if he still waits there. What he has paid for is not asked about.
  ChangeDefinition& payingFirst(std::function<void(const Asked&, const Reply<Opening>&)> find) {
    payment = [find = std::move(find)](const std::any& asked, const Reply<Opening>& reply) {
      find(std::any_cast<const Asked&>(asked), reply);
    };
    return *this;
  }
  // Photos that it takes along have all the time that they need. Until then he can give it up.
  ChangeDefinition& afterUploading(std::function<void(const Asked&, const Reply<Nothing>&)> upload) {
    uploads = true;
    return after(std::move(upload));
  }
  // Data that are no id begin with this: else it does not compile, since all such things would count as one.
  ChangeDefinition& to(std::function<ChangeTarget(const Asked&)> thingOf) {
    thing = typed<Asked>(std::move(thingOf));
    return *this;
  }
  // By its members, id and name.
  template <class Record>
  ChangeDefinition& to(QString Record::*id, QString Record::*name) {
    return to([=](const Asked& asked) { return ChangeTarget{asked.*id, asked.*name}; });
  }
  // What follows in any case, before the bus and the merchant hear of it.
  ChangeDefinition& then(std::function<void(const Asked&, const Answered&)> following) {
    follow = typed<Asked, Answered>(std::move(following));
    return *this;
  }
  // Once more it adds nothing, as when a form is saved or a post deleted again: after silence his next tap sends it
  // unasked, and it goes out though he has left.
  ChangeDefinition& repeatable() {
    again = CHANGES_NOTHING;
    undone += name;
    return *this;
  }
  // What it has published is known for a day: before the same goes out again, or a corrected version, he is asked.
  ChangeDefinition& publishing() {
    publishes = true;
    return *this;
  }
  // Once more it harms nobody, as when a friend is invited again: after silence his next tap sends it unasked.
  ChangeDefinition& harmless() {
    again = HARMS_NOBODY;
    return *this;
  }
  // It takes back what that one does. There may be several.
  ChangeDefinition& undoing(const EventName& other) {
    undone += other.string();
    return *this;
  }
  // Hears of each end, for the usage reports.
  ChangeDefinition& reporting(std::function<void(const Asked&, bool isDone)> reports) {
    report = [reports = std::move(reports)](const std::any& asked, bool isDone) {
      reports(std::any_cast<const Asked&>(asked), isDone);
    };
    return *this;
  }
  // What he reads, in place of "刷新成功" and "刷新失败". A server's own words about a refusal go before these.
  ChangeDefinition& saying(std::function<QString(const Asked&, const Answered&)> done) {
    words = typed<Asked, Answered>(std::move(done));
    return *this;
  }
  // On the screen that asked.
  ChangeDefinition& orSaying(const QString& words) {
    failed = words;
    return *this;
  }

 private:
  static Sending ended(std::function<void(const Reply<Answered>&)> send) {
    return [send = std::move(send)](const auto& end) {
      send([end](const Outcome<Answered>& outcome) {
        outcome ? end({.answer = *outcome}) : end({.failure = outcome.failure()});
      });
    };
  }
  // The function of data whose types are forgotten.
  template <class... Data, class Function>
  static auto typed(Function function) {
    return [function = std::move(function)](const As<Data>&... data) {
      return function(std::any_cast<const Data&>(data)...);
    };
  }
  template <class>
  using As = std::any;
};

// The beginning of a definition that has to say first to what it is done.
template <class Asked, class Answered>
struct [[nodiscard]] ChangeDefinitionTo {
  ChangeDefinition<Asked, Answered>& definition;

  template <class... Given>
  ChangeDefinition<Asked, Answered>& to(Given... thing) const {
    return definition.to(std::move(thing)...);
  }
};

}  // namespace velmora
