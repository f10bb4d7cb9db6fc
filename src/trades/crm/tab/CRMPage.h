#pragma once

#include "crm/parts/CRMList.h"
#include "crm/phone/Reaching.h"
#include "crm/tab/CRMCustomerListRenderer.h"
#include "ui/widgets/SlidingSearchBar.h"

namespace velmora {

// A page of the customer tab: a list of people, and above it a search by name.
class CRMPage : public Reaching<Panel> {
 public:
  // Call it when the merchant opens this page or returns to it. Ends the search, and loads data that are outdated.
  void dataInitHandler();
  void needUpdateCustomerCardData();
  // Shows the people whose names contain the text; all of them if it is empty.
  void search(const QString& text);

 protected:
  using Rows = std::vector<std::shared_ptr<CRMCustomerContactVO>>;

  CRMPage(const CRMCustomerListRenderer::UserActions& actions, const QString& noticeOfNone);

  virtual void load();
  virtual Rows rowsFor(const CustomerCards& cards) const = 0;
  // Sorts the rows of the whole list. Search results keep the order of rowsFor().
  virtual void sort(Rows&) const {}
  virtual void onRow(const CRMCustomerContactVO& row) = 0;

  void addTool(const QString& caption, std::function<void()> tapped);
  // Opens the screen of a card. `showType` is a CustomerInfoShowType.
  static void showCard(const CRMCustomerCardVO& card, const QString& showType);

  bool isNeedAgainGetCoustomerCard = true;

 private:
  void showRows();
  void chooseRecipients();

  const QString noticeOfNone_;
  const std::shared_ptr<CRMList<CRMCustomerListRenderer>> list_;
  const std::shared_ptr<SlidingSearchBar> searchBar_;
  Rows rows_;
  QString sought_;
};

}  // namespace velmora
