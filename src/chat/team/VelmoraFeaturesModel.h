#pragma once

#include "model/FeaturesVO.h"

namespace velmora {

// Handles taps on the cards of the features screen. Most cards open a help page, and a button there opens the feature
// itself.
class VelmoraFeaturesModel : public AbstractLogicModel {
 public:
  void onCreated() override;
  void changePage(const std::shared_ptr<FeaturesVO>& card);

 private:
  void openCard(const std::shared_ptr<FeaturesVO>& card);
};

}  // namespace velmora
