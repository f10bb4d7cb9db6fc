#pragma once

#include "model/CRMCustomerCardVO.h"
#include "ui/component/Button.h"
#include "ui/component/Group.h"

namespace velmora {

// The follow-ups of a card along a line of time, the newest at the top.
class CRMDiaryList : public VGroup {
 public:
  CRMDiaryList();

  // While it is edited, one can be added, and each deleted but the last, which tells of the card's making.
  void show(const QList<CRMCustomerDiarieVO>& diaries, bool editing);

  std::function<void()> onAdd;
  std::function<void(int index)> onDelete;

 private:
  std::shared_ptr<Button> addButton_;
  std::shared_ptr<VGroup> rows_;
};

// As "2014-03-05"; empty for an entry without a time.
QString dayOf(const CRMCustomerDiarieVO& diary);

}  // namespace velmora
