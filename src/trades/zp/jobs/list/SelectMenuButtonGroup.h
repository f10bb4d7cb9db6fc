#pragma once

#include <list>

#include "screens/pickers/ChoiceList.h"
#include "ui/component/ClosesOnBack.h"
#include "zp/resumes/ZPResumeFilterDatas.h"
#include "zp/search/FilterButton.h"

namespace velmora {

// One menu of the filter.
struct ZPSelectMenuButtonVO {
  QString label;  // its name, and its caption while it sets no limit
  // Brings the options; it is called whenever the menu is opened.
  std::function<void(const Reply<ResumeOptions>& reply)> load;
  std::function<void(const ResumeOption& option)> chosen;
};

// A bar of drop-down menus, which filter the list below it: the recruiter's jobs, his résumés, or those that he finds.
// It fills its parent, so that the open menu lies over that list.
class SelectMenuButtonGroup : public Group {
 public:
  static constexpr double menuHeight = 80;

  explicit SelectMenuButtonGroup(double height = menuHeight);

  FilterButton& addMenu(const ZPSelectMenuButtonVO& menu);
  // Closed, and set to these options, one for each menu. They are ticked when it opens.
  void reset(const ResumeOptions& options = {});
  void close() { open(nullptr); }

 private:
  struct SelectMenuButton : ZPSelectMenuButtonVO {
    std::shared_ptr<FilterButton> button;
    QString ticked;  // the id of an option

    void show(const ResumeOption& option) const;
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
                             close();
                             return wasOpen;
                           }};
};

using ScreeningButton = FilterButton;

// The one above his résumés. Its btnGroup is the menuGroup, its screeningList the popList, with a ScreeningItemRenderer
// for each option.
class ScreeningCom : public SelectMenuButtonGroup {
 public:
  static constexpr double btnHeight = 60;

  ScreeningCom() : SelectMenuButtonGroup(btnHeight) {}
};

}  // namespace velmora
