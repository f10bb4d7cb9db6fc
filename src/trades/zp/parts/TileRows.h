#pragma once

#include "ui/component/Group.h"

namespace velmora {

// Tiles of one width, three to a row. In a window that is narrower than any phone there are fewer, so that their texts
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
