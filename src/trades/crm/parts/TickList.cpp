#include "crm/parts/TickList.h"

#include "ui/styles/LabelStyles.h"

namespace velmora {
namespace {

constexpr double BESIDE_TICK = 96;

}  // namespace

CRMCandidateRow::CRMCandidateRow(double height)
    : CRMRow(height),
      lines(addBetween<VGroup>(BESIDE_TICK, MARGIN)),
      tick_(addBetween<BitmapImage>(MARGIN, {})),
      name_(lines->add<CRMLine>()->addRest(styles::BlackLabel_34)) {}

void CRMCandidateRow::show(const CRMCandidateVO& candidate) {
  name_->setText(candidate.contact.name);
  const auto showTick = [this] {
    tick_->setSource(record<CRMCandidateVO>().selected ? "resource3_0/icon/radioSelectd.png"
                                                       : "resource3_0/icon/radioNormal.png");
  };
  showTick();
  following_ = record<CRMCandidateVO>().selected.addNotifier(showTick);
}

}  // namespace velmora
