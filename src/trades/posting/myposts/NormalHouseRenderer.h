#pragma once

#include "posting/myposts/OwnPost.h"
#include "screens/Pressable.h"
#include "screens/RecordRow.h"
#include "ui/widgets/ListButtons.h"

namespace velmora {

// A button of a post's row was tapped. It bubbles.
struct OwnPostAction : EventObject {
  static constexpr char TAPPED[] = "ownPostAction";
  enum Kind { REFRESH, VIEW, SHARE, DELETE, MODIFY };

  OwnPostAction(Kind kind, std::shared_ptr<OwnPost> post)
      : EventObject(TAPPED, true), kind(kind), post(std::move(post)) {}
  const Kind kind;
  const std::shared_ptr<OwnPost> post;
};

// One of the merchant's posts, and below it its buttons while the record says so. A house has its refresh at hand.
class NormalHouseRenderer : public Pressable<RecordRow<OwnPost>> {
 public:
  NormalHouseRenderer();
  static QString idOf(const OwnPost& post) { return post.tid; }

 protected:
  void measure() override;
  void drawBackground(double width, double height) override;

 private:
  void show(const OwnPost& post) override;
  void showActions(const OwnPost& post);
  void addAction(OwnPostAction::Kind kind, const QString& caption, bool isEnabled = true);
  // Its tap is none of the row's.
  void connect(Element& button, std::function<void()> tapped);
  void raise(OwnPostAction::Kind kind);

  std::shared_ptr<HGroup> firstLine_;
  std::shared_ptr<Label> title_, date_, status_, figures_;
  std::shared_ptr<Group> badge_;
  std::shared_ptr<ListRefreshButton> refresh_;
  std::shared_ptr<Group> actions_;  // made when they are needed: most rows never show theirs
};

}  // namespace velmora
