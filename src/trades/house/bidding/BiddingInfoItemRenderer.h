#pragma once

#include "ui/component/Group.h"

namespace velmora {

struct HousePostLstData;

// The row of one bid in a listing's detail: its zone, and how it stands. Listen to TouchEvent::CLICK.
class BiddingInfoItemRenderer : public Group {
 public:
  explicit BiddingInfoItemRenderer(const HousePostLstData& bid);

 protected:
  void drawBackground(double width, double height) override;
};

}  // namespace velmora
