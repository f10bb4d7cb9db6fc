#pragma once

#include "ui/component/TextInput.h"
#include "ui/lists/SlidingRow.h"

namespace velmora {

// A row of the quick replies: a stored one, the field of a new one, or the row that adds another.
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
