/*
 * Builds the scrollable content of a car's detail screen from an OfferedCar whose fields are
 * already formatted as texts. The constructor stacks the parts from top to bottom, and those
 * without data are left out. Except for the photos, each part is a white block from addBlock().
 * The page opens no screens itself: taps on the price tag and on the update line go to the
 * callbacks in `Taps`.
 */
#include "car/sourcing/detail/CarPage.h"

#include "car/parts/CollectCarPhotoList.h"
#include "car/parts/TagLabel.h"
#include "screens/Columns.h"
#include "ui/styles/LabelStyles.h"

namespace velmora {
namespace {

constexpr double PHOTO_HEIGHT = 440, BLOCK_GAP = 16, BLOCK_MARGIN = 30, BLOCK_PADDING = 22, LINE_GAP = 12;
constexpr double WORD_GAP = 20, PRICE_GAP = 10, FACT_CAPTION_WIDTH = 190;
constexpr QRgb PHOTO_GROUND = 0xEBE6E1;
constexpr Style CAR_NAME{.color = 0x40352D, .size = 34, .fontName = fonts::MEDIUM, .wordWrap = true, .maxLines = 3};
constexpr Style ASKING_PRICE{.color = 0xFF5A00, .size = 46, .fontName = fonts::MEDIUM};
constexpr Style FACT{.color = 0x40352D, .size = 30, .fontName = fonts::LIGHT, .wordWrap = true};

}  // namespace

CarPage::CarPage(const OfferedCar& car, const Taps& taps) {
  // The column itself adds no space, because each block brings its own gap. The photos bring none,
  // so the head block directly follows them.
  setGap(0);
  addPhotos(car.photoUrls);
  addHead(car, taps.changedPrice);
  addUpdates(car, taps.updates);
  addFacts(car);
  if (!car.ownerDescription.isEmpty()) addDescription(car.ownerDescription);
}

// Adds a white block and a gap below it.
std::shared_ptr<VGroup> CarPage::addBlock() {
  // The gap can be added before the block has any content, because the caller fills the block
  // itself, which already has its place above the gap.
  const auto block = addColumn(*this, LINE_GAP);
  block->setBackgroundColor(0xFFFFFF);
  block->setPadding(BLOCK_MARGIN, BLOCK_PADDING);
  add<Group>()->setHeight(BLOCK_GAP);
  return block;
}

void CarPage::addPhotos(const QStringList& addresses) {
  // Without this return, a car without photos would show an empty area of PHOTO_HEIGHT.
  if (addresses.isEmpty()) return;
  const auto ground = add<Group>();
  ground->setBackgroundColor(PHOTO_GROUND);
  ground->setPercentWidth(100);
  const auto photoList = ground->add<CollectCarPhotoList>();
  photoList->fillWidth(PHOTO_HEIGHT);
  photoList->setPhotoUrls(addresses);
}

void CarPage::addHead(const OfferedCar& car, const std::function<void()>& tagTapped) {
  const auto block = addBlock();
  block->add<Label>(CAR_NAME, car.carInfo)->setPercentWidth(100);
  const auto prices = addLine(*block, PRICE_GAP);
  prices->add<Label>(ASKING_PRICE, car.price);
  if (car.changedPrice)
    prices->add<NextTagLabel>("调过价")->addEventListener(TouchEvent::CLICK,
                                                          [tagTapped](EventObject&) { tagTapped(); });
  // This empty group takes up the rest of the line and so pushes the guide price to the right
  // edge.
  prices->add<Group>()->setPercentWidth(100);
  if (!car.guidePrice.isEmpty()) prices->add<Label>(styles::GrayLabel_26, "新车指导价 " + car.guidePrice);
}

void CarPage::addUpdates(const OfferedCar& car, const std::function<void()>& tapped) {
  const auto block = addBlock();
  // The listener is on the whole block, so a tap beside the text or the arrow works too.
  block->addEventListener(TouchEvent::CLICK, [tapped](EventObject&) { tapped(); });
  const auto line = addLine(*block, WORD_GAP);
  // The count includes the publication: a post with two price changes and one refresh shows
  // "4条更新记录".
  line->add<Label>(styles::BlackLabel_30, QString("%1条更新记录").arg(car.historyArr.size()))->setPercentWidth(100);
  // first() needs a list that is not empty, which OfferedCar::of() ensures. The first entry is the
  // newest one, and its day is empty if the server's date could not be read.
  if (const QString& day = car.historyArr.first().time; !day.isEmpty())
    line->add<Label>(styles::GrayLabel_26, "最近 " + day);
  line->add<BitmapImage>("resource3_0/icon/rightArrow.png");
}

void CarPage::addFacts(const OfferedCar& car) {
  const std::pair<const char*, QString> facts[] = {
      {"上牌时间", car.licensePlate},        {"行驶里程", car.mileage},      {"排放标准", car.effluentStandard},
      {"基本参数", car.basicData},           {"年检到期", car.annualSurvey}, {"交强险到期", car.insurance},
      {"商业险到期", car.businessInsurance}, {"重大事故", car.accident},     {"保养情况", car.maintain}};
  const auto block = addBlock();
  for (const auto& [caption, value] : facts) {
    // Trimming matters for `basicData`, which joins three values with spaces: if all three are
    // empty, two spaces remain, and the row must still be skipped. Fields that the seller left
    // open may hold "未填写" instead and keep their row.
    if (value.trimmed().isEmpty()) continue;
    const auto line = addLine(*block, WORD_GAP);
    // A long value wraps to several lines, and its caption should stay level with the first of
    // them.
    line->setVerticalAlign(BoxLayout::START);
    line->add<Label>(styles::GrayLabel_30, caption)->setWidth(FACT_CAPTION_WIDTH);
    line->add<Label>(FACT, value.trimmed())->setPercentWidth(100);
  }
}

void CarPage::addDescription(const QString& words) {
  const auto block = addBlock();
  block->add<Label>(styles::GrayLabel_30, "车主自述");
  block->add<Label>(FACT, words)->setPercentWidth(100);
}

}  // namespace velmora
