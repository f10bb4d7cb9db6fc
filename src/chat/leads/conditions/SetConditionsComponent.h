#pragma once

#include "imsocket/user/BrokerItems.h"
#include "ui/component/Group.h"
#include "ui/component/TextInput.h"
#include "ui/component/ToggleSwitch.h"

namespace velmora {

// The settings for one category: whether the broker wants such customers, and in which price range. An empty field sets
// no limit.
class SetConditionsComponent : public VGroup {
 public:
  // Calls `changed` at each edit.
  SetConditionsComponent(const BrokerParam& stored, const std::function<void()>& changed);

  const BrokerParam info;  // as read from the server

  // Both return 0 while the category is switched off.
  int minPrice() const;
  int maxPrice() const;
  // Returns what is wrong with the price range; empty if it is valid.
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
