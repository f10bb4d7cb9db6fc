#pragma once

#include "imsocket/user/BrokerItems.h"
#include "ui/component/Group.h"
#include "ui/component/TextInput.h"
#include "ui/component/ToggleSwitch.h"

namespace velmora {

// Whether the broker wants customers of one category, and in which range of prices. An empty field sets no limit.
class SetConditionsComponent : public VGroup {
 public:
  // The function hears of each edit.
  SetConditionsComponent(const BrokerParam& stored, const std::function<void()>& changed);

  const BrokerParam info;  // as the server had it

  // Both are 0 while it is switched off.
  int minPrice() const;
  int maxPrice() const;
  // What is wrong with the range; empty when nothing is.
  QString complaint() const;

 private:
  std::shared_ptr<TextInput> addPrice(const QString& prompt, int price, const std::function<void()>& changed);
  void showPrices();

  QString title_;
  std::shared_ptr<ToggleSwitch> checkBox_;
  std::shared_ptr<HGroup> prices_;
  std::shared_ptr<TextInput> moneyOne_, moneyTwo_;
};

}  // namespace velmora
