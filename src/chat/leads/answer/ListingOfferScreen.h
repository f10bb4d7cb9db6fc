#pragma once

#include "chat/leads/answer/IntegrityHouseListRenderer.h"
#include "screens/Keeping.h"
#include "screens/PagedList.h"
#include "screens/Screen.h"
#include "screens/Unsaved.h"
#include "ui/component/TextInput.h"

namespace velmora {

// Base of the screens on which a broker picks one of his listings for a customer, and adds some words. What the
// customer wants stands on top, in `column`; offer() puts the listings and the send bar below it.
class ListingOfferScreen : public Keeping<Screen> {
 public:
  QString leaveQuestion() const override { return questionIf(msgInput_ && !msgInput_->text().isEmpty()); }

 protected:
  using Listing = std::shared_ptr<ZNTJHouseListData>;
  static constexpr double EDGE = PlainRow::MARGIN;

  explicit ListingOfferScreen(const QString& title);

  void offer(const QString& customer, const ListingWish& wish, bool withDiscount);
  virtual void send(const Listing& listing, const QString& words) = 0;

  const std::shared_ptr<VGroup> column;

 private:
  QStringList unsaved() const override { return {msgInput_->text()}; }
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
