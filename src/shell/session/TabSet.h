#pragma once

namespace velmora {

// The sets of tabs of the main screen. Which one a merchant sees depends on their trade and memberships.
enum class TabSet {
  HOUSE_MEMBER = 1,
  CAR_MEMBER,
  RECRUITER,
  SHOP,
  CAR,  // car dealers without a membership, or with the oldest kind of membership (version 1.0)
  GENERAL,
};

// Returns the tabs that the merchant sees. They depend on the trade (a BaseIdentityChooseType), the kind of recruiter
// (a ZPUserType), and the memberships in WorkBenchData and CarWorkbenchData.
TabSet tabSetOf(int industryId, int recruiterKind);

}  // namespace velmora
