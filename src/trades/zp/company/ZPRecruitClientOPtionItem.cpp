/*
 * Builds one form row on a pressable strip, which receives the tap handler. The value label is
 * created without text and stays so until setOptionText() is called.
 */
#include "zp/company/ZPRecruitClientOPtionItem.h"

#include "ui/component/BitmapImage.h"
#include "ui/styles/LabelStyles.h"

namespace velmora {
namespace {

constexpr Style OPTION_VALUE{
    .color = 0x807873, .size = 30, .fontName = fonts::MEDIUM, .textfieldautosize = "right", .maxLines = 1};
constexpr double OPTION_ARROW_ROOM = 70;

}  // namespace

ZPRecruitClientOPtionItem::ZPRecruitClientOPtionItem(const QString& title, std::function<void()> tapped)
    : PressableStripe(HEIGHT, std::move(tapped)), value_(add<Label>(OPTION_VALUE)) {
  const auto caption = add<Label>(styles::BlackLabel_34, title);
  caption->setMiddleLeft(MARGIN);
  // Pinned at both sides, the value can't run into the title or the arrow: a row 750 wide leaves
  // it 750 - 206 - 70 = 474.
  value_->setLeft(VALUE_LEFT);
  value_->setRight(OPTION_ARROW_ROOM);
  value_->setVerticalCenter(0);
  const auto arrow = add<BitmapImage>("resource3_0/icon/rightArrow.png");
  arrow->setMiddleRight(MARGIN);
}

}  // namespace velmora
