/*
 * Wraps the sizing and placing of children, with preferred sizes rounded to whole numbers.
 */
#pragma once

#include "runtime/Element.h"

namespace velmora {

// Functions for widgets that size and place their children by hand.
class ElementPlacing {
 protected:
  static void setElementPosition(Element& element, double x, double y) { element.move(x, y); }
  static void setElementSize(Element& element, double width, double height) { element.setLayoutSize(width, height); }
  // Widths go to the nearest whole number and heights go up, so 20.4 by 20.4 becomes 20 by 21.
  static double getElementPreferredWidth(const Element& element) { return std::floor(element.preferredWidth() + 0.5); }
  static double getElementPreferredHeight(const Element& element) { return std::ceil(element.preferredHeight()); }
  // An element larger than the area gets a negative position and sticks out equally on both sides.
  static void setElementCenter(Element& element, double width, double height) {
    setElementPosition(element, (width - getElementPreferredWidth(element)) * 0.5,
                       (height - getElementPreferredHeight(element)) * 0.5);
  }
};

}  // namespace velmora
