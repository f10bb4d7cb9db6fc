#pragma once

#include "screens/PendingRequests.h"
#include "screens/ScreenController.h"

namespace velmora {

// What a Screen and a Panel have in common: a body for what they show, and requests that look after themselves.
//
//   ask(GET_ORDER, id, Cover::LOADING, [this](const Order& order) { show(order); });
//   ask(CONFIRM_ORDER, id, Cover::BUSY, [this] { close(); });
//
// The function hears of a success only, and never after its owner's end. A failure shows as a hint. A cover lies over
// the body from the call until its request has ended, in whatever way. PendingRequests says what becomes of two of a
// type.
template <class Base>
class RequestMixin : public Base {
 public:
  const std::shared_ptr<Group> body = addLayer();

  // Whether a busy cover is up.
  bool busy() const { return pendingRequests_.busy(); }
  // He goes back.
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

  // Covered or not, until it is closed.
  template <class... Carried, std::invocable<const Carried&...> Handler>
  void hear(const Event<Carried...>& event, Handler handler) {
    const std::function<void(const Carried&...)> whileOpen = this->bound([this, handler](const Carried&... carried) {
      const auto held = this->weak_from_this().lock();
      handler(carried...);
    });
    heard_.push_back(Framework::listen(event, whileOpen));
  }

  // The body, and its covers, begin so far down.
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

// A part of a screen with requests and covers of its own. They go on while another screen covers that one.
class Panel : public RequestMixin<HandleGroup> {
 public:
  void destory() override {
    RequestMixin::destory();
    pendingRequests().clear();
  }
};

}  // namespace velmora
