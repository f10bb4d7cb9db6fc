#pragma once

#include <functional>

#include "mvc/Event.h"

namespace velmora {

// Events that the desks send. Other modules handle them: shell, and trades/house for the calculators.
namespace IMEvent {
inline constexpr Event<> ENTER_MORTGAGECALCULATOR_VIEW{"enter_mortgagecalculator_view"};
inline constexpr Event<> ENTER_TAXCALCULATOR_VIEW{"enter_taxcalculator_view"};
inline constexpr Event<> HIDE_LOGIN_VIEW{"hide_login_view"};
// Asks the main screen whether it is in front, and which tab is selected. Carries the function that receives the
// answer; the tab's index is -1 if the main screen is not in front.
inline constexpr Event<std::function<void(bool, int)>> QUERT_MAININTERFACE_STATE{"quert_maininterface_state"};
}  // namespace IMEvent

}  // namespace velmora
