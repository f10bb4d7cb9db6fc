#include "chat/view/list/MessageOrigin.h"

#include "chat/message/MsgItem.h"
#include "platform/desktop/DeviceLinks.h"
#include "utils/WebLink.h"

namespace velmora {
namespace {

constexpr Style TIP{
    .color = 0x8A6D3B, .size = 26, .fontName = fonts::LIGHT, .textfieldautosize = "center", .maxLines = 1};
constexpr Style PAGE{.color = 0x40352D, .size = 26, .fontName = fonts::LIGHT, .maxLines = 1};
constexpr double TIP_AIR = 10, PAGE_AIR = 20;  // above and below the line; the page is for a finger
constexpr double ORIGIN_MARGIN = 24;

}  // namespace

MessageOrigin::MessageOrigin()
    : tip_(std::make_shared<Label>(TIP)),
      page_(std::make_shared<Label>(PAGE)),
      arrow_(std::make_shared<BitmapImage>("resource3_0/icon/rightArrow.png")) {
  for (Element* const part : std::initializer_list<Element*>{this, tip_.get(), page_.get(), arrow_.get()})
    part->setVisible(false);
  addEventListener(TouchEvent::CLICK, [this](EventObject&) {
    if (!link_.isEmpty()) DeviceLinks::open(link_);
  });
}

void MessageOrigin::createChildren() {
  Component::createChildren();
  addChild(tip_);
  addChild(page_);
  addChild(arrow_);
}

void MessageOrigin::showTips(bool voice, bool selectedCustomer) {
  if (selectedCustomer)
    show(*tip_, "优选客户正在找您的服务，请尽快回复");
  else if (voice)
    show(*tip_, "不方便打字时，可以给对方发送语音");
}

void MessageOrigin::setOriginObj(const MsgOriginData& page) {
  const QUrl link = webLink(page.msgURL);
  if (link.isEmpty()) return;
  link_ = link;
  arrow_->setVisible(true);
  show(*page_, "来自：" + page.msgTitle);
}

void MessageOrigin::show(Label& line, const QString& text) {
  line.setText(text);
  line.setVisible(true);
  setVisible(true);
  invalidateSize();
  invalidateDisplayList();
}

double MessageOrigin::heightOf(const Label& line) const {
  if (!line.visible()) return 0;
  return std::ceil(getElementPreferredHeight(line)) + 2 * (&line == page_.get() ? PAGE_AIR : TIP_AIR);
}

void MessageOrigin::measure() {
  setMeasuredSize(0, heightOf(*tip_) + heightOf(*page_));
}

void MessageOrigin::layoutContents(double width, double) {
  const double top = heightOf(*tip_), high = heightOf(*page_);
  setElementSize(*arrow_, NONE, NONE);
  setElementPosition(*arrow_, width - ORIGIN_MARGIN - arrow_->width(), top + (high - arrow_->height()) / 2);
  setElementSize(*tip_, width - 2 * ORIGIN_MARGIN, top - 2 * TIP_AIR);
  setElementPosition(*tip_, ORIGIN_MARGIN, TIP_AIR);
  setElementSize(*page_, width - 3 * ORIGIN_MARGIN - arrow_->width(), high - 2 * PAGE_AIR);
  setElementPosition(*page_, ORIGIN_MARGIN, top + PAGE_AIR);
}

void MessageOrigin::drawBackground(double width, double height) {
  graphics().clear();
  graphics().beginFill(0xFFF4DE);
  graphics().drawRect(0, 0, width, height);
  graphics().beginFill(0xF2E2C0);
  graphics().drawRect(0, height - 1, width, 1);
  graphics().endFill();
}

}  // namespace velmora
