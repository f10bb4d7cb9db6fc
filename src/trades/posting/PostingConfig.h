#pragma once

#include "mvc/Configuration.h"

namespace velmora {

// The document of posting: from the choice of a category to the merchant's own posts and drafts.
class PostingConfig : public Configuration {
 public:
  PostingConfig();

 private:
  // Each stands in the folder of its feature.
  void declarePostForm();
  void declareCategories();
  void declareCities();
  void declareCommunities();
  void declareResult();
  void declareOwnPosts();
  void declareDrafts();
};

}  // namespace velmora
