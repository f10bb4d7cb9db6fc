#pragma once

#include "model/CRMCustomerCardVO.h"
#include "ui/component/Button.h"
#include "ui/component/Group.h"

namespace velmora {

// The follow-ups of a card along a time line. The one that was added last is at the top, whatever its date.
class CRMDiaryList : public VGroup {
 public:
  CRMDiaryList();

  // With `editing`, the merchant can add and delete follow-ups. The one at the bottom cannot be deleted, since it
  // usually says how the card was created.
  void show(const QList<CRMCustomerDiarieVO>& diaries, bool editing);

  std::function<void()> onAdd;
  std::function<void(int index)> onDelete;

 private:
  std::shared_ptr<Button> addButton_;
  std::shared_ptr<VGroup> rows_;
};

// Returns the day as "2014-03-05"; an empty text for a follow-up without a time.
QString dayOf(const CRMCustomerDiarieVO& diary);

}  // namespace velmora
