/*
 * Passes a tapped choice from the list to `chosen_`. Only a choice without children goes through
 * closeAfter(), so the screen can show further levels in the same list.
 */
#include "screens/pickers/ListPicker.h"

namespace velmora {

ListPicker::ListPicker(const QString& title, OnChoice chosen)
    : Screen(title), list(body->add<ChoiceList>()), chosen_(std::move(chosen)) {
  list->fillParent();
  list->onChoice = [this](const auto& choice) { choose(choice); };
}

void ListPicker::choose(const std::shared_ptr<Choice>& choice) {
  if (choice->isChildren) return chosen_(choice);
  closeAfter([&] { chosen_(choice); });
}

}  // namespace velmora
