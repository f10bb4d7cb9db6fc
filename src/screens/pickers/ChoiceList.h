#pragma once

#include "screens/pickers/Choice.h"
#include "ui/component/List.h"

namespace velmora {

// Choices in their order, one to a row. The chosen one carries a tick, one that leads further an arrow.
class ChoiceList : public List {
 public:
  ChoiceList();

  // The first that has this value is ticked, and in view.
  void setChoices(const Choices& choices, const QString& chosenValue = {});

  OnChoice onChoice;

 private:
  void onRowTap(IndexChangeEvent& event);

  const std::shared_ptr<ListOf<Choice>> rows_ = std::make_shared<ListOf<Choice>>();
};

}  // namespace velmora
