#pragma once

namespace velmora {

class Element;

// Whether a finger is on the element, or on something in it, and may still tap. What comes by itself waits meanwhile.
bool isPressed(const Element& element);

}  // namespace velmora
