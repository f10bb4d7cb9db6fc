/*
 * Puts a busy indicator and a text above a cancel button. The button's tap and the dialog's
 * removal end in the same handler, which only sends an event: taking the dialog off the screen is
 * left to the listener.
 */
#include "ui/widgets/LoadingWindow.h"

#include "ui/alerts/IMPromptWindowEvent.h"
#include "ui/styles/views/ButtonStyles.h"

namespace velmora {
namespace {

constexpr double CANCEL_HEIGHT = 88;
constexpr Style PROMPT{.color = 0x40352D, .size = 34, .fontName = fonts::LIGHT};

}  // namespace

LoadingWindow::LoadingWindow(const QString& promptText)
    : loadingLabel(std::make_shared<Label>(PROMPT, promptText)),
      okBtn(std::make_shared<Button>(views::LoadingButtonStyle, "取消")) {
  setSize(540, 250);
  addEventListener(TouchEvent::DOWN, listener(this, &LoadingWindow::onTouchDown));
  addEventListener(REMOVED, listener(this, &LoadingWindow::reportClose));
  okBtn->addEventListener(TouchEvent::CLICK, listener(this, &LoadingWindow::reportClose));
}

void LoadingWindow::createChildren() {
  AlertPanel::createChildren();
  const auto loadingGroup = add<Group>();
  // Leaves out the button row and 1 more at the bottom, so that the content is centred in the
  // remaining 250 - 89 = 161, not in the whole dialog.
  loadingGroup->fillBetween(0, CANCEL_HEIGHT + 1);
  const auto loadingHGroup = loadingGroup->add<HGroup>();
  loadingHGroup->centerInParent();
  loadingHGroup->setGap(20);
  loadingHGroup->setVerticalAlign(BoxLayout::MIDDLE);
  loadingHGroup->add<BusyIndicator>(48, 0xFFAF24);
  // Only the width is limited in practice: a long text has to grow in height.
  loadingLabel->setMaxSize(420, 1e9);
  loadingHGroup->addElement(loadingLabel);
  const auto buttons = add<AlertButtonRow>(CANCEL_HEIGHT);
  buttons->setBottom(0);
  buttons->addButton(okBtn);
}

void LoadingWindow::reportClose(EventObject&) {
  dispatchEvent(IMPromptWindowEvent(IMPromptWindowEvent::CLOSE));
}

}  // namespace velmora
