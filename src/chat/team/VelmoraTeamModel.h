#pragma once

#include <QtCore/QJsonObject>

#include "model/UserInfo.h"

namespace velmora {

// Stores the notices of the product's team, and serves the requests of the page that shows them.
class VelmoraTeamModel : public AbstractLogicModel {
 public:
  std::shared_ptr<UserInfo> userInfo;

  void onCreated() override;
  // Stores the notice if it is newer than all stored ones of its type.
  void addTeamMsg(const QJsonObject& notice);

 private:
  bool isHouse() const { return userInfo->industryId == BaseIdentityChooseType::HOUSE; }
  void openFeatures(const QString& type);
};

}  // namespace velmora
