#pragma once

#include "driver/Merchants.h"
#include "localserver/World.h"

namespace velmora {

// A change that a merchant can make: the call to the server, and the road (the taps, see Road.h) that leads to it.
// After a refusal, tests follow the same road again, so each of its steps must work twice in a row.
struct UserAction {
  const char* call;
  Merchant merchant;
  const char* road;
  // A regular expression for a text that reports the success. The text may be on any screen, but appears only after the
  // success.
  const char* done = "成功";
  enum Manner {
    USUAL,
    HARMLESS,  // a repetition adds nothing, so the app does not ask before it
    WATCHED,   // a separate screen shows the progress, and the screen that started the action shows the result
    // Like HARMLESS, but the server cannot refuse the action with a message, only with an error page.
    WORDLESS,
    // A chat message. If the merchant sends it twice, the server accepts only one. If it was not sent, the chat says so
    // below it.
    MESSAGE,
  } manner = USUAL;
  bool closes = false;  // its screen closes after success, without a message
  void (*prepare)(localserver::World& server) = nullptr;

  // Whether a repetition may cost, publish or order something once more. Also true for a MESSAGE, although the server
  // accepts only one.
  bool adds() const { return manner != HARMLESS && manner != WORDLESS; }
};

// Prints the action if its test fails.
inline void PrintTo(const UserAction& action, std::ostream* out) {
  *out << action.call << ": " << action.road;
}

extern const std::vector<UserAction> USER_ACTIONS;

}  // namespace velmora
