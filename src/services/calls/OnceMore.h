#pragma once

#include "mvc/Outcome.h"

namespace velmora {

// Loads a page that is only read, and once more when its answer seems to be lost: he waits for it anyway. The first
// answer counts. `await` gives the way to a reply for what comes until then.
template <class Load, class Await>
void loadOnceMore(const Load& load, const Reply<QString>& end, const Await& await) {
  const Reply<QString> again = [=](const Outcome<QString>& answer) {
    if (!answer && answer.failure().code == ResultCode::TIMEOUT) load(end);
  };
  load([first = await(again), end](const Outcome<QString>& answer) {
    first(answer);
    end(answer);
  });
}

}  // namespace velmora
