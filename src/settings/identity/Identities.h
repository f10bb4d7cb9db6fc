#pragma once

#include "model/UserInfo.h"

namespace velmora {

// What the login form calls a BaseIdentityChooseType; empty for none.
QString identityText(int identity);

namespace IdentityEvent {
inline constexpr ReadRequest<Nothing, int> GET_IDENTITY{"get_identity"};
inline constexpr Event<int> SWITCH_IDENTITY{"switch_identity"};
}  // namespace IdentityEvent

// The merchant's trade is fixed for a login: another one is stored for his account, and he is logged in anew.
class IdentityModel : public AbstractLogicModel {
 public:
  IdentityModel();

  std::shared_ptr<UserInfo> userInfo;

  void switchTo(int identity);
};

}  // namespace velmora
