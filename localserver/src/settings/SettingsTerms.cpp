#include "localserver/calls/Terms.h"

namespace localserver {
namespace {

const QString VERSION = R"(\d+(\.\d+)+)";

// The allowed fields and values of the calls for updates and for the message board.
struct SettingsTerms {
  explicit SettingsTerms(World& world) {
    for (const char* path : {"/update/update_android.jsp", "/update/update_android_test.jsp"})
      Terms(world, path).by("GET").has("v", like(VERSION)).has("e", oneOf({0, 1})).has("token", inMilliseconds());
    Terms(world, "/leavewordsubmit/")
        .changes()
        .by("POST")
        .has("ddlCate", is("172"))
        .has("subCate", is("176"))
        .has("txtContent", like(R"((?s).{15,380} \[版本号:)" + VERSION + R"(\])"))
        .has("hfxx", is("phone"))
        .has("txtPhone", is(""))
        .has("replyType", is("phone"))
        .has("token", inMilliseconds());
    // These pages are opened in a browser, which sends only the fields in the link.
    Terms(world, "/wx/yjhd.htm").by("GET").has("from", is("vlm-shezhi"));
    Terms(world, "/wx/hyyq.htm").by("GET").has("from", oneOf({"dxyq", "wxyq", "pyqyq", "wbyq", "fzyq"}));
    for (const char* path : {"/store", "/update/download"}) Terms(world, path).by("GET");
  }
};

const World::Member<SettingsTerms> settingsTerms;

}  // namespace
}  // namespace localserver
