#pragma once

#include <QtCore/QPointF>
#include <QtCore/QSizeF>
#include <cmath>
#include <limits>
#include <memory>
#include <optional>
#include <vector>

#include "runtime/EventDispatcher.h"
#include "runtime/Graphics.h"
#include "runtime/PaintedArea.h"
#include "runtime/Units.h"

namespace velmora {

// Whether a size is set. An unset size is Element::NONE, which is not a number (NaN).
inline bool isSet(double value) {
  return !std::isnan(value);
}

class Stage;

// A distance that a layout keeps, such as the one from the parent's left edge; nullopt if there is none to keep.
using Constraint = std::optional<double>;

// A node of the display tree: it has a position and a size, draws itself and then its children, and receives touches.
//
// Most setters only request an update. Before the next frame, the stage calls commitProperties(), measure() and
// updateDisplayList(), in this order, for the elements that need it. Subclasses override these functions.
//
// A parent keeps its children alive. Sizes and positions are in design units (Units.h).
class Element : public EventDispatcher {
 public:
  static constexpr char ADDED[] = "added";
  static constexpr char REMOVED[] = "removed";
  static constexpr char RESIZE[] = "resize";
  // Sent after the first commit, measure and layout passes; by a screen only when its opening animation has ended.
  static constexpr char CREATION_COMPLETE[] = "creationComplete";
  static constexpr double NONE = std::numeric_limits<double>::quiet_NaN();

  Element();
  ~Element() override;

  QString name;  // for logs, and to find a few elements, such as "launch"

  // Parent and children
  Element* parent() const { return parent_; }
  Stage* stage() const { return stage_; }  // null while it is not in a stage's tree
  int numChildren() const { return int(children_.size()); }
  const std::shared_ptr<Element>& childAt(int index) const { return children_.at(size_t(index)); }
  int childIndex(const Element* child) const;
  bool contains(const Element* other) const;  // also true for the element itself
  void addChild(const std::shared_ptr<Element>& child) { addChildAt(child, numChildren()); }
  void addChildAt(const std::shared_ptr<Element>& child, int index);
  // Does nothing if the element has no such child.
  void removeChild(const Element* child);
  void removeFromParent();
  template <class Child, class... Args>
  std::shared_ptr<Child> add(Args&&... args) {
    auto child = std::make_shared<Child>(std::forward<Args>(args)...);
    addChild(child);
    return child;
  }

  // Position
  double x() const { return x_; }
  double y() const { return y_; }
  void setX(double x) { move(x, y_); }
  void setY(double y) { move(x_, y); }
  void move(double x, double y);
  double scale() const { return scale_; }
  void setScale(double scale);
  double rotation() const { return rotation_; }
  void setRotation(double degrees);  // around the centre
  double alpha() const { return alpha_; }
  void setAlpha(double alpha);
  bool visible() const { return visible_; }
  virtual void setVisible(bool visible);
  QPointF toStage(const QPointF& local) const;
  QPointF fromStage(const QPointF& point) const;

  // Size. A size that is set here takes precedence over the measured size; NONE unsets it.
  double width() const { return width_; }
  double height() const { return height_; }
  void setWidth(double width);
  void setHeight(double height);
  void setSize(double width, double height) {
    setWidth(width);
    setHeight(height);
  }
  double explicitWidth() const { return explicitWidth_; }
  double explicitHeight() const { return explicitHeight_; }
  void setPercentWidth(double percent);
  void setPercentHeight(double percent);
  void fillParent() {
    setPercentWidth(100);
    setPercentHeight(100);
  }
  void fillWidth(double height) {
    setPercentWidth(100);
    setHeight(height);
  }
  double percentWidth() const { return percentWidth_; }
  double percentHeight() const { return percentHeight_; }
  void setMinSize(double width, double height);
  void setMaxSize(double width, double height);
  double measuredWidth() const { return measuredWidth_; }
  double measuredHeight() const { return measuredHeight_; }
  // Return the size that is set, or else the measured one, within the minimum and maximum.
  double preferredWidth() const;
  double preferredHeight() const;

  // Distances from the parent's edges and centre, which a ConstraintLayout keeps.
  void setLeft(Constraint left) { setConstraint(left_, left); }
  void setRight(Constraint right) { setConstraint(right_, right); }
  void setTop(Constraint top) { setConstraint(top_, top); }
  void setBottom(Constraint bottom) { setConstraint(bottom_, bottom); }
  void setHorizontalCenter(Constraint offset) { setConstraint(horizontalCenter_, offset); }
  void setVerticalCenter(Constraint offset) { setConstraint(verticalCenter_, offset); }
  void centerInParent() {
    setHorizontalCenter(0);
    setVerticalCenter(0);
  }
  void setSides(double margin) {
    setLeft(margin);
    setRight(margin);
  }
  void setMiddleLeft(double margin) {
    setLeft(margin);
    setVerticalCenter(0);
  }
  void setMiddleRight(double margin) {
    setRight(margin);
    setVerticalCenter(0);
  }
  // Fills the parent, except for these margins at the top and the bottom.
  void fillBetween(double top, double bottom) {
    setPercentWidth(100);
    setTop(top);
    setBottom(bottom);
  }
  const Constraint& left() const { return left_; }
  const Constraint& right() const { return right_; }
  const Constraint& top() const { return top_; }
  const Constraint& bottom() const { return bottom_; }
  const Constraint& horizontalCenter() const { return horizontalCenter_; }
  const Constraint& verticalCenter() const { return verticalCenter_; }
  bool includeInLayout() const { return includeInLayout_; }
  void setIncludeInLayout(bool include);
  // Shows or hides the element. While it is hidden, the layout leaves no room for it.
  void setShown(bool shown) {
    setVisible(shown);
    setIncludeInLayout(shown);
  }

  // Sets the element's actual size; for layouts. Unlike setSize(), it leaves explicitWidth() and explicitHeight() as
  // they are. NONE stands for the preferred size.
  virtual void setLayoutSize(double width, double height);

  // These request commit, measure and layout passes for the next frame.
  void invalidateProperties() { invalidate(COMMIT); }
  void invalidateSize() { invalidate(MEASURE); }
  void invalidateDisplayList() { invalidate(LAYOUT); }
  void invalidateLayout() { invalidate(MEASURE | LAYOUT); }
  // Runs the requested passes for this element and all below it at once, for callers that need a size immediately. The
  // element's own width() and height() stay the same until its parent's layout sets them.
  void validateNow();
  // Whether the first layout pass is done.
  bool initialized() const { return initialized_; }

  // Drawing
  Graphics& graphics();
  // Caches the element as a bitmap until its content changes: for an element that moves, but rarely changes.
  void setCacheAsBitmap(bool cache);
  // Cuts off what the element and its children draw outside its bounds. They take no touches there, either.
  void setClipped(bool clipped);
  bool clipped() const { return clipped_; }
  // Call it when paint() would draw something different. Not needed if a layout pass follows: that repaints, too.
  void repaint();
  void render(QPainter& painter) { render(painter, {}); }
  // Returns a picture of the element and everything in it at its own size, in pixels of the device.
  QImage snapshot();
  // Returns the pixels of the device per design unit. A bitmap needs this resolution to look sharp.
  double pixelsPerUnit() const;

  // Touches
  bool mouseEnabled = true;   // the element itself takes touches
  bool mouseChildren = true;  // if false, touches on its children count as touches on the element
  // If this element appears where the user has just tapped, it ignores taps until the user has paused for this time, in
  // milliseconds. So the user has time to see it. REACTION_MS (UserInput.h) applies if it is longer.
  int tapGuardMs = 0;
  // Values for tapGuardMs. DOUBLE_TAP_MS protects a button that has just appeared, such as a submit button, from the
  // second tap of a double tap. LOOK_MS is for buttons that spend money or delete something without asking.
  static constexpr int DOUBLE_TAP_MS = 500, LOOK_MS = 1000;
  // Returns the innermost element that takes a touch at this point; null if there is none.
  Element* hit(const QPointF& local);

  void addEventListener(const QString& type, const Listener& listener, bool useCapture = false,
                        int priority = 0) override;

 protected:
  // Override it to create the children. Called once, at the latest when the element is first added to a parent.
  virtual void createChildren() {}
  // Override it to apply what the setters have stored.
  virtual void commitProperties() {}
  // Override it to call setMeasuredSize() with the size that the content needs. Not called if width and height are set.
  virtual void measure() {}
  // Override it to place the children and to draw. The size is final by then.
  virtual void updateDisplayList(double /*width*/, double /*height*/) {}
  // Returns the area that paint() is clipped to. It exceeds the bounds a little, for accents and the like.
  virtual QRectF paintArea() const;
  // Returns whether a touch at this point hits something that paint() draws. Override it if the element takes such
  // touches.
  virtual bool paintsAt(const QPointF& /*local*/) const { return false; }
  // Sends CREATION_COMPLETE. A screen delays that until its opening animation has ended.
  virtual void creationComplete();
  virtual void childrenChanged() {}
  virtual void addedToStage() {}
  virtual void removedFromStage() {}

  void setMeasuredSize(double width, double height);
  EventDispatcher* eventParent() const override { return parent_; }

 private:
  friend class Damage;
  friend class Stage;
  enum Pass : quint8 { COMMIT = 1, MEASURE = 2, LAYOUT = 4, ALL = 7 };

  // Override it to draw above graphics() and below the children. The default sets `paints_` to false, and paint() is
  // not called again. Private, so that an override cannot call this default and thereby stop its own painting.
  virtual void paint(QPainter& /*painter*/) { paints_ = false; }

  void invalidate(quint8 passes);
  void markAbove(quint8 passes);
  template <class Visit>
  void visitChildren(quint8 pass, Visit visit);
  void validate();
  void commitBelow();
  void measureBelow();
  void layoutBelow(std::vector<std::shared_ptr<Element>>& created);
  void initialize();
  void setConstraint(Constraint& constraint, const Constraint& value);
  void askParent();
  void setActualSize(double width, double height);
  void setStage(Stage* stage);
  // Draws only the elements whose footprint_ overlaps `part`, in pixels of the device; everything if it is null.
  void render(QPainter& painter, const QRect& part);
  void paintContent(QPainter& painter, const QRect& part);
  void paintOwn(QPainter& painter);
  void markMoved();
  void markStale();
  bool shows() const { return visible_ && alpha_ > 0; }
  QRectF bounds() const { return {0, 0, width_, height_}; }
  QSize sizeInPixels() const;
  bool takesTouch(const QPointF& local) const;
  QTransform transform() const;

  Element* parent_ = nullptr;
  Stage* stage_ = nullptr;
  std::vector<std::shared_ptr<Element>> children_;
  double x_ = 0, y_ = 0, width_ = 0, height_ = 0, scale_ = 1, rotation_ = 0, alpha_ = 1;
  double explicitWidth_ = NONE, explicitHeight_ = NONE, percentWidth_ = NONE, percentHeight_ = NONE;
  double measuredWidth_ = 0, measuredHeight_ = 0;
  QSizeF min_{0, 0}, max_{1e9, 1e9};
  Constraint left_, right_, top_, bottom_, horizontalCenter_, verticalCenter_;
  std::unique_ptr<Graphics> graphics_;
  QImage bitmap_;
  PaintedArea footprint_;
  quint8 due_ = 0, dueBelow_ = 0;
  bool visible_ = true, includeInLayout_ = true, created_ = false, initialized_ = false;
  bool cacheAsBitmap_ = false, clipped_ = false, hearsTouches_ = false, paints_ = true;
};

}  // namespace velmora
