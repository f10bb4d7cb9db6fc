#pragma once

#include "events/ViewEvents.h"

namespace velmora {

// Sent by a dialog when the user has made a choice or cancelled, and also when the dialog is removed. The data is the
// choice. It is empty if the user has cancelled, and always when the dialog is removed.
struct IMPromptWindowEvent : DataEvent<std::any> {
  static constexpr char CLOSE[] = "im_prompt_window_close";

  // Choices that a dialog can report. Not in use.
  static constexpr char SELETE_WITH_ALBUM[] = "seleteWithAlbum";
  static constexpr char SELETE_WITH_CAM[] = "seleteWithCam";
  static constexpr char SELETE_WITH_NOT_SAVE[] = "seleteWithNotSave";
  static constexpr char SELETE_WITH_SAVE[] = "seleteWithSave";
  static constexpr char SELETE_WITH_DELETE_DRAFT[] = "seleteWithDeleteDraft";
  static constexpr char SELETE_WITH_EDIT_DRAFT[] = "seleteWithEditDraft";
  static constexpr char CANCEL[] = "cancel";

  using DataEvent::DataEvent;
};

}  // namespace velmora
