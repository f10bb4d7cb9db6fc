#pragma once

#include "ui/component/TextInput.h"
#include "ui/lists/SlidingRow.h"

namespace velmora {

// A row in the list of quick replies: a stored reply, a new reply that is being typed, or the button that adds one.
class FastReplayListItemRenderer : public SlidingRow {
 public:
  FastReplayListItemRenderer();

 private:
  void showRecord() override;

  const std::shared_ptr<Label> text_ = content->add<Label>();
  const std::shared_ptr<TextInput> input_;
  std::weak_ptr<EditableItem> focusedFor_;
};

}  // namespace velmora
