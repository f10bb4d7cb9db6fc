/*
 * Shows the offered kinds of promotion in a pop-up and passes the chosen one on after the pop-up
 * has closed. A caption is both the text and the value of a choice, and the kind is found again by
 * it, so no two offered kinds may have the same caption.
 */
#include "house/listings/PromotionTypeSelector.h"

#include "screens/pickers/ChoiceList.h"
#include "ui/core/PopUpManager.h"

namespace velmora {
namespace {

constexpr double SELECTOR_ROW_HEIGHT = 87;

}  // namespace

void startShowPromotionTypeSelection(const ListingKind& current, double top,
                                     std::function<void(const ListingKind&)> chosen) {
  Choices choices;
  for (const ListingKind* const kind : HousePromotionType::OFFERED)
    choices.push_back(std::make_shared<Choice>(kind->caption, kind->caption));
  const auto promotionTypeSelectionLayer = std::make_shared<VGroup>();
  promotionTypeSelectionLayer->setPercentWidth(100);
  promotionTypeSelectionLayer->setPaddingTop(top);
  const auto promotionTypeSelectionList = promotionTypeSelectionLayer->add<ChoiceList>();
  // The height follows from the number of choices: four of them would take 4 * 87 = 348.
  promotionTypeSelectionList->fillWidth(SELECTOR_ROW_HEIGHT * double(choices.size()));
  promotionTypeSelectionList->setChoices(choices, current.caption);
  // The layer is captured by reference because it owns the list, which owns this function. A
  // shared pointer here would form a cycle, and the layer would never be destroyed.
  promotionTypeSelectionList->onChoice = [&promotionTypeSelectionLayer = *promotionTypeSelectionLayer,
                                          chosen = std::move(chosen)](const auto& choice) {
    // Keep the pop-up alive until this function has ended: cleanPool() closes it, and would otherwise destroy this
    // function while it runs.
    const auto held = promotionTypeSelectionLayer.shared_from_this();
    // This comes before chosen(), so that a pop-up opened by chosen() is not closed along with
    // this one.
    PopUpManager::getInstance().cleanPool();
    for (const ListingKind* const kind : HousePromotionType::OFFERED)
      if (choice->value == kind->caption) chosen(*kind);
  };
  PopUpManager::getInstance().showWindow(promotionTypeSelectionLayer, PopUpManager::POPUP_ALIGN_TOP,
                                         PopUpManager::MOTION_NONE, true);
}

}  // namespace velmora
