#pragma once

#include "mvc/Configuration.h"

namespace velmora {

// The document of the car dealer: his desk, his posts, the urgent board and the cars that he may buy.
class CarStartConfig : public Configuration {
 public:
  CarStartConfig();

 private:
  // Each stands in the folder of its feature.
  void declarePromotion();
  void declareBoard();
  void declareSourcing();
  void declareCarForm();
  void declareDesk();
  void declareLists();
  void declareDetail();
};

}  // namespace velmora
