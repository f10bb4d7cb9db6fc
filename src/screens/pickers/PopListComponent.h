#pragma once

#include "screens/pickers/Choice.h"
#include "ui/lists/ClassifyList.h"
#include "ui/widgets/BackAbleHeaderBar.h"

namespace velmora {

// A long list of choices in alphabetic sections, as a pop-up that fills the screen: the form below it keeps its
// requests. A tap on a choice closes every pop-up and tells it; going back tells nothing.
class PopListComponent : public Group {
 public:
  PopListComponent(const QString& title, const Choices& dataList, OnChoice chosen);

  void show();

  const std::shared_ptr<BackAbleHeaderBar> headerBar;
  const std::shared_ptr<ClassifyIndexList> brandList;

 private:
  void onBack(EventObject&);
  void onRowTap(IndexChangeEvent& event);

  const std::shared_ptr<ListOf<Choice>> rows_ = std::make_shared<ListOf<Choice>>();
  const OnChoice chosen_;
};

}  // namespace velmora
