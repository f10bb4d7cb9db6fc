#include "localserver/zp/HireTerms.h"

namespace localserver {
namespace {

// The allowed fields and values of the calls that ask for the recruiter's profile and for the site's offers.
struct RecruiterTerms {
  explicit RecruiterTerms(World& world) {
    commandTerms(world, "getuserinfo2", CommandCookie::NONE)
        .has("uid", himself())
        .has("platformType", like("android|ios"))
        .has("dpi", oneOf({160, 240, 320, 480}));
    commandTerms(world, "loadstatistics").has("zpusertype", hisKind());

    // Two calls share this name: the command with which a recruiter accepts free résumés, and the IM operation that
    // offers money as a reward for daily logins.
    commandTerms(world, "getresumefree").changes().may("zpusertype", hisKind()).holds([](const Asked& asked) {
      const bool isCommand = !asked.call.carrier.isEmpty();
      return isCommand == asked.call.values.contains("zpusertype") ? QString() : "zpusertype is for the command alone";
    });
    nobodyAsks(world, {"hire.getresumefreecount", "resume."});
    Terms(world, "/zhaopin/getteammsg").loggedIn();
    Terms(world, "/zhaopin/freeresume").has("uid", somebody());
    // Clients send all commands of the recruitment server in this operation. The fields of a command, which are in
    // "postparam", are judged by the command's own Terms.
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
