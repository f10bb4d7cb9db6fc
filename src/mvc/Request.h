#pragma once

#include <concepts>

#include "mvc/Event.h"
#include "mvc/Outcome.h"

namespace velmora {

// The properties of a request that do not depend on the types of its data and its answer.
struct RequestName : EventName {
  int timeoutMs = 0;  // 0: the usual time-out of the sender
  bool onlyReads = false;
};

// A request from a screen to its model: a name, the type of the data and the type of the answer. An answer that comes
// after the time-out is ignored. That is right if the answer opens another screen, which the merchant no longer expects
// by then. If the screen itself shows the answer, use a ReadRequest: its late answer is still shown.
//
//   inline constexpr Request<QString, std::shared_ptr<Friend>> GET_POSTER{"get_poster"};
//   inline constexpr Request<PublishData, CarPostQuota> GET_PRICE{"get_price_of_car_post", 30'000};  // time-out: 30 s
template <class Asked = Nothing, class Answered = Nothing>
struct Request : RequestName {
  constexpr explicit Request(std::string_view name, int timeoutMs = 0) : RequestName{{name}, timeoutMs} {}
};

// A request that only reads data, which the screen then shows. An answer that comes after the time-out is still shown.
// The request may be sent again, or cancelled in favour of a newer one.
//
//   inline constexpr ReadRequest<OrderId, Order> GET_ORDER{"get_order"};
template <class Asked, class Answered>
struct ReadRequest : Request<Asked, Answered> {
  constexpr explicit ReadRequest(std::string_view name, int timeoutMs = 0) : Request<Asked, Answered>(name, timeoutMs) {
    this->onlyReads = true;
  }
};

// A request that changes something at a server, such as a purchase, a publication or a deletion. Once it was sent, it
// goes on even if the screen is closed. It can end without an answer or a failure, for example if the merchant has
// declined to repeat it (ChangeEnd in services/changes/ChangeWatch.h).
//
// The app recognises a repetition by the name of the change and by the thing that is changed, such as a post.
//
// After a success, the change is broadcast as an event, so that each screen can update what it shows:
//
//   inline constexpr Change<PostId> REFRESH{"refresh_post", "刷新"};
//   hear(REFRESH, [this](const PostId& id, Nothing) { showRefreshed(id); });
template <class Asked = Nothing, class Answered = Nothing>
struct Change : Event<Asked, Answered> {
  static constexpr int PATIENCE_MS = 15'000;

  // `action` is the merchant's word for the change, such as "刷新" (refresh). When `patienceMs` has passed:
  // - If the change was sent, but has had no answer, the merchant is told to check the result. A later answer still
  //   counts.
  // - If the change was not sent yet, it is dropped, unless it uploads photos or is paid for.
  constexpr Change(std::string_view name, const char* action, int patienceMs = PATIENCE_MS)
      : Event<Asked, Answered>(name), action(action), patienceMs(patienceMs) {}

  const char* action;
  int patienceMs;
};

// Whether a value of the type Given can be passed to a request that carries an Asked. It must convert to Asked, and a
// number must not be narrowed: a double does not fit an int.
template <class Given, class Asked>
concept Fits = std::convertible_to<const Given&, Asked> &&
    (!std::is_arithmetic_v<Asked> || requires(Given given) { Asked{given}; });

// Use it in place of Reply<Data> for a callback parameter beside a Request. Callers can then pass a lambda: the
// compiler takes `Data` from the request, and does not try to deduce it from the lambda.
template <class Data>
using ReplyTo = std::type_identity_t<Reply<Data>>;

}  // namespace velmora
