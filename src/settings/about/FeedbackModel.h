#pragma once

#include "mvc/BeanBase.h"
#include "runtime/Subscription.h"

namespace velmora {

namespace FeedbackEvent {
inline constexpr Request<QString> SEND_FEEDBACK{"send_feedback"};
// This comment has arrived, whatever lies over its screen by now.
inline constexpr Event<QString> FEEDBACK_ARRIVED{"feedback_arrived"};
}  // namespace FeedbackEvent

// Posts comments to the maker's message board, one at a time.
class FeedbackModel : public AbstractLogicModel {
 public:
  FeedbackModel();

 private:
  Subscription post_;
  bool isPosting_ = false;
};

}  // namespace velmora
