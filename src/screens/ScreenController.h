#pragma once

#include "ui/component/MotionType.h"
#include "ui/component/View.h"

namespace velmora {

// The controller that most features need: it opens their screens, and passes what they ask on to one model.
//
//   bean<ScreenController>("ordersController")
//       .with(&ScreenController::model, "ordersModel")
//       .on(SHOW_ORDER, &ScreenController::open<OrderView, OrderId>);
class ScreenController : public AbstractHandleController {
 public:
  std::shared_ptr<AbstractLogicModel> model;

  // Makes the screen from what the event carries, and pushes it.
  template <class Opened, class... Carried>
  void open(const Carried&... carried) {
    show(std::make_shared<Opened>(carried...));
  }
  void show(const std::shared_ptr<View>& screen, const QString& motion = MotionType::SLIDE_TO_LEFT);

 protected:
  void req(const HandleTokenPtr& token) override { token->req(model); }
};

}  // namespace velmora
