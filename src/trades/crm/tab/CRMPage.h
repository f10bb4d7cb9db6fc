#pragma once

#include "crm/parts/CRMList.h"
#include "crm/phone/Reaching.h"
#include "crm/tab/CRMCustomerListRenderer.h"
#include "ui/widgets/SlidingSearchBar.h"

namespace velmora {

// A page of the customer tab: people in a list, and above it the tools and the search by name. It reads the cards when
// it is first set up, and again whenever they have changed.
class CRMPage : public Reaching<Panel> {
 public:
  // The tab has turned to it: the search ends, and what is out of date is read.
  void dataInitHandler();
  void needUpdateCustomerCardData();
  // Shows those whose names hold the text; all for an empty one.
  void search(const QString& text);

 protected:
  using Rows = std::vector<std::shared_ptr<CRMCustomerContactVO>>;

  CRMPage(const CRMCustomerListRenderer::UserActions& actions, const QString& noticeOfNone);

  virtual void load();
  virtual Rows rowsFor(const CustomerCards& cards) const = 0;
  // For the list of all. A search finds them in the order of rowsFor().
  virtual void sort(Rows&) const {}
  virtual void onRow(const CRMCustomerContactVO& row) = 0;

  void addTool(const QString& caption, std::function<void()> tapped);
  // Opens the screen of a card, in a CustomerInfoShowType.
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
