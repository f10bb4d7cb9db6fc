#include "house/listings/PromotionTypeSelector.h"

namespace velmora {
namespace {

constexpr double SELECTOR_VEIL_ALPHA = 0.4, SELECTOR_ROW_HEIGHT = 87;

}  // namespace

PromotionTypeSelector::PromotionTypeSelector() {
  setPercentWidth(100);
  setPercentHeight(100);
  setBackgroundColor(0x000000);
  setBackgroundAlpha(SELECTOR_VEIL_ALPHA);
  setVisible(false);
  list_->setPercentWidth(100);
  list_->setHeight(SELECTOR_ROW_HEIGHT * std::size(ListingKinds::PROMOTIONS));
  list_->onChoice = [this](const auto& choice) {
    for (const ListingKind* const kind : ListingKinds::PROMOTIONS)
      if (choice->value == kind->caption) onChoice(*kind);
  };
  addEventListener(TouchEvent::CLICK, [this](EventObject&) {
    setVisible(false);
    onClose();
  });
}

void PromotionTypeSelector::open(const ListingKind& current) {
  Choices choices;
  for (const ListingKind* const kind : ListingKinds::PROMOTIONS)
    choices.push_back(std::make_shared<Choice>(kind->caption, kind->caption));
  list_->setChoices(choices, current.caption);
  setVisible(true);
}

}  // namespace velmora
