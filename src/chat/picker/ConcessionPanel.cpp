/*
 * Shows the discounts in a panel at the bottom and reports one only when the merchant confirms.
 * Until then a tapped entry is merely remembered in `ticked_`, so cancelling changes nothing for
 * the caller. Both buttons end in close(), which also runs when the screen below is removed or
 * paused.
 */
#include "chat/picker/ConcessionPanel.h"

#include "chat/cards/Concession.h"
#include "screens/Pressable.h"
#include "ui/component/View.h"
#include "ui/core/PopUpManager.h"
#include "ui/styles/views/ButtonStyles.h"

namespace velmora {
namespace {

constexpr double PANEL_PERCENT = 90, PANEL_HEIGHT = 540, PANEL_BAR = 85, BUTTON_MARGIN = 20;
constexpr QRgb PANEL_GROUND = 0xFFFFFF, PANEL_BAR_GROUND = 0x40352D;
constexpr double ENTRY_PADDING = 20;
constexpr Style ENTRY_TEXT{.color = 0x000000, .size = 36, .fontName = fonts::LIGHT, .maxLines = 1};
constexpr Style PANEL_TITLE{.color = 0xFFFFFF, .size = 32, .fontName = fonts::LIGHT};

// An entry in the list of discounts. It is tinted while it is selected.
class ConcessionListRenderer : public Pressable<Group>, public ItemRenderer {
 public:
  ConcessionListRenderer() {
    mouseChildren = false;
    text_->setHorizontalCenter(0);
    text_->setTop(ENTRY_PADDING);
    text_->setBottom(ENTRY_PADDING);
  }
  void setData(const std::shared_ptr<Item>& entry) override {
    // The cast relies on the list being filled from concessionArr(), which creates only Choice
    // objects. A null entry clears the text.
    text_->setText(entry ? static_cast<const Choice&>(*entry).text : QString());
  }
  void setSelected(bool selected) override {
    selected_ = selected;
    // The ground depends on `selected_`, so it must be drawn again.
    invalidateDisplayList();
  }

 private:
  void drawBackground(double, double) override { drawGround(selected_ ? TINTED : PLAIN, 0); }

  const std::shared_ptr<Label> text_ = add<Label>(ENTRY_TEXT);
  bool selected_ = false;
};

// Lists the discounts from the full fee down to no fee, both included. The number travels as text:
// 8 becomes "8", which is compared with the current value to preselect an entry, and toInt() turns
// it back into 8 after a tap.
Choices concessionArr() {
  Choices all;
  for (int tenths = Concession::FULL_FEE; tenths >= Concession::NO_FEE; --tenths)
    all.push_back(std::make_shared<Choice>(Concession::caption(tenths), QString::number(tenths)));
  return all;
}

}  // namespace

std::shared_ptr<ConcessionPanel> ConcessionPanel::open(Element& screen, int current, Chosen chosen) {
  const auto panel = std::make_shared<ConcessionPanel>(current, std::move(chosen));
  // The panel belongs to the pop-up manager, not to the screen, so it would stay open after the
  // screen has gone if it did not listen for this.
  for (const char* gone : {REMOVED, View::PAUSE_CURRNET_VIEW})
    screen.addEventListener(gone, listener(panel.get(), &ConcessionPanel::close));
  PopUpManager::getInstance().showWindow(panel, PopUpManager::POPUP_ALIGN_BOTTOM, PopUpManager::MOTION_SLIDE_FROM_DOWN);
  return panel;
}

// `ticked_` starts with the current value. Confirming without a tap therefore reports that value
// again, even if no entry in the list has it.
ConcessionPanel::ConcessionPanel(int current, Chosen chosen) : ticked_(current), chosen_(std::move(chosen)) {
  setPercentWidth(PANEL_PERCENT);
  setHeight(PANEL_HEIGHT);
  setBackgroundColor(PANEL_GROUND);

  const auto bar = add<Group>();
  bar->fillWidth(PANEL_BAR);
  bar->setBackgroundColor(PANEL_BAR_GROUND);
  addButton(*bar, "取消", &ConcessionPanel::close)->setLeft(BUTTON_MARGIN);
  const auto titleLabel = bar->add<Label>(PANEL_TITLE, "选择中介费折扣");
  titleLabel->centerInParent();
  addButton(*bar, "确定", &ConcessionPanel::confirm)->setRight(BUTTON_MARGIN);

  const auto concessionList = add<ChoiceList>();
  concessionList->setRenderer<ConcessionListRenderer>();
  // The list takes the space below the bar: 540 - 85 = 455 high.
  concessionList->fillBetween(PANEL_BAR, 0);
  concessionList->setChoices(concessionArr(), QString::number(current));
  concessionList->onChoice = [this](const auto& choice) { ticked_ = choice->value.toInt(); };
}

std::shared_ptr<Button> ConcessionPanel::addButton(Group& bar, const QString& caption,
                                                   void (ConcessionPanel::*tapped)(EventObject&)) {
  const auto button = bar.add<Button>(views::AssistantButtonStyle, caption);
  button->setHeight(PANEL_BAR);
  button->addEventListener(TouchEvent::CLICK, listener(this, tapped));
  return button;
}

void ConcessionPanel::confirm(EventObject& event) {
  // Closing may release the last other reference to the panel, but `chosen_` and `ticked_` are
  // still needed afterwards.
  const auto held = shared_from_this();
  close(event);
  chosen_(ticked_);
}

void ConcessionPanel::close(EventObject&) {
  // cleanPool() is not told which panel to close. Without this check, a late call, for example
  // when the screen is removed after the panel has closed, could close another pop-up.
  if (stage()) PopUpManager::getInstance().cleanPool();
}

}  // namespace velmora
