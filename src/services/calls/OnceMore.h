#pragma once

#include "mvc/Outcome.h"

namespace velmora {

// Sends a read, and sends it again if no answer has come after a while. From then on, a failure of the first request is
// ignored, but its success still counts. Never use this function for a change: the change could be made twice.
//
// - `load` sends the read.
// - `await` determines when the read is sent again. It takes a callback, and returns a function that passes the answer
//   on to this callback. If no answer has come in time, the callback receives a failure with the code
//   ResultCode::TIMEOUT.
// - `end` receives the result. It may be called more than once, and must ignore all calls but the first, as a reply
//   from Caller::await() does.
template <class Data, class Load, class Await>
void loadOnceMore(const Load& load, const Reply<Data>& end, const Await& await) {
  const Reply<Data> inTime = await([=](const Outcome<Data>& answer) {
    const bool isLost = !answer && answer.failure().code == ResultCode::TIMEOUT;
    isLost ? load(end) : end(answer);
  });
  load([inTime, end](const Outcome<Data>& answer) {
    inTime(answer);
    if (answer) end(answer);
  });
}

}  // namespace velmora
