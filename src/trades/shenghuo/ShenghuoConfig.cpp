#include "shenghuo/ShenghuoConfig.h"

namespace velmora {

ShenghuoConfig::ShenghuoConfig() {
}

}  // namespace velmora
