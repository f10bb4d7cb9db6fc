#pragma once

#include <QtCore/QJsonObject>

#include "model/UserInfo.h"

namespace velmora {

// Keeps the notices of the product's team, and serves their page.
class VelmoraTeamModel : public AbstractLogicModel {
 public:
  std::shared_ptr<UserInfo> userInfo;

  void onCreated() override;
  // One that is no newer than the stored ones of its type is dropped.
  void addTeamMsg(const QJsonObject& notice);

 private:
  bool isHouse() const { return userInfo->industryId == BaseIdentityChooseType::HOUSE; }
  void openFeatures(const QString& type);
};

}  // namespace velmora
