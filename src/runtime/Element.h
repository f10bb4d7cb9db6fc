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

// A size that was left open is not a number.
inline bool isSet(double value) {
  return !std::isnan(value);
}

class Stage;

// The distance that a constraint keeps, if any.
using Constraint = std::optional<double>;

// A node of the display tree: it has a place and a size, draws itself and then its children, and takes touches.
//
// Changes are lazy. A setter asks for a commit, measure or layout pass (the invalidate operations), and the stage runs
// the passes once, in that order, before the next frame. Subclasses override the hooks of the same names.
//
// A parent holds its children. Sizes and places are design units (Units.h).
class Element : public EventDispatcher {
 public:
  static constexpr char ADDED[] = "added";
  static constexpr char REMOVED[] = "removed";
  static constexpr char RESIZE[] = "resize";
  // The first commit, measure and layout are done.
  static constexpr char CREATION_COMPLETE[] = "creationComplete";
  static constexpr double NONE = std::numeric_limits<double>::quiet_NaN();

  Element();
  ~Element() override;

  QString name;  // for logs

  // The tree
  Element* parent() const { return parent_; }
  Stage* stage() const { return stage_; }  // null while it is not on the screen
  int numChildren() const { return int(children_.size()); }
  const std::shared_ptr<Element>& childAt(int index) const { return children_.at(size_t(index)); }
  int childIndex(const Element* child) const;
  bool contains(const Element* other) const;  // itself included
  void addChild(const std::shared_ptr<Element>& child) { addChildAt(child, numChildren()); }
  void addChildAt(const std::shared_ptr<Element>& child, int index);
  // A child that is not there is ignored.
  void removeChild(const Element* child);
  void removeFromParent();
  // Makes a child, adds it and gives it back.
  template <class Child, class... Args>
  std::shared_ptr<Child> add(Args&&... args) {
    auto child = std::make_shared<Child>(std::forward<Args>(args)...);
    addChild(child);
    return child;
  }

  // The place
  double x() const { return x_; }
  double y() const { return y_; }
  void setX(double x) { move(x, y_); }
  void setY(double y) { move(x_, y); }
  void move(double x, double y);
  double scale() const { return scale_; }
  void setScale(double scale);
  double rotation() const { return rotation_; }
  void setRotation(double degrees);  // about the middle
  double alpha() const { return alpha_; }
  void setAlpha(double alpha);
  bool visible() const { return visible_; }
  virtual void setVisible(bool visible);
  QPointF toStage(const QPointF& local) const;
  QPointF fromStage(const QPointF& point) const;

  // The size. What is set here holds over what the element measures; NONE gives it back.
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
  // What the element would like: the size set, else the one measured, within its limits.
  double preferredWidth() const;
  double preferredHeight() const;

  // What a constraint layout keeps.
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
  // So far from both sides of its parent, or from one and in the middle of its height.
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
  // As wide as its parent, from so far below its top down to so far above its bottom.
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
  // What is not shown takes no room either.
  void setShown(bool shown) {
    setVisible(shown);
    setIncludeInLayout(shown);
  }

  // For layouts: the size that the parent gives; NONE leaves that side to the element. It changes no explicit size.
  virtual void setLayoutSize(double width, double height);

  // The passes
  void invalidateProperties() { invalidate(COMMIT); }
  void invalidateSize() { invalidate(MEASURE); }
  void invalidateDisplayList() { invalidate(LAYOUT); }
  void invalidateLayout() { invalidate(MEASURE | LAYOUT); }
  // Runs what is due in this element and below, now, for those who need a size at once.
  void validateNow();
  // The first layout pass is done.
  bool initialized() const { return initialized_; }

  // Drawing
  Graphics& graphics();
  // Drawn from a bitmap that is made anew only when something below changed: for what only moves.
  void setCacheAsBitmap(bool cache);
  // Nothing below shows, or takes touches, outside its bounds.
  void setClipped(bool clipped);
  bool clipped() const { return clipped_; }
  // What paint() draws has changed. A layout pass implies it, and all else is noticed by itself.
  void repaint();
  void render(QPainter& painter) { render(painter, {}); }
  // The element with what is below it, at its own size, in pixels of the device.
  QImage snapshot();
  // How fine a bitmap must be to show sharp.
  double pixelsPerUnit() const;

  // Touches
  bool mouseEnabled = true;   // takes touches itself
  bool mouseChildren = true;  // else what is below it counts as the element itself
  int tapGuardMs = 0;         // so long it takes no tap of who taps on there: he has to see it first
  static constexpr int DOUBLE_TAP_MS = 500, LOOK_MS = 1000;  // this for what spends or deletes unasked
  // The innermost element that takes a touch here; null when it passes through.
  Element* hit(const QPointF& local);

  void addEventListener(const QString& type, const Listener& listener, bool useCapture = false,
                        int priority = 0) override;

 protected:
  // Make the children here: called once, when the element is first added to another.
  virtual void createChildren() {}
  // Take over what the setters stored.
  virtual void commitProperties() {}
  // Say how large the element would like to be, with setMeasuredSize(). Not asked when both sizes are set.
  virtual void measure() {}
  // Place the children and draw, for the final size.
  virtual void updateDisplayList(double /*width*/, double /*height*/) {}
  // What paint() is clipped to: the element's bounds and a little more, for accents and the like.
  virtual QRectF paintArea() const;
  // Tells whether paint() draws something that can be touched there.
  virtual bool paintsAt(const QPointF& /*local*/) const { return false; }
  // Sends CREATION_COMPLETE; a screen holds it back until it has come in.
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

  // Override it to draw more than graphics() holds, between it and the children. It is private so that nobody calls
  // this one: being reached tells that the element paints nothing.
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
  // With a part, in pixels, only what shows there by the footprints; without one, everything.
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
