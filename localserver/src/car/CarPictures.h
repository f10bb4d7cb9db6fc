#pragma once

#include "localserver/car/CarCatalogue.h"

namespace localserver {

// The photos of cars that nobody has uploaded: the web server draws them when they are asked for.
struct CarPictures {
  static constexpr int SCENES = 4;

  // On the picture site, in the small size. The colour is one of the catalogue's.
  static QString path(CarCatalogue::Body body, const QString& colour, int scene);
};

}  // namespace localserver
