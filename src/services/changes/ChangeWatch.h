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
  bool isTold = false;  // he has read them elsewhere
};

// Whoever asked for a change and waits for it. What was sent goes on when he lets go of this; what would add something
// and was not, ends then.
struct ChangeWatch {
  std::function<void(const ChangeEnd&)> ended;
  // The merchant looks at who asked, and reads there how it ended.
  std::function<bool()> isInFront = [] { return true; };
  // His patience has ended before the change has. The words say what is known.
  std::function<void(const QString& words)> late = [](auto&) {};
  std::shared_ptr<void> claim = {};  // by this the change hears that nobody waits any more
};
using ChangeWatchPtr = std::shared_ptr<ChangeWatch>;

// Changes::make() for those who know no more of a change than its name. A null watch means that he has paid for it, and
// is told where he is.
void makeChange(const EventName& change, const std::any& asked, const ChangeWatchPtr& watch);

}  // namespace velmora
