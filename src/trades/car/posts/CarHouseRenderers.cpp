#include "car/posts/CarHouseRenderers.h"

#include "ui/alerts/Hints.h"

namespace velmora {
namespace {

constexpr int HOUSE_PUSHED = 2;

}  // namespace

CarHouseRenderer::CarHouseRenderer(const std::shared_ptr<BatchSelection>& ticks) : TickableHouseRow(ticks) {
  lastLine->addElementAt(tag_, 0);
  addEventListener(TouchEvent::CLICK, [this, ticks](EventObject&) { tick(*ticks); });
}

bool CarHouseRenderer::isPushed(const PostLstData& house) {
  return house.status == HOUSE_PUSHED;
}

void CarHouseRenderer::fill() {
  const auto& house = record<PostLstData>();
  showHouse(house, canBeTicked(house));
  tag_->show(isPushed(house) ? badgeOf(house) : QString());
}

void CarHouseRenderer::tick(BatchSelection& ticks) {
  if (!ticks.areShown() || !data() || isPrompt()) return;
  const auto& house = record<PostLstData>();
  canBeTicked(house) ? ticks.set(house.tid, !ticks.has(house.tid)) : showWarning("信息已推送过");
}

}  // namespace velmora
