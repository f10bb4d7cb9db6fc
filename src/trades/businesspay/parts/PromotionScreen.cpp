/*
 * Starts a promotion screen with the title of its post.
 */
#include "businesspay/parts/PromotionScreen.h"

#include "businesspay/parts/PayRows.h"

namespace velmora {

PromotionScreen::PromotionScreen(const QString& title, const Promoted& post) : ColumnScreen(title), post(post) {
  column->setGap(pay::SECTION_GAP);
  column->setPaddingTop(0);
  column->setPaddingBottom(pay::MARGIN);
  pay::addNote(*addBlock(), post.state.posttitle, pay::POST_TITLE);
}

// Asks for the reload each time, whether or not the merchant has bought anything.
void PromotionScreen::leave() {
  post.refreshDetail();
  close();
}

}  // namespace velmora
