#pragma once

namespace velmora {

// The category lists of new posts.
namespace DictionaryKey {
inline constexpr char POST_TYPE_HOUSE[] = "04";
inline constexpr char POST_TYPE_SHC[] = "SHC_1408";  // used cars
}  // namespace DictionaryKey

}  // namespace velmora
