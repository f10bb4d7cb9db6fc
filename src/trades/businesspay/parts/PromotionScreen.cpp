#include "businesspay/parts/PromotionScreen.h"

#include "businesspay/parts/PayRows.h"
#include "runtime/Finger.h"
#include "ui/core/PopUpManager.h"

namespace velmora {

PromotionScreen::PromotionScreen(const QString& title, const Promoted& post) : ColumnScreen(title), post(post) {
  column->setGap(pay::SECTION_GAP);
  column->setPaddingTop(0);
  column->setPaddingBottom(pay::MARGIN);
  pay::addNote(*addBlock(), post.state.posttitle, pay::POST_TITLE);
  PopUpManager::getInstance().addEventListener(EventObject::CLOSE, listener(this, &PromotionScreen::onPopUpClosed));
}

// Under the finger that has chosen something may lie what buys, in the last block that is shown.
void PromotionScreen::onPopUpClosed(EventObject&) {
  int last = column->numChildren() - 1;
  while (last > 0 && !column->childAt(last)->visible()) --last;
  asksHim(column->childAt(last).get());
}

void PromotionScreen::leave() {
  post.refreshDetail();
  close();
}

}  // namespace velmora
