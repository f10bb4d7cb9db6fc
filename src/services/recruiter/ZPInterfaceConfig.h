#pragma once

namespace velmora {

// The commands of the recruitment web server, which the "hire" service runs.
namespace ZPInterfaceConfig {
inline constexpr char GET_USER_INFO_NEW[] = "getuserinfo2";
}

}  // namespace velmora
