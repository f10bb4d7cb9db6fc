#pragma once

#include "screens/Screen.h"
#include "screens/pickers/ChoiceList.h"

namespace velmora {

// A screen on which the merchant picks one of several choices. A tap passes the choice to `chosen`, and closes the
// screen. If the choice has children, the screen stays open, and `chosen` must show them. If the merchant goes back,
// `chosen` is not called.
//
// To load the choices from the server, derive a class, and ask for them in its constructor. `current` is the value of
// the choice that gets a tick:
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
