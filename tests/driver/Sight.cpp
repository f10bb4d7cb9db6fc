#include "driver/Sight.h"

#include "chat/view/box/IMRichTextArea.h"
#include "runtime/ListBase.h"
#include "runtime/Scroller.h"
#include "runtime/TextField.h"
#include "runtime/TextLabel.h"

namespace velmora {
namespace {

// A transparent element blocks touches on the things below it, if it fills at least this share of the screen. A smaller
// one does not count: it may be a button that lies over its own caption.
constexpr double COVER_SHARE = 0.4;
constexpr int OPAQUE = 250;

QString textOf(const Element& element) {
  if (const auto* const label = dynamic_cast<const TextLabel*>(&element)) return label->block().plainText();
  if (const auto* const bubble = dynamic_cast<const IMRichTextArea*>(&element)) return bubble->block().plainText();
  const auto* const field = dynamic_cast<const TextField*>(&element);
  if (!field) return {};
  if (field->text().isEmpty()) return field->prompt();
  return field->rules().displayPassword ? QString(field->text().size(), u'•') : field->text();
}

bool isPlain(const Element& element) {
  return element.scale() == 1 && element.rotation() == 0;
}

QRectF areaOf(const Element& element) {
  QPointF corner;
  const Element* at = &element;
  for (; at && at != element.stage() && isPlain(*at); at = at->parent()) corner += QPointF(at->x(), at->y());
  if (at == element.stage()) return {corner, QSizeF(element.width(), element.height())};
  return QRectF(element.toStage({0, 0}), element.toStage({element.width(), element.height()})).normalized();
}

double sizeOf(const QRectF& area) {
  return area.width() * area.height();
}

// Whether the element or one of its children fills this pixel of its parent with an opaque background.
bool hasGroundAt(Element& element, const QRectF& inParent) {
  if (!element.visible() || element.alpha() < 1 || !isPlain(element)) return false;
  const QRectF pixel = inParent.translated(-element.x(), -element.y());
  if (!QRectF(0, 0, element.width(), element.height()).contains(pixel)) return false;
  if (element.graphics().opaquePart().contains(pixel)) return true;
  for (int i = element.numChildren(); i-- > 0;)
    if (hasGroundAt(*element.childAt(i), pixel)) return true;
  return false;
}

bool isOpaqueAt(Element& element, const QPointF& onStage) {
  const QPointF inParent = element.parent()->fromStage(onStage);
  if (hasGroundAt(element, {inParent, QSizeF(1, 1)})) return true;  // true for most elements, and faster than painting
  QImage pixel(1, 1, QImage::Format_ARGB32_Premultiplied);
  pixel.fill(Qt::transparent);
  QPainter painter(&pixel);
  painter.translate(-inParent);
  element.render(painter);
  return qAlpha(pixel.pixel(0, 0)) >= OPAQUE;
}

}  // namespace

Sight::Sight(Stage& stage) : stage_(stage) {
  constexpr size_t USUAL_THINGS = 1000;
  things_.reserve(USUAL_THINGS);
  stage.validateNow();
  for (int i = 0; i < stage.numChildren(); ++i) {
    Element& child = *stage.childAt(i);
    if (child.name == "popups") popUps_ = &child;
    look(child, areaOf(stage), &child == popUps_);
  }
}

void Sight::look(Element& element, QRectF clip, bool inPopUp) {
  if (!element.visible() || element.alpha() <= 0) return;
  const QRectF area = areaOf(element) & clip;
  if (!area.isEmpty()) things_.push_back({&element, area, textOf(element), inPopUp});
  if (element.clipped()) clip = area;
  if (clip.isEmpty()) return;
  for (int i = 0; i < element.numChildren(); ++i) look(*element.childAt(i), clip, inPopUp);
}

// Returns what covers the thing: the frontmost branch of the element tree that is drawn after the thing and accepts a
// touch at its middle. Null if there is none. Pop-ups do not count, since one of them may be a hint, which disappears
// after a moment.
Element* Sight::over(const Thing& thing) const {
  Element* found = nullptr;
  for (const Element* below = thing.element; below->parent(); below = below->parent()) {
    const Element& parent = *below->parent();
    for (int i = parent.childIndex(below) + 1; i < parent.numChildren(); ++i) {
      Element& later = *parent.childAt(i);
      if (&later != popUps_ && later.hit(later.fromStage(thing.middle()))) found = &later;
    }
  }
  return found;
}

bool Sight::isSeen(const Thing& thing) const {
  Element* const above = over(thing);
  return !above || !isOpaqueAt(*above, thing.middle());
}

bool Sight::isReached(const Thing& thing) const {
  if (!thing.inPopUp && popUp()) return false;
  const Element* const touched = stage_.hit(thing.middle());
  if (!touched || !isSeen(thing)) return false;
  // Check whether a large element blocks the touch: a cover that lies over the thing, or a screen that accepts no
  // touches at the moment.
  const bool isLarge = sizeOf(areaOf(*touched)) >= COVER_SHARE * sizeOf(areaOf(stage_));
  if (!isLarge || thing.element->contains(touched)) return true;
  for (const Element* one = thing.element->parent(); one; one = one->parent())
    if (!one->mouseChildren && sizeOf(areaOf(*one)) >= COVER_SHARE * sizeOf(areaOf(stage_))) return false;
  return !over(thing);
}

Sight::Things Sight::all(const std::function<bool(const Thing&)>& fits, Filter filter) const {
  Things found;
  std::ranges::copy_if(things_, std::back_inserter(found),
                       [&](const Thing& thing) { return fits(thing) && (this->*filter)(thing); });
  std::ranges::stable_sort(found, {}, [](const Thing& thing) {
    return std::tuple(thing.inPopUp, thing.element->toStage({0, 0}).y(), thing.area.x());
  });
  return found;
}

Sight::Things Sight::texts(const Element* within) const {
  return all([&](const Thing& thing) { return !thing.text.isEmpty() && (!within || within->contains(thing.element)); },
             &Sight::isSeen);
}

Sight::Things Sight::find(const Target& target, Filter filter) const {
  const auto isIt = [&](const Thing& one) { return target.test ? target.test(*one.element) : one.text == target.text; };
  Things found = all(isIt, filter);
  if (found.empty() && !target.test)
    found = all([&](const Thing& one) { return one.text.contains(target.text); }, filter);
  if (found.empty()) return {};
  if (target.index) return *target.index < std::ssize(found) ? Things{found[size_t(*target.index)]} : Things();
  if (target.neighbour.isEmpty()) return found;

  const Things neighbours = seen(target.neighbour);
  if (neighbours.empty()) return {};
  // Find the thing that belongs to the neighbour, such as the button in the same list row. So compare the distance in
  // the element tree first: on the screen, the button of the next row may be closer.
  const Thing& neighbour = neighbours.front();
  const auto distance = [&](const Thing& thing) {
    int steps = 0;
    for (const Element* around = neighbour.element; !around->contains(thing.element); around = around->parent())
      ++steps;
    return std::pair(steps, std::abs(thing.middle().y() - neighbour.middle().y()));
  };
  return {std::ranges::min(found, {}, distance)};
}

const Element* Sight::popUp() const {
  return popUps_ && popUps_->numChildren() > 0 ? popUps_->childAt(popUps_->numChildren() - 1).get() : nullptr;
}

std::optional<Sight::Thing> Sight::scrollArea() const {
  const Things areas =
      all([](const Thing& one) { return scrollPositionOf(*one.element).has_value(); }, &Sight::isReached);
  if (areas.empty()) return std::nullopt;
  return std::ranges::max(areas, {}, [](const Thing& one) { return sizeOf(one.area); });
}

std::optional<double> scrollPositionOf(const Element& element) {
  if (const auto* const list = dynamic_cast<const ListBase*>(&element)) return list->scrollPosition();
  if (const auto* const scroller = dynamic_cast<const Scroller*>(&element)) return scroller->verticalScrollPosition();
  return std::nullopt;
}

}  // namespace velmora
