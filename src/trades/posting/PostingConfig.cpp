/*
 * Runs the declarations of all the module's features when the configuration is created.
 */
#include "posting/PostingConfig.h"

namespace velmora {

PostingConfig::PostingConfig() {
  declarePostForm();
  declareCategories();
  declareCities();
  declareCommunities();
  declareResult();
  declareOwnPosts();
  declareDrafts();
}

}  // namespace velmora
