#pragma once

#include <QtGui/QRegion>
#include <QtGui/QTransform>

namespace velmora {

class Element;

// The pixels of a stage that must be painted anew. They are found by comparing the tree with its footprints, so no
// widget tells where it has changed; what is hidden, clipped away or covered adds nothing.
class Damage {
 public:
  // Visits the branches that were touched since the last time. True when that added something.
  bool survey(Element& root);
  QRegion take() { return std::exchange(region_, {}); }

 private:
  // What the elements around one do to it.
  struct Surroundings {
    QTransform toPixels;
    QRect clip;   // nothing shows outside
    QRect clear;  // nothing is clipped inside
    QRect cover;  // hidden by what lies above
    bool translucent = false;
    bool moved = false;  // an ancestor did, and answers for all that is below it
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
