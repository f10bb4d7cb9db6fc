#pragma once

namespace velmora {

// A dictionary of the post forms is identified by two keys: its kind, and a second key that depends on the kind.
namespace DictionaryKey {
inline constexpr char POST_TYPE[] = "1";        // a list of categories; the second key is one of the names below
inline constexpr char POST_DISPLOCAL[] = "2";   // localities within a larger one; the second key is the larger one's id
inline constexpr char POST_UNIT_PARAM[] = "3";  // descriptions of form fields; the second key is the category's id

inline constexpr char POST_TYPE_HOUSE[] = "04";
inline constexpr char POST_TYPE_SHC[] = "SHC_1408";  // used cars
}  // namespace DictionaryKey

}  // namespace velmora
