#pragma once

#include "model/RepliesAndGuides.h"
#include "screens/Screen.h"
#include "ui/lists/EditableList.h"

namespace velmora {

// The editor of the quick replies. A deletion is stored at once; new replies are stored when they are confirmed.
class SettingViewFastReply : public Screen {
 public:
  enum Opener { SETTINGS_TAB, CHAT };

  explicit SettingViewFastReply(const std::optional<int>& opener);

  void leave() override;

 private:
  using Reply = std::shared_ptr<FastReplyListData>;

  void load();
  void setEditing(bool editing);
  void placeAddRow();
  void addNewRow();
  void remove(const Reply& reply);
  void drop(const Reply& reply);
  QStringList added() const;
  void confirm();

  const bool isForChat_;
  bool changed_ = false;
  const std::shared_ptr<ListOf<FastReplyListData>> listData = std::make_shared<ListOf<FastReplyListData>>();
  const Reply addRow_ = std::make_shared<FastReplyListData>();
  const std::shared_ptr<EditableList> fastReplayList = body->add<EditableList>();
  std::shared_ptr<Button> editButton, okButton, cancelButton;
};

}  // namespace velmora
