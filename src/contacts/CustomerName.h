#pragma once

#include "model/UserInfo.h"

namespace velmora {

// What a new customer is called until his name has come.
inline constexpr char NAMELESS[] = "陌生人";

// By which a customer goes everywhere: as the contacts have him, else as he was called, else by his profile or his uid.
QString customerName(const UserInfo& user, const QString& uid, const QString& called = {});

}  // namespace velmora
