#pragma once

namespace velmora {

class Element;

// Call it when the user has answered or closed this pop-up. It closes all open pop-ups. The exception is an alert that
// has appeared without user input: only the alert closes, and the user can go on with the pop-ups below it.
void dismiss(Element& popUp);

}  // namespace velmora
