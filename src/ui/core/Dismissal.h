#pragma once

namespace velmora {

class Element;

// He has answered this pop-up, or put it away, and all that is open closes. An alert that came by itself goes alone: he
// has not done with what lies below.
void dismiss(Element& popUp);

}  // namespace velmora
