/*
 * Lays out a car's row once in the constructor and fills it with a car in show(). The picture is
 * on the left, and beside it are three lines, each placed by its distance from the row's middle.
 */
#include "car/sourcing/list/CollectCarListItemRenderer.h"

#include "ui/styles/LabelStyles.h"

namespace velmora {
namespace {

constexpr double CAR_HEIGHT = 150, CAR_MARGIN = 20, CAR_GAP = 10;
// In a row of 150 the middle is at 75, so the lines are centered at 33, 77 and 116.
constexpr double TITLE_LINE = -42, PRICE_LINE = 2, FACTS_LINE = 41;  // each line's distance below the row's middle
constexpr QSizeF THUMBNAIL{150, 110};
constexpr Style CAR_TITLE{.color = 0x40352D, .size = 35, .fontName = fonts::MEDIUM, .bold = true};
constexpr Style CAR_PRICE{.color = 0xFF5A00, .size = 26, .fontName = fonts::MEDIUM};

}  // namespace

CollectCarListItemRenderer::CollectCarListItemRenderer() : Pressable(CAR_HEIGHT) {
  picture_ = content->add<ImageGroup>();
  picture_->setMiddleLeft(CAR_MARGIN);
  picture_->setSize(THUMBNAIL.width(), THUMBNAIL.height());

  title_ = addLine(TITLE_LINE)->add<Label>(CAR_TITLE);
  title_->setPercentWidth(100);
  const auto middle = addLine(PRICE_LINE);
  sellerKind_ = middle->add<BitmapImage>();
  price_ = middle->add<Label>(CAR_PRICE);
  priceChanged_ = middle->add<TagLabel>("调过价");
  const auto bottom = addLine(FACTS_LINE);
  facts_ = bottom->add<Label>(styles::GrayLabel_26);
  // Takes the width that the time leaves, which pushes the time to the right edge.
  facts_->setPercentWidth(100);
  time_ = bottom->add<Label>(styles::GrayLabel_26);
}

std::shared_ptr<HGroup> CollectCarListItemRenderer::addLine(double middle) {
  const auto line = content->add<HGroup>();
  // 150 + 2 * 20 = 190, which is the picture with a margin on both sides.
  line->setLeft(THUMBNAIL.width() + 2 * CAR_MARGIN);
  line->setRight(CAR_MARGIN);
  line->setVerticalCenter(middle);
  line->setVerticalAlign(BoxLayout::MIDDLE);
  line->setGap(CAR_GAP);
  return line;
}

// Sets every part anew, so that nothing remains of a car shown before. The tag must therefore be
// hidden as well as shown. The age is worked out at this moment and does not advance until the
// next call.
void CollectCarListItemRenderer::show(const CollectCarListItemVO& car) {
  picture_->setSource(car.pic);
  title_->setText(car.title);
  sellerKind_->setSource(car.isBiz ? "resource3_0/car/seller.png" : "resource3_0/car/individual.png");
  price_->setText(car.price());
  priceChanged_->setVisible(car.zxjgxgsj);
  facts_->setText(car.facts());
  time_->setText(car.age(Clock::instance().now()));
}

void CollectCarListItemRenderer::drawBackground(double, double) {
  // A row that holds a prompt instead of a car gets no ground, and one drawn earlier is removed.
  isPrompt() ? graphics().clear() : drawGround(PLAIN, CAR_MARGIN);
}

}  // namespace velmora
