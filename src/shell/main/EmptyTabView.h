#pragma once

#include "screens/Screen.h"

namespace velmora {

// The page of a tab whose module is not part of this build: its title and nothing else.
class EmptyTabView : public Screen {
 public:
  explicit EmptyTabView(const QString& title) : Screen(title, TAB) { setBackgroundColor(0xF5F2F0); }
};

}  // namespace velmora
