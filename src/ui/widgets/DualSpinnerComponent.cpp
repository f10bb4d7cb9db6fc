/*
 * Lets the user pick a district on the left wheel and one of its zones on the right.
 * creationComplete() fills the wheels from historyVO where it can, or else has the controller load
 * the data. The controller writes into dataLeftside and dataRightside, the same lists that
 * onConfirm() reads and hands out in a new historyVO. Both ways out go through end().
 */
#include "ui/widgets/DualSpinnerComponent.h"

#include "runtime/Guard.h"
#include "ui/alerts/Hints.h"
#include "ui/core/PopUpManager.h"

namespace velmora {

DualSpinnerComponent::DualSpinnerComponent()
    : interfacetype(DualSpinnerComponentController::ESTATE_PUBLISH_LOCATION_SERVICE),
      dataLeftside(std::make_shared<Localities>()),
      dataRightside(std::make_shared<Localities>()) {
  setTitle("选择商圈");
  confirm->addEventListener(TouchEvent::CLICK, listener(this, &DualSpinnerComponent::onConfirm));
  cancle->addEventListener(TouchEvent::CLICK, listener(this, &DualSpinnerComponent::onCancel));
}

// Stands here because unique_ptr can delete the controller only where its class is complete, which
// it is not yet inside the picker's class definition.
DualSpinnerComponent::~DualSpinnerComponent() = default;

void DualSpinnerComponent::createChildren() {
  PickerPanel::createChildren();
  const auto name = [](const Item& item) { return static_cast<const DispLocal2&>(item).displocal_name; };
  leftSpinner = spinners->addSpinner(name, dataLeftside);
  rightSpinner = spinners->addSpinner(name, dataRightside);
}

void DualSpinnerComponent::creationComplete() {
  // Needs the wheels, since the controller's constructor listens to leftSpinner. interfacetype is
  // copied once, so a later change on the picker has no effect.
  controller_ = std::make_unique<DualSpinnerComponentController>(*this);
  controller_->interfacetype = interfacetype;
  if (!restore()) {
    if (historyVO && historyVO->cityID) {
      controller_->tryLoadByCityId();
    } else {
      if (dataLeftside->empty()) DLogger::log("左侧数据为空");
      // Without a city, relies on the districts that the owner has put into dataLeftside.
      leftSpinner->setSelectedIndex(0);
      controller_->leftSpinnerChangeHandler();
    }
  }
  PickerPanel::creationComplete();
}

bool DualSpinnerComponent::restore() {
  if (!historyVO || !historyVO->districts || !historyVO->selectedCommerialGroup) return false;
  // Copies the records first: `historyVO` may refer to this picker's own lists, which are overwritten below.
  const auto districts = historyVO->districts->toVector();
  const auto zones = historyVO->commerialGroups ? historyVO->commerialGroups->toVector() : Localities().toVector();
  dataLeftside->setItems(districts);
  dataRightside->setItems(zones);
  if (!historyVO->commerialGroups || !historyVO->selectedDistrict) {
    DLogger::log("没有历史数据,未赋值");
    // Still counts as restored, so that creationComplete() loads nothing over the lists just set.
    return true;
  }
  DualSpinnerComponentController::select(*leftSpinner, historyVO->selectedDistrict->displocal_id);
  DualSpinnerComponentController::select(*rightSpinner, historyVO->selectedCommerialGroup->displocal_id);
  return true;
}

void DualSpinnerComponent::onConfirm(EventObject&) {
  if (controller_->isLoading) return showPassingHint("请选择商圈", false);  // the picker stays open
  const auto result = std::make_shared<DualSpinnerVO>();
  result->selectedDistrict = dataLeftside->value(leftSpinner->selectedIndex());
  result->selectedCommerialGroup = dataRightside->value(rightSpinner->selectedIndex());
  result->districts = dataLeftside;
  result->commerialGroups = dataRightside;
  // Must be set before end(), so that the listeners to COMPLETE find the result.
  historyVO = result;
  end(EventObject::COMPLETE);
}

void DualSpinnerComponent::onCancel(EventObject&) {
  end(CANCEL);
}

void DualSpinnerComponent::end(const char* type) {
  dispatchEvent(EventObject(type));
  if (parentElement) PopUpManager::getInstance().cleanPool();
}

}  // namespace velmora
