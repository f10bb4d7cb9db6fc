#pragma once

namespace velmora {

// The motions with which one screen replaces another.
namespace MotionType {
inline constexpr char NONE[] = "none";
inline constexpr char SLIDE_TO_LEFT[] = "SLIDE TO LEFT";
inline constexpr char SLIDE_TO_RIGHT[] = "SLIDE TO RIGHT";
inline constexpr char SLIDE_TO_UP[] = "SLIDE TO UP";
inline constexpr char SLIDE_TO_DOWN[] = "SLIDE TO DOWN";
}  // namespace MotionType

}  // namespace velmora
