#pragma once

#include "mvc/BeanBase.h"
#include "runtime/Subscription.h"

namespace velmora {

namespace FeedbackEvent {
inline constexpr Request<QString> SEND_FEEDBACK{"send_feedback"};
}

// Posts a comment to the maker's message board.
class FeedbackModel : public AbstractLogicModel {
 public:
  FeedbackModel();

 private:
  Subscription post_;
};

}  // namespace velmora
