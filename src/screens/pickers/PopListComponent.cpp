/*
 * Shows a list with sections as a pop-up and reports the tapped row. The rows are set before the
 * list gets them, and both ways out go through cleanPool(). show() uses shared_from_this(), so the
 * object must be owned by a shared_ptr.
 */
#include "screens/pickers/PopListComponent.h"

#include "ui/core/PopUpManager.h"

namespace velmora {

PopListComponent::PopListComponent(const QString& title, const Choices& dataList, OnChoice chosen)
    : headerBar(add<BackAbleHeaderBar>(title)), brandList(add<ClassifyIndexList>()), chosen_(std::move(chosen)) {
  fillParent();
  setBackgroundColor(0xFFFFFF);
  headerBar->addEventListener(BackAbleHeaderBar::BACK, listener(this, &PopListComponent::onBack));
  rows_->setItems(dataList);
  brandList->fillBetween(headerBar->headBarHeight, 0);
  brandList->list->setItems(rows_);
  brandList->list->addEventListener(List::ITEM_CLICK, listener(this, &PopListComponent::onRowTap));
}

void PopListComponent::show() {
  PopUpManager::getInstance().showWindow(std::static_pointer_cast<Element>(shared_from_this()),
                                         PopUpManager::POPUP_ALIGN_TOP);
}

void PopListComponent::onBack(EventObject&) {
  PopUpManager::getInstance().cleanPool();
}

void PopListComponent::onRowTap(IndexChangeEvent& event) {
  const auto row = rows_->at(event.newIndex);
  // A row with classifyFlag is not a choice, so a tap on it leaves the pop-up open.
  if (row->classifyFlag) return;
  // The pop-up may lose its last other owner in cleanPool(), but chosen_ is needed after that.
  // Closing first lets chosen_ open a pop-up that is not closed at once.
  const auto held = shared_from_this();
  PopUpManager::getInstance().cleanPool();
  chosen_(row);
}

}  // namespace velmora
