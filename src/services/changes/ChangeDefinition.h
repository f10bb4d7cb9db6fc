#pragma once

#include "mvc/Framework.h"
#include "services/changes/ChangeWatch.h"
#include "services/changes/Edited.h"
#include "utils/Money.h"

namespace velmora {

// The object of a change, such as a post: the id that tells it from others, and the merchant's name for it, if any.
struct ChangeTarget {
  QString id;
  QString name = {};
  // The texts that the change sends, the jobs that it publishes or the people whom it invites. If a second change of
  // the same kind has one of them, too, it counts as a repetition, even if its id differs.
  QStringList contents = {};
  // The price of the change, or the merchant's bid. Shown in the question whether to repeat a change that has had no
  // answer.
  Money price = {};
};

// How one kind of change is made: a ChangeDefinition with its types replaced by std::any.
struct ChangeKind {
  using Sending = std::function<void(const std::function<void(const ChangeEnd&)>& end)>;
  using Opening = std::function<void()>;
  // The effect of making the same change a second time:
  // - ADDS: it counts again, as a second purchase does.
  // - HARMS_NOBODY: it takes place again, but does no harm, as a second invitation does. See harmless().
  // - CHANGES_NOTHING: it has no further effect, as a second deletion has none. See repeatable().
  enum Again { ADDS, HARMS_NOBODY, CHANGES_NOTHING };

  QString name;
  QString action;  // what the merchant calls the change, such as "刷新"
  int patienceMs = 0;
  bool uploads = false;  // uploads photos first; patienceMs does not limit the time for that
  bool edits = false;    // saves only what the merchant has edited of a record
  bool publishes = false;
  Again again = ADDS;
  QString failed = {};      // shown if a failure has no text of its own, see orSaying()
  QStringList undone = {};  // names of the changes that this one undoes or replaces
  std::function<bool(const std::any&, const std::any&)> isSame = {};
  std::function<ChangeTarget(const std::any& asked)> thing = {};
  std::function<void(const std::any& asked, const Reply<Sending>&)> getReady = {};
  std::function<void(const std::any& asked, const Reply<Opening>&)> payment = {};
  std::function<void(const std::any&asked, const std::any&answer)> follow = {}, broadcast = {};
  std::function<void(const std::any& asked, bool isDone)> report = {};
  std::function<QString(const std::any& asked, const std::any& answer)> words = {};
};

// Defines how one kind of change is made. Pass define() the function that sends the change, and add what else is
// special with the methods below:
//
//   Changes::instance()
//       .define(REFRESH, [this](const PostId& id, const auto& reply) {
//         web_.post("/refresh", ...).changing().confirm(reply);
//       })
//       .to([](const PostId& id) { return ChangeTarget{id, titleOf(id)}; })
//       .then([this](const PostId& id, Nothing) { dates_.remove(id); });
//
// The function must do the following, or the merchant may pay twice:
//
// - Send the change only once, and wait for the answer for Changes::LISTENING_MS. Call::changing() ensures both.
// - If the call fails, reply with its `code` and `serverCode`. These codes decide whether the app asks the merchant
//   before the change is repeated.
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

  // Defines how an edited record is saved without overwriting what was changed on another device. Call over() before
  // after() and afterUploading(): over() removes the checks and uploads that these two have added.
  //
  // `read` is called right before the record is saved, and must reply with the server's version within
  // Caller::ANSWER_MS. Its reply decides what is saved:
  //
  // - The server's version: `save` receives it as `now`, replaces only those parts of it that the merchant has edited,
  //   and sends the result. Edited has functions for that.
  // - No answer, or none that can be used: `save` receives nullopt, and saves what the form shows. If the merchant
  //   could then pay twice, for example for two promotions of one post, `save` must reply with a failure instead.
  // - A refusal, or a failure because the app has to reconnect (FAIL_OFFLINE, FAIL_RECONNECT): nothing is saved.
  //
  // Nothing is saved either if the reply takes longer than Change::PATIENCE_MS, for example because the device has
  // slept.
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
  // Calls `ready` for a check before the change is sent. Checks and uploads run in the reverse order of these calls. So
  // if the change also uploads photos, write `.after(…).afterUploading(…)`: the check then runs after the upload, right
  // before the change is sent. The change is not sent in these cases:
  // - `ready` replies with a failure, even if only the check itself has failed.
  // - `ready` has not replied within patienceMs, unless the change uploads photos or is paid for.
  ChangeDefinition& after(std::function<void(const Asked&, const Reply<Nothing>&)> ready) {
    getReady = [ready = std::move(ready), next = getReady](const std::any& asked, const Reply<Sending>& reply) {
      ready(std::any_cast<const Asked&>(asked),
            [=](const Outcome<Nothing>& done) { done ? next(asked, reply) : reply(done.failure()); });
    };
    return *this;
  }
  // Lets the merchant pay first if their balance is too low. `find` is called after all checks, unless the merchant has
  // paid already. It must reply before patienceMs has passed, with one of these:
  // - An empty function if nothing is to be paid. The change is then sent.
  // - Otherwise, a function that stores the order in OpenOrders and opens the pay page. It is called only if the
  //   merchant still waits on the screen that asked for the change; if not, the change is dropped. After the payment,
  //   OpenOrders makes the change anew.
  // - A failure if `find` cannot tell whether the merchant has to pay. The change is then not sent.
  ChangeDefinition& payingFirst(std::function<void(const Asked&, const Reply<Opening>&)> find) {
    payment = [find = std::move(find)](const std::any& asked, const Reply<Opening>& reply) {
      find(std::any_cast<const Asked&>(asked), reply);
    };
    return *this;
  }
  // Calls `upload` before the change is sent, to upload its photos. The upload may take any time. If the merchant
  // closes the screen meanwhile, the change is not sent, unless it is repeatable() or paid for.
  ChangeDefinition& afterUploading(std::function<void(const Asked&, const Reply<Nothing>&)> upload) {
    uploads = true;
    return after(std::move(upload));
  }
  // Says which thing is changed, such as a post, so that the app recognises a second change to that thing. Call it
  // first, right after define(). Leave it out only if the change has no data or only an id.
  ChangeDefinition& to(std::function<ChangeTarget(const Asked&)> thingOf) {
    thing = typed<Asked>(std::move(thingOf));
    return *this;
  }
  // Says which thing is changed. Use this overload if the change's data have the thing's id and name as members, as in
  // `.to(&JobRef::id, &JobRef::title)`.
  template <class Record>
  ChangeDefinition& to(QString Record::*id, QString Record::*name) {
    return to([=](const Asked& asked) { return ChangeTarget{asked.*id, asked.*name}; });
  }
  // Sets what to do after a success, before the change is broadcast and the merchant is told. It is done wherever the
  // merchant is by then, but not if they have logged out meanwhile.
  ChangeDefinition& then(std::function<void(const Asked&, const Answered&)> following) {
    follow = typed<Asked, Answered>(std::move(following));
    return *this;
  }
  // Call it for a change that has no further effect the second time, such as a deletion, but never for a purchase.
  // Then:
  // - If no answer has come within patienceMs, the merchant's next tap sends the change again without a question.
  // - If the merchant closes the screen before the change was sent, it is sent all the same.
  ChangeDefinition& repeatable() {
    again = CHANGES_NOTHING;
    undone += name;
    return *this;
  }
  // Call it for a change that publishes something, such as a post. The app then asks the merchant before they publish
  // the same draft or the same text again within 20 hours. It finds a corrected draft by its id, and a copy by the
  // text. So to() must return both: the id of the draft, and the text as ChangeTarget::contents.
  ChangeDefinition& publishing() {
    publishes = true;
    return *this;
  }
  // Call it for a change that may be made twice without harm, such as an invitation. If no answer has come within
  // patienceMs, the merchant's next tap sends the change again without a question.
  ChangeDefinition& harmless() {
    again = HARMS_NOBODY;
    return *this;
  }
  // Says that this change undoes `other`, as a cancellation undoes a push. When this change is made, an earlier `other`
  // to the same thing is dropped if it was not sent yet. When this change has succeeded, the merchant is not told any
  // more how an earlier `other` ends. If they make `other` again, they are not asked whether to repeat it. Call
  // undoing() once for each change that this one undoes.
  ChangeDefinition& undoing(const EventName& other) {
    undone += other.string();
    return *this;
  }
  // Sets a function that is called after each success and each failure, for example for usage reports. If no answer has
  // come, `isDone` is false, although the change may have been made. The function is not called in the cases that
  // ChangeEnd lists, for example if the merchant has to pay first. Nor is it called if a paid purchase is put off until
  // the next login.
  ChangeDefinition& reporting(std::function<void(const Asked&, bool isDone)> reports) {
    report = [reports = std::move(reports)](const std::any& asked, bool isDone) {
      reports(std::any_cast<const Asked&>(asked), isDone);
    };
    return *this;
  }
  // Sets the text after a success, in place of one such as "刷新成功". An empty text is not shown.
  ChangeDefinition& saying(std::function<QString(const Asked&, const Answered&)> done) {
    words = typed<Asked, Answered>(std::move(done));
    return *this;
  }
  // Sets the text that is shown if the change fails, in place of one such as "刷新失败". The merchant reads another
  // text in these cases:
  // - The failure has a text of its own.
  // - The app has to reconnect before the change can be sent (FAIL_OFFLINE, FAIL_RECONNECT): the text says so.
  // - No screen that waits for the change is in front. A hint then shows the usual text, which names the change:
  //   "刷新失败".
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
  // Wraps the function in one whose parameters have the type std::any, and which casts them to the types `Data`.
  template <class... Data, class Function>
  static auto typed(Function function) {
    return [function = std::move(function)](const As<Data>&... data) {
      return function(std::any_cast<const Data&>(data)...);
    };
  }
  template <class>
  using As = std::any;
};

// The result of define() for a change whose data are more than an id. It only offers to(), so that the definition has
// to begin by saying which thing is changed.
template <class Asked, class Answered>
struct [[nodiscard]] ChangeDefinitionTo {
  ChangeDefinition<Asked, Answered>& definition;

  template <class... Given>
  ChangeDefinition<Asked, Answered>& to(Given... thing) const {
    return definition.to(std::move(thing)...);
  }
};

}  // namespace velmora
