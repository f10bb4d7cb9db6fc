#pragma once

#include <QtGui/QRegion>
#include <QtGui/QTransform>

namespace velmora {

class Element;

// Collects the pixels of a stage that must be painted again. Widgets only report that they have changed, and not where:
// PaintedArea remembers where each element was visible.
class Damage {
 public:
  // Finds the pixels that must be painted again because of changes since the last call. Returns whether there are any.
  bool survey(Element& root);
  QRegion take() { return std::exchange(region_, {}); }

 private:
  // How an element's ancestors, and the elements above it, affect what is visible of it.
  struct Surroundings {
    QTransform toPixels;
    QRect clip;   // the element is invisible outside this area
    QRect clear;  // like `clip`, but without the pixels along its edges, which may be partly clipped
    QRect cover;  // everything inside is hidden by an opaque element above
    bool translucent = false;
    // Whether an ancestor is painted again as a whole, for example because it has moved. The changes of this element
    // need not be added then.
    bool moved = false;
  };

  void visit(Element& element, Surroundings around);
  void visitContent(Element& element, Surroundings around);
  void add(const QRect& area, const Surroundings& around);

  QRegion region_;
  QRect screen_;
  double pixelsPerUnit_ = 0;
  bool grown_ = false;
};

}  // namespace velmora
