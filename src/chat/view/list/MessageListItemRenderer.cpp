#include "chat/view/list/MessageListItemRenderer.h"

#include "chat/message/ChatTypeDatas.h"
#include "chat/view/list/MessageList.h"

namespace velmora {
namespace {

constexpr Style TIME{.color = 0xB2ACA8, .size = 22, .fontName = fonts::HELVETICA};

// In design units. AIR is the space above and below each row, TIME_GAP the space between the time and its message.
constexpr double AIR = 16, TIME_GAP = 18;
constexpr double MARGIN = 20, RADIUS = 30, TAIL = 20;
constexpr double OUTWARDS = 10;  // how far the tail sticks out beside the box
constexpr double BUSY_SIZE = 36, BUSY_GAP = 16;
constexpr qint64 QUICK_MS = 2000;  // delay of the busy sign: most messages are sent sooner

struct Colors {
  QRgb normal, pressed;
};
constexpr Colors OUTGOING{0xE0DACE, 0xE0DBD7}, INCOMING{0x99928D, 0xB2ACA8};

}  // namespace

MessageListItemRenderer::MessageListItemRenderer(const MessageList& list)
    : timeLabel(add<Label>(TIME)),
      bubble(add<IMChatBubble>()),
      busy(add<BusyIndicator>(BUSY_SIZE, 0xB2ACA8)),
      list_(list) {
  busy->setVisible(false);
}

void MessageListItemRenderer::setData(const std::shared_ptr<Item>& data) {
  auto message = std::dynamic_pointer_cast<MsgItem>(data);
  if (!message) return;
  data_ = std::move(message);
  invalidateProperties();
}

void MessageListItemRenderer::setItemIndex(int index) {
  itemIndex_ = index;
  // Whether this row shows its time depends on the row above, which may be another one now.
  if (data_ && timeLabel->visible() != beginsMinute()) invalidateProperties();
}

bool MessageListItemRenderer::isTip() const {
  return data_->type == QLatin1StringView(ChatTypeDatas::BELL_TYPE_TIP);
}

bool MessageListItemRenderer::beginsMinute() const {
  if (isTip()) return false;
  if (itemIndex_ <= 0 || !list_.items() || itemIndex_ > list_.items()->count()) return true;
  const auto former = std::dynamic_pointer_cast<MsgItem>(list_.items()->item(itemIndex_ - 1));
  return !former || former->timeStr() != data_->timeStr();
}

void MessageListItemRenderer::commitProperties() {
  Pressable::commitProperties();
  if (!data_) return;
  timeLabel->setText(data_->timeStr());
  timeLabel->setVisible(beginsMinute());
  showBox();
  showWaiting();
  invalidateLayout();
}

void MessageListItemRenderer::showBox() {
  const QString type = MessageBoxFactory::shownType(*data_);
  if (std::exchange(shownType_, type) != type) {
    if (box_) box_->destroy();
    box_ = MessageBoxFactory::createMessageBox(type);
    addChild(box_);
  }
  madeFor_ = width();
  box_->ownerW = std::max(1.0, std::floor(width() * MessageBoxFactory::widthShare(type)));
  box_->setData(data_);
}

void MessageListItemRenderer::showWaiting() {
  // Show the busy sign only for a message that was written at least QUICK_MS ago. Calculate from the current time:
  // data_->time can come from the database, where a damaged row may have any number, and adding to it could overflow.
  const qint64 recently = Clock::instance().now() - QUICK_MS;
  const bool isSlow = data_->time <= recently;
  busy->setVisible(data_->isUnderWay && isSlow);
  wait_.stop();
  if (data_->isUnderWay && !isSlow)
    wait_.start(std::min(data_->time - recently, QUICK_MS), [this] { invalidateProperties(); });
}

void MessageListItemRenderer::measure() {
  const double time = timeLabel->visible() ? getElementPreferredHeight(*timeLabel) + TIME_GAP : 0;
  setMeasuredSize(width(), std::ceil(time + (box_ ? box_->preferredHeight() : 0) + 2 * AIR));
}

void MessageListItemRenderer::layoutContents(double width, double height) {
  if (!box_) return;
  if (width != madeFor_) return invalidateProperties();
  const double wide = box_->preferredWidth(), high = box_->preferredHeight();
  setElementSize(*timeLabel, getElementPreferredWidth(*timeLabel), getElementPreferredHeight(*timeLabel));
  setElementPosition(*timeLabel, std::round((width - timeLabel->width()) / 2), std::round(AIR));
  setElementSize(*box_, wide, high);
  const double top = std::round(height - AIR - high);
  if (isTip()) {
    bubble->graphics().clear();
    return setElementPosition(*box_, std::round((width - wide) / 2), top);
  }

  const double left = std::round(data_->isOutgoing ? width - MARGIN - wide : MARGIN);
  setElementPosition(*box_, left, top);
  setElementSize(*busy, BUSY_SIZE, BUSY_SIZE);
  setElementPosition(*busy, left - BUSY_GAP - BUSY_SIZE, std::round(top + (high - BUSY_SIZE) / 2));
  const Colors& colors = data_->isOutgoing ? OUTGOING : INCOMING;
  bubble->drawBubble(!data_->isOutgoing, pressed() ? colors.pressed : colors.normal, wide, high, RADIUS, TAIL);
  setElementPosition(*bubble, std::round(left + (data_->isOutgoing ? OUTWARDS : -OUTWARDS)), top);
}

}  // namespace velmora
