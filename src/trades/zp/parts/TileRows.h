#pragma once

#include "ui/component/Group.h"

namespace velmora {

// Places tiles of equal width, three in a row. A window narrower than any phone has fewer in a row, so that their texts
// can be read.
class TileRows : public Group {
 public:
  TileRows(double horizontalGap, double verticalGap);

 protected:
  void updateDisplayList(double width, double height) override;

 private:
  TileLayout& tiles() { return static_cast<TileLayout&>(layout()); }
};

}  // namespace velmora
