#pragma once

#include "posting/myposts/OwnPost.h"
#include "screens/Pressable.h"
#include "screens/RecordRow.h"
#include "ui/widgets/ListButtons.h"

namespace velmora {

// Sent when a button in the row of a post was tapped. It bubbles up to the screen.
struct OwnPostAction : EventObject {
  static constexpr char TAPPED[] = "ownPostAction";
  enum Kind { REFRESH, VIEW, SHARE, DELETE, MODIFY };

  OwnPostAction(Kind kind, std::shared_ptr<OwnPost> post)
      : EventObject(TAPPED, true), kind(kind), post(std::move(post)) {}
  const Kind kind;
  const std::shared_ptr<OwnPost> post;
};

// A row with one of the merchant's posts. If `showsActions` is set in the post, buttons below it let the merchant share
// or delete it, for example.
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
  // Calls `tapped` after a tap on the button; the row does not get that tap.
  void connect(Element& button, std::function<void()> tapped);
  void raise(OwnPostAction::Kind kind);

  std::shared_ptr<HGroup> firstLine_;
  std::shared_ptr<Label> title_, date_, status_, figures_;
  std::shared_ptr<Group> badge_;
  std::shared_ptr<ListRefreshButton> refresh_;
  std::shared_ptr<Group> actions_;  // created when needed, since most rows never show it
};

}  // namespace velmora
