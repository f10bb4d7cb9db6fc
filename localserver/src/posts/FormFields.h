#pragma once

#include <google/protobuf/message.h>

#include <QtCore/QJsonObject>

#include "localserver/World.h"

namespace localserver {

// Serves the fields of the post forms, as a part of the "vip" service.
class FormFields {
 public:
  explicit FormFields(World& world);

  // The fields of the post forms, at first those of files/fields.json. The keys are:
  // - a category's id, for the fields of its form
  // - "FIELD/CHOICE", for fields that depend on a choice in another field. FIELD is the id of the other field, and
  //   CHOICE the instance id or the text of the choice. For example, the list of a car's series depends on the chosen
  //   brand.
  QJsonObject lists;

 private:
  quint32 fill(const QString& key, google::protobuf::Message& reply) const;
};

}  // namespace localserver
