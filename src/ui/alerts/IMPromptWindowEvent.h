#pragma once

#include "events/ViewEvents.h"

namespace velmora {

// A dialog reports that it closed. Its data is what was chosen, or empty: closed without a choice.
struct IMPromptWindowEvent : DataEvent<std::any> {
  static constexpr char CLOSE[] = "im_prompt_window_close";

  // Choices that dialogs report.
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
