#pragma once

#include "house/listings/ListingKinds.h"
#include "screens/pickers/ChoiceList.h"

namespace velmora {

// The kinds of promotion, hanging from the top of a veil over its parent. Any tap on it closes it. It begins closed.
class PromotionTypeSelector : public Group {
 public:
  PromotionTypeSelector();

  std::function<void(const ListingKind&)> onChoice;
  std::function<void()> onClose;

  void open(const ListingKind& current);

 private:
  const std::shared_ptr<ChoiceList> list_ = add<ChoiceList>();
};

}  // namespace velmora
