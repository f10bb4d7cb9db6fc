/*
 * Draws one picture of the image assistant as a card beside a vertical timeline, and turns taps
 * into IMImageEvents that carry the picture. setData() stores the picture and follows its status
 * and the row count. A change of status leads to commitProperties(), which sets the texts, the
 * icon and the button. A change of the count or of the row's index leads to drawBackground(),
 * because both decide where the timeline begins and ends.
 */
#include "chat/assistant/AssistantListRenderer.h"

#include "chat/assistant/AssistantEvents.h"
#include "utils/TimeShift.h"

namespace velmora {
namespace {

constexpr Style AssistantAlertStyle{.color = 0x40352D, .size = 28, .fontName = fonts::LIGHT};
constexpr Style AssistantLabelStyle{.color = 0x99928D, .size = 28, .fontName = fonts::HELVETICA};
constexpr Style AssistantResetStyle{.color = 0x0FB3EA, .size = 28, .fontName = fonts::LIGHT};
constexpr double ROW_HEIGHT = 400, TIME_LEFT = 24, TIME_TOP = 26;
// The centre of the dot on the timeline, measured from the row's top left corner. The thread runs
// through it.
constexpr QPointF KNOT{130, 48};
constexpr double KNOT_RADIUS = 9, THREAD_WIDTH = 2;
constexpr double CARD_LEFT = 164, CARD_RIGHT = 24, CARD_TOP = 24, CARD_ELLIPSE = 20, CARD_PADDING = 16;
constexpr double STATUS_HEIGHT = 76, ICON_SIZE = 32, ICON_GAP = 10, AGAIN_WIDTH = 150;
constexpr Style AGAIN{.normalBackgroundAlpha = 0, .textStyle = &AssistantResetStyle};

struct StatusLook {
  const char* text;
  const char* icon = "";
  bool hasFailed = false;
};

// Only the two failed states set hasFailed, and so only they offer the button to send again. These
// are also the two states on which ImageAssistantManager::sendAgain() acts.
StatusLook lookOf(int status) {
  switch (status) {
    case ImgAssistantData::UPLOADING:
      return {"上传中…"};
    case ImgAssistantData::SENDING:
      return {"发送中…"};
    case ImgAssistantData::SENT:
      return {"图片已发送至Velmora桌面版", "resource3_0/assistant/sendSuccess.png"};
    case ImgAssistantData::UPLOAD_FAILED:
    case ImgAssistantData::SENDING_FAILED:
      return {"图片发送失败", "resource3_0/assistant/sendFailure.png", true};
    // The app sets none of the following values, but stored rows may have them.
    case 0:
      return {""};
    case -3:
      return {"异常错误"};
    default:
      return {"其他"};
  }
}

}  // namespace

AssistantListRenderer::AssistantListRenderer() {
  setHeight(ROW_HEIGHT);
  time_ = add<Label>(AssistantLabelStyle);
  time_->setLeft(TIME_LEFT);
  time_->setTop(TIME_TOP);

  picture_ = add<Picture>();
  picture_->setScaleMode(Picture::LETTERBOX);
  picture_->setLeft(CARD_LEFT + CARD_PADDING);
  picture_->setRight(CARD_RIGHT + CARD_PADDING);
  picture_->setTop(CARD_TOP + CARD_PADDING);
  // The picture ends where the status line begins. With a row height of 400, it gets 400 - 40 - 76
  // = 284.
  picture_->setBottom(STATUS_HEIGHT);
  tellOnTap(*picture_, IMImageEvent::CLICK);

  const auto state = add<HGroup>();
  state->setLeft(CARD_LEFT + CARD_PADDING);
  state->setBottom(0);
  state->setHeight(STATUS_HEIGHT);
  state->setGap(ICON_GAP);
  state->setVerticalAlign(BoxLayout::MIDDLE);
  icon_ = state->add<BitmapImage>();
  icon_->setSize(ICON_SIZE, ICON_SIZE);
  status_ = state->add<Label>(AssistantAlertStyle);

  again_ = add<Button>(AGAIN, "重新发送");
  again_->setAlign("left");
  again_->setRight(CARD_RIGHT);
  again_->setBottom(0);
  again_->setSize(AGAIN_WIDTH, STATUS_HEIGHT);
  tellOnTap(*again_, IMImageEvent::TRY);
}

// The listener reads data_ at the time of the tap, so a row that has been given another picture
// sends the current one. It keeps the type as a bare pointer, so pass only constants that live as
// long as the row.
void AssistantListRenderer::tellOnTap(Element& part, const char* type) {
  part.addEventListener(TouchEvent::CLICK,
                        [this, type](EventObject&) { dispatchEvent(IMImageEvent(type, true, false, data_)); });
}

// Invalidates even when the picture is the same, so that the time text is worked out again. The
// old notifiers are dropped before data_ changes, so the previous picture can no longer refresh
// this row. The cast is unchecked: the list must hold only ImgAssistantData.
void AssistantListRenderer::setData(const std::shared_ptr<Item>& data) {
  invalidateProperties();
  if (data == data_) return;
  followStatus_ = {};
  followCount_ = {};
  data_ = std::static_pointer_cast<ImgAssistantData>(data);
  if (!data_) return;
  followStatus_ = data_->status.addNotifier([this] { invalidateProperties(); });
  // The count matters only to the thread, which ends in the last row. So the texts are left alone.
  followCount_ = data_->num.addNotifier([this] { invalidateDisplayList(); });
  picture_->setSource(data_->img);
  invalidateDisplayList();
}

void AssistantListRenderer::setItemIndex(int index) {
  if (std::exchange(index_, index) != index) invalidateDisplayList();
}

void AssistantListRenderer::commitProperties() {
  Group::commitProperties();
  if (!data_) return;
  const StatusLook look = lookOf(data_->status);
  time_->setText(DistanceTimeNow::getFormatTime(data_->time));
  status_->setText(look.text);
  icon_->setSource(look.icon);
  // Without an icon, its 32 and the gap of 10 are not kept free, and the text moves to the left
  // edge.
  icon_->setIncludeInLayout(*look.icon != '\0');
  again_->setVisible(look.hasFailed);
}

void AssistantListRenderer::drawBackground(double width, double height) {
  // The thread starts at the dot in the first row and ends at the dot in the last. With three rows
  // it spans 48 to 400, 0 to 400 and 0 to 48. With a single row both ends are 48, so just the dot
  // is seen.
  const double top = index_ == 0 ? KNOT.y() : 0, bottom = data_ && index_ + 1 == data_->num ? KNOT.y() : height;
  graphics().clear();
  graphics().beginFill(0xD9D3CC);
  graphics().drawRect(KNOT.x() - THREAD_WIDTH / 2, top, THREAD_WIDTH, bottom - top);
  graphics().beginFill(0xFFAF24);
  graphics().drawEllipse(KNOT.x() - KNOT_RADIUS, KNOT.y() - KNOT_RADIUS, 2 * KNOT_RADIUS, 2 * KNOT_RADIUS);
  graphics().beginFill(0xFFFFFF);
  // The card reaches the bottom of the row. The space between two cards is the CARD_TOP of the
  // next row.
  graphics().drawRoundRect(CARD_LEFT, CARD_TOP, width - CARD_LEFT - CARD_RIGHT, height - CARD_TOP, CARD_ELLIPSE);
}

}  // namespace velmora
