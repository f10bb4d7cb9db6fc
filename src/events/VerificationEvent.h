#pragma once

#include "mvc/Event.h"

namespace velmora {

// The SMS code that guards the paid operations of a click promotion. When the service asks for one, the promotion notes
// in VerificationCodeManager which operation waits, and broadcasts SHOW_VERIFICATION_VIEW. Once the code is typed, the
// screen on the stack that implements the operation's interface is told to send it again.
namespace VerificationEvent {
inline constexpr Event<> SHOW_VERIFICATION_VIEW{"show_verification_view"};

// The operations that can wait.
inline constexpr char VERIFICATION_JINGZHUN[] = "verification_jingzhun";  // create, or change
inline constexpr char VERIFICATION_DEL_JINGZHUN[] = "verification_del_jingzhun";
inline constexpr char VERIFICATION_STOP_JINGZHUN[] = "verification_stop_jingzhun";
inline constexpr char VERIFICATION_BEGIN_JINGZHUN[] = "verification_begin_jingzhun";
}  // namespace VerificationEvent

// The screen on which a promotion is created or changed.
class IClickPromotionForm {
 public:
  // Checks the form as it stands, and sends it.
  virtual void uploadJingZhunHandler() = 0;

 protected:
  ~IClickPromotionForm() = default;
};

// The screen that shows a running or paused promotion.
class IClickPromotionState {
 public:
  // Deletes it without a question.
  virtual void deleteJingZhun() = 0;
  // Resumes it while it is paused, else pauses it.
  virtual void stopClickHandler() = 0;

 protected:
  ~IClickPromotionState() = default;
};

}  // namespace velmora
