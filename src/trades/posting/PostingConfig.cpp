#include "posting/PostingConfig.h"

namespace velmora {

PostingConfig::PostingConfig() {
  declarePostForm();
}

}  // namespace velmora
