#pragma once

#include "car/board/QuickBusinessModel.h"

namespace velmora {

// What the dealer does to his post with this id.
namespace CarQuickBusinessListEvent {
inline constexpr Request<QString> DELETE_CLICK{"delete_click", PATIENCE_MS};
inline constexpr Request<QString> UPDATE_JIQIU_POST{"update_jiqiu_post", PATIENCE_MS};
}  // namespace CarQuickBusinessListEvent

// The dealer's own posts on the board.
class CarMyQuickBusinessListModel : public QuickBusinessModel {
 public:
  static constexpr qint64 DELETED_LINGERS_MS = 3000;  // so long the server's lists may still hold it

  CarMyQuickBusinessListModel();

 private:
  void deletePost(const QString& id, const Reply<Nothing>& reply);
  void updatePost(const QString& id, const Reply<Nothing>& reply);
};

}  // namespace velmora
