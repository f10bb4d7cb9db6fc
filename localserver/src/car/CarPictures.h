#pragma once

#include "localserver/car/CarCatalogue.h"

namespace localserver {

// Photos of the cars that the server starts with. There are no files: the web server draws a photo when it is
// requested.
struct CarPictures {
  static constexpr int SCENES = 4;

  // Returns the path of a photo on the picture site, in the small size. The colour is one of the catalogue's.
  static QString path(CarCatalogue::Body body, const QString& colour, int scene);
};

}  // namespace localserver
