/*
 * Lays out one bid as a row of fixed height: the zone takes the spare width, the standing has a
 * limited width, and an arrow closes the row. The bid is read only in the constructor, so a later
 * change to it needs a new row.
 */
#include "house/bidding/BiddingInfoItemRenderer.h"

#include "house/listings/HousePostLstData.h"
#include "ui/component/BitmapImage.h"
#include "ui/component/Label.h"
#include "ui/styles/LabelStyles.h"

namespace velmora {
namespace {

constexpr double BID_ROW_HEIGHT = 87, BID_ROW_MARGIN = 30, BID_ROW_GAP = 12, STANDING_WIDTH = 300;
constexpr QRgb BID_ROW_COLOR = 0xFFFFFF, BID_ROW_LINE = 0xE5E1DE;

}  // namespace

BiddingInfoItemRenderer::BiddingInfoItemRenderer(const HousePostLstData& bid) {
  setPercentWidth(100);
  setHeight(BID_ROW_HEIGHT);
  const auto line = add<HGroup>();
  line->setLeft(BID_ROW_MARGIN);
  line->setRight(BID_ROW_MARGIN);
  line->setVerticalCenter(0);
  line->setVerticalAlign(BoxLayout::MIDDLE);
  line->setGap(BID_ROW_GAP);
  line->add<Label>(styles::BlackLabel_34, bid.localName + "竞价")->setPercentWidth(100);
  line->add<Label>(styles::GrayLabel_34, bid.orderDesc)->setMaxSize(STANDING_WIDTH, BID_ROW_HEIGHT);
  line->add<BitmapImage>("resource3_0/icon/rightArrow.png");
}

void BiddingInfoItemRenderer::drawBackground(double width, double height) {
  graphics().clear();
  graphics().beginFill(BID_ROW_COLOR);
  graphics().drawRect(0, 0, width, height);
  // The line is drawn after the ground, which would otherwise cover it. In a row 87 high, it fills
  // the last unit, from y = 86.
  graphics().beginFill(BID_ROW_LINE);
  graphics().drawRect(0, height - 1, width, 1);
  graphics().endFill();
}

}  // namespace velmora
