#pragma once

#include "screens/pickers/Choice.h"
#include "ui/component/List.h"

namespace velmora {

// A list of choices, one in each row. One that leads to further choices has an arrow; any other has a tick while it is
// chosen.
class ChoiceList : public List {
 public:
  ChoiceList();

  // Shows the choices, ticks the first one with this value and scrolls to it.
  void setChoices(const Choices& choices, const QString& chosenValue = {});

  OnChoice onChoice;

 private:
  void onRowTap(IndexChangeEvent& event);

  const std::shared_ptr<ListOf<Choice>> rows_ = std::make_shared<ListOf<Choice>>();
};

}  // namespace velmora
