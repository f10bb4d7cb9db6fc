/*
 * Shows all merchants' urgent posts for one kind and one area, with buttons to publish and to
 * manage one's own. The tab and the area chooser both lead to showKind(), which renews the button
 * texts and sets the list's filter, and so causes a load. The chosen area is kept in the settings
 * and read again when the screen is built. Taps on a card start a phone call, or fetch the poster
 * as a contact and then broadcast the chat to open.
 */
#include "car/board/list/CarQuickBusinessListView.h"

#include "car/Reports.h"
#include "car/board/list/CarQuickBusinessListModel.h"
#include "events/ChatEvent.h"
#include "model/Chat.h"
#include "sql/proxy/CustomKeyValueProxy.h"
#include "ui/alerts/Hints.h"
#include "ui/styles/ButtonStyles.h"
#include "utils/SmsManager.h"

namespace velmora {
namespace {

constexpr char AREA_NAME_KEY[] = "jiqiu_city", AREA_ID_KEY[] = "jiqiu_cityID";
constexpr double BAR_HEIGHT = 98, AREA_MARGIN = 16;
constexpr double AREA_SHARE = 0.17;  // the area's name gets at most this share of the header, beside the centred tab
constexpr QRgb BAR_LINE = 0x66594F;
constexpr Style AREA_NAME{.color = 0xFFFFFF, .size = 30, .fontName = fonts::LIGHT};
constexpr Style QuickFabuButtonStyle{
    .normalBackgroundColor = 0x40352D, .downBackgroundColor = 0x2B231E, .textStyle = &styles::YellowButtonText_34};

void telCall(const QuickBusinessListVO& post) {
  ReportLog::report(CarReportLogData::CAR_QUICK_BUSINESS_PHONE_CLICK);
  SmsManager::call(post.phone);
}

}  // namespace

CarQuickBusinessListView::CarQuickBusinessListView()
    : QuickBusinessScreen({}, UrgentKind::at(0)), jiqiuCityID_(CustomKeyValueProxy::getInstance().select(AREA_ID_KEY)) {
  addCityButton();
  const auto aboveButtons = body->add<Group>();
  // Leaves the lowest 98 units free for the button bar, so the bar does not cover the last post.
  aboveButtons->fillBetween(0, BAR_HEIGHT);
  list_ = addList<CarQuickBusinessListSkin>(*aboveButtons, Paging::MERGED);
  addButtons();
  onItem(QuickItemEvent::VELMORA_GOUTONG_CLICK, [this](const QuickBusinessListVO& post) { openChatBox(post); });
  onItem(QuickItemEvent::PHONE_GOUTONG_CLICK, telCall);
  // Must come last, since it uses the list and both buttons. It also starts the first load,
  // because the tab reports only later switches.
  showKind();
}

void CarQuickBusinessListView::addCityButton() {
  const auto cityBtn = headerBar->add<HGroup>();
  cityBtn->setRight(0);
  cityBtn->setBottom(0);
  cityBtn->setHeight(headerBar->headBarContentHeight);
  cityBtn->setPadding(AREA_MARGIN, 0);
  cityBtn->setVerticalAlign(BoxLayout::MIDDLE);
  cityBtn->setBackgroundAlpha(0);
  cityBtn->addEventListener(TouchEvent::CLICK, [this](EventObject&) { chooseArea(); });
  const QString stored = CustomKeyValueProxy::getInstance().select(AREA_NAME_KEY);
  // With no stored area the label reads as the whole country. This matches the empty id, for which
  // the request carries no city.
  cityLabel_ = cityBtn->add<Label>(AREA_NAME, stored.isEmpty() ? "全国" : stored);
  cityBtn->add<BitmapImage>("resource3_0/icon/downWhite.png");
}

void CarQuickBusinessListView::addButtons() {
  const auto bar = body->add<HGroup>();
  bar->fillWidth(BAR_HEIGHT);
  bar->setBottom(0);
  // The bar's own colour shows through this gap of 1 and forms the line between the buttons.
  bar->setGap(1);
  bar->setBackgroundColor(BAR_LINE);
  const auto addButton = [&](std::function<void()> action) {
    // The buttons start without a text; showKind() gives them the words for the selected kind.
    const auto button = bar->add<Button>(QuickFabuButtonStyle);
    button->fillParent();
    button->addEventListener(TouchEvent::CLICK, [action](EventObject&) { action(); });
    return button;
  };
  fabuBtn_ = addButton([this] { publish(); });
  guanliBtn_ = addButton([this] { manage(); });
}

void CarQuickBusinessListView::layoutContents(double width, double height) {
  // Set before the base class lays out the header, so that a long name cannot reach the tab: at a
  // width of 750 it gets at most 127.5.
  cityLabel_->setMaxSize(width * AREA_SHARE, headerBar->headBarContentHeight);
  QuickBusinessScreen::layoutContents(width, height);
}

void CarQuickBusinessListView::showKind() {
  fabuBtn_->setText(kind().publish);
  guanliBtn_->setText(kind().manage);
  list_->setEmptyText(kind().noPosts);
  // Comes after the empty text, so that the right words are in place when the new filter gives no
  // posts.
  list_->setFilter({&kind(), jiqiuCityID_});
}

void CarQuickBusinessListView::chooseArea() {
  // Created at the first tap and then reused.
  if (!loclChooseView_)
    loclChooseView_ = std::make_shared<LocalChooseView>(CityOptions{.isZhiXiaShiOption = true},
                                                        bound([this](const CityChoice& choice) { takeArea(choice); }));
  loclChooseView_->show();
}

void CarQuickBusinessListView::takeArea(const CityChoice& choice) {
  jiqiuCityID_ = choice.city.id;
  cityLabel_->setText(choice.caption);
  // Name and id are written together; otherwise the next start could show one area and list the
  // posts of another.
  CustomKeyValueProxy::getInstance().insertInfos({{AREA_NAME_KEY, choice.caption}, {AREA_ID_KEY, jiqiuCityID_}});
  showKind();
}

void CarQuickBusinessListView::manage() {
  ReportLog::report(CarReportLogData::CAR_QUICK_BUSINESS_MANAGER_CLICK);
  // The receiver counts kinds from 1, so index 0 is sent as 1.
  Framework::getInstance().broadcast(IMEvent::SHOW_CAR_MY_QUICK_BUSINESS_LIST, kind().index + 1);
}

void CarQuickBusinessListView::openChatBox(const QuickBusinessListVO& post) {
  ReportLog::report(CarReportLogData::CAR_QUICK_BUSINESS_CHAT_CLICK);
  // Copies the text now, because the contact arrives later, when the post from the tap event may
  // be gone.
  const auto open = [words = post.content](const std::shared_ptr<Friend>& poster) {
    const ChatViewInfo chat{.partner = poster, .carData = ChatViewInfo::Car{{}, words}};
    Framework::getInstance().broadcast(ChatEvent::SHOW_VIEW, std::make_shared<ChatViewInfo>(chat));
  };
  ask(CarQuickBusinessListEvent::GET_POSTER, post.uid, Cover::BUSY, open).orElse([](const Failure& failure) {
    // Only being offline is reported here; after other failures the chat just does not open.
    if (failure.code == ResultCode::FAIL_OFFLINE) showWarning(UrgentWords::UNSTEADY);
  });
}

}  // namespace velmora
