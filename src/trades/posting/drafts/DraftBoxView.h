#pragma once

#include "model/PublishData.h"
#include "screens/Screen.h"
#include "ui/lists/EditableList.h"

namespace velmora {

struct DraftListItemData : EditableItem {
  explicit DraftListItemData(const PublishData& draft) : draft(draft) {}
  const PublishData draft;
};

// The merchant's drafts, read again each time the screen comes to the front. A tap opens a draft in its form.
class DraftBoxView : public Screen {
 public:
  DraftBoxView();

  void effectComplete() override;

 private:
  void load();
  void open(const QString& msgId);
  void remove(const QString& msgId);
  void toggleEditing();

  const std::shared_ptr<ListOf<DraftListItemData>> listData_ = std::make_shared<ListOf<DraftListItemData>>();
  const std::shared_ptr<EditableList> draftList_ = body->add<EditableList>();
};

}  // namespace velmora
