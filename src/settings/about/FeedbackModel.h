#pragma once

#include "mvc/BeanBase.h"
#include "runtime/Subscription.h"
#include "screens/UnsavedText.h"

namespace velmora {

namespace FeedbackEvent {
inline constexpr Change<QString> SEND_FEEDBACK{"send_feedback", "提交"};
}  // namespace FeedbackEvent

// Sends the merchant's comments to the message board of the app's maker.
class FeedbackModel : public AbstractLogicModel {
 public:
  static constexpr char THANKS[] = "信息已提交，我们会参考您的意见改进我们的产品，感谢您对我们产品的支持！";
  inline static const UnsavedText COMMENT{"feedback"};

  FeedbackModel();

 private:
  std::map<QString, Subscription> posts_;  // the requests, by the text of the merchant's comment
};

}  // namespace velmora
