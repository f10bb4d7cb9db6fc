#include "house/listings/PromotionTypeSelector.h"

#include "screens/pickers/ChoiceList.h"
#include "ui/core/PopUpManager.h"

namespace velmora {
namespace {

constexpr double SELECTOR_ROW_HEIGHT = 87;

}  // namespace

void choosePromotion(const ListingKind& current, double top, std::function<void(const ListingKind&)> chosen) {
  Choices choices;
  for (const ListingKind* const kind : ListingKinds::PROMOTIONS)
    choices.push_back(std::make_shared<Choice>(kind->caption, kind->caption));
  const auto selector = std::make_shared<VGroup>();
  selector->setPercentWidth(100);
  selector->setPaddingTop(top);
  const auto list = selector->add<ChoiceList>();
  list->setPercentWidth(100);
  list->setHeight(SELECTOR_ROW_HEIGHT * double(choices.size()));
  list->setChoices(choices, current.caption);
  list->onChoice = [&selector = *selector, chosen = std::move(chosen)](const auto& choice) {
    const auto held = selector.shared_from_this();  // with this function in it
    PopUpManager::getInstance().cleanPool();
    for (const ListingKind* const kind : ListingKinds::PROMOTIONS)
      if (choice->value == kind->caption) chosen(*kind);
  };
  PopUpManager::getInstance().showWindow(selector, PopUpManager::POPUP_ALIGN_TOP, PopUpManager::MOTION_NONE, true);
}

}  // namespace velmora
