/*
 * Lays out a centred row of tiles, each of which listens to its own touches and reports a tap with
 * the id it was given. The ids are the constants of CommonToolsGroupCom, which DeskController
 * compares to choose the screen to open.
 */
#include "desk/CommonToolsGroupCom.h"

#include "events/CarWorkbenchEvent.h"

namespace velmora {
namespace {

constexpr Style CAPTION{.color = 0x40352D, .size = 28, .fontName = fonts::LIGHT};
constexpr double HEIGHT = 250, TILE_WIDTH = 200;

// A tool: its icon above its name. The icon turns paler while it is pressed.
class Tile : public VGroup {
 public:
  Tile(const QString& id, const QString& sign, const QString& caption)
      : id_(id), picture_(std::make_shared<RichBitmapImage>(sign)) {
    setWidth(TILE_WIDTH);
    setPercentHeight(100);
    setGap(16);
    setHorizontalAlign(BoxLayout::MIDDLE);
    setVerticalAlign(BoxLayout::MIDDLE);
    setBackgroundColor(0xFFFFFF);
    setBackgroundAlpha(0);
    mouseChildren = false;
    addElement(picture_);
    add<Label>(CAPTION, caption);
    for (const char* type : {TouchEvent::DOWN, TouchEvent::UP, TouchEvent::OUT, TouchEvent::CLICK})
      addEventListener(type, listener(this, &Tile::onTouch));
  }

 private:
  void onTouch(TouchEvent& event) {
    // Each of the other three events restores the icon, so it does not stay pale when the finger
    // slides off the tile.
    picture_->setAlpha(event.type() == QLatin1String(TouchEvent::DOWN) ? 0.5 : 1);
    if (event.type() == QLatin1String(TouchEvent::CLICK))
      dispatchEvent(CarWorkbenchEvent(CarWorkbenchEvent::CAR_COMMON_TOOLS_CLICK, true, false, id_));
  }

  const QString id_;
  const std::shared_ptr<RichBitmapImage> picture_;
};

}  // namespace

CommonToolsGroupCom::CommonToolsGroupCom(bool isSimple) {
  fillWidth(HEIGHT);
  setBackgroundColor(0xF5F2F0);
  const auto row = add<HGroup>();
  row->setPercentHeight(100);
  row->setHorizontalCenter(0);
  row->setGap(0);
  row->add<Tile>(IMAGE_ASSISTANT, "resource3_0/desk/imgAssistant.png", "发图助手");
  // The image assistant is then the only tile, and the row's centring keeps it in the middle. With
  // all three tiles, the row is 600 wide.
  if (isSimple) return;
  row->add<Tile>(TAX, "resource3_0/desk/tax.png", "税费计算");
  row->add<Tile>(MORTGAGE, "resource3_0/desk/mortgage.png", "房贷计算");
}

}  // namespace velmora
