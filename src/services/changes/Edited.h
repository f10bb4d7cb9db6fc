#pragma once

#include <algorithm>
#include <functional>

#include "mvc/Request.h"
#include "runtime/Clock.h"
#include "services/calls/Parameter.h"

namespace velmora {

// A record that the merchant edits in a form. Saving it must not overwrite what was changed on another device
// meanwhile. So the server's version is read again right before the record is saved, and only the parts that the
// merchant has edited are replaced in it:
//
//   // The form shows the record that was loaded, and saves what the merchant has written:
//   profile_ = loaded;
//   ask(SAVE, profile_.saving(written()), Cover::BUSY, [this] { close(); });
//
//   // The definition of SAVE. `read` reads the server's version again, and `now` is the result:
//   .over<Profile>(read, [this](const auto& profile, const auto& now, const auto& reply) {
//     web_.post("/profile", profile.fieldsOver(now.value_or(profile.edited()), fieldsOf)).changing().confirm(reply);
//   })
template <class Record>
class Edited {
 public:
  // Takes the loaded record, exactly as the form returns it if the merchant edits nothing: any difference would count
  // as an edit.
  Edited(const Record& read = {}) : known_{read}, his_(read) {}

  const Record& edited() const { return his_; }
  // Returns the last version that the server has sent or accepted. The server may also have the versions behind it in
  // `known_`, but has not confirmed them.
  const Record& stored() const { return known_.first(); }
  // Returns the data for the change that saves `his`, the record as the merchant has edited it. From now on, the server
  // may have this version, even if the change fails. So if the merchant then restores an old text, that counts as an
  // edit, too, and is sent. If the form stays open after a success, call saved() with this version.
  Edited saving(const Record& his) {
    his_ = his;
    const Edited wish = *this;
    known_ += his;
    return wish;
  }
  void saved(const Record& version) {
    const auto taken = std::ranges::find(std::as_const(known_), version);
    if (taken != known_.cend()) known_.erase(known_.cbegin(), taken);
  }

  // Whether the merchant has edited `part`: a member of the record, or a function that takes the record.
  template <class Part>
  bool isTouched(Part part) const {
    return std::ranges::any_of(known_,
                               [&](const Record& one) { return std::invoke(part, one) != std::invoke(part, his_); });
  }
  template <class Part>
  auto over(const Record& now, Part part) const {
    return std::invoke(part, isTouched(part) ? his_ : now);
  }
  // Returns the fields to send: edited ones as in the form, all others as in `now`, the server's version. Each list in
  // `together` names fields that belong together, such as an address and its coordinates. If one of them was edited,
  // all of them are sent as in the form.
  template <class FieldsOf>
  Parameters fieldsOver(const Record& now, FieldsOf fieldsOf, const QList<QStringList>& together = {}) const {
    Parameters all;
    QStringList done;
    for (const Parameter& field : fieldsOf(his_) + fieldsOf(now)) {
      if (done.contains(field.name())) continue;
      QStringList names{field.name()};
      for (const QStringList& group : together)
        if (group.contains(field.name())) names = group;
      done += names;
      const auto part = [&](const Record& record) {
        Parameters fields = fieldsOf(record);
        fields.removeIf([&](const Parameter& one) { return !names.contains(one.name()); });
        return fields;
      };
      all += part(isTouched([&](const Record& record) { return pairsOf(part(record)); }) ? his_ : now);
    }
    return all;
  }

  bool operator==(const Edited& other) const { return his_ == other.his_; }

 private:
  QList<Record> known_;  // versions that the server may have: the one it sent, and those saved since
  Record his_;
};

// Whether this failure is a refusal: the server or a check of the app has said no before anything was done.
bool isRefusal(const Failure& failure);

// Returns a callback for a read. Before you save a record, read the server's version again, within Caller::ANSWER_MS,
// and give that read this callback. It then decides by the result what is saved:
// - The server's version of the record: `save` receives that version.
// - No answer, or none that can be used: `save` receives nullopt, and saves what the form shows, unless the merchant
//   could then pay twice.
// - A refusal, or a failure because the app has to reconnect (FAIL_OFFLINE, FAIL_RECONNECT): nothing is saved, and
//   `reply` receives the failure.
//
// Nothing is saved either if the result takes longer than Change::PATIENCE_MS, for example because the device has
// slept. `reply` then receives FAIL_RECONNECT.
template <class Record, class Answered>
Reply<Record> thenSave(const Reply<Answered>& reply, std::function<void(const std::optional<Record>& now)> save) {
  return [reply, save = std::move(save), since = Clock::instance().now()](const Outcome<Record>& now) {
    if (Clock::instance().now() - since > Change<>::PATIENCE_MS) return reply(Failure{ResultCode::FAIL_RECONNECT});
    if (now) return save(*now);
    const Failure& failure = now.failure();
    const bool isUnsent = failure.code == ResultCode::FAIL_OFFLINE || failure.code == ResultCode::FAIL_RECONNECT;
    isUnsent || isRefusal(failure) ? reply(failure) : save(std::nullopt);
  };
}

}  // namespace velmora
