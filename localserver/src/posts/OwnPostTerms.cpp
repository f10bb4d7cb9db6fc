#include "localserver/calls/Terms.h"
#include "localserver/posts/Posts.h"

namespace localserver {
namespace {

// A recruiter's jobs stand among his posts whatever his trade.
Judge listedAsHis() {
  return [](const Asked& asked, const QString& value) {
    const QList<Post> listed = asked.merchant ? asked.world.get<Posts>().shownOf(*asked.merchant) : QList<Post>();
    const auto isIt = [id = value.toULongLong()](const Post& post) { return post.id == id; };
    return std::ranges::any_of(listed, isIt) ? QString() : "no post of his";
  };
}

// What is asked of a single post, and of its picture.
struct OwnPostTerms {
  explicit OwnPostTerms(World& world) {
    for (const char* folder : {"/external/velmorarefresh/", "/myapi/infodeletep/"})
      Terms(world, folder).changes().by("GET").path(hisPost());
    Terms(world, "/house/getusertype").by("GET").loggedIn();
    Terms(world, "/misc/getpostinfo")
        .by("GET")
        .loggedIn()
        .has("postid", either(either(hisPost(), listedAsHis()), oneOfThose(ids::OFFERED_CARS)));
    Terms(world, "/cards/tiny/").by("GET");
  }
};

const World::Member<OwnPostTerms> ownPostTerms;

}  // namespace
}  // namespace localserver
