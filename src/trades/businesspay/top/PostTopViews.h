#pragma once

#include "businesspay/parts/PromotionScreen.h"
#include "businesspay/top/PostTop.h"

namespace velmora {

class PlanPostTopView;
class TopPanel;

// The base of the two screens about pinning a post to the top of its list. A screen closes when the post was pinned or
// unpinned, or its pinning was changed, since the screen is outdated then.
class PostTopScreen : public PromotionScreen {
 protected:
  PostTopScreen(const QString& title, const Promoted& post);

  // Requests the content of the screen. If the server refuses it, the screen closes: nothing can be done for this post.
  template <class Answered>
  void load(const ReadRequest<Promoted, Answered>& request,
            std::type_identity_t<std::function<void(const Answered&)>> show) {
    ask(request, post, Cover::BUSY, show).orElse([this](const Failure& failure) { loadFailed(failure); });
  }

 private:
  void loadFailed(const Failure& failure);
};

// The screen that pins a post in one of the ways that the server offers, or changes how it is pinned.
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

// The screen that shows how a post is pinned, and lets the merchant change or end the pinning.
class PostTopStateView : public PostTopScreen {
 public:
  explicit PostTopStateView(const Promoted& post);

 private:
  void show(const TopState& state);
  void offerChange(const QString& title, CreateTopType mode);
  void confirmCancel(const QString& question);
};

}  // namespace velmora
