#pragma once

#include "driver/Merchants.h"
#include "localserver/World.h"

namespace velmora {

// A call that changes something at the server, and how he comes to make it (Road.h says how a road reads). After a
// refusal he goes the whole road once more, so each of its steps must work twice in a row.
struct UserAction {
  const char* call;
  Merchant merchant;
  const char* road;
  const char* done = "成功";  // an expression for what he then reads, on whatever screen, and only then
  enum Manner {
    USUAL,
    HARMLESS,  // the same once more adds nothing, so nobody is asked
    WATCHED,   // a screen of its own shows how it goes, and he finds its end where he began it
    WORDLESS,  // as harmless, but it has no usual refusal, and fails with an error page
    MESSAGE,  // it stands in a chat, which says under it that it did not go out; he may write another, and one is taken
  } manner = USUAL;
  bool closes = false;                                    // its screen closes when it is done, and says no more
  void (*prepare)(localserver::World& server) = nullptr;  // what others have done before

  // Once more costs or publishes something, or orders it.
  bool adds() const { return manner != HARMLESS && manner != WORDLESS; }
};

// For the name of a failed test.
inline void PrintTo(const UserAction& action, std::ostream* out) {
  *out << action.call << ": " << action.road;
}

extern const std::vector<UserAction> USER_ACTIONS;

}  // namespace velmora
