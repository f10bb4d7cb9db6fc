#include "posting/form/PostHouseFurnitureWindow.h"

#include "forms/fields/ParmLayout.h"
#include "runtime/Scroller.h"
#include "ui/core/PopUpManager.h"
#include "ui/styles/LabelStyles.h"
#include "ui/styles/views/ButtonStyles.h"
#include "ui/styles/views/CheckBoxStyles.h"
#include "ui/widgets/BackAbleHeaderBar.h"

namespace velmora {
namespace {

constexpr double CONFIRM_HEIGHT = 88;

}  // namespace

PostHouseFurnitureWindow::PostHouseFurnitureWindow(CheckItems items, std::function<void()> closed)
    : items_(std::move(items)), closed_(std::move(closed)) {
  fillParent();
  setBackgroundColor(0xFFFFFF);
  const auto headerBar = add<BackAbleHeaderBar>("房屋配置");
  headerBar->addEventListener(BackAbleHeaderBar::BACK, listener(this, &PostHouseFurnitureWindow::onClose));

  const auto rows = std::make_shared<VGroup>();
  rows->setGap(0);
  allItemStatusCheckBox_ = addRow(*rows, "全选", [this] {
    allItemStatusCheckBox_->setSelected(!allItemStatusCheckBox_->selected());
    for (const auto& item : items_) item->selected = allItemStatusCheckBox_->selected();
  });
  for (const auto& item : items_)
    boxes_.push_back(addRow(*rows, item->label, [item] { item->selected = !item->selected; }));
  showTicks();

  const auto settingList = add<Scroller>();
  settingList->fillBetween(headerBar->headBarHeight, CONFIRM_HEIGHT + 2 * GroupItem::MARGIN);
  settingList->setViewport(rows);

  const auto confirm = add<Button>(views::PostButtonStyle, "确定");
  confirm->setSides(GroupItem::MARGIN);
  confirm->setBottom(GroupItem::MARGIN);
  confirm->setHeight(CONFIRM_HEIGHT);
  confirm->addEventListener(TouchEvent::CLICK, listener(this, &PostHouseFurnitureWindow::onClose));
}

// Adds a row that can be tapped anywhere; its box only shows the state.
std::shared_ptr<CheckBox> PostHouseFurnitureWindow::addRow(VGroup& rows, const QString& label,
                                                           std::function<void()> tapped) {
  const auto row = rows.add<GroupItem>();
  row->mouseChildren = false;
  row->add<Label>(styles::BlackLabel_34, label)->setPercentWidth(100);
  row->addEventListener(TouchEvent::CLICK, [this, tapped = std::move(tapped)](EventObject&) {
    tapped();
    showTicks();
  });
  return row->add<CheckBox>(views::CheckBoxStyle);
}

void PostHouseFurnitureWindow::showTicks() {
  for (size_t i = 0; i < items_.size(); ++i) boxes_[i]->setSelected(items_[i]->selected);
  if (!items_.empty()) allItemStatusCheckBox_->setSelected(std::ranges::all_of(boxes_, &CheckBox::selected));
}

void PostHouseFurnitureWindow::onClose(EventObject&) {
  const auto held = shared_from_this();
  PopUpManager::getInstance().cleanPool();
  closed_();
}

void PostHouseFurnitureWindowController::show(const std::function<void()>& closed, const CheckItems& items) {
  PopUpManager::getInstance().showWindow(std::make_shared<PostHouseFurnitureWindow>(items, closed));
}

}  // namespace velmora
