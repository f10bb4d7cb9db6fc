#include "ui/widgets/EffectGroup.h"

namespace velmora {
namespace {

constexpr double LANDING_SCALE = 0.1, FLYING_ALPHA = 0.7, RIM = 2;
constexpr QRgb DISC = 0xEEEEEE;

// A round picture of the left end of an element, such as a row. It shows the element as it was when this object was
// created.
class CircleComponent : public Element {
 public:
  explicit CircleComponent(Element& shown) : picture_(shown.snapshot()), area_(0, 0, shown.width(), shown.height()) {
    setLayoutSize(shown.height(), shown.height());
    setIncludeInLayout(false);
  }

  // Moves the upper left corner to `corner`. This needs a correction, since an element is scaled about its middle.
  void placeCorner(const QPointF& corner, double scale) {
    setScale(scale);
    const double inset = (1 - scale) * width() / 2;
    move(corner.x() - inset, corner.y() - inset);
  }

 protected:
  void paint(QPainter& painter) override {
    QPainterPath disc;
    disc.addEllipse(QRectF(0, 0, width(), height()).adjusted(RIM, RIM, -RIM, -RIM));
    painter.save();
    painter.setRenderHint(QPainter::Antialiasing);
    painter.fillPath(disc, QColor(DISC));
    painter.save();
    painter.setClipPath(disc, Qt::IntersectClip);
    painter.setOpacity(painter.opacity() * FLYING_ALPHA);
    painter.drawImage(area_, picture_);
    painter.restore();
    painter.strokePath(disc, QPen(Qt::black, RIM));
    painter.restore();
  }

 private:
  const QImage picture_;
  const QRectF area_;
};

double ease(double t) {
  return std::sqrt(t);
}

// Returns the position at the time `t` (0 to 1) on a curved way to `to`. This is a quadratic Bézier curve. Its control
// point is above `to`, at the top of the layer.
QPointF computeInterpolate(double t, const QPointF& from, const QPointF& to) {
  const QPointF centerPoint(to.x(), 0);
  return (1 - t) * (1 - t) * from + 2 * t * (1 - t) * centerPoint + t * t * to;
}

}  // namespace

EffectGroup::EffectGroup(double seconds) : seconds_(seconds) {
  fillParent();
  mouseEnabled = mouseChildren = false;
}

void EffectGroup::setEffectTarget(const std::shared_ptr<Element>& target) {
  if (target) effectTarget_ = target;
}

bool EffectGroup::play(const QPointF& to, std::function<void()> landed) {
  const auto target = effectTarget_.lock();
  if (!target || !target->stage()) return false;
  const QPointF from = fromStage(target->toStage({}));
  const auto circle = add<CircleComponent>(*target);
  circle->placeCorner(from, 1);
  std::erase_if(flights_, [](const Tween& flight) { return !flight.running(); });
  flights_.emplace_back().run(
      0, 1, {seconds_, ease},
      [=](double t) { circle->placeCorner(computeInterpolate(t, from, to), std::lerp(1, LANDING_SCALE, t)); },
      bound([this, circle, landed = std::move(landed)] {
        const auto held = shared_from_this();
        circle->removeFromParent();
        dispatchEvent(EventObject(EFFECT_COMPLETE));
        if (landed) landed();
      }));
  dispatchEvent(EventObject(EFFECT_BEGIN));
  return true;
}

}  // namespace velmora
