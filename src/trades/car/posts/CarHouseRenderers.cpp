/*
 * Fills a row from its house post and handles taps on it, while subclasses decide the badge's text
 * and which posts can be ticked.
 */
#include "car/posts/CarHouseRenderers.h"

#include "ui/alerts/Hints.h"

namespace velmora {
namespace {

constexpr int HOUSE_PUSHED = 2;

}  // namespace

CarHouseRenderer::CarHouseRenderer(const std::shared_ptr<BatchSelection>& selection) : TickableHouseRow(selection) {
  lastLine->addElementAt(tag_, 0);
  addEventListener(TouchEvent::CLICK, [this, selection](EventObject&) { tick(*selection); });
}

bool CarHouseRenderer::isPushed(const PostLstData& house) {
  return house.status == HOUSE_PUSHED;
}

void CarHouseRenderer::fill() {
  const auto& house = record<PostLstData>();
  showHouse(house, canBeTicked(house));
  tag_->show(isPushed(house) ? badgeOf(house) : QString());
}

void CarHouseRenderer::tick(BatchSelection& selection) {
  // Must come before record(), since an empty row or a prompt has no house to read.
  if (!selection.areShown() || !data() || isPrompt()) return;
  const auto& house = record<PostLstData>();
  // A tap reverses the tick; a post that cannot be ticked gets the hint instead.
  canBeTicked(house) ? selection.set(house.tid, !selection.has(house.tid)) : showWarning("信息已推送过");
}

}  // namespace velmora
