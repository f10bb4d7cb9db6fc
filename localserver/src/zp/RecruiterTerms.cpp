#include "localserver/zp/HireTerms.h"

namespace localserver {
namespace {

// Who the recruiter is, and what the site offers him.
struct RecruiterTerms {
  explicit RecruiterTerms(World& world) {
    commandTerms(world, "getuserinfo2", CommandCookie::NONE)
        .has("uid", himself())
        .has("platformType", like("android|ios"))
        .has("dpi", oneOf({160, 240, 320, 480}));
    commandTerms(world, "loadstatistics").has("zpusertype", hisKind());

    // Two share this name: the command that takes the free résumés, and the operation that offers the reward.
    commandTerms(world, "getresumefree").changes().may("zpusertype", hisKind()).holds([](const Asked& asked) {
      const bool isCommand = !asked.call.carrier.isEmpty();
      return isCommand == asked.call.values.contains("zpusertype") ? QString() : "zpusertype is for the command alone";
    });
    nobodyAsks(world, {"hire.getresumefreecount", "resume."});
    Terms(world, "/zhaopin/getteammsg").loggedIn();
    Terms(world, "/zhaopin/freeresume").has("uid", somebody());
    // What carries the commands; each is judged by its own name.
    Terms(world, "hire.http_request")
        .has("cmd", like("[a-z0-9]+"))
        .has("method", is("2"))
        .may("cookie", text(200, 0))
        .each("postparam", like(R"([A-Za-z_]+=[^&+=#]*)"));
  }
};

const World::Member<RecruiterTerms> recruiterTerms;

}  // namespace
}  // namespace localserver
