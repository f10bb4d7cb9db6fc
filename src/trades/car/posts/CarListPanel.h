#pragma once

#include "car/posts/CarListEvent.h"
#include "car/posts/MyPostListItemRenderer.h"
#include "screens/PagedList.h"
#include "screens/batch/FoundRows.h"

namespace velmora {

// One of the dealer's lists, and over it what a search finds among its rows. It asks for nothing before load().
class CarListPanel : public Group {
 public:
  CarListPanel(const CarListKind& kind, const std::shared_ptr<const BatchSelection>& selection);

  const CarListKind& kind;

  std::function<void(const OwnCar&)> onTap, onFoundTap;
  std::function<void()> onPull;
  std::function<void()> onChange;  // of its rows

  // The rows that it has stay until the new ones have come.
  void load();
  std::vector<OwnCar> cars() const { return list_->records(); }
  bool hasRows() const { return list_->count() > 0; }

  // The empty text ends it.
  void search(const QString& text);
  bool showsResults() const { return results_->visible(); }

  // Unless it has the post already.
  void put(const OwnCar& car);
  void remove(const QString& postID);
  using Edit = std::function<void(MyPostListDataVo&)>;
  // He has done something to the post, so that a page on its way may lack that.
  void change(const QString& postID, const Edit& edit);
  // The app has read something of it that no page tells.
  void learn(const QString& postID, const Edit& edit);

 private:
  void showFound();
  void rowsChanged();

  const std::shared_ptr<PagedList<MyPostListItemRenderer, const CarListKind*>> list_;
  const std::shared_ptr<FoundRows<MyPostListItemRenderer>> results_;
  QString searched_;
};

}  // namespace velmora
