#pragma once

#include <QtCore/QProperty>

#include "model/BaseIdentityChoose.h"

namespace velmora {

// One login, typed or remembered.
struct UserLoginPanelData : Item {
  QProperty<QString> account;
  QProperty<QString> password;  // in the clear, and so never written down from here
  QProperty<bool> isInvisibleLogin;
  QProperty<bool> isRememberPassword{true};
  QProperty<bool> selected;      // the current row of the account chooser
  QProperty<bool> hasLoginView;  // the login screen must be shown for this account
  QProperty<int> industryId{BaseIdentityChooseType::DEFAULT};
};

// The server's versions of the user's lists. A list is loaded anew when its version changed.
struct TimestampData {
  quint32 team = 0;
  quint32 friends = 0;
  quint32 block = 0;
};

}  // namespace velmora
