#pragma once

#include "mvc/Outcome.h"

namespace velmora {

// Reads something, and once more when its answer seems to be lost: he waits for it anyway. The first that comes counts,
// and a late failure of the first try leaves the second one alone. `await` gives the way to a reply for what comes
// until then.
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
