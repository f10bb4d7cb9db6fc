#pragma once

#include "screens/ColumnScreen.h"

namespace velmora {

// Where a new recruiter begins: he says what kind of shop he has, publishes some other job, or skips it.
class ZPBatchJobShopView : public ColumnScreen {
 public:
  ZPBatchJobShopView();

 protected:
  void creationComplete() override;

 private:
  void addKinds();
};

}  // namespace velmora
