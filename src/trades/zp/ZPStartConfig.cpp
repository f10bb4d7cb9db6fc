#include "zp/ZPStartConfig.h"

namespace velmora {

ZPStartConfig::ZPStartConfig() {
  declareStream();
}

}  // namespace velmora
