#pragma once

#include "screens/Screen.h"
#include "screens/pickers/ChoiceList.h"

namespace velmora {

// The screen on which one of some choices is picked. A tap tells the choice, once, and closes the screen; one that has
// children leaves it open for them. Going back tells nothing. A picker whose choices come from the server derives:
//
//   ask(GET_SALARIES, {}, Cover::LOADING, [=, this](const Choices& levels) { list->setChoices(levels, current); });
class ListPicker : public Screen {
 public:
  ListPicker(const QString& title, OnChoice chosen);

  const std::shared_ptr<ChoiceList> list;

 private:
  void choose(const std::shared_ptr<Choice>& choice);

  const OnChoice chosen_;
};

}  // namespace velmora
