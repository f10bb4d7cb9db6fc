/*
 * Builds the login form and adapts it to low windows and to the soft keyboard. The constructor
 * makes the controls that the controller uses, and createChildren() later arranges them in a
 * scrollable column. The chosen trade is held in tempID and shown in chooseIndustry; chooseTrade()
 * changes both together, using the list from setOptionData(). When the keyboard would cover the
 * login button, the whole scroller slides up, and it slides back when the keyboard goes.
 */
#include "shell/login/LoginView.h"

#include "model/Settings.h"
#include "platform/DeviceLinks.h"
#include "ui/alerts/AlertPanel.h"
#include "ui/component/ViewNavigator.h"
#include "ui/styles/views/ButtonStyles.h"
#include "ui/styles/views/CheckBoxStyles.h"
#include "ui/styles/views/InputStyles.h"

namespace velmora {
namespace {

constexpr char LOGIN[] = "登录", LOGGING_IN[] = "正在登录中…";
constexpr double FORM_WIDTH = 720;                // at most
constexpr double LEAST_AIR = 24, MOST_AIR = 140;  // space above the form
constexpr double ROOM_FOR_LOGO = 780;             // least height of a window that shows the logo
constexpr double MARGIN = 48, ROW = 108, ICON_LEFT = 32, TEXT_LEFT = 100;
constexpr Style LINK{.color = 0x0FB3EA, .size = 30, .fontName = fonts::LIGHT};

// The white box around the rows for the account, the password and the trade.
class Card : public VGroup {
 protected:
  void drawBackground(double width, double height) override {
    graphics().drawRoundGround(width, height, AlertPanel::ELLIPSE_SIZE, 0xFFFFFF);
    graphics().beginFill(0xE0DBD7);
    // Starts at the second child, so that lines appear between the rows but not above the first
    // one: three rows get two lines. Each line begins at TEXT_LEFT and leaves the column of icons
    // free.
    for (int i = 1; i < numChildren(); ++i) graphics().drawRect(TEXT_LEFT, childAt(i)->y(), width - TEXT_LEFT, 1);
  }
};

std::shared_ptr<TextInput> input(const QString& prompt) {
  const auto made = std::make_shared<TextInput>(views::CustomerDoneTextInputStyle, prompt);
  made->setAutoCorrect(false);
  return made;
}

}  // namespace

// The controls are made here rather than in createChildren(), so that the controller can fill them
// and listen to them before the form is laid out.
LoginView::LoginView()
    : accountInput(input("用户名/邮箱/手机号")),
      passwordInput(input("密码")),
      chooseIndustry(input("请选择行业身份")),
      savePassword(std::make_shared<CheckBox>(views::CheckBoxStyle, "记住密码")),
      loginButton(std::make_shared<Button>(views::LoginButtonStyle, LOGIN)),
      selectUserIcon(std::make_shared<Group>()),
      maskGroup(std::make_shared<Group>()) {
  name = "login";
  setBackgroundColor(0xF5F2F0);
  accountInput->setReturnKeyLabel("next");
  passwordInput->setReturnKeyLabel("go");
  passwordInput->setDisplayPassword(true);
  // Typing is blocked because the text must name the trade in tempID. chooseTrade() sets both.
  chooseIndustry->setEditable(false);
  savePassword->setSelected(true);
  setListeningBACKKey(true);
  maskGroup->setVisible(false);
  accountInput->addEventListener(TextField::ENTER, listener(this, &LoginView::onAccountEnter));
  addEventListener(Stage::SOFT_KEYBOARD_ACTIVATE, listener(this, &LoginView::onKeyboard));
  addEventListener(Stage::SOFT_KEYBOARD_DEACTIVATE, listener(this, &LoginView::onKeyboardGone));
}

void LoginView::createChildren() {
  View::createChildren();
  totalView_ = add<Scroller>();
  totalView_->fillParent();
  totalView_->setViewport(std::make_shared<Group>());
  form_ = totalView_->viewport()->add<VGroup>();
  form_->setPercentWidth(100);
  form_->setMaxSize(FORM_WIDTH, 1e9);
  form_->setHorizontalCenter(0);
  form_->setPadding(MARGIN, 0);
  form_->setGap(36);
  form_->setHorizontalAlign(BoxLayout::MIDDLE);
  logo_ = form_->add<RichBitmapImage>("resource3_0/login/logo.png");
  logo_->setHeight(160);

  const auto card = form_->add<Card>();
  card->setPercentWidth(100);
  card->setGap(0);
  const auto account = addRow(*card, "resource3_0/login/account.png", accountInput);
  selectUserIcon->setWidth(92);
  selectUserIcon->setPercentHeight(100);
  selectUserIcon->setBackgroundColor(0xFFFFFF);
  selectUserIcon->setBackgroundAlpha(0);
  const auto arrow = selectUserIcon->add<BitmapImage>("resource3_0/login/selectUser.png");
  arrow->centerInParent();
  // addRow() has already placed the text field, so the arrow comes after it, at the right end of
  // the row.
  account->addElement(selectUserIcon);
  addRow(*card, "resource3_0/login/password.png", passwordInput);
  const auto trade = addRow(*card, "resource3_0/login/industry.png", chooseIndustry);
  // Makes the row itself the target of taps, not the text field inside it, so that the whole row
  // opens the list of trades.
  trade->mouseChildren = false;
  trade->addEventListener(TouchEvent::CLICK, listener(this, &LoginView::onChooseTrade));

  const auto remember = form_->add<HGroup>();
  remember->setPercentWidth(100);
  remember->setPaddingLeft(ICON_LEFT);
  remember->addElement(savePassword);

  loginButton->fillWidth(96);
  form_->addElement(loginButton);

  const auto registerLink = form_->add<Group>();
  registerLink->setSize(360, 88);
  registerLink->setBackgroundColor(0xFFFFFF);
  registerLink->setBackgroundAlpha(0);
  const auto caption = registerLink->add<Label>(LINK, "还没有账号？去注册");
  caption->centerInParent();
  registerLink->addEventListener(TouchEvent::CLICK, [](EventObject&) {
    DeviceLinks::open(QUrl(Settings::instance().registerSite + "/reg/"));
  });

  maskGroup->fillParent();
  maskGroup->setBackgroundColor(0xFFFFFF);
  maskGroup->setBackgroundAlpha(0);
  // Added last, so that it lies above the whole form and can catch the taps while it is visible.
  addElement(maskGroup);
}

// In a low window, first the space above the form shrinks and then the logo disappears: the button stays visible.
void LoginView::layoutContents(double, double height) {
  // Must come before the measuring below, since the logo's height counts only while it is shown.
  logo_->setShown(height >= ROOM_FOR_LOGO);
  // Leaves out the present top padding. Otherwise the result of one layout would influence the
  // next.
  const double needed = form_->preferredHeight() - form_->paddingTop();
  // If the form needs 700, a height of 780 gives 80 above it, a height of 900 gives 140 instead of
  // 200, and a height of 700 still gives 24.
  const double air = std::clamp(height - needed, LEAST_AIR, MOST_AIR);
  if (air != form_->paddingTop()) form_->setPaddingTop(air);
}

// Disables the back key while other screens lie below the form: only a login may lead back to them. The base class's
// function does this by stopping the key event.
void LoginView::systemBackMenuClickHandler(KeyEvent& event) {
  if (ViewNavigator::instance().numViews() > 1) View::systemBackMenuClickHandler(event);
}

std::shared_ptr<HGroup> LoginView::addRow(Container& card, const char* icon, const std::shared_ptr<TextInput>& input) {
  const auto row = card.add<HGroup>();
  row->fillWidth(ROW);
  row->setPaddingLeft(ICON_LEFT);
  // With an icon 44 wide the gap is 24, and the field starts at 32 + 44 + 24 = 100, exactly where
  // the lines of Card begin.
  row->setGap(TEXT_LEFT - ICON_LEFT - 44);
  row->setVerticalAlign(BoxLayout::MIDDLE);
  row->setBackgroundColor(0xFFFFFF);
  row->setBackgroundAlpha(0);
  row->add<BitmapImage>(icon);
  input->fillParent();
  row->addElement(input);
  return row;
}

void LoginView::setLoggingIn(bool loggingIn) {
  // The mask's visibility is also the state that loggingIn() returns, so there is no separate flag
  // to keep in step.
  maskGroup->setVisible(loggingIn);
  loginButton->setText(loggingIn ? LOGGING_IN : LOGIN);
}

void LoginView::setRemembering(bool wanted) {
  // Once forbidRemembering() has disabled the box, later requests to tick or untick it have no
  // effect.
  if (!savePassword->disable()) savePassword->setSelected(wanted);
}

void LoginView::forbidRemembering() {
  savePassword->setDisable(true);
  savePassword->setText("记住密码需要密钥环");
}

void LoginView::clearFocus() {
  // stage() is null while the form is not on display.
  if (stage()) stage()->setFocus(nullptr);
}

void LoginView::chooseTrade(int id) {
  // Without a list no trade can be found, so setOptionData() must come first; otherwise the choice
  // falls back to DEFAULT and the field is emptied.
  const auto trade = optionData_ ? optionData_->find([id](const auto& one) { return one.id == id; }) : nullptr;
  tempID = trade ? id : BaseIdentityChooseType::DEFAULT;
  chooseIndustry->setText(trade ? trade->displayText : QString());
}

void LoginView::onChooseTrade(EventObject&) {
  clearFocus();
  if (!optionData_) return;
  std::vector<std::pair<int, QString>> trades;
  for (const auto& trade : optionData_->toVector()) trades.emplace_back(trade->id, trade->displayText);
  const auto sheet = std::make_shared<OptionalButtonsComponent>();
  // The sheet returns only the id. chooseTrade() looks it up again, in the list that is current at
  // the time of the tap.
  sheet->offer(trades, bound([this](int id) { chooseTrade(id); }));
  sheet->show();
}

void LoginView::onKeyboard(EventObject&) {
  const QRectF& keyboard = stage()->softKeyboardRect();
  if (keyboard.isEmpty()) return;
  // Subtracting the scroller's present offset gives the button's lower edge as if nothing had
  // slid, so repeated events lead to the same target. With the edge at 900 and the keyboard's top
  // at 700, bottom is 905 and the target is -205. When the event comes again there, the edge is at
  // 695, and 695 + 205 + 5 is 905 once more.
  const double bottom = loginButton->toStage({0, loginButton->height()}).y() - totalView_->y() + 5;
  if (bottom > keyboard.top()) slideTo(keyboard.top() - bottom);
}

void LoginView::slideTo(double y) {
  // Starts from the present position, so that a change of direction halfway does not make the form
  // jump. Rounding keeps it at whole coordinates.
  slide_.run(totalView_->y(), y, {0.3}, [this](double at) { totalView_->setY(std::round(at)); });
}

}  // namespace velmora
