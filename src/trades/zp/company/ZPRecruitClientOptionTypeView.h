#pragma once

#include "screens/ColumnScreen.h"
#include "zp/company/Company.h"

namespace velmora {

// The ten types of company as tiles. A tap chooses one and closes the screen.
class ZPRecruitClientOptionTypeView : public ColumnScreen {
 public:
  ZPRecruitClientOptionTypeView(const QString& selectedID, const OnCompanyType& chosen);

  // As the profile shows it: empty for "其他", and for a code that is none.
  static QString typeText(const QString& code);
};

}  // namespace velmora
