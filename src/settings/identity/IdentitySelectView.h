#pragma once

#include <map>

#include "model/BaseIdentityChoose.h"
#include "settings/parts/SettingsScreen.h"

namespace velmora {

// The five trades, with a mark at the merchant's own. A tap on another asks whether he wants to log in with that.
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
