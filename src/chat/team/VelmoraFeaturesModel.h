#pragma once

#include "model/FeaturesVO.h"

namespace velmora {

// Where the card of a feature leads, and where the button of its page.
class VelmoraFeaturesModel : public AbstractLogicModel {
 public:
  void onCreated() override;
  void changePage(const std::shared_ptr<FeaturesVO>& card);

 private:
  void openCard(const std::shared_ptr<FeaturesVO>& card);
};

}  // namespace velmora
