/*
 * Builds a dialog with a title strip, a list of push times and a cancel button, and reports its
 * end as a CLOSE event. A tap on a row goes to onChoice(), which sends the chosen days with the
 * caller's `data`; cancelling and removal both go to reportClose(), which sends CLOSE without a
 * choice.
 */
#include "ui/widgets/ConfirmPushTime.h"

#include "ui/alerts/IMPromptWindowEvent.h"

namespace velmora {
namespace {

constexpr double TITLE_HEIGHT = 56, BUTTON_HEIGHT = 80, ROW_HEIGHT = 68;
constexpr Style PUSH_TIME_TITLE{.color = 0xFFFFFF, .size = 23, .fontName = fonts::LIGHT, .textfieldautosize = "center"};

struct PushTime : Item {
  explicit PushTime(int days) : data(days) {}
  int data;
  QString label() const { return QString::number(data) + "天"; }
};

}  // namespace

ConfirmPushTime::ConfirmPushTime()
    : titleLabel(std::make_shared<Label>(PUSH_TIME_TITLE, "请选择推送时长")),
      pushTimeLst(std::make_shared<IMList>()),
      cancelBtn(std::make_shared<Button>(AlertButtonRow::buttonStyle(true, true), "取消")) {
  setPercentWidth(90);
  // The five rows fit exactly: 56 for the title, 5 * 68 = 340 for the rows, and 1 + 80 at the
  // bottom make 477. Adapt the height if the number of choices below changes.
  setHeight(477);
  const auto times = std::make_shared<ListOf<PushTime>>();
  for (const int days : {1, 2, 3, 5, 7}) times->append(std::make_shared<PushTime>(days));
  pushTimeLst->im_scaleLineHeight(int(ROW_HEIGHT));
  pushTimeLst->im_FontSize(32);
  // The casts here and in onChoice() rely on the list holding nothing but PushTime items.
  pushTimeLst->setTextOf([](const Item& item) { return static_cast<const PushTime&>(item).label(); });
  pushTimeLst->setItems(times);
  pushTimeLst->addEventListener(IMList::ITEM_CLICK, listener(this, &ConfirmPushTime::onChoice));
  cancelBtn->addEventListener(TouchEvent::CLICK, listener(this, &ConfirmPushTime::reportClose));
  addEventListener(REMOVED, listener(this, &ConfirmPushTime::reportClose));
}

void ConfirmPushTime::createChildren() {
  AlertPanel::createChildren();
  titleLabel->setPercentWidth(100);
  titleLabel->setTop(12);
  addElement(titleLabel);
  pushTimeLst->setPercentWidth(100);
  pushTimeLst->im_scaleTop(TITLE_HEIGHT);
  pushTimeLst->im_scaleBottom(BUTTON_HEIGHT + 1);
  addElement(pushTimeLst);
  const auto buttons = add<AlertButtonRow>(BUTTON_HEIGHT);
  buttons->setBottom(0);
  buttons->addButton(cancelBtn);
}

void ConfirmPushTime::drawBackground(double width, double height) {
  AlertPanel::drawBackground(width, height);
  const double radius = ELLIPSE_SIZE / 2;
  graphics().beginFill(0xFFAF24);
  // Fills down to the list's upper edge, wherever the layout has put it. Only the upper corners
  // are rounded.
  graphics().drawRoundRectComplex(0, 0, width, pushTimeLst->y(), radius, radius, 0, 0);
}

void ConfirmPushTime::onChoice(IndexChangeEvent& event) {
  const auto chosen = std::static_pointer_cast<PushTime>(pushTimeLst->items()->item(event.newIndex));
  dispatchEvent(IMPromptWindowEvent(IMPromptWindowEvent::CLOSE, false, false, PushTimeChoice{data, chosen->data}));
}

void ConfirmPushTime::reportClose(EventObject&) {
  dispatchEvent(IMPromptWindowEvent(IMPromptWindowEvent::CLOSE));
}

}  // namespace velmora
