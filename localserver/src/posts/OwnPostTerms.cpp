#include "localserver/calls/Terms.h"

namespace localserver {
namespace {

// The allowed fields and values of the calls about a single post and its picture.
struct OwnPostTerms {
  explicit OwnPostTerms(World& world) {
    for (const char* folder : {"/external/velmorarefresh/", "/myapi/infodeletep/"})
      Terms(world, folder).changes().by("GET").path(hisPost());
    Terms(world, "/house/getusertype").by("GET").loggedIn();
    Terms(world, "/misc/getpostinfo")
        .by("GET")
        .loggedIn()
        .has("postid", either(hisPost(), oneOfThose(ids::OFFERED_CARS)));
    Terms(world, "/cards/tiny/").by("GET");
  }
};

const World::Member<OwnPostTerms> ownPostTerms;

}  // namespace
}  // namespace localserver
