#pragma once

#include "screens/ColumnScreen.h"

namespace velmora {

// The guide for new recruiters. They choose the kind of their shop, publish a job that fits none of these kinds, or
// skip the guide.
class ZPBatchJobShopView : public ColumnScreen {
 public:
  ZPBatchJobShopView();

 protected:
  void creationComplete() override;

 private:
  void addKinds();
};

}  // namespace velmora
