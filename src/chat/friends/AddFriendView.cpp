/*
 * Shows a search bar above a result list and turns a tapped result into a confirmed choice. The
 * search button and the enter key both lead to search(), which asks for one user through
 * FIND_FRIEND and puts the answer into searchResultListData_. The list shows that same object, so
 * filling or clearing it is what updates the rows. A tap goes to confirm(), which passes the user
 * to chosen_ once the merchant has agreed.
 */
#include "chat/friends/AddFriendView.h"

#include "chat/friends/ContactRows.h"
#include "chat/friends/FriendEvents.h"
#include "model/Config.h"
#include "runtime/DLogger.h"
#include "ui/alerts/AlertView.h"
#include "ui/alerts/Hints.h"
#include "ui/styles/ButtonStyles.h"

namespace velmora {
namespace {

constexpr double BAR_MARGIN = 20, FIELD_HEIGHT = 76, SEARCH_WIDTH = 130;
constexpr double BAR_HEIGHT = FIELD_HEIGHT + 2 * BAR_MARGIN;

}  // namespace

AddFriendView::AddFriendView(Chosen chosen) : Screen("找好友"), chosen_(std::move(chosen)) {
  setBackgroundColor(0xF5F2F0);
  searchInput_ = body->add<NewSearchTextInput>();
  searchInput_->setPrompt("请输入对方的用户名");
  searchInput_->setBorderColor(0xE5E0DB);
  searchInput_->setLeft(BAR_MARGIN);
  // Leaves room for the button with a margin on either side of it: 130 + 2 * 20 = 170.
  searchInput_->setRight(SEARCH_WIDTH + 2 * BAR_MARGIN);
  searchInput_->setTop(BAR_MARGIN);
  searchInput_->setHeight(FIELD_HEIGHT);

  const auto searchBtn = body->add<Button>(styles::YellowButton_34, "搜索");
  searchBtn->setAlign("left");
  searchBtn->setRight(BAR_MARGIN);
  searchBtn->setTop(BAR_MARGIN);
  searchBtn->setSize(SEARCH_WIDTH, FIELD_HEIGHT);
  searchBtn->addEventListener(TouchEvent::CLICK, listener(this, &AddFriendView::search));

  const auto searchResultList = body->add<List>();
  searchResultList->setRenderer<AddFriendItemRenderer>();
  searchResultList->setItems(searchResultListData_);
  searchResultList->fillBetween(BAR_HEIGHT, 0);
  searchResultList->addEventListener(List::ITEM_CLICK, listener(this, &AddFriendView::confirm));
  addEventListener(CREATION_COMPLETE, listener(this, &AddFriendView::onCreated));
}

void AddFriendView::onCreated(EventObject&) {
  TextInput& field = *searchInput_->textInput;
  field.setReturnKeyLabel("go");
  field.addEventListener(TextField::ENTER, listener(this, &AddFriendView::search));
  if (isCurrent()) field.setFocus();
}

void AddFriendView::leave() {
  DLogger::log("addFriend click_ReturnBtn");
  Screen::leave();
}

void AddFriendView::search(EventObject&) {
  // Cleared before the input is checked, so that an empty or failed search leaves no earlier
  // result to tap.
  searchResultListData_->clear();
  const QString account = searchInput_->text().trimmed();
  if (account.isEmpty()) return AlertView::say("请输入查询条件。");
  stage()->setFocus(nullptr);
  ask(FriendEvent::FIND_FRIEND, account, Cover::BUSY, [this](const std::shared_ptr<Friend>& user) {
    searchResultListData_->setItems({user});
  }).orElse([](const Failure& failure) { AlertView::say(textOf(failure, Config::CONNECT_SERVER_TIMEOUT)); });
}

void AddFriendView::confirm(IndexChangeEvent& tap) {
  // The question holds the user and not the row's index, since the list may be refilled before the
  // merchant answers.
  const auto user = searchResultListData_->at(tap.newIndex);
  AlertView::ask("您确定添加" + user->showName.value() + "(" + user->account() + ")为您的好友吗？",
                 bound([this, user] { chosen_(user); }), "好");
}

}  // namespace velmora
