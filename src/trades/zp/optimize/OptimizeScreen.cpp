/*
 * Builds the top that the optimisation screens share: the round button with two lines of text
 * below it, all redrawn from ZPOptimizeInfo through follow(). Derived screens add their blocks to
 * the same column and may use follow() for content of their own.
 */
#include "zp/optimize/OptimizeScreen.h"

#include "mvc/Framework.h"

namespace velmora {
namespace {

constexpr Style ZPDeskBlackTextStyle{.color = 0x1A1614, .size = 32};
constexpr Style ZPDeskGraySmallTextStyle{.color = 0x898989, .size = 30};
// STATUS_LINE_HEIGHT is the height of each of the two status lines, even while they are empty: otherwise the content
// below would jump.
constexpr double BLOCK_GAP = 20, BOX_GAP = 14, STATUS_LINE_HEIGHT = 42;

}  // namespace

// The order of the members in the class matters: the button is added to the box, so the box has to
// be declared before it.
OptimizeScreen::OptimizeScreen(const QString& title, Place place)
    : ColumnScreen(title, place),
      zpOptimizeInfo(Framework::getInstance().bean<ZPOptimizeInfo>(ZPOptimizeInfo::BEAN)),
      optimizeBox(addBlock()),
      winOptimizeBtn(optimizeBox->add<ZPOptimizeButton>()) {
  column->setGap(BLOCK_GAP);
  column->setPaddingTop(0);
  column->setPaddingBottom(BLOCK_GAP);
  optimizeBox->setHorizontalAlign(BoxLayout::MIDDLE);
  optimizeBox->setGap(BOX_GAP);
  optimizeBox->setPadding(0, MARGIN);
  const auto optimizeTitleLbl = optimizeBox->add<Label>(ZPDeskBlackTextStyle);
  optimizeTitleLbl->setHeight(STATUS_LINE_HEIGHT);
  const auto optimezeContentTxt = optimizeBox->add<Label>(ZPDeskGraySmallTextStyle);
  optimezeContentTxt->setHeight(STATUS_LINE_HEIGHT);
  optimezeContentTxt->hasHtmlText = true;
  follow([=, this] {
    winOptimizeBtn->show(*zpOptimizeInfo);
    optimizeTitleLbl->setText(zpOptimizeInfo->optimizeTitleStr());
    optimezeContentTxt->setHtmlText(zpOptimizeInfo->optimizeContentStr());
  });
}

void OptimizeScreen::follow(const std::function<void()>& show) {
  show();
  // The first call above is needed because `changed` reports later changes but not the present
  // state. The subscription is kept in the screen, so it lasts as long as the screen does.
  followers_.push_back(zpOptimizeInfo->changed.add(bound(show)));
}

}  // namespace velmora
