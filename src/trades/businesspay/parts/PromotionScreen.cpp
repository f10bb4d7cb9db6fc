#include "businesspay/parts/PromotionScreen.h"

#include "businesspay/parts/PayRows.h"
#include "runtime/Scroller.h"
#include "screens/BusyCover.h"

namespace velmora {

PromotionScreen::PromotionScreen(const QString& title, const Promoted& post, const Commits::Progress& progress)
    : Screen(title), post(post) {
  body->setBackgroundColor(pay::GROUND);
  column->setGap(pay::SECTION_GAP);
  column->setPaddingBottom(pay::MARGIN);
  const auto scroller = body->add<Scroller>();
  scroller->setPercentWidth(100);
  scroller->setPercentHeight(100);
  scroller->setViewport(column);
  pay::addNote(pay::addSection(*column), post.state.posttitle, pay::POST_TITLE);
  hear(progress, [this](const QString& id, Commits::Step step) {
    if (id == this->post.id()) follow(step);
  });
}

void PromotionScreen::follow(Commits::Step step) {
  const bool hasWaited = commitCover_ != nullptr;
  if (hasWaited) std::exchange(commitCover_, nullptr)->destroy();
  if (step == Commits::BEGUN) commitCover_ = body->add<BusyCover>();
  // One that waits for its own change hears of it by itself.
  if ((step == Commits::FINISHED && !busy()) || (step == Commits::REJECTED && hasWaited)) close();
}

void PromotionScreen::leave() {
  post.refreshDetail();
  close();
}

}  // namespace velmora
