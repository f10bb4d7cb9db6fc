#pragma once

#include "model/UserInfo.h"

namespace velmora {

// Returns the name of a trade, a BaseIdentityChooseType, as the login form shows it; empty for an unknown one.
QString identityText(int identity);

namespace IdentityEvent {
inline constexpr ReadRequest<Nothing, int> GET_IDENTITY{"get_identity"};
inline constexpr Event<int> SWITCH_IDENTITY{"switch_identity"};
}  // namespace IdentityEvent

// Changes the merchant's trade, for example from houses to cars. Then logs the merchant in again, since a trade applies
// to a whole session.
class IdentityModel : public AbstractLogicModel {
 public:
  IdentityModel();

  std::shared_ptr<UserInfo> userInfo;

  void switchTo(int identity);
};

}  // namespace velmora
