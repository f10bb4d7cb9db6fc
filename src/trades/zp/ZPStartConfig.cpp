#include "zp/ZPStartConfig.h"

namespace velmora {

ZPStartConfig::ZPStartConfig() {}

}  // namespace velmora
