/*
 * Builds a white, rounded panel with a title, a wrapping text below it and two buttons side by
 * side at the bottom. The labels and buttons are made in the constructor, so the owner can add its
 * listeners before createChildren() styles and adds them.
 */
#include "ui/imcomponents/TwoBtnOptionView.h"

namespace velmora {

TwoBtnOptionView::TwoBtnOptionView(const QString& titleText, const QString& infoStr, const QString& labelOne,
                                   const QString& labelTwo)
    : title(std::make_shared<IMLabel>(titleText)),
      info(std::make_shared<IMLabel>(infoStr)),
      btn1(std::make_shared<IMButton>(labelOne)),
      btn2(std::make_shared<IMButton>(labelTwo)) {
  im_ScaleWidth(400);
  im_ScaleHeight(300);
}

void TwoBtnOptionView::createChildren() {
  title->im_FontSize(30);
  title->setColor(0x40352D);
  title->im_scaleTop(24);
  info->im_FontSize(26);
  info->setColor(0x665A52);
  info->setWordWrap(true);
  // Of the height of 300, this leaves 300 - 82 - 104 = 114 for the text. It ends 16 above the
  // buttons, whose top is 64 + 24 = 88 from the bottom.
  info->im_scaleTop(82);
  info->im_scaleBottom(104);
  for (const auto& label : {title, info}) {
    label->setTextAlign(TextStyle::CENTER);
    label->im_scaleLeft(24);
    label->im_scaleRight(24);
    addElement(label);
  }
  btn1->im_scaleLeft(24);
  btn2->im_scaleRight(24);
  for (const auto& button : {btn1, btn2}) {
    // Two buttons of 164 and the side margins of 24 take 376 of the 400, which leaves a gap of 24.
    button->im_ScaleWidth(164);
    button->im_ScaleHeight(64);
    button->im_scaleBottom(24);
    addElement(button);
  }
}

void TwoBtnOptionView::updateDisplayList(double width, double height) {
  IMGroup::updateDisplayList(width, height);
  graphics().drawRoundGround(width, height, 20, 0xFFFFFF);
}

}  // namespace velmora
