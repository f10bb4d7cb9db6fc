#pragma once

#include "crm/CRMCustomerEvents.h"
#include "crm/parts/CRMList.h"
#include "crm/parts/CRMParts.h"
#include "crm/parts/CRMRow.h"

namespace velmora {

// A person who can be ticked in a list.
struct CRMCandidateVO : PullDropListDataItem {
  CRMContactVO contact;
  CardPtr customerData;  // the person's card; null in a list of contacts
  QProperty<bool> selected;
};

// A row with a person's tick and name. The tick is updated whenever `selected` changes. A derived row adds further
// lines.
class CRMCandidateRow : public CRMRow<CRMCandidateVO> {
 public:
  explicit CRMCandidateRow(double height = ONE_LINE_HEIGHT);

 protected:
  void show(const CRMCandidateVO& candidate) override;

  const std::shared_ptr<VGroup> lines;

 private:
  const std::shared_ptr<BitmapImage> tick_;
  const std::shared_ptr<Label> name_;
  QPropertyNotifier following_;
};

// A list in which a tap on a row ticks or unticks it.
template <class Row = CRMCandidateRow>
class TickList : public CRMList<Row> {
 public:
  TickList() {
    this->onTap = [this](const std::shared_ptr<CRMCandidateVO>& tapped) {
      if (!tapped->selected && mayTick && !mayTick()) return;
      tapped->selected = !tapped->selected;
      if (onTicks) onTicks();
    };
  }

  std::function<bool()> mayTick;  // called before a tap ticks a row; false prevents it. Null: every row can be ticked
  std::function<void()> onTicks;

  void offer(const CRMContacts& contacts, const QString& noticeOfNone = {}) {
    std::vector<std::shared_ptr<CRMCandidateVO>> candidates;
    for (const CRMContactVO& contact : contacts)
      candidates.emplace_back(std::make_shared<CRMCandidateVO>())->contact = contact;
    this->show(candidates, noticeOfNone);
  }
  void tickAll(bool ticked) {
    for (const auto& candidate : this->records()) candidate->selected = ticked;
    if (onTicks) onTicks();
  }
  CRMContacts ticked() const {
    CRMContacts contacts;
    for (const auto& candidate : this->records())
      if (candidate->selected) contacts += candidate->contact;
    return contacts;
  }
  QStringList tickedNumbers() const {
    QStringList numbers;
    for (const CRMContactVO& contact : ticked()) numbers += contact.tel;
    return numbers;
  }
};

}  // namespace velmora
