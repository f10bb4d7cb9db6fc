#pragma once

#include <concepts>

#include "mvc/Event.h"
#include "mvc/Outcome.h"

namespace velmora {

// What is known of a request apart from its types.
struct RequestName : EventName {
  int timeoutMs = 0;  // 0: what is usual for whoever sends it
  bool onlyReads = false;
};

// A request from a screen to a model: its text, what it carries and what it answers. A sender, a model and a screen
// that disagree do not compile. Its time-out is its end: where a tap asks before it leads elsewhere, nothing opens
// later.
//
//   inline constexpr Request<OrderId> CONFIRM_ORDER{"confirm_order"};
//   inline constexpr Request<Draft, PostId> PUBLISH{"publish", 50'000};  // with a time-out of its own
template <class Asked = Nothing, class Answered = Nothing>
struct Request : RequestName {
  constexpr explicit Request(std::string_view name, int timeoutMs = 0) : RequestName{{name}, timeoutMs} {}
};

// A request for what the screen itself shows. It may be sent again, or dropped for a newer one, and after its time-out
// the answer still counts.
//
//   inline constexpr ReadRequest<OrderId, Order> GET_ORDER{"get_order"};
template <class Asked, class Answered>
struct ReadRequest : Request<Asked, Answered> {
  constexpr explicit ReadRequest(std::string_view name, int timeoutMs = 0) : Request<Asked, Answered>(name, timeoutMs) {
    this->onlyReads = true;
  }
};

// What a server does at the merchant's wish and that costs, publishes, deletes, answers or orders something. It belongs
// to the merchant, not to a screen: it outlives the one that asked for it, and has ends that a request has not
// (services/changes/Changes.h). It goes by its name and the thing that it is done to. Once it was made, the bus tells
// of it: whatever shows the thing hears the change as an event that carries what was asked, and what was answered.
//
//   inline constexpr Change<PostId> REFRESH{"refresh_post", "刷新"};
//   hear(REFRESH, [this](const PostId& id, Nothing) { showRefreshed(id); });
template <class Asked = Nothing, class Answered = Nothing>
struct Change : Event<Asked, Answered> {
  static constexpr int PATIENCE_MS = 15'000;

  // The action is what the merchant calls it. His patience is how long a screen is covered by it, and no more than
  // that.
  constexpr Change(std::string_view name, const char* action, int patienceMs = PATIENCE_MS)
      : Event<Asked, Answered>(name), action(action), patienceMs(patienceMs) {}

  const char* action;
  int patienceMs;
};

// What a sender gives becomes what the request carries, and no number loses anything on the way.
template <class Given, class Asked>
concept Fits = std::convertible_to<const Given&, Asked> &&
    (!std::is_arithmetic_v<Asked> || requires(Given given) { Asked{given}; });

// A parameter that takes its type from the request beside it, so that a lambda can be given for it.
template <class Data>
using ReplyTo = std::type_identity_t<Reply<Data>>;

}  // namespace velmora
