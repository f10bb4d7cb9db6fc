#pragma once

#include <list>

#include "screens/pickers/ChoiceList.h"
#include "ui/component/ClosesOnBack.h"
#include "zp/resumes/ZPResumeFilterDatas.h"
#include "zp/search/FilterButton.h"

namespace velmora {

// A drop-down menu of the filter bar.
struct ZPSelectMenuButtonVO {
  QString label;  // caption of the button while the menu filters nothing
  // Fetches the options. Called whenever the menu is opened.
  std::function<void(const Reply<ResumeOptions>& reply)> load;
  std::function<void(const ResumeOption& option)> chosen;
};

// A bar with drop-down menus that filter the list below it. This element fills its whole parent, so that an open menu
// can cover the list.
class SelectMenuButtonGroup : public Group {
 public:
  static constexpr double menuHeight = 80;

  explicit SelectMenuButtonGroup(double height = menuHeight);

  FilterButton& addMenu(const ZPSelectMenuButtonVO& menu);
  // Shows options[0] as the choice of the first menu, options[1] of the second, and so on, without calling `chosen`. A
  // menu without an option shows its own label. Also closes the open menu.
  void reset(const ResumeOptions& options = {});
  void close() { open(nullptr); }

 private:
  struct SelectMenuButton : ZPSelectMenuButtonVO {
    std::shared_ptr<FilterButton> button;
    QString ticked;  // id of the option that reset() has set; choose() does not change it

    void show(const ResumeOption& option) const;
  };

  // Opens this menu; null closes the open one.
  void open(const SelectMenuButton* menu);
  void choose(const Choice& choice);

  std::list<SelectMenuButton> menuArray;
  const SelectMenuButton* currentMenu = nullptr;
  const std::shared_ptr<Group> popListGroup = add<Group>();
  const std::shared_ptr<ChoiceList> popList = popListGroup->add<ChoiceList>();
  const std::shared_ptr<HGroup> menuGroup = add<HGroup>();
  const ClosesOnBack back_{*this, [this] {
                             const bool wasOpen = currentMenu;
                             close();
                             return wasOpen;
                           }};
};

using ScreeningButton = FilterButton;

// The filter bar above the recruiter's résumés. Its parts had other names before, which are noted here so that a search
// finds them: btnGroup (now menuGroup), screeningList (now popList) and ScreeningItemRenderer (a row of popList).
class ScreeningCom : public SelectMenuButtonGroup {
 public:
  static constexpr double btnHeight = 60;

  ScreeningCom() : SelectMenuButtonGroup(btnHeight) {}
};

}  // namespace velmora
