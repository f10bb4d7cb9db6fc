#pragma once

namespace velmora {

// A dictionary of the post forms goes by two keys: its kind, and which one of that kind.
namespace DictionaryKey {
inline constexpr char POST_TYPE[] = "1";        // a category list, by one of the names below
inline constexpr char POST_DISPLOCAL[] = "2";   // the localities within one, by its id
inline constexpr char POST_UNIT_PARAM[] = "3";  // the descriptions of a form's fields, by the category's id

inline constexpr char POST_TYPE_HOUSE[] = "04";
inline constexpr char POST_TYPE_SHC[] = "SHC_1408";  // used cars
}  // namespace DictionaryKey

}  // namespace velmora
