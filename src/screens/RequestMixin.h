#pragma once

#include "screens/PendingRequests.h"
#include "screens/ScreenController.h"

namespace velmora {

// The common part of Screen and Panel: a body for the content, and ask(), which sends requests:
//
//   ask(GET_ORDER, id, Cover::LOADING, [this](const Order& order) { show(order); });
//   ask(CONFIRM_ORDER, id, Cover::BUSY, [this] { close(); });
//
// The function given to ask() is called only after a success, and only while the screen still waits for the answer. A
// failure is shown automatically. PendingRequests has the details, such as what happens after a second tap.
template <class Base>
class RequestMixin : public Base {
 public:
  const std::shared_ptr<Group> body = addLayer();

  // Whether a busy cover is up.
  bool busy() const { return pendingRequests_.busy(); }
  // Drops changes that were not sent yet, unless they are repeatable() or paid for. Screen::close() calls it, also for
  // the panels of the screen.
  void leaveChanges() { pendingRequests_.leave(); }

 protected:
  template <class Asked, class Answered, Fits<Asked> Given = Asked, class Done = void (*)()>
  requires std::invocable<Done&> || std::invocable<Done&, const Answered&> PendingRequest& ask(
      const Request<Asked, Answered>& request, const Given& data = {}, Cover cover = Cover::NONE, Done done = [] {}) {
    return pendingRequests_.add<Asked>(request, data, cover, std::move(done), Base::TIMEOUT_MS);
  }

  template <class Asked, class Answered, Fits<Asked> Given = Asked, class Done = void (*)()>
  PendingRequest& ask(
      const Change<Asked, Answered>& change, const Given& data = {}, Cover cover = Cover::BUSY, Done done = [] {}) {
    return pendingRequests_.add<Asked>(change, data, cover, std::move(done));
  }

  // Calls the handler for each such event until the screen is closed, even while another screen covers it.
  template <class... Carried, std::invocable<const Carried&...> Handler>
  void hear(const Event<Carried...>& event, Handler handler) {
    const std::function<void(const Carried&...)> whileOpen = this->bound([this, handler](const Carried&... carried) {
      const auto held = this->weak_from_this().lock();
      handler(carried...);
    });
    heard_.push_back(Framework::listen(event, whileOpen));
  }

  void setBodyTop(double top) {
    body->setTop(top);
    covers_->setTop(top);
  }
  PendingRequests& pendingRequests() { return pendingRequests_; }

 private:
  std::shared_ptr<Group> addLayer() {
    const auto layer = this->template add<Group>();
    layer->fillBetween(0, 0);
    return layer;
  }

  const std::shared_ptr<Group> covers_ = addLayer();
  PendingRequests pendingRequests_{this->requests(), *covers_};
  std::vector<Subscription> heard_;
};

// A part of a screen that has requests and busy covers of its own. Its requests go on while another screen is in front.
class Panel : public RequestMixin<HandleGroup> {
 public:
  void destory() override {
    RequestMixin::destory();
    pendingRequests().clear();
  }
};

}  // namespace velmora
