/*
 * Shows the terms from a text file in a text area that cannot be edited. The constructor adds only
 * a busy indicator; showText() builds the text area once the screen is created, and the indicator
 * goes when the text area is created in turn.
 */
#include "shell/terms/TiaoKuanWindow.h"

#include "runtime/Assets.h"

namespace velmora {

TiaoKuanWindow::TiaoKuanWindow() : Screen("服务协议") {
  name = "terms";
  addEventListener(CREATION_COMPLETE, listener(this, &TiaoKuanWindow::showText));
  busy_ = add<BusyIndicator>(64);
  busy_->centerInParent();
}

void TiaoKuanWindow::showText(EventObject&) {
  removeEventListener(CREATION_COMPLETE, listener(this, &TiaoKuanWindow::showText));
  QFile file(Assets::file("res/agreement.txt"));
  // After a failure, readAll() returns nothing, so the screen opens without text.
  if (!file.open(QIODevice::ReadOnly)) DLogger::log("no text at " + file.fileName(), DLogger::ERROR);
  text_ = std::make_shared<IMTextArea>();
  text_->setRule(&TextRules::editable, false);
  text_->setStyle({.color = 0xFF40352D, .sizePx = 28, .lineHeightPx = 44});
  const double side = 32;
  text_->setPadding({side, 24, side, 24});
  text_->setText(QString::fromUtf8(file.readAll()));
  text_->setPercentWidth(100);
  text_->im_scaleTop(headerBar->headBarHeight);
  text_->im_scaleBottom(0);
  text_->addEventListener(CREATION_COMPLETE, [this](EventObject&) { removeElement(busy_.get()); });
  addElement(text_);
}

void TiaoKuanWindow::leave() {
  // The exchange empties text_, so a second call does not remove the text twice.
  if (const auto text = std::exchange(text_, nullptr)) removeElement(text.get());
  close();
}

}  // namespace velmora
