/*
 * Draws the photos of cars on request. path() writes the body, colour and scene as numbers into a
 * path; photo() reads them back and uses them as indexes into the tables of outlines, paints and
 * scenes. The order of these tables must therefore follow the catalogue, and the digits that
 * photo() accepts must follow their sizes. Drawing goes from back to front, in the coordinates of
 * the big photo whatever size is requested.
 */
#include "localserver/car/CarPictures.h"

#include <QtCore/QBuffer>
#include <QtCore/QRegularExpression>
#include <QtGui/QPainter>

#include "localserver/web/WebServices.h"

namespace localserver {

// The scene wraps around: body 2, colour index 3 and scene 5 give "/cars/tiny/2-3-1.jpg". A colour
// that the catalogue lacks gets index -1, and photo() answers such a path with 404.
QString CarPictures::path(CarCatalogue::Body body, const QString& colour, int scene) {
  return QString("/cars/tiny/%1-%2-%3.jpg").arg(body).arg(CarCatalogue::colours().indexOf(colour)).arg(scene % SCENES);
}

namespace {

constexpr QSize BIG_PHOTO{720, 440}, TINY_PHOTO{225, 138};
// In the order of the catalogue's colours.
constexpr QRgb PAINTS[] = {0xF4F4F0, 0x2B2D31, 0xB9BEC4, 0xA8322D, 0x2F5C9E, 0x6D7278, 0x7A5A40};

constexpr struct Scene {
  QRgb sky, behind, ground;
  bool hasHouses;  // whether houses stand behind the car; if not, trees do
} PLACES_OF_PHOTOS[CarPictures::SCENES] = {{0xCFE3EE, 0xB6B0A4, 0x8F9296, true},
                                           {0xDDEBF2, 0x76A06E, 0xA7A49C, false},
                                           {0xF1E2CC, 0xC4A993, 0x94908C, true},
                                           {0xC3D9EA, 0xC9A355, 0x9C9A92, false}};

// The outline of each kind of car, in the order of CarCatalogue::Body: from the side, with the front at the left.
constexpr struct Outline {
  // The first five are x positions from front to rear, the last two are heights. As y grows
  // downwards, `roof` is less than `belt`.
  double screen, roofFront, roofRear, rearScreen, tail, roof, belt;
} OUTLINES[] = {{250, 315, 490, 560, 575, 175, 255},
                {240, 305, 450, 530, 620, 185, 255},
                {225, 275, 570, 605, 615, 145, 232},
                {170, 235, 590, 615, 620, 130, 238}};

// Expects a painter without a pen; otherwise the houses and trees would get outlines.
void drawScene(QPainter& painter, const Scene& scene) {
  painter.fillRect(QRect({}, BIG_PHOTO), scene.sky);
  painter.setBrush(QColor(scene.behind));
  for (const auto& [x, high] : {std::pair(20, 190), {170, 130}, {420, 160}, {570, 230}})
    scene.hasHouses ? painter.drawRect(x, 290 - high, 125, high) : painter.drawEllipse(x - 20, 300 - high, 170, high);
  // Comes last to cover the feet of the houses, which end at 290, and of the trees, which end at
  // 300.
  painter.fillRect(0, 280, BIG_PHOTO.width(), BIG_PHOTO.height(), scene.ground);
}

// Each part covers the earlier ones: shadow, body, window, the pillar that divides the window,
// lamps and wheels.
void drawCar(QPainter& painter, const Outline& car, QRgb paint) {
  constexpr double NOSE = 115, SILL = 340;
  // A thick pen with round joins rounds the corners, but also widens the shape by half of
  // `corners`: the body reaches 14 beyond its points. The pen is removed again for the shapes that
  // follow.
  const auto rounded = [&](QRgb colour, double corners, const QPolygonF& shape) {
    painter.setPen(QPen(QColor(colour), corners, Qt::SolidLine, Qt::RoundCap, Qt::RoundJoin));
    painter.setBrush(QColor(colour));
    painter.drawPolygon(shape);
    painter.setPen(Qt::NoPen);
  };
  painter.setBrush(QColor(0, 0, 0, 50));
  painter.drawEllipse(QRectF(NOSE - 30, 368, car.tail - NOSE + 60, 32));
  rounded(paint, 28,
          {{NOSE, SILL},
           {NOSE, car.belt + 25},
           {car.screen, car.belt},
           {car.roofFront, car.roof},
           {car.roofRear, car.roof},
           {car.rearScreen, car.belt},
           {car.tail, car.belt + 10},
           {car.tail, SILL}});
  rounded(0xDCEAF2, 6,
          {{car.screen + 18, car.belt - 4},
           {car.roofFront + 8, car.roof + 6},
           {car.roofRear - 8, car.roof + 6},
           {car.rearScreen - 18, car.belt - 4}});
  painter.fillRect(QRectF((car.roofFront + car.roofRear) / 2 - 8, car.roof, 16, car.belt - car.roof + 4), paint);
  painter.setBrush(QColor(0xFFE7AE));
  painter.drawRoundedRect(QRectF(NOSE - 12, car.belt + 28, 36, 18), 8, 8);
  painter.setBrush(QColor(0xE8705F));
  painter.drawRoundedRect(QRectF(car.tail - 14, car.belt + 18, 26, 18), 8, 8);
  for (const double axle : {NOSE + 90, car.tail - 90})
    for (const auto& [colour, radius] : {std::pair(0x232528, 46.0), {0xC9CDD1, 24.0}}) {
      painter.setBrush(QColor(QRgb(colour)));
      painter.drawEllipse(QPointF(axle, SILL + 2), radius, radius);
    }
}

HttpResponse photo(const HttpRequest& request) {
  // The digits keep the indexes below within their tables: four outlines, seven paints, four
  // scenes. A new entry in a table needs a wider range here.
  static const QRegularExpression name("^/cars/(big|tiny)/([0-3])-([0-6])-([0-3])\\.jpg$");
  const QRegularExpressionMatch found = name.match(request.path);
  if (!found.hasMatch()) return {404, "no such picture"};
  const int scene = found.captured(4).toInt();
  QImage picture(found.captured(1) == "big" ? BIG_PHOTO : TINY_PHOTO, QImage::Format_RGB32);
  QPainter painter(&picture);
  painter.setRenderHint(QPainter::Antialiasing);
  // Scales the coordinates of the big photo to the real size, so both sizes share the drawing
  // code.
  painter.setWindow(QRect({}, BIG_PHOTO));
  painter.setPen(Qt::NoPen);
  drawScene(painter, PLACES_OF_PHOTOS[scene]);
  // In odd scenes the car faces right. Set after drawScene(), this mirrors only the car: x becomes
  // 720 - x, so the nose moves from 115 to 605.
  if (scene % 2) painter.setTransform(QTransform(-1, 0, 0, 1, BIG_PHOTO.width(), 0));
  drawCar(painter, OUTLINES[found.captured(2).toInt()], PAINTS[found.captured(3).toInt()]);
  painter.end();
  QBuffer jpeg;
  picture.save(&jpeg, "JPEG", 88);
  return {200, jpeg.data(), "image/jpeg"};
}

struct CarPicturePages {
  explicit CarPicturePages(World& world) { world.get<WebServices>().http.on("/cars/", photo); }
};

const World::Member<CarPicturePages> carPicturePages;

}  // namespace
}  // namespace localserver
