/*
 * Lays out one listing as a row with a radio button, a title, a date and an info line, plus a
 * block at the right edge for the discount. The elements are created once, in the constructor, and
 * show() fills them for whichever listing the row currently holds. The date and the discount block
 * share the right side, so show() makes just one of them visible. A tap on the block is passed on
 * as an event, and the row itself changes nothing in the listing.
 */
#include "chat/leads/answer/IntegrityHouseListRenderer.h"

#include "model/VipBrokerData.h"
#include "ui/styles/CentredText.h"
#include "ui/styles/LabelStyles.h"

namespace velmora {
namespace {

constexpr Style DISCOUNT_TEXT = centredText({.color = 0xFFFFFF, .size = 28, .maxLines = 2});
constexpr QRgb DISCOUNT_GROUND = 0x0FB3EA;
constexpr double HOUSE_ROW_HEIGHT = 117, TEXT_LEFT = 96, TITLE_TOP = 12, DATE_TOP = 16, INFO_TOP = 62;
constexpr double DATE_ROOM = 126, DISCOUNT_WIDTH = 116, DISCOUNT_TEXT_WIDTH = 96;

// Returns the price. If it is only a number, adds the unit of the listing's category.
QString priceText(const ZNTJHouseListData& listing) {
  using Category = VipBrokerData;
  static const QHash<QString, QString> units{{Category::CLASSIFY_ZZF, "元/月"},
                                             {Category::CLASSIFY_HZF, "元/月"},
                                             {Category::CLASSIFY_ZF, "元/月"},
                                             {Category::CLASSIFY_ESF, "万"}};
  return listing.price.toDouble() == 0 ? listing.price : listing.price + units.value(listing.cateID);
}

}  // namespace

IntegrityHouseListRenderer::IntegrityHouseListRenderer(bool offersDiscount)
    : Pressable(HOUSE_ROW_HEIGHT),
      offersDiscount_(offersDiscount),
      radio_(content->add<BitmapImage>()),
      title_(content->add<Label>(styles::BlackLabel_34_title)),
      date_(content->add<Label>(styles::GrayLabel_30_number)),
      info_(content->add<Label>(styles::GrayLabel_30)),
      discount_(content->add<Group>()),
      discountText_(discount_->add<Label>(DISCOUNT_TEXT)) {
  radio_->setMiddleLeft(MARGIN);
  for (const auto& line : {title_, info_}) {
    line->setLeft(TEXT_LEFT);
    line->setRight(DATE_ROOM);
  }
  title_->setTop(TITLE_TOP);
  info_->setTop(INFO_TOP);
  date_->setRight(MARGIN);
  date_->setTop(DATE_TOP);
  discount_->setRight(0);
  discount_->setWidth(DISCOUNT_WIDTH);
  discount_->setPercentHeight(100);
  discount_->setBackgroundColor(DISCOUNT_GROUND);
  discountText_->setWidth(DISCOUNT_TEXT_WIDTH);
  discountText_->centerInParent();

  discount_->addEventListener(TouchEvent::CLICK,
                              [this](EventObject&) { dispatchEvent(EventObject(CLICK_CONCESSION, true)); });
}

// The discount block and the radio picture depend on the selection, so the row has to be filled
// again when that changes.
void IntegrityHouseListRenderer::setSelected(bool selected) {
  Pressable::setSelected(selected);
  invalidateProperties();
}

void IntegrityHouseListRenderer::show(const Record& listing) {
  const bool hasDiscount = offersDiscount_ && listing.isRenting && selected();
  radio_->setSource(selected() ? "resource3_0/icon/radioSelectd.png" : "resource3_0/icon/radioNormal.png");
  title_->setText(listing.title);
  date_->setText(listing.timeStr);
  date_->setVisible(!hasDiscount);
  info_->setText(listing.business.isEmpty() ? priceText(listing) : listing.business + "\u3000" + priceText(listing));
  // With the discount visible, the text ends 126 from the right edge, which keeps it clear of the
  // block, 116 wide. Otherwise it may run on to the margin, as the date stands higher up.
  info_->setRight(hasDiscount ? DATE_ROOM : MARGIN);
  discount_->setVisible(hasDiscount);
  discountText_->setText(Concession::caption(listing.concession));
}

// A row that holds a prompt instead of a listing gets no background.
void IntegrityHouseListRenderer::drawBackground(double, double) {
  isPrompt() ? graphics().clear() : drawGround(PLAIN, TEXT_LEFT);
}

}  // namespace velmora
