#pragma once

#include "businesspay/parts/PromotionScreen.h"
#include "businesspay/top/PostTop.h"

namespace velmora {

class PlanPostTopView;
class TopPanel;

// What the two screens of pinning have in common. Both close when the post has got another place, whoever gave it that:
// what they show is no longer true.
class PostTopScreen : public PromotionScreen {
 protected:
  PostTopScreen(const QString& title, const Promoted& post);

  // Asks for what the screen shows. A post of which the server will not talk has nothing to do here.
  template <class Answered>
  void load(const ReadRequest<Promoted, Answered>& request,
            std::type_identity_t<std::function<void(const Answered&)>> show) {
    ask(request, post, Cover::BUSY, show).orElse([this](const Failure& failure) { loadFailed(failure); });
  }

 private:
  void loadFailed(const Failure& failure);
};

// Pins a post, in one of the ways that the server offers for it; or changes the way in which it is pinned.
class PostTopCreateView : public PostTopScreen {
 public:
  explicit PostTopCreateView(const Promoted& post, CreateTopType mode = CreateTopType::CREATE_TOP);

 private:
  void show(const TopOffers& offers);
  void addPanel(const QString& label, const std::shared_ptr<TopPanel>& panel);
  void askTotal(const TopPlan& plan);
  void showPanel(int index);

  const CreateTopType createTopType;
  QStringList labels_;
  std::vector<std::shared_ptr<TopPanel>> panels_;
  std::shared_ptr<PlanPostTopView> planPanel_;
};

// How a post is pinned now, with the ways to change and to end that.
class PostTopStateView : public PostTopScreen {
 public:
  explicit PostTopStateView(const Promoted& post);

 private:
  void show(const TopState& state);
  void offerChange(const QString& title, CreateTopType mode);
  void confirmCancel(const QString& question);
};

}  // namespace velmora
