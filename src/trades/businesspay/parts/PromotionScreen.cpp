#include "businesspay/parts/PromotionScreen.h"

#include "businesspay/coupons/CouponView.h"
#include "businesspay/parts/PayRows.h"
#include "ui/alerts/Occupied.h"
#include "ui/component/ViewNavigator.h"

namespace velmora {

PromotionScreen::PromotionScreen(const QString& title, const Promoted& post, const Event<QString>& changed)
    : ColumnScreen(title), post(post) {
  column->setGap(pay::SECTION_GAP);
  column->setPaddingTop(0);
  column->setPaddingBottom(pay::MARGIN);
  pay::addNote(*addBlock(), post.state.posttitle, pay::POST_TITLE);
  hear(changed, [this](const QString& id) {
    if (id == this->post.id()) closeOnceFree();
  });
}

// A wish of his may not be sent yet, and would go with the screen; as would what he is about to choose or answer.
void PromotionScreen::closeOnceFree() {
  constexpr qint64 LOOK_AGAIN_MS = 500;
  onceFree(bound([this] {
    // The coupons that he ticks there are for this screen.
    if (busy() || ViewNavigator::instance().getViewByClass<CouponView>())
      return callLater(LOOK_AGAIN_MS, bound([this] { closeOnceFree(); }));
    if (!isEdited()) close();
  }));
}

void PromotionScreen::leave() {
  askToLeave([this] {
    post.refreshDetail();
    close();
  });
}

}  // namespace velmora
