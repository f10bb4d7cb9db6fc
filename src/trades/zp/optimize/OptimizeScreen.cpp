#include "zp/optimize/OptimizeScreen.h"

#include "mvc/Framework.h"
#include "runtime/Scroller.h"

namespace velmora {
namespace {

constexpr Style ZPDeskBlackTextStyle{.color = 0x1A1614, .size = 32};
constexpr Style ZPDeskGraySmallTextStyle{.color = 0x898989, .size = 30};
constexpr QRgb PAGE_GROUND = 0xF5F2F0;
// The two lines keep their room while they are empty, so that nothing jumps.
constexpr double BLOCK_GAP = 20, BOX_GAP = 14, STATUS_LINE_HEIGHT = 42;

}  // namespace

OptimizeScreen::OptimizeScreen(const QString& title, Place place)
    : Screen(title, place),
      zpOptimizeInfo(Framework::getInstance().bean<ZPOptimizeInfo>(ZPOptimizeInfo::BEAN)),
      page(std::make_shared<VGroup>()),
      optimizeBox(addBlock()),
      winOptimizeBtn(optimizeBox->add<ZPOptimizeButton>()) {
  setBackgroundColor(PAGE_GROUND);
  page->setGap(BLOCK_GAP);
  page->setPaddingBottom(BLOCK_GAP);
  const auto scroller = body->add<Scroller>();
  scroller->setViewport(page);
  scroller->setPercentWidth(100);
  scroller->setPercentHeight(100);

  optimizeBox->setHorizontalAlign(BoxLayout::MIDDLE);
  optimizeBox->setGap(BOX_GAP);
  optimizeBox->setPaddingTop(MARGIN);
  optimizeBox->setPaddingBottom(MARGIN);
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
  followers_.push_back(zpOptimizeInfo->changed.add(bound(show)));
}

std::shared_ptr<VGroup> OptimizeScreen::addBlock() {
  const auto block = page->add<VGroup>();
  block->setPercentWidth(100);
  block->setGap(0);
  block->setBackgroundColor(0xFFFFFF);
  return block;
}

}  // namespace velmora
