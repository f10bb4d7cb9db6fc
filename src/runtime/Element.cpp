/*
 * Keeps a tree of nodes up to date in size, position and pixels, and finds which node a touch
 * hits. Setters store a value and mark what it affects: pass flags in `due_` and, for every
 * ancestor, `dueBelow_`, or paint flags in `footprint_`. validate() then works down the flagged
 * branches with commit, measure and layout passes until no flag is left. Painting is separate:
 * markStale() drops cached bitmaps on the way up and schedules a paint, Damage turns the
 * footprints into pixel areas, and render() draws the elements that overlap them.
 */
#include "runtime/Element.h"

#include "runtime/Frames.h"
#include "runtime/Guard.h"
#include "runtime/PixelGrid.h"
#include "runtime/Stage.h"

namespace velmora {
namespace {

// NaN differs from itself under ==, so unsetting a size that is already unset would otherwise
// count as a change and request passes.
bool same(double a, double b) {
  return a == b || (!isSet(a) && !isSet(b));
}

}  // namespace

Element::Element() {
  due_ = ALL;
}

Element::~Element() {
  // Others may hold a child longer than its parent lives, and `parent_` is a plain pointer that
  // would dangle.
  for (const auto& child : children_) child->parent_ = nullptr;
}

// Parent and children

int Element::childIndex(const Element* child) const {
  for (size_t i = 0; i < children_.size(); ++i)
    if (children_[i].get() == child) return int(i);
  return -1;
}

bool Element::contains(const Element* other) const {
  while (other && other != this) other = other->parent_;
  return other == this;
}

void Element::addChildAt(const std::shared_ptr<Element>& child, int index) {
  // A cycle would make the loops that follow `parent_` upwards endless. contains() is also true
  // for the element itself, so this covers adding it to itself.
  if (!child || child->contains(this)) throw Error("an element cannot hold itself: " + name);
  // `child` may refer to an entry of the old parent's list, as childAt() returns one. The copy
  // keeps the element alive when removeChild() erases that entry.
  const auto held = child;
  if (held->parent_) {
    // Removal shifts the later siblings down by one. To move A to index 2 in A, B, C, the index
    // becomes 1, and the result is B, A, C: A stands before the element that was at 2.
    if (held->parent_ == this && childIndex(held.get()) < index) --index;
    held->parent_->removeChild(held.get());
  }
  children_.insert(children_.begin() + std::clamp(index, 0, numChildren()), held);
  held->parent_ = this;
  // Create the children before setStage(), so that it reaches them, too.
  held->initialize();
  if (stage_) held->setStage(stage_);
  // Passes requested while the element had no parent are unknown to its new ancestors. Without
  // their `dueBelow_`, validate() would not descend to it.
  held->markAbove(held->due_ | held->dueBelow_);
  held->askParent();
  held->markMoved();
  childrenChanged();
  held->dispatchEvent(EventObject(ADDED));
}

void Element::removeChild(const Element* child) {
  const int index = childIndex(child);
  if (index < 0) return;
  const auto held = children_[size_t(index)];
  children_.erase(children_.begin() + index);
  held->parent_ = nullptr;
  if (stage_) held->setStage(nullptr);
  invalidate(MEASURE | LAYOUT);
  // The child leaves the tree with its footprint, so the parent remembers the pixels it covered.
  // Damage repaints them at its next survey.
  footprint_.vacated |= std::exchange(held->footprint_, {}).all;
  markStale();
  childrenChanged();
  held->dispatchEvent(EventObject(REMOVED));
}

void Element::removeFromParent() {
  if (parent_) parent_->removeChild(this);
}

void Element::setStage(Stage* stage) {
  // The stage must forget the element while `stage_` still points to it.
  if (stage_ && !stage) stage_->forget(this);
  stage_ = stage;
  stage ? addedToStage() : removedFromStage();
  // Iterates over a copy, since addedToStage() and removedFromStage() may change the list of
  // children.
  for (const auto& child : std::vector(children_)) child->setStage(stage);
}

void Element::initialize() {
  // The flag is set before the call, so createChildren() does not run twice even if it leads back
  // here.
  if (std::exchange(created_, true)) return;
  guarded("createChildren", [this] { createChildren(); });
}

// Position

void Element::move(double x, double y) {
  if (x == x_ && y == y_) return;
  x_ = x;
  y_ = y;
  markMoved();
}

void Element::setScale(double scale) {
  if (std::exchange(scale_, scale) != scale) markMoved();
}

void Element::setRotation(double degrees) {
  if (std::exchange(rotation_, degrees) != degrees) markMoved();
}

void Element::setAlpha(double alpha) {
  if (std::exchange(alpha_, alpha) != alpha) markMoved();
}

void Element::setVisible(bool visible) {
  if (std::exchange(visible_, visible) != visible) markMoved();
}

QTransform Element::transform() const {
  QTransform made = QTransform::fromTranslate(x_, y_);
  if (scale_ == 1 && rotation_ == 0) return made;
  // Qt applies the last call to a point first: centre to the origin, scale, rotate, then move
  // back. With x 10, y 0, size 100 x 40 and scale 2, the corner (0, 0) maps to (-40, -20), while
  // the centre (50, 20) maps to (60, 20), as without scaling.
  made.translate(width_ / 2, height_ / 2).rotate(rotation_).scale(scale_, scale_);
  return made.translate(-width_ / 2, -height_ / 2);
}

QPointF Element::toStage(const QPointF& local) const {
  QPointF point = local;
  for (const Element* at = this; at && at != stage_; at = at->parent_) point = at->transform().map(point);
  return point;
}

QPointF Element::fromStage(const QPointF& point) const {
  if (this == stage_) return point;
  return transform().inverted().map(parent_ ? parent_->fromStage(point) : point);
}

// Size

void Element::setWidth(double width) {
  if (same(explicitWidth_, width) && !isSet(percentWidth_)) return;
  explicitWidth_ = width;
  percentWidth_ = NONE;
  // Applied at once, so that width() returns the new value before the next layout pass.
  if (isSet(width)) setActualSize(width, height_);
  invalidateSize();
  askParent();
}

void Element::setHeight(double height) {
  if (same(explicitHeight_, height) && !isSet(percentHeight_)) return;
  explicitHeight_ = height;
  percentHeight_ = NONE;
  if (isSet(height)) setActualSize(width_, height);
  invalidateSize();
  askParent();
}

void Element::setPercentWidth(double percent) {
  if (same(percentWidth_, percent) && !isSet(explicitWidth_)) return;
  percentWidth_ = percent;
  explicitWidth_ = NONE;
  askParent();
}

void Element::setPercentHeight(double percent) {
  if (same(percentHeight_, percent) && !isSet(explicitHeight_)) return;
  percentHeight_ = percent;
  explicitHeight_ = NONE;
  askParent();
}

void Element::setMinSize(double width, double height) {
  if (const QSizeF size(width, height); std::exchange(min_, size) == size) return;
  invalidateSize();
  askParent();
}

void Element::setMaxSize(double width, double height) {
  if (const QSizeF size(width, height); std::exchange(max_, size) == size) return;
  invalidateSize();
  askParent();
}

double Element::preferredWidth() const {
  // The minimum wins if the limits contradict each other: with minimum 50, maximum 40 and a
  // measured width of 30, the result is 50.
  return std::max(min_.width(), std::min(max_.width(), isSet(explicitWidth_) ? explicitWidth_ : measuredWidth_));
}

double Element::preferredHeight() const {
  return std::max(min_.height(), std::min(max_.height(), isSet(explicitHeight_) ? explicitHeight_ : measuredHeight_));
}

void Element::setMeasuredSize(double width, double height) {
  measuredWidth_ = width;
  measuredHeight_ = height;
}

void Element::setLayoutSize(double width, double height) {
  const double w = isSet(width) ? std::max(min_.width(), std::min(max_.width(), width)) : preferredWidth();
  const double h = isSet(height) ? std::max(min_.height(), std::min(max_.height(), height)) : preferredHeight();
  setActualSize(w, h);
}

void Element::setActualSize(double width, double height) {
  // An unchanged size must end here. Otherwise each layout of the parent would request another
  // layout pass for its children, and validate() would not come to rest.
  if (width == width_ && height == height_) return;
  width_ = width;
  height_ = height;
  invalidateDisplayList();
  repaint();
  markMoved();
  if (hasEventListener(RESIZE)) dispatchEvent(EventObject(RESIZE));
}

void Element::setConstraint(Constraint& constraint, const Constraint& value) {
  if (constraint == value) return;
  constraint = value;
  askParent();
}

void Element::setIncludeInLayout(bool include) {
  if (std::exchange(includeInLayout_, include) == include) return;
  // askParent() would not do here: it skips elements that are excluded from the layout, and this
  // one may just have become so.
  if (parent_) parent_->invalidate(MEASURE | LAYOUT);
}

void Element::askParent() {
  if (parent_ && includeInLayout_) parent_->invalidate(MEASURE | LAYOUT);
}

// Commit, measure and layout passes

void Element::invalidate(quint8 passes) {
  due_ |= passes;
  markAbove(passes);
}

void Element::markAbove(quint8 passes) {
  for (Element* at = parent_; at; at = at->parent_) at->dueBelow_ |= passes;
  if (stage_) Frames::request();
}

// Calls `visit` for the children that need this pass. Uses a copy of the list of children, since a pass may add and
// remove children.
template <class Visit>
void Element::visitChildren(quint8 pass, Visit visit) {
  if (!(dueBelow_ & pass)) return;
  // Cleared before the visits, so that requests made during them are kept for the next round.
  dueBelow_ &= quint8(~pass);
  for (const auto& child : std::vector(children_))
    if ((child->due_ | child->dueBelow_) & pass) visit(*child);
}

// Goes from the top down: commitProperties() may add or change children, which are then committed
// in the same pass.
void Element::commitBelow() {
  if (due_ & COMMIT) {
    due_ &= quint8(~COMMIT);
    guarded("commitProperties", [this] { commitProperties(); });
  }
  visitChildren(COMMIT, [](Element& child) { child.commitBelow(); });
}

void Element::measureBelow() {
  // Children come first, since a parent's size may depend on theirs. A child whose preferred size
  // changes sets this element's MEASURE flag through askParent(), just before it is tested below.
  visitChildren(MEASURE, [](Element& child) { child.measureBelow(); });
  if (!(due_ & MEASURE)) return;
  due_ &= quint8(~MEASURE);
  const double width = preferredWidth(), height = preferredHeight();
  if (!isSet(explicitWidth_) || !isSet(explicitHeight_)) guarded("measure", [this] { measure(); });
  if (preferredWidth() == width && preferredHeight() == height) return;
  invalidateDisplayList();
  askParent();
}

// Goes from the top down: updateDisplayList() sets the children's sizes, which marks them for
// layout, and they are visited right after.
void Element::layoutBelow(std::vector<std::shared_ptr<Element>>& created) {
  if (due_ & LAYOUT) {
    due_ &= quint8(~LAYOUT);
    guarded("updateDisplayList", [this] { updateDisplayList(width_, height_); });
    repaint();
    if (!std::exchange(initialized_, true))
      if (auto self = weak_from_this().lock()) created.push_back(std::static_pointer_cast<Element>(self));
  }
  visitChildren(LAYOUT, [&created](Element& child) { child.layoutBelow(created); });
}

void Element::validate() {
  constexpr int MOST_ROUNDS = 50;
  std::vector<std::shared_ptr<Element>> created;
  int round = 0;
  // A pass may request others, for example when a new width changes the measured height. The limit
  // keeps elements that invalidate each other forever from blocking the app.
  for (; (due_ | dueBelow_) && round < MOST_ROUNDS; ++round) {
    commitBelow();
    measureBelow();
    layoutBelow(created);
  }
  if (round == MOST_ROUNDS) DLogger::log("the layout does not come to rest below " + name, DLogger::ERROR);

  // Call creationComplete() for the innermost elements first, so that a screen's widgets are complete before the screen
  // is.
  const auto depth = [](const std::shared_ptr<Element>& element) {
    int levels = 0;
    for (const Element* at = element.get(); at; at = at->parent_) ++levels;
    return levels;
  };
  // A button at depth 4 comes before its panel at 3 and the screen at 2. Elements of equal depth
  // keep the order of their first layout.
  std::stable_sort(created.begin(), created.end(), [&](const auto& a, const auto& b) { return depth(a) > depth(b); });
  for (const auto& element : created) guarded("creationComplete", [&] { element->creationComplete(); });
}

void Element::validateNow() {
  // An element that was never added to a parent has no children yet, and would be measured as
  // empty.
  initialize();
  validate();
}

void Element::creationComplete() {
  dispatchEvent(EventObject(CREATION_COMPLETE));
}

// Drawing

Graphics& Element::graphics() {
  if (!graphics_) graphics_ = std::make_unique<Graphics>([this] { markStale(); });
  return *graphics_;
}

void Element::setCacheAsBitmap(bool cache) {
  cacheAsBitmap_ = cache;
  markStale();
  markMoved();
}

void Element::setClipped(bool clipped) {
  if (std::exchange(clipped_, clipped) == clipped) return;
  markStale();
  markMoved();
}

void Element::repaint() {
  // Tells Damage that the output of paint() has changed. Changes to graphics() are noticed
  // separately, by takeChange().
  footprint_.repainted = true;
  markStale();
}

// Call it when the element's position, alpha or the like has changed, but not its content. Keeps the element's own
// cached bitmap, and drops those of its ancestors.
void Element::markMoved() {
  // `moved` makes Damage repaint both the old and the new area. Marking goes on from the parent,
  // because markStale() stops at a hidden element: one that was just hidden must still be erased.
  footprint_.moved = footprint_.stale = true;
  if (parent_) parent_->markStale();
}

// Call it when the element's content has changed. Drops the cached bitmaps that show the element, and requests a
// repaint if the element is visible.
void Element::markStale() {
  for (Element* at = this; at; at = at->parent_) {
    at->footprint_.stale = true;
    if (!at->bitmap_.isNull()) at->bitmap_ = {};
    // Nothing of a hidden element is on the screen, so its ancestors stay as they are. When it is
    // shown again, markMoved() marks them.
    if (!at->shows()) return;
  }
  if (stage_) stage_->schedulePaint();
}

QRectF Element::paintArea() const {
  constexpr double OVERHANG = 8;
  return bounds().adjusted(-OVERHANG, -OVERHANG, OVERHANG, OVERHANG);
}

void Element::render(QPainter& painter, const QRect& part) {
  // A null `part` means everything. Otherwise this relies on the footprints of the last survey,
  // which are in device pixels.
  if (!shows() || (!part.isNull() && !part.intersects(footprint_.all))) return;
  const QTransform before = painter.worldTransform();
  const double opacity = painter.opacity();
  const bool smooth = painter.testRenderHint(QPainter::SmoothPixmapTransform);
  if (scale_ == 1 && rotation_ == 0) {
    painter.translate(x_, y_);
  } else {
    painter.setWorldTransform(transform(), true);
    painter.setRenderHint(QPainter::SmoothPixmapTransform);
  }
  // Opacities multiply down the tree: 0.5 within a parent at 0.5 gives 0.25.
  if (alpha_ < 1) painter.setOpacity(opacity * alpha_);
  if (cacheAsBitmap_) {
    if (bitmap_.isNull()) bitmap_ = snapshot();
    PixelGrid::draw(painter, {}, bitmap_, pixelsPerUnit());
  } else {
    paintContent(painter, part);
  }
  if (alpha_ < 1) painter.setOpacity(opacity);
  painter.setRenderHint(QPainter::SmoothPixmapTransform, smooth);
  painter.setWorldTransform(before);
}

void Element::paintContent(QPainter& painter, const QRect& part) {
  if (clipped_) {
    painter.save();
    PixelGrid::clip(painter, bounds());
  }
  // Begin with the topmost opaque child that fills the whole part: nothing below it can be seen.
  const auto fills = [&](const auto& child) { return child->footprint_.opaque.contains(part); };
  // A null `part` is contained in no rectangle, so nothing is skipped when everything is drawn.
  const auto ground = std::find_if(children_.rbegin(), children_.rend(), fills);
  const bool covered = ground != children_.rend();
  if (!covered && (part.isNull() || part.intersects(footprint_.own))) paintOwn(painter);
  // base() points one past the child that was found. If the second of three children fills the
  // part, base() is the third, and drawing starts at the second.
  for (auto child = covered ? ground.base() - 1 : children_.begin(); child != children_.end(); ++child)
    (*child)->render(painter, part);
  if (clipped_) painter.restore();
}

void Element::paintOwn(QPainter& painter) {
  if (graphics_) graphics_->paint(painter);
  if (!paints_) return;
  painter.save();
  // Damage only tracks the pixels within paintArea(), so anything painted beyond it might not be
  // erased later.
  PixelGrid::clip(painter, paintArea());
  paint(painter);
  painter.restore();
}

// Leaves out the element's own position, scale, rotation and alpha, which render() applies when it
// draws the bitmap. That is why a move can keep the bitmap.
QImage Element::snapshot() {
  QImage image(sizeInPixels(), QImage::Format_ARGB32_Premultiplied);
  image.fill(Qt::transparent);
  QPainter painter(&image);
  painter.scale(pixelsPerUnit(), pixelsPerUnit());
  paintContent(painter, {});
  return image;
}

QSize Element::sizeInPixels() const {
  // The small subtraction absorbs rounding errors: 100.0000001 gives 100 pixels, but 100.4 gives
  // 101. At least one pixel is left, since a QImage without any cannot be painted on.
  const auto whole = [this](double units) { return std::max(1, int(std::ceil(units * pixelsPerUnit() - 1e-6))); };
  return {whole(width_), whole(height_)};
}

double Element::pixelsPerUnit() const {
  return toPixels(1) * (stage_ ? stage_->pixelRatio() : 1);
}

// Touches

bool Element::takesTouch(const QPointF& local) const {
  // Shapes in graphics() take touches even outside the bounds. Within the bounds, an empty area
  // counts only if the element listens for touches.
  if (graphics_ && graphics_->contains(local)) return true;
  return bounds().contains(local) && (hearsTouches_ || paintsAt(local));
}

Element* Element::hit(const QPointF& local) {
  if (!visible_ || (clipped_ && !bounds().contains(local))) return nullptr;
  // Later children are drawn above earlier ones, so they are asked first.
  for (size_t i = children_.size(); i-- > 0;) {
    Element& child = *children_[i];
    const bool plain = child.scale_ == 1 && child.rotation_ == 0;
    const QPointF inside = plain ? local - QPointF(child.x_, child.y_) : child.transform().inverted().map(local);
    if (Element* found = child.hit(inside)) {
      if (mouseChildren) return found;
      // With mouseChildren off, a hit child counts as this element. If mouseEnabled is off as
      // well, the result is null, and the caller tries the siblings below.
      return mouseEnabled ? this : nullptr;
    }
  }
  return mouseEnabled && takesTouch(local) ? this : nullptr;
}

void Element::addEventListener(const QString& type, const Listener& listener, bool useCapture, int priority) {
  EventDispatcher::addEventListener(type, listener, useCapture, priority);
  hearsTouches_ = hearsTouches_ || type == QLatin1String(TouchEvent::CLICK) || type == QLatin1String(TouchEvent::DOWN);
}

}  // namespace velmora
