#pragma once

#include <QtCore/QProperty>

#include "model/BaseIdentityChoose.h"

namespace velmora {

// The data of one login, typed by the user or remembered.
struct UserLoginPanelData : Item {
  QProperty<QString> account;
  QProperty<QString> password;  // not encrypted; to store the password, encrypt it with EncodeClass
  QProperty<bool> isInvisibleLogin;
  QProperty<bool> isRememberPassword{true};
  QProperty<bool> selected;      // not used
  QProperty<bool> hasLoginView;  // the app starts with the login screen instead of logging in automatically
  QProperty<int> industryId{BaseIdentityChooseType::DEFAULT};
};

// The server's version numbers of the user's lists. A list is loaded again when its version has changed.
struct TimestampData {
  quint32 team = 0;
  quint32 friends = 0;
  quint32 block = 0;
};

}  // namespace velmora
