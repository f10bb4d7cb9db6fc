#pragma once

#include <map>

#include "model/BaseIdentityChoose.h"
#include "settings/parts/SettingsScreen.h"

namespace velmora {

// Lists the five trades, with a mark at the merchant's own. A tap on another one asks whether to log in again with it.
class IdentitySelectView : public SettingsScreen {
 public:
  IdentitySelectView();

 private:
  void mark(int identity);
  void choose(int identity);

  std::map<int, std::shared_ptr<Element>> marks_;
  int inEffect_ = BaseIdentityChooseType::DEFAULT;
  Timer markBack_;
};

}  // namespace velmora
