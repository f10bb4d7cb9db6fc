#include "localserver/car/CarTerms.h"

#include "localserver/car/CarStock.h"
#include "localserver/car/Provinces.h"

namespace localserver {

Judge hisCar() {
  return [](const Asked& asked, const QString& value) {
    const Post* const post = asked.merchant ? Posts::find(*asked.merchant, value.toULongLong()) : nullptr;
    return post && post->category == CarStock::CATEGORY ? QString() : QString("no car of his");
  };
}

Judge carCity() {
  return [](const Asked&, const QString& value) {
    for (const Province& province : Province::all())
      for (const Province::City& city : province.cities)
        if (QString::number(city.id) == value) return QString();
    return QString("no city");
  };
}

}  // namespace localserver
