#pragma once

#include "ui/component/MotionType.h"
#include "ui/component/View.h"

namespace velmora {

// The controller that most features need. It opens the screens of the feature, and passes their requests to one model.
//
//   bean<ScreenController>("ordersController")
//       .with(&ScreenController::model, "ordersModel")
//       .on(SHOW_ORDER, &ScreenController::open<OrderView, OrderId>);
class ScreenController : public AbstractHandleController {
 public:
  std::shared_ptr<AbstractLogicModel> model;

  // Receives an event that opens a screen. Creates the screen from the event's data, and pushes it on the view stack.
  // If a screen of the same class may be open already, use a ScreenOpener.
  template <class Opened, class... Carried>
  void open(const Carried&... carried) {
    show(std::make_shared<Opened>(carried...));
  }
  void show(const std::shared_ptr<View>& screen, const QString& motion = MotionType::SLIDE_TO_LEFT);

 protected:
  void req(const HandleTokenPtr& token) override { token->req(model); }
};

}  // namespace velmora
