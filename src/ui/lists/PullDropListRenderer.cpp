/*
 * Shows a row either as a record or as one of the list's prompts, depending on promptState.
 * setData() only stores the record and asks for a new pass. commitProperties() then hides or
 * restores the content of the derived class and picks the parts of the prompt, and
 * layoutContents() places them.
 */
#include "ui/lists/PullDropListRenderer.h"

namespace velmora {
namespace {

constexpr Style TEXT{.color = 0x665A52, .size = 24};
constexpr double PROMPT_ROW_HEIGHT = 80;

}  // namespace

// Does not return early for the same record, since promptState can change in place, as when the
// list turns REFRESHING into REFRESHED.
void PullDropListRenderer::setData(const std::shared_ptr<Item>& data) {
  _data = std::static_pointer_cast<PullDropListDataItem>(data);
  invalidateProperties();
  invalidateLayout();
}

void PullDropListRenderer::setVisible(bool visible) {
  Component::setVisible(visible);
  // Stops the busy indicator, which would otherwise go on turning unseen. commitProperties() shows it again if needed.
  if (!visible && _busy) _busy->setVisible(false);
}

void PullDropListRenderer::createChildren() {
  Component::createChildren();
  _busy = add<BusyIndicator>(40, 0x40352D);
  _icon = add<RichBitmapImage>("resource3_0/icon/updateSuccessLittle.png");
  _label = add<Label>(TEXT);
  _busy->mouseEnabled = _icon->mouseEnabled = _icon->mouseChildren = _label->mouseEnabled = false;
  for (Element* const part :
       {static_cast<Element*>(_busy.get()), static_cast<Element*>(_icon.get()), static_cast<Element*>(_label.get())})
    part->setVisible(false);
}

void PullDropListRenderer::hideContent(bool hide) {
  if (std::exchange(contentHidden_, hide) == hide) return;
  if (!hide) {
    // Shows again only what this method has hidden itself, so a child that was already hidden
    // before the prompt stays hidden. Children destroyed in the meantime are skipped, as the weak
    // pointers do not keep them alive.
    for (const auto& child : std::exchange(hidden_, {}))
      if (const auto shown = child.lock()) shown->setVisible(true);
    return;
  }
  graphics().clear();
  for (int i = 0; i < numChildren(); ++i) {
    const auto& child = childAt(i);
    if (child == _busy || child == _icon || child == _label || !child->visible()) continue;
    child->setVisible(false);
    hidden_.push_back(child);
  }
}

void PullDropListRenderer::commitProperties() {
  Component::commitProperties();
  const quint32 state = _data ? _data->promptState.value() : PullDropListDataItem::DATA;
  hideContent(isPrompt());
  mouseEnabled = !isPrompt();  // a prompt, such as "加载更多" (loading more), cannot be selected
  _busy->setVisible(state == PullDropListDataItem::REFRESHING || state == PullDropListDataItem::LOADING_MORE);
  _icon->setVisible(state == PullDropListDataItem::REFRESHED);
  _label->setVisible(state == PullDropListDataItem::REFRESHED || state == PullDropListDataItem::LOADING_MORE);
  _label->setText(state == PullDropListDataItem::REFRESHED ? "刷新成功" : "加载更多");
}

void PullDropListRenderer::measure() {
  setMeasuredSize(width(), PROMPT_ROW_HEIGHT);
}

void PullDropListRenderer::layoutContents(double w, double h) {
  Component::layoutContents(w, h);
  if (!isPrompt()) return;
  const quint32 state = _data->promptState;
  if (state == PullDropListDataItem::REFRESHED) {
    setElementSize(*_icon, getElementPreferredWidth(*_icon), getElementPreferredHeight(*_icon));
    return placePair(*_icon, 8, w, h);
  }
  // In a row of 640 by 80, the indicator is 40 by 40. For REFRESHING it stands alone, at x = (640
  // - 40) / 2 = 300 and y = 20.
  setElementSize(*_busy, h / 2, h / 2);
  if (state == PullDropListDataItem::LOADING_MORE) return placePair(*_busy, 4, w, h);
  setElementPosition(*_busy, (w - h / 2) / 2, h / 4);
}

// Centres the sign and the label as one block, so the sign must have its size already. With w =
// 640, a sign 40 wide, a gap of 4 and a text 96 wide, x = (640 - 140) / 2 = 250, and the label
// begins at 294.
void PullDropListRenderer::placePair(Element& sign, double gap, double w, double h) {
  const double tw = getElementPreferredWidth(*_label), th = getElementPreferredHeight(*_label);
  const double x = (w - (sign.width() + gap + tw)) / 2;
  setElementPosition(sign, x, (h - sign.height()) / 2);
  setElementSize(*_label, tw, th);
  setElementPosition(*_label, x + sign.width() + gap, (h - th) / 2);
}

}  // namespace velmora
