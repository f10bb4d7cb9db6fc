#pragma once

#include "mvc/Configuration.h"

namespace velmora {

// Registers the beans of the car dealer's module: desk, posts, click promotion (advertising that is paid per click),
// urgent board, and the cars to buy.
class CarStartConfig : public Configuration {
 public:
  CarStartConfig();

 private:
  // Each function is defined in the folder of its feature.
  void declarePromotion();
  void declareBoard();
  void declareSourcing();
  void declareCarForm();
  void declareDesk();
  void declareLists();
  void declareDetail();
};

}  // namespace velmora
