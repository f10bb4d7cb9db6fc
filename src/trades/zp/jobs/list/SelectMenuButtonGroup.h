#pragma once

#include <list>

#include "screens/pickers/ChoiceList.h"
#include "ui/component/ClosesOnBack.h"
#include "zp/jobs/list/JobList.h"
#include "zp/search/FilterButton.h"

namespace velmora {

// One menu of the filter.
struct ZPSelectMenuButtonVO {
  QString label;     // its name, and its caption while it sets no limit
  QString showName;  // its first caption
  QList<JobFilterOption> dataArray;
  std::function<void(int selectid)> chosen;
};

// A bar of drop-down menus. It fills its parent, so that the open menu lies over what stands below the bar.
class SelectMenuButtonGroup : public Group {
 public:
  static constexpr double menuHeight = 80;

  SelectMenuButtonGroup();

  void addMenu(const ZPSelectMenuButtonVO& menu);
  // Closed, and with the first captions.
  void reset();

 private:
  struct SelectMenuButton : ZPSelectMenuButtonVO {
    std::shared_ptr<FilterButton> button;
  };

  // Null: none.
  void open(const SelectMenuButton* menu);
  void choose(const Choice& choice);

  std::list<SelectMenuButton> menuArray;
  const SelectMenuButton* currentMenu = nullptr;
  const std::shared_ptr<Group> popListGroup = add<Group>();
  const std::shared_ptr<ChoiceList> popList = popListGroup->add<ChoiceList>();
  const std::shared_ptr<HGroup> menuGroup = add<HGroup>();
  const ClosesOnBack back_{*this, [this] {
                             const bool wasOpen = currentMenu;
                             open(nullptr);
                             return wasOpen;
                           }};
};

}  // namespace velmora
