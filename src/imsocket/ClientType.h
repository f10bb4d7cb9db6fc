#pragma once

namespace velmora {

// The kind of client, sent with every request.
namespace ClientType {
enum : int {
  CLIENT_TYPE_UNLOGIN = 1,
  CLIENT_TYPE_AIR = 2,
  CLIENT_TYPE_WEB = 3,
  CLIENT_TYPE_SERVICE = 4,
  CLIENT_TYPE_WEB_TINY = 5,
  CLIENT_TYPE_MOBILE_WEB = 6,
  CLIENT_TYPE_MOBILE = 7,  // this app, also on iOS
  CLIENT_TYPE_MOBILE_IOS = 8,
  CLIENT_TYPE_MOBILE_WPN = 9,
  CLIENT_TYPE_SMS = 10,
  CLIENT_TYPE_MOBILE_VELMORA_IOS = 11,
};
}

}  // namespace velmora
