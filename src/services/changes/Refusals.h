#pragma once

#include "mvc/Event.h"
#include "mvc/Outcome.h"

namespace velmora {

// What he wanted to change or to open may be gone, or closed: the lists read themselves anew.
inline constexpr Event<> CHANGE_REFUSED{"change_refused"};

// Something speaks against it, as things stand now.
bool isRefusal(const Failure& failure);
// With these words, if it is a refusal that brings none.
Failure withReason(Failure failure, const QString& reason);

}  // namespace velmora
