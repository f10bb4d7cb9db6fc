#pragma once

#include <any>
#include <memory>

#include "mvc/Request.h"

namespace velmora {

// How a change ended, with the words in which the merchant is told. One with neither answer nor failure was not made.
struct ChangeEnd {
  std::any answer = {};
  std::optional<Failure> failure = {};
  QString words = {};
  bool isTold = false;       // he has read them elsewhere
  bool isFulfilled = false;  // an earlier one has succeeded, and this one did not go out any more
};

// Whoever asked for a change and waits for it, until abandonChange().
struct ChangeWatch {
  std::function<void(const ChangeEnd&)> ended;
  // The merchant looks at who asked, and reads there how it ended.
  std::function<bool()> isInFront = [] { return true; };
  // His patience has ended before the change has. The words say what is known.
  std::function<void(const QString& words)> late = [](auto&) {};
  // What he reads of that, if it stays until he taps it away: an answer takes its place.
  std::shared_ptr<const QString> hint = {};
  bool isPaid = false;       // he has paid for it, and is asked nothing more
  bool isUncovered = false;  // nothing shows what he waits for: the words name it when it fails
  bool isSummedUp = false;   // while he waits, he has read nothing of it: all of a batch is told at once
};
using ChangeWatchPtr = std::shared_ptr<ChangeWatch>;

// Of who has no screen that waits: he does as long as he does nothing else.
ChangeWatchPtr makeChangeWatch(std::function<void(const ChangeEnd&)> ended);
// Changes::make() for those who know no more of a change than its name. Without a watch he has paid for it.
void makeChange(const EventName& change, const std::any& asked, const ChangeWatchPtr& watch);
// The merchant leaves whoever waits so. What would add or cost something, and has not gone out, ends then, unless he
// has paid for it.
void abandonChange(const ChangeWatch& watch);

}  // namespace velmora
