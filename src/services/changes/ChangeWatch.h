#pragma once

#include <any>
#include <memory>

#include "mvc/Request.h"

namespace velmora {

// The result of a change, and the text for the merchant. `answer` is set after a success, `failure` after a failure. If
// no answer has come, `failure` has the code TIMEOUT, and the change may have been made. Neither `answer` nor `failure`
// is set in these cases:
// - The merchant was asked whether to repeat the change, and has declined.
// - The merchant has to pay first, and the pay page opens.
// - A later change has replaced or undone this one.
struct ChangeEnd {
  std::any answer = {};
  std::optional<Failure> failure = {};
  QString words = {};
  bool isTold = false;  // do not show `words`: another screen or a hint tells the merchant, or has told them
  // Whether an earlier try has succeeded, so that this one was not sent. `failure` is set all the same; its text tells
  // the merchant why.
  bool isFulfilled = false;
};

// Lets a screen or other code wait for the end of a change. The watch ends with the change, or with abandonChange().
struct ChangeWatch {
  std::function<void(const ChangeEnd&)> ended;
  // Whether the merchant looks at the screen that asked for the change, and so reads there how it ended.
  std::function<bool()> isInFront = [] { return true; };
  // Called when a change was sent, but has had no answer within patienceMs. `words` asks the merchant to check the
  // result before trying again. Show this text if isInFront(); otherwise, the merchant reads it elsewhere.
  std::function<void(const QString& words)> late = [](auto&) {};
  // The hint with which `late` has told the merchant that no answer has come; null if there was none. When an answer
  // comes, Changes resets this pointer, which closes the hint.
  std::shared_ptr<const QString> hint = {};
  bool isPaid = false;  // the merchant has paid already, and is asked neither to pay nor whether to repeat the change
  // Set it if the screen shows no busy cover for the change. The merchant may be doing something else when the change
  // fails, so the text of the failure then names what was to be changed.
  bool isUncovered = false;
  bool isSummedUp = false;  // one of several changes whose results are shown together, after the last one
};
using ChangeWatchPtr = std::shared_ptr<ChangeWatch>;

// Creates a watch for code without a screen. When the change has ended, `ended` must show ChangeEnd::words to the
// merchant, unless ChangeEnd::isTold is set: a hint or a screen then does that, or has done it already. If `words` is
// empty, no hint or screen tells the merchant how the change has ended, even if isTold is set. Then `ended` must show a
// text of its own if the merchant should know.
ChangeWatchPtr makeChangeWatch(std::function<void(const ChangeEnd&)> ended);
// Makes the change with this name, as Changes::make() does. Always pass a watch: without one (null), the change counts
// as paid for, and the merchant is not asked whether to repeat it. Only OpenOrders::Shop::sell may pass null.
void makeChange(const EventName& change, const std::any& asked, const ChangeWatchPtr& watch);
// Call it to stop waiting for a change, for example when the merchant closes the screen: `ended` is not called any
// more, unless the change is just ending: a screen that closes because of the success still tells the merchant. If the
// change was not sent yet, it is dropped, unless it is repeatable(), it is paid for, or another watch waits for it.
void abandonChange(const ChangeWatch& watch);

}  // namespace velmora
