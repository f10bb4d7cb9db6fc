#pragma once

namespace velmora {

// The sets of tabs of the main screen. Which one a merchant sees follows from his trade and his memberships.
enum class TabSet {
  HOUSE_MEMBER = 1,
  CAR_MEMBER,
  RECRUITER,
  SHOP,
  CAR,  // without a membership, or with one of version 1.0
  GENERAL,
};

// For the trade (BaseIdentityChooseType) and the kind of recruiter (ZPUserType). The memberships are those of the
// desks.
TabSet tabSetOf(int industryId, int recruiterKind);

}  // namespace velmora
