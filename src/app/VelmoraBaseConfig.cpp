/*
 * Registers the user's data as a bean under the id "userInfo".
 */
#include "app/Documents.h"
#include "model/UserInfo.h"

namespace velmora {

VelmoraBaseConfig::VelmoraBaseConfig() { bean<UserInfo>("userInfo"); }

}  // namespace velmora
