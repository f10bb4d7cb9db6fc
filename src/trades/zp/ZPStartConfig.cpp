#include "zp/ZPStartConfig.h"

namespace velmora {

ZPStartConfig::ZPStartConfig() {
  declareResumes();
  declareStream();
}

}  // namespace velmora
