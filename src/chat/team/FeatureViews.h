#pragma once

#include "chat/team/TeamEvents.h"
#include "model/FeaturesVO.h"
#include "screens/Screen.h"

namespace velmora {

// Shows the cards of the features that this merchant can use, or of the current activities.
class VelmoraFeaturesView : public Screen {
 public:
  explicit VelmoraFeaturesView(const FeatureRequest& request);

 private:
  void addCard(const std::shared_ptr<FeaturesVO>& card);

  const std::shared_ptr<VGroup> infoList_;
};

// The help page of a feature. Once the page has loaded, a button below it opens the feature itself.
class FeatureDetailView : public Screen {
 public:
  explicit FeatureDetailView(const std::shared_ptr<FeaturesVO>& card);
};

}  // namespace velmora
