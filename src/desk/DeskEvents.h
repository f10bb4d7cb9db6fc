#pragma once

#include <functional>

#include "mvc/Event.h"

namespace velmora {

// What the desks tell the modules above.
namespace IMEvent {
inline constexpr Event<> ENTER_MORTGAGECALCULATOR_VIEW{"enter_mortgagecalculator_view"};
inline constexpr Event<> ENTER_TAXCALCULATOR_VIEW{"enter_taxcalculator_view"};
inline constexpr Event<> HIDE_LOGIN_VIEW{"hide_login_view"};
// Hears whether the main screen is in front, and its tab.
inline constexpr Event<std::function<void(bool, int)>> QUERT_MAININTERFACE_STATE{"quert_maininterface_state"};
}  // namespace IMEvent

}  // namespace velmora
