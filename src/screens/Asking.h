#pragma once

#include "screens/Errands.h"
#include "screens/ScreenController.h"

namespace velmora {

// What a Screen and a Panel have in common: a body for what they show, and requests that look after themselves.
//
//   ask(GET_ORDER, id, Cover::LOADING, [this](const Order& order) { show(order); });
//   ask(CONFIRM_ORDER, id, Cover::BUSY, [this] { close(); });
//
// The function hears of a success only, and never after its owner's end. A failure shows as a hint. A cover lies over
// the body from the call until its request has ended, in whatever way. Errands says what becomes of two of a type.
template <class Base>
class Asking : public Base {
 public:
  const std::shared_ptr<Group> body = addLayer();

  // Whether a busy cover is up.
  bool busy() const { return errands_.busy(); }

  void push(const QString& type, const Args& args) override {
    if (const auto handler = heard_.value(type)) handler(args);
  }

 protected:
  template <class Asked, class Answered, Fits<Asked> Given = Asked, class Done = void (*)()>
  requires std::invocable<Done&> || std::invocable<Done&, const Answered&> Errand& ask(
      const Request<Asked, Answered>& request, const Given& data = {}, Cover cover = Cover::NONE, Done done = [] {}) {
    return errands_.add<Asked>(request, data, cover, std::move(done), Base::TIMEOUT_MS);
  }

  template <class Asked, class Answered, Fits<Asked> Given = Asked, class Done = void (*)()>
  requires std::invocable<Done&> || std::invocable<Done&, const Answered&> Errand& ask(
      const Change<Asked, Answered>& change, const Given& data = {}, Cover cover = Cover::BUSY, Done done = [] {}) {
    return errands_.add<Asked>(change, data, cover, std::move(done));
  }

  // Takes an event that its controller listens to without a handler: .on(ORDER_CONFIRMED) in the document.
  template <class... Carried, std::invocable<const Carried&...> Handler>
  void hear(const Event<Carried...>& event, Handler handler) {
    heard_[event] = [handler](const Args& args) {
      [&]<size_t... Index>(std::index_sequence<Index...>) {
        handler(args.at<Carried>(int(Index))...);
      }
      (std::index_sequence_for<Carried...>());
    };
  }

  // The body, and its covers, begin so far down.
  void setBodyTop(double top) {
    body->setTop(top);
    covers_->setTop(top);
  }
  Errands& errands() { return errands_; }

 private:
  std::shared_ptr<Group> addLayer() {
    const auto layer = this->template add<Group>();
    layer->setLeft(0);
    layer->setRight(0);
    layer->setTop(0);
    layer->setBottom(0);
    return layer;
  }

  const std::shared_ptr<Group> covers_ = addLayer();
  Errands errands_{this->requests(), *covers_};
  QHash<QString, std::function<void(const Args&)>> heard_;
  const Subscription following_ = ScreenController::follow(*this);
};

// A part of a screen with requests and covers of its own. They go on while another screen covers that one.
class Panel : public Asking<HandleGroup> {
 public:
  void destory() override {
    Asking::destory();
    errands().clear();
  }
};

}  // namespace velmora
