/*
 * Fills and draws the strip above the messages. showTips() picks the text and setOriginObj() the
 * link, in either order; the click listener reads the link only when the tap comes.
 */
#include "chat/view/list/MessageOrigin.h"

#include "chat/message/MsgItem.h"
#include "platform/DeviceLinks.h"
#include "utils/WebLink.h"

namespace velmora {
namespace {

constexpr Style TIP{
    .color = 0x8A6D3B, .size = 26, .fontName = fonts::LIGHT, .textfieldautosize = "center", .maxLines = 1};
constexpr double ORIGIN_AIR = 10;

}  // namespace

MessageOrigin::MessageOrigin() : tip_(add<Label>(TIP)) {
  addEventListener(TouchEvent::CLICK, [this](EventObject&) {
    if (!link_.isEmpty()) DeviceLinks::open(link_);
  });
}

void MessageOrigin::showTips(bool voice, bool selectedCustomer) {
  // If both flags are true, the selected customer wins and the voice tip is not shown.
  if (selectedCustomer)
    tip_->setText("精选客户正在找您的服务，请尽快回复");
  else if (voice)
    tip_->setText("不方便打字时，可以给对方发送语音");
}

void MessageOrigin::setOriginObj(const MsgOriginData& page) {
  if (const QUrl link = webLink(page.msgURL); !link.isEmpty()) link_ = link;
}

void MessageOrigin::measure() {
  // Only the height follows from the content. The width is measured as 0, and layoutContents()
  // works with the width it is given.
  setMeasuredSize(0, std::ceil(getElementPreferredHeight(*tip_) + 2 * ORIGIN_AIR));
}

void MessageOrigin::layoutContents(double width, double) {
  const double margin = 24;
  setElementSize(*tip_, width - 2 * margin, getElementPreferredHeight(*tip_));
  setElementPosition(*tip_, margin, ORIGIN_AIR);
}

void MessageOrigin::drawBackground(double width, double height) {
  graphics().drawGround(width, height, 0xFFF4DE);
  graphics().beginFill(0xF2E2C0);
  // The border lies inside the strip: with a height of 46 it covers y = 45 to 46.
  graphics().drawRect(0, height - 1, width, 1);
}

}  // namespace velmora
