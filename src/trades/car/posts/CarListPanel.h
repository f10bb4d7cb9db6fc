#pragma once

#include "car/posts/CarListEvent.h"
#include "car/posts/MyPostListItemRenderer.h"
#include "screens/PagedList.h"
#include "screens/batch/FoundRows.h"

namespace velmora {

// One of the dealer's lists of posts. Search results, if any, cover the list. Nothing is read before load().
class CarListPanel : public Group {
 public:
  CarListPanel(const CarListKind& kind, const std::shared_ptr<const BatchSelection>& selection);

  const CarListKind& kind;

  std::function<void(const OwnCar&)> onTap, onFoundTap;
  std::function<void()> onPull;
  std::function<void()> onChange;  // called when the rows may have changed

  // Reads the list anew. The present rows stay until the new ones have come.
  void load();
  std::vector<OwnCar> cars() const { return list_->records(); }
  bool hasRows() const { return list_->count() > 0; }

  // Shows the rows whose title contains the text. If there are none, or if the text is empty, shows the whole list.
  void search(const QString& text);
  bool showsResults() const { return results_->visible(); }

  // Adds the post at the top, unless the list has it already.
  void put(const OwnCar& car);
  void remove(const QString& postID);
  using Edit = std::function<void(MyPostListDataVo&)>;
  // Call it when the dealer has changed the post. A page that is just being read may lack the change, so it is read
  // again.
  void change(const QString& postID, const Edit& edit);
  // Call it when the app has read a value that the pages of the list do not contain, such as the promotion status.
  // Unlike change(), it does not read any page again.
  void learn(const QString& postID, const Edit& edit);

 private:
  void showFound();
  void rowsChanged();

  const std::shared_ptr<PagedList<MyPostListItemRenderer, const CarListKind*>> list_;
  const std::shared_ptr<FoundRows<MyPostListItemRenderer>> results_;
  QString searched_;
};

}  // namespace velmora
