#pragma once

#include "imsocket/user/IUser.h"

namespace velmora {

// Saves several sets of recommendation conditions at once. The callback hears after the last answer: SUCCESS only if
// every answer was, else the code of the first that was not. With nothing to save it hears SUCCESS at once.
void saveBrokerParams(IUser& user, const QList<SetBrokerParamReq>& sets, const SocketCallback& callback);

}  // namespace velmora
