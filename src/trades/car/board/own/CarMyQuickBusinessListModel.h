#pragma once

#include "car/board/QuickBusinessModel.h"
#include "services/changes/Changes.h"

namespace velmora {

namespace CarQuickBusinessListEvent {
// Deletes the post. The tap on its button is another event, QuickItemEvent::ITEM_DELETE_CLICK.
inline constexpr Change<OwnUrgentPost> DELETE_CLICK{"delete_click", "删除"};
inline constexpr Change<OwnUrgentPost> UPDATE_JIQIU_POST{"update_jiqiu_post", "刷新"};
}  // namespace CarQuickBusinessListEvent

// Reads the dealer's own posts on the board, and deletes and refreshes them.
class CarMyQuickBusinessListModel : public QuickBusinessModel {
 public:
  static constexpr qint64 DELETED_LINGERS_MS = 3000;  // how long the server's lists may still contain a deleted post

  CarMyQuickBusinessListModel();

 private:
  ChangeDefinition<OwnUrgentPost, Nothing>& define(const Change<OwnUrgentPost>& change, const char* path);
};

}  // namespace velmora
