#pragma once

#include "model/UserInfo.h"
#include "model/ZPUserInfo.h"

namespace velmora {

// Opens the recruiter's screen that a tapped push message names.
class ZPMipushReceiveModel : public AbstractLogicModel {
 public:
  std::shared_ptr<UserInfo> userInfo;
  std::shared_ptr<ZPUserInfo> zpUserInfo;

  void mipushReceiveHandle(const QString& origin, const QString& pushType);
};

}  // namespace velmora
