/*
 * Checks how events travel through a chain of parents, how listeners are told apart and dropped
 * with their objects, and how a list reports its changes. Node supplies the parent chain through
 * eventParent() and counts what it hears. The tests record calls in order and compare the whole
 * record, so an extra call fails as well as a lacking one.
 */
#include <gmock/gmock.h>

#include "runtime/EventDispatcher.h"
#include "runtime/ItemList.h"

using namespace velmora;
using testing::ElementsAre;

namespace {

struct Node : EventDispatcher {
  explicit Node(Node* parent = nullptr) : parent(parent) {}
  EventDispatcher* eventParent() const override { return parent; }
  void hear(EventObject&) { ++heard; }
  Node* parent;
  int heard = 0;
};

struct Row : Item {
  explicit Row(int value) : value(value) {}
  int value;
};

}  // namespace

TEST(EventDispatcher, CapturesReachesTheTargetAndBubblesByPriority) {
  Node root, middle(&root), leaf(&middle);
  std::vector<std::string> calls;
  const auto note = [&](const char* name) { return Listener([&, name](EventObject&) { calls.push_back(name); }); };
  root.addEventListener("tap", note("root captures"), true);
  root.addEventListener("tap", note("root"));
  // Stopping the propagation keeps the event from root but not from the rest of middle, so the
  // listener with priority -1 still runs after this one with 5.
  middle.addEventListener("tap", Listener([&](EventObject& event) {
                            calls.push_back("middle stops");
                            event.stopPropagation();
                          }),
                          false, 5);
  middle.addEventListener("tap", note("middle late"), false, -1);
  middle.addEventListener("tap", note("middle first"), false, 10);
  leaf.addEventListener("tap", note("leaf"));
  leaf.dispatchEvent(EventObject("tap", true));
  EXPECT_THAT(calls, ElementsAre("root captures", "leaf", "middle first", "middle stops", "middle late"));
  calls.clear();
  // Stopped while capturing, the event does not even reach its target. The earlier capturing
  // listener on root still runs, as both belong to the same element.
  root.addEventListener("tap", Listener([](EventObject& event) { event.stopPropagation(); }), true);
  leaf.dispatchEvent(EventObject("tap", true));
  EXPECT_THAT(calls, ElementsAre("root captures"));
}

TEST(EventDispatcher, KnowsAnObjectsListenerAgainAndForgetsOneThatIsGone) {
  Node source;
  Node ear;
  source.addEventListener("tap", listener(&ear, &Node::hear));
  // Adding the same object and method again must not lead to a second call, so heard is 1 after
  // one event.
  source.addEventListener("tap", listener(&ear, &Node::hear));
  source.dispatchEvent(EventObject("tap"));
  EXPECT_EQ(ear.heard, 1);
  Node other;
  source.addEventListener("tap", listener(&other, &Node::hear));
  source.removeEventListener("tap", listener(&ear, &Node::hear));
  source.dispatchEvent(EventObject("tap"));
  EXPECT_EQ(ear.heard, 1);
  EXPECT_EQ(other.heard, 1);  // the same method, but of another object
  auto gone = std::make_unique<Node>();
  source.addEventListener("tap", listener(gone.get(), &Node::hear));
  gone.reset();
  source.dispatchEvent(EventObject("tap"));  // a call of the destroyed object would show under the sanitizers

  // A new object at the same address counts as another one.
  alignas(Node) std::byte place[sizeof(Node)];
  // Placement new forces both objects to the same address, so a comparison of addresses alone
  // would take the second listener for the first and drop it.
  Node* const first = new (place) Node;
  source.addEventListener("tap", listener(first, &Node::hear));
  first->~Node();
  Node* const second = new (place) Node;
  source.addEventListener("tap", listener(second, &Node::hear));
  source.dispatchEvent(EventObject("tap"));
  EXPECT_EQ(second->heard, 1);
  second->~Node();
}

TEST(CallbackOwner, ACallbackThatDestroysItsOwnerRunsNoOtherOfIts) {
  auto owner = std::make_unique<Node>();
  bool hasRun = false;
  auto other = owner->bound([&] { hasRun = true; });
  // The callback destroys its owner while it runs, and then calls another callback bound to that
  // owner, which must do nothing.
  owner->bound([&] {
    owner.reset();
    other();
  })();
  EXPECT_FALSE(hasRun);
}

TEST(ItemList, TellsEveryChangeToThoseWhoStillListen) {
  ListOf<Row> rows;
  std::vector<std::array<int, 3>> changes;
  auto subscription = rows.onChange([&](const ListChange& c) { changes.push_back({c.kind, c.index, c.count}); });
  rows.append({std::make_shared<Row>(3), std::make_shared<Row>(1)});
  rows.prepend(std::make_shared<Row>(2));
  rows.sort([](const Row& a, const Row& b) { return a.value < b.value; });
  rows.itemUpdated(rows.at(2).get());
  // Sorted, the rows are 1, 2, 3. Five are to be removed from index 1, but just two exist there,
  // so the change reports a count of 2.
  rows.removeAt(1, 5);
  subscription.end();
  rows.clear();
  EXPECT_THAT(changes,
              ElementsAre(std::array{int(ListChange::INSERTED), 0, 2}, std::array{int(ListChange::INSERTED), 0, 1},
                          std::array{int(ListChange::RESET), 0, 3}, std::array{int(ListChange::UPDATED), 2, 1},
                          std::array{int(ListChange::REMOVED), 1, 2}));
}
