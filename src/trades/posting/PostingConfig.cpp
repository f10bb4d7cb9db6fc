#include "posting/PostingConfig.h"

namespace velmora {

PostingConfig::PostingConfig() {
}

}  // namespace velmora
