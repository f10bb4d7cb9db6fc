#pragma once

#include <algorithm>
#include <functional>

#include "mvc/Request.h"
#include "runtime/Clock.h"
#include "services/calls/Parameter.h"

namespace velmora {

// A stored record that he edits in a form, as the change that saves it carries it. What he has not touched goes out as
// the server has it by then, so that whatever he has changed elsewhere meanwhile stays:
//
//   profile_ = read;                                                            // the form
//   ask(SAVE, profile_.saving(written()), Cover::BUSY, [this] { close(); });
//
//   .over<Profile>(read, [this](const auto& profile, const auto& now, const auto& reply) {   // the definition of SAVE
//     web_.post("/profile", profile.fieldsOver(now.value_or(profile.edited()), fieldsOf)).changing().confirm(reply);
//   })
template <class Record>
class Edited {
 public:
  // As the form shows it before he touches anything.
  Edited(const Record& read = {}) : known_{read}, his_(read) {}

  const Record& edited() const { return his_; }
  // The last version that the server has told or taken.
  const Record& stored() const { return known_.first(); }
  // The wish for this version. The server may have it from now on, whatever it answers.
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

  // A part is a member or a function of the record.
  template <class Part>
  bool isTouched(Part part) const {
    return std::ranges::any_of(known_,
                               [&](const Record& one) { return std::invoke(part, one) != std::invoke(part, his_); });
  }
  template <class Part>
  auto over(const Record& now, Part part) const {
    return std::invoke(part, isTouched(part) ? his_ : now);
  }
  // Each field is a part, but for those that stand together, such as the ones of a place.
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
  QList<Record> known_;  // to the server, or maybe so: what it told, and what he has tried to save since
  Record his_;
};

// Something speaks against it, as things stand now.
bool isRefusal(const Failure& failure);

// For the read right before a record is saved, which takes Caller::ANSWER_MS at most. Where it tells nothing, what the
// form shows is saved. After a sleep of the phone it is too late for that.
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
