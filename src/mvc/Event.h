#pragma once

#include <QtCore/QString>
#include <array>
#include <optional>
#include <string_view>
#include <tuple>
#include <typeinfo>

#include "mvc/MVCError.h"

namespace velmora {

// The arguments of an event, as broadcastHandle() and IView::push() receive them. Copy what you keep: the arguments are
// valid only during the call.
class Args {
 public:
  struct Value {
    const std::type_info* type;
    const void* value;
  };

  Args() = default;
  Args(const Value* values, int count) : values_(values), count_(count) {}

  int count() const { return count_; }
  template <class T>
  bool has(int index) const {
    return index < count_ && *values_[index].type == typeid(T);
  }
  // Returns the argument. Throws an MVCError if it is missing or not exactly of this type.
  template <class T>
  const T& at(int index) const {
    if (!has<T>(index)) throw MVCError(QString::fromUtf16(MVCError::ARGUMENT_ERROR));
    return *static_cast<const T*>(values_[index].value);
  }
  // Returns the argument, or the fallback if it is missing or of another type.
  template <class T>
  T value(int index, T fallback = {}) const {
    return has<T>(index) ? at<T>(index) : fallback;
  }

 private:
  const Value* values_ = nullptr;
  int count_ = 0;
};

// The name of an event, by which events are registered, compared and logged.
struct EventName {
  std::string_view text;

  QString string() const { return QString::fromUtf8(text.data(), qsizetype(text.size())); }
  operator QString() const { return string(); }
  friend bool operator==(const QString& a, const EventName& b) {
    return a == QLatin1StringView(b.text.data(), qsizetype(b.text.size()));
  }
};

// A message to all its listeners in the app: a name, and the types of the arguments that it carries. Senders and
// listeners whose types do not fit these do not compile.
//
//   inline constexpr Event<QString, std::optional<int>, std::optional<bool>> SET_MAININTERFACE_TAB_INDEX{"…"};
//
// A sender may leave out optional arguments at the end.
template <class... Carried>
struct Event : EventName {
  constexpr explicit Event(std::string_view name) : EventName{name} {}

  // Calls use(Args) with the arguments of one broadcast, converted to what the event carries.
  template <class Use, class... Given>
  static void pack(Use&& use, const Given&... given) {
    static_assert(sizeof...(Given) <= sizeof...(Carried), "more arguments than the event carries");
    // The common case first: every argument is given and needs no conversion.
    if constexpr (std::is_same_v<std::tuple<Given...>, std::tuple<Carried...>>) {
      const std::array<Args::Value, sizeof...(Carried)> values{Args::Value{&typeid(Given), &given}...};
      use(Args(values.data(), int(values.size())));
    } else {
      const auto all = complete(std::make_index_sequence<sizeof...(Carried)>(), std::tie(given...));
      std::apply(
          [&](const auto&... each) {
            const std::array<Args::Value, sizeof...(Carried)> values{Args::Value{&typeid(each), &each}...};
            use(Args(values.data(), int(values.size())));
          },
          all);
    }
  }

 private:
  template <size_t Index, class Given>
  static std::tuple_element_t<Index, std::tuple<Carried...>> one(const Given& given) {
    using Wanted = std::tuple_element_t<Index, std::tuple<Carried...>>;
    if constexpr (Index < std::tuple_size_v<Given>) {
      using One = std::tuple_element_t<Index, Given>;
      static_assert(
          !std::is_arithmetic_v<Wanted> || requires(One one) { Wanted{one}; }, "the value would not fit");
      return std::get<Index>(given);
    } else {
      static_assert(std::is_same_v<Wanted, std::optional<typename Wanted::value_type>>, "an argument is missing");
      return std::nullopt;
    }
  }
  template <size_t... Index, class Given>
  static std::tuple<Carried...> complete(std::index_sequence<Index...>, const Given& given) {
    return {one<Index>(given)...};
  }
};

}  // namespace velmora
