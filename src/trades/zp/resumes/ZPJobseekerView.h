#pragma once

#include "screens/Screen.h"

namespace velmora {

class InboxPage;
class ZPTabButton;

// The résumé inbox: a bar of tabs at its foot, and above it their pages, each made when it is first selected.
class ZPJobseekerView : public Screen {
 public:
  struct Tab;

  ZPJobseekerView();

 private:
  struct Place {
    std::shared_ptr<ZPTabButton> button;
    std::shared_ptr<InboxPage> page;
  };

  void select(const Tab& tab);

  std::shared_ptr<Group> container_;
  std::map<const Tab*, Place> places_;
};

}  // namespace velmora
