#include "businesspay/parts/PromotionScreen.h"

#include "businesspay/parts/PayRows.h"
#include "ui/alerts/Occupied.h"

namespace velmora {

PromotionScreen::PromotionScreen(const QString& title, const Promoted& post, const Event<QString>& changed)
    : ColumnScreen(title), post(post) {
  column->setGap(pay::SECTION_GAP);
  column->setPaddingTop(0);
  column->setPaddingBottom(pay::MARGIN);
  pay::addNote(*addBlock(), post.state.posttitle, pay::POST_TITLE);
  // A wish of his may not be sent yet, and would go with the screen; as would what he is about to choose or answer.
  hear(changed, [this](const QString& id) {
    if (id != this->post.id()) return;
    onceFree(bound([this] {
      if (!busy() && !isEdited()) close();
    }));
  });
}

void PromotionScreen::leave() {
  askToLeave([this] {
    post.refreshDetail();
    close();
  });
}

}  // namespace velmora
