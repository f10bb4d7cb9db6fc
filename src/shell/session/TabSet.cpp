/*
 * Picks the set of tabs by trade first, and within some trades by membership or kind of recruiter.
 * The memberships are read at the time of the call, so ask again when they change.
 */
#include "shell/session/TabSet.h"

#include "model/BaseIdentityChoose.h"
#include "model/CarWorkbenchData.h"
#include "model/WorkBenchData.h"

namespace velmora {

TabSet tabSetOf(int industryId, int recruiterKind) {
  const int membership = WorkBenchData::getInstance().vipType;
  switch (industryId) {
    case BaseIdentityChooseType::HOUSE:
      return membership == QrnFatherType::QRN_FATHER_TYPE_FANGCHAN ? TabSet::HOUSE_MEMBER : TabSet::GENERAL;
    case BaseIdentityChooseType::CAR: {
      // A car membership of version "1.0" gets CAR, as if there were none.
      const bool isOld = CarWorkbenchData::getInstance().vipVervsion.value() == "1.0";
      return membership == QrnFatherType::QRN_FATHER_TYPE_QICHE && !isOld ? TabSet::CAR_MEMBER : TabSet::CAR;
    }
    case BaseIdentityChooseType::ZP:
      return recruiterKind != ZPUserType::NotZPUser ? TabSet::RECRUITER : TabSet::GENERAL;
    case BaseIdentityChooseType::SHENGHUO:
      return TabSet::SHOP;
    default:
      return TabSet::GENERAL;
  }
}

}  // namespace velmora
