#pragma once

#include "screens/pickers/Choice.h"
#include "ui/lists/ClassifyList.h"
#include "ui/widgets/BackAbleHeaderBar.h"

namespace velmora {

// A long list of choices in alphabetic sections. It is a pop-up as large as the window, and not a Screen, which would
// cancel the requests of the form below it. A tap on a choice closes all pop-ups, and passes the choice to `chosen`. If
// the merchant goes back, `chosen` is not called.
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
