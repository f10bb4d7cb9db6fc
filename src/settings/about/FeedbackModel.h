#pragma once

#include "mvc/BeanBase.h"
#include "runtime/Subscription.h"

namespace velmora {

namespace FeedbackEvent {
inline constexpr Request<QString> SEND_FEEDBACK{"send_feedback"};
// This comment has arrived, whatever lies over its screen by now.
inline constexpr Event<QString> FEEDBACK_ARRIVED{"feedback_arrived"};
}  // namespace FeedbackEvent

// Posts comments to the maker's message board, one at a time. Whoever sends the same one again meanwhile hears how that
// post ends.
class FeedbackModel : public AbstractLogicModel {
 public:
  FeedbackModel();

 private:
  Subscription post_;
  QString posted_;
  std::vector<Answer<Nothing>> waiting_;
};

}  // namespace velmora
