/*
 * Builds one item per caption and marks the selected one by its text colour and an underline. A
 * tap only reports its index through onTap; the selection moves when setSelectIndex() is called.
 */
#include "screens/TabStrip.h"

namespace velmora {
namespace {

constexpr QRgb LIST_TAB_GROUND = 0xFFFFFF, LIST_TAB_TEXT = 0x665A52, LIST_TAB_CHOSEN = 0xF0A422;
constexpr double UNDERLINE_HEIGHT = 4;

}  // namespace

TabStrip::TabStrip(const QStringList& captions) {
  fillWidth(HEIGHT);
  setGap(0);
  for (const QString& caption : captions) {
    const auto item = add<IMTabItem>();
    item->fillParent();
    item->iconText = caption;
    item->iconTextColorNormal = LIST_TAB_TEXT;
    item->iconTextColorSelected = LIST_TAB_CHOSEN;
    // The index is taken before push_back(), so the first tab gets 0.
    item->addEventListener(TouchEvent::CLICK, [this, index = int(items_.size())](EventObject&) { onTap(index); });
    items_.push_back(item);
  }
}

void TabStrip::setSelectIndex(int index) {
  selectIndex_ = index;
  // The index must be that of an existing tab, since operator[] does not check it.
  for (const auto& item : items_) item->setSelected(item == items_[size_t(index)]);
  invalidateDisplayList();
}

void TabStrip::drawBackground(double width, double height) {
  const double each = width / double(items_.size());
  graphics().drawGround(width, height, LIST_TAB_GROUND);
  graphics().beginFill(LIST_TAB_CHOSEN);
  // With three tabs in a width of 750, index 1 is underlined from 250 to 500.
  graphics().drawRect(each * selectIndex_, height - UNDERLINE_HEIGHT, each, UNDERLINE_HEIGHT);
}

}  // namespace velmora
