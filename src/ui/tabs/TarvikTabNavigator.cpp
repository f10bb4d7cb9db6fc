/*
 * Builds a bar of tabs from XML and switches between their views. setViewXML() fills tabs_ and, if
 * there is a style, bar_ in the same order, so one index serves for both. Presses and names lead
 * to setIndex(), which marks the item, hides the other views, creates the missing one and then
 * sends the event. Navigators can also be registered by name, and the registry destroys one when
 * it is replaced or deleted.
 */
#include "ui/tabs/TarvikTabNavigator.h"

#include <pugixml.hpp>

#include "runtime/Guard.h"

namespace velmora {

TarvikTabNavigator::TarvikTabNavigator() {
  content_->setPercentWidth(100);
  content_->setTop(0);
  bar_->setPercentWidth(100);
  bar_->setGap(0);
  bar_->setBottom(0);
  setTabHeight(tabHeight_);
  addElement(content_);
  addElement(bar_);
}

void TarvikTabNavigator::setTabHeight(double height) {
  tabHeight_ = height;
  // The content ends where the bar begins, so both need the same height.
  content_->setBottom(height);
  bar_->setHeight(height);
  invalidateDisplayList();
}

void TarvikTabNavigator::setViewXML(const QString& xml) {
  pugi::xml_document document;
  const QByteArray bytes = xml.toUtf8();
  // Parsing comes before reset(), so malformed XML throws while the present tabs are still intact.
  if (!document.load_buffer(bytes.constData(), size_t(bytes.size()))) throw Error("面初始化XML错误");
  viewXML_ = xml;
  reset();
  for (const pugi::xml_node& node : document.document_element().children()) {
    // Skips comments and text between the elements, which would otherwise become tabs.
    if (node.type() != pugi::node_element) continue;
    const auto attribute = [&node](const char* name) { return QString::fromUtf8(node.attribute(name).value()); };
    tabs_.push_back({attribute("name"), attribute("clazz"), nullptr});
    // Without a style, the tab is still recorded and can be selected by index or name, but has no
    // item in the bar.
    if (!style()) continue;
    const auto item = std::make_shared<TarvikTabItem>();
    if (style()->tabStyle) item->setStyle(*style()->tabStyle);
    item->setText(attribute("tabText"));
    item->normalIcon = attribute("normalIcon");
    item->selectedIcon = attribute("selectedIcon");
    item->addEventListener(TouchEvent::DOWN, listener(this, &TarvikTabNavigator::onPress));
    bar_->addElement(item);
  }
}

// The loop relies on destroy() to take each item out of the bar. Items and views go in reverse
// order, last one first.
void TarvikTabNavigator::reset() {
  while (bar_->numChildren()) itemAt(bar_->numChildren() - 1).destroy();
  for (auto tab = tabs_.rbegin(); tab != tabs_.rend(); ++tab) {
    if (auto* view = dynamic_cast<IDestroyable*>(tab->instance.get())) view->destroy();
    if (tab->instance) tab->instance->removeFromParent();
  }
  tabs_.clear();
  // With -1, selecting tab 0 of the next set counts as a change and creates its view.
  index_ = -1;
}

void TarvikTabNavigator::onPress(EventObject& event) {
  // The position in the bar is also the index in tabs_.
  setIndex(bar_->childIndex(static_cast<Element*>(event.currentTarget())));
}

void TarvikTabNavigator::setIndex(int index) {
  // Selecting the current tab again does nothing and sends no event.
  if (std::exchange(index_, index) == index) return;
  if (index < 0 || index >= int(tabs_.size())) throw Error("index切换错误");
  for (int i = 0; i < bar_->numChildren(); ++i) itemAt(i).setSelected(i == index);
  for (const Tab& tab : tabs_)
    if (tab.instance) tab.instance->setVisible(&tab == &tabs_[size_t(index)]);
  // The view is made on the first visit and kept in the tab, so later visits find it as it was
  // left. A class name that is not registered throws.
  if (Tab& tab = tabs_[size_t(index)]; !tab.instance) {
    const ViewClass viewClass = ViewClass::byName(tab.clazz);
    if (!viewClass) throw Error("view实例初始化错误");
    const auto view = tab.instance = viewClass.make();
    view->fillParent();
    content_->addElement(view);
  }
  dispatchEvent(EventObject(TAB_INDEX_CHANGE));
}

int TarvikTabNavigator::indexOf(const QString& name) const {
  for (size_t i = 0; i < tabs_.size(); ++i)
    if (tabs_[i].name == name) return int(i);
  return -1;
}

void TarvikTabNavigator::setTabWithName(const QString& name) {
  if (tabs_.empty()) return;
  // An unknown name gives -1 and leaves the selection as it is, whereas an empty one means tab 0.
  if (const int index = name.isEmpty() ? 0 : indexOf(name); index >= 0) setIndex(index);
}

void TarvikTabNavigator::changeTabFlag(const QString& name, bool show) {
  const int index = indexOf(name);
  // The bar has fewer items than there are tabs if no style was set, hence the check against the
  // bar.
  if (index >= 0 && index < bar_->numChildren()) itemAt(index).setShowFlag(show);
}

std::shared_ptr<Element> TarvikTabNavigator::getViewWithIndex(int index) const {
  return index >= 0 && index < int(tabs_.size()) ? tabs_[size_t(index)].instance : nullptr;
}

void TarvikTabNavigator::drawBackground(double width, double height) {
  graphics().clear();
  if (!style()) return;
  graphics().beginFill(style()->tabBackgroundColor.value_or(0));
  // The bar covers the lowest part: with a height of 1136 and tabs of 98, it starts at y = 1038.
  // The border is a line of one pixel along its top edge.
  graphics().drawRect(0, height - tabHeight_, width, tabHeight_);
  graphics().beginFill(style()->tabBorderColor.value_or(0));
  graphics().drawRect(0, height - tabHeight_, width, 1);
}

void TarvikTabNavigator::destroy() {
  Group::destroy();
  reset();
}

QHash<QString, std::shared_ptr<TarvikTabNavigator>>& TarvikTabNavigatorInstance::instances() {
  // Created on first use, so it is ready even if called while other static objects are being set
  // up.
  static QHash<QString, std::shared_ptr<TarvikTabNavigator>> all;
  return all;
}

void TarvikTabNavigatorInstance::saveInstance(const QString& name,
                                              const std::shared_ptr<TarvikTabNavigator>& navigator) {
  // Saving the same navigator again must stop here, as deleteInstance() would destroy it.
  if (getInstance(name) == navigator) return;
  deleteInstance(name);
  instances()[name] = navigator;
}

void TarvikTabNavigatorInstance::deleteInstance(const QString& name) {
  // take() removes the entry before destroy() runs, so the name no longer leads to a navigator
  // that is being torn down. For an unknown name it returns null, and nothing happens.
  if (const auto navigator = instances().take(name)) navigator->destroy();
}

}  // namespace velmora
