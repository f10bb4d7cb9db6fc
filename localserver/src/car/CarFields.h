#pragma once

#include <QtCore/QJsonArray>

#include "localserver/car/CarStock.h"
#include "localserver/posts/PostDocument.h"

namespace localserver {

// Fills the lists of the form for car posts from the car catalogue. Also converts the form's values to a car and back.
class CarFields {
 public:
  using Values = PostDocument::Values;

  explicit CarFields(World& world);

  // Returns the car of a post with these parameters. Brand, series and model are null unless all three belong together.
  static CarOnSale carOf(const Values& parameters);
  static Values parametersOf(const CarOnSale& car);

  // Returns what a form needs to edit a post with these parameters: "params", "paramsAdditional" and
  // "paraControlValuess".
  QJsonObject forEditing(const Values& parameters) const;

 private:
  QHash<QString, int> ids_;  // ids of the parameters by name
};

}  // namespace localserver
