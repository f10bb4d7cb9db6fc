#pragma once

#include "screens/Screen.h"

namespace velmora {

class IMTabItem;
class InboxPage;
struct ZPTabButtonVo;

// The résumé inbox: a bar of tabs at the bottom, and above it their pages, each created when it is first selected.
class ZPJobseekerView : public Screen {
 public:
  ZPJobseekerView();

 private:
  struct Place {
    std::shared_ptr<IMTabItem> button;
    std::shared_ptr<InboxPage> page;
  };

  void tabChangeHandler(const ZPTabButtonVo& tab);

  std::shared_ptr<Group> container;
  std::map<const ZPTabButtonVo*, Place> places_;
};

}  // namespace velmora
