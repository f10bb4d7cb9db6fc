#pragma once

#include "mvc/Event.h"

namespace velmora {

// Before the server changes a click promotion (an advertisement, paid per click), it can require an SMS code. Then:
// - The promotion's screen stores the name of the operation in VerificationCodeManager, and broadcasts
//   SHOW_VERIFICATION_VIEW.
// - The verification screen asks the user for the code, and then repeats the operation through a class below.
namespace VerificationEvent {
inline constexpr Event<> SHOW_VERIFICATION_VIEW{"show_verification_view"};

// Names of the operations that can require the SMS code.
inline constexpr char VERIFICATION_JINGZHUN[] = "verification_jingzhun";  // creates or changes a promotion
inline constexpr char VERIFICATION_DEL_JINGZHUN[] = "verification_del_jingzhun";
inline constexpr char VERIFICATION_STOP_JINGZHUN[] = "verification_stop_jingzhun";
inline constexpr char VERIFICATION_BEGIN_JINGZHUN[] = "verification_begin_jingzhun";
}  // namespace VerificationEvent

// The screen on which a promotion is created or changed.
class IClickPromotionForm {
 public:
  // Checks the form's current content and sends it, if it is valid.
  virtual void uploadJingZhunHandler() = 0;

 protected:
  ~IClickPromotionForm() = default;
};

// The screen that shows a running or paused promotion.
class IClickPromotionState {
 public:
  // Deletes the promotion without asking for confirmation.
  virtual void deleteJingZhun() = 0;
  // Resumes the promotion if it is paused, else pauses it.
  virtual void stopClickHandler() = 0;

 protected:
  ~IClickPromotionState() = default;
};

}  // namespace velmora
