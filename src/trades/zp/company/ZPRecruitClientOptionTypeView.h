#pragma once

#include "screens/ColumnScreen.h"
#include "zp/company/Company.h"

namespace velmora {

// The ten types of company as tiles. A tap chooses one and closes the screen.
class ZPRecruitClientOptionTypeView : public ColumnScreen {
 public:
  ZPRecruitClientOptionTypeView(const QString& selectedID, const OnCompanyType& chosen);

  // Returns the name of a company type for the profile; empty for "其他" (other) and for an unknown code.
  static QString typeText(const QString& code);
};

}  // namespace velmora
