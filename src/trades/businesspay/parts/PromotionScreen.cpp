#include "businesspay/parts/PromotionScreen.h"

#include "businesspay/parts/PayRows.h"
#include "runtime/Scroller.h"

namespace velmora {

PromotionScreen::PromotionScreen(const QString& title, const Promoted& post, const Event<QString>& changed)
    : Screen(title), post(post) {
  body->setBackgroundColor(pay::GROUND);
  column->setGap(pay::SECTION_GAP);
  column->setPaddingBottom(pay::MARGIN);
  const auto scroller = body->add<Scroller>();
  scroller->setPercentWidth(100);
  scroller->setPercentHeight(100);
  scroller->setViewport(column);
  pay::addNote(pay::addSection(*column), post.state.posttitle, pay::POST_TITLE);
  // One that waits for its own change hears of it by itself.
  hear(changed, [this](const QString& id) {
    if (id == this->post.id() && !busy() && !isEdited()) close();
  });
}

void PromotionScreen::leave() {
  askToLeave([this] {
    post.refreshDetail();
    close();
  });
}

}  // namespace velmora
