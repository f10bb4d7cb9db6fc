#pragma once

#include "chat/leads/answer/IntegrityHouseListRenderer.h"
#include "screens/PagedList.h"
#include "screens/Screen.h"
#include "ui/component/TextInput.h"

namespace velmora {

// Base of the screens on which a broker offers a listing to a customer. A derived screen adds the customer's
// requirements to `column`, and then calls offer(), which adds the broker's listings and the send bar.
class ListingOfferScreen : public Screen {
 protected:
  using Listing = std::shared_ptr<ZNTJHouseListData>;
  static constexpr double EDGE = PlainRow::MARGIN;

  explicit ListingOfferScreen(const QString& title);

  void offer(const ListingWish& wish, bool withDiscount);
  bool hasWords() const { return !msgInput_->text().isEmpty(); }
  virtual void send(const Listing& listing, const QString& words) = 0;

  const std::shared_ptr<VGroup> column;

 private:
  void addRefreshBar();
  void addSendBar();
  Listing getSelectedItme() const;
  void onPick(bool withDiscount);
  void chooseDiscount(EventObject&);
  void clickSendHandler(EventObject&);
  void onKeyboard(EventObject&);

  std::shared_ptr<PagedList<IntegrityHouseListRenderer, ListingWish>> houseList_;
  std::shared_ptr<HGroup> sendBar_;
  std::shared_ptr<TextInput> msgInput_;
  std::shared_ptr<Button> sendBtn_;
};

}  // namespace velmora
