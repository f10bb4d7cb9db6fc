#pragma once

#include "mvc/Configuration.h"

namespace velmora {

// Registers the beans of this module, from the choice of a category to the merchant's own posts and drafts.
class PostingConfig : public Configuration {
 public:
  PostingConfig();

 private:
  // Each function is defined in the folder of its feature.
  void declarePostForm();
  void declareCategories();
  void declareCities();
  void declareCommunities();
  void declareResult();
  void declareOwnPosts();
  void declareDrafts();
};

}  // namespace velmora
