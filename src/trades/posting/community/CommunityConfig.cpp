/*
 * Registers the community picker: its model, and a controller that opens PostAreaSelectWindow with
 * the callback for the chosen name and the id of the city.
 */
#include "posting/PostingConfig.h"
#include "posting/PostingPages.h"
#include "posting/community/PostAreaModel.h"
#include "posting/community/PostAreaSelectWindow.h"

namespace velmora {

void PostingConfig::declareCommunities() {
  bean<PostAreaModel>("postAreaModel");
  bean<ScreenController>("postAreaSelectViewController")
      .with(&ScreenController::model, "postAreaModel")
      .on(IMEvent::SHOW_POST_AREASELECT_WINDOW,
          &ScreenController::open<PostAreaSelectWindow, PostAreaSelectWindow::Chosen, int>);
}

}  // namespace velmora
