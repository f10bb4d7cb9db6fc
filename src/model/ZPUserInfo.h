#pragma once

#include "mvc/BeanBase.h"

namespace velmora {

namespace ZPUserType {
enum : int { NotZPUser = -1, ZPUserNormal = 0, ZPUserVIP = 1 };
}

// The recruiter's profile, as far as the reports need it.
class ZPUserInfo : public AbstractModel {
 public:
  int userType = ZPUserType::NotZPUser;
};

}  // namespace velmora
