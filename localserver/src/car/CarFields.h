#pragma once

#include <QtCore/QJsonArray>

#include "localserver/car/CarStock.h"
#include "localserver/posts/PostDocument.h"

namespace localserver {

// The catalogue as the car form sees it. It fills the form's lists, and tells a car from the parameters of a post and
// the other way round.
class CarFields {
 public:
  using Values = PostDocument::Values;

  explicit CarFields(World& world);

  // Brand, series and model are null unless all three belong together.
  static CarOnSale carOf(const Values& parameters);
  static Values parametersOf(const CarOnSale& car);

  // What a form needs to edit a post with these parameters: "params", "paramsAdditional" and "paraControlValuess".
  QJsonObject forEditing(const Values& parameters) const;

 private:
  QHash<QString, int> ids_;  // of the parameters, by their names
};

}  // namespace localserver
