/*
 * Registers, when constructed, what each call on the owners' listings may contain. Most fields are
 * compared with a constant or a range of ids. Two are looked up in OwnerListingsTold when the call
 * comes, so they pass only after an earlier answer has put the value there.
 */
#include "localserver/calls/Terms.h"
#include "localserver/house/OwnerListingsTold.h"

namespace localserver {
namespace {

// The allowed fields and values of the calls by which brokers grab owners' listings.
struct OwnerTerms {
  explicit OwnerTerms(World& world) {
    for (const char* question : {"/house/getauthority", "/house/gethousecount"}) Terms(world, question).loggedIn();
    for (const char* list : {"/house/gethouselist", "/house/getdisposehouselist"})
      Terms(world, list).loggedIn().inPages("pageIndex").has("pageSize", is("15"));
    Terms(world, "/house/gethouse").loggedIn().changes().has("hid", oneOfThose(ids::OWNER_LISTINGS));
    Terms(world, "/house/getgrabusercount").loggedIn().has("hid", oneOfThose(ids::OWNER_LISTINGS));

    OwnerListingsTold& told = world.get<OwnerListingsTold>();
    // The check returns an empty text if the value is allowed, otherwise the complaint. The uid is
    // turned into text because the grants are stored as texts.
    Terms(world, "/house/recordconnecthouseowner").loggedIn().has("hid", [&](const Asked& asked, const QString& value) {
      return told.granted.contains({QString::number(asked.call.uid), value}) ? "" : "not granted to him";
    });
    Terms(world, "/house/cleanhousecount").loggedIn().has("time", [&](const Asked&, const QString& value) {
      return told.countedAt.contains(value) ? "" : "not the time of a count";
    });
    Terms(world, "/owners/").may("source", is("velmora"));
  }
};

const World::Member<OwnerTerms> ownerTerms;

}  // namespace
}  // namespace localserver
