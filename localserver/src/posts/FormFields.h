#pragma once

#include <google/protobuf/message.h>

#include <QtCore/QJsonObject>

#include "localserver/World.h"

namespace localserver {

// The fields of the post forms, of the "vip" service.
class FormFields {
 public:
  explicit FormFields(World& world);

  // At first files/fields.json. Each list stands under its category, or under "id of a field/its choice" for those that
  // depend on a choice; that goes by its instance id where the question has one, else by its text.
  QJsonObject lists;

 private:
  quint32 fill(const QString& key, google::protobuf::Message& reply) const;
};

}  // namespace localserver
