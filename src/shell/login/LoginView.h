#pragma once

#include "model/BaseIdentityChoose.h"
#include "runtime/Scroller.h"
#include "runtime/Tween.h"
#include "ui/component/CheckBox.h"
#include "ui/component/TextInput.h"
#include "ui/component/View.h"
#include "ui/widgets/OptionalButtonsComponent.h"

namespace velmora {

// The login form. Its controller fills it, and listens to loginButton and selectUserIcon.
class LoginView : public View {
 public:
  LoginView();

  const std::shared_ptr<TextInput> accountInput, passwordInput;
  const std::shared_ptr<TextInput> chooseIndustry;  // shows the chosen trade
  const std::shared_ptr<CheckBox> savePassword;
  const std::shared_ptr<Button> loginButton;
  const std::shared_ptr<Group> selectUserIcon;
  const std::shared_ptr<Group> maskGroup;  // visible while logging in: blocks all taps

  int tempID = BaseIdentityChooseType::DEFAULT;  // the chosen trade, such as HOUSE or CAR; DEFAULT if none
  const std::shared_ptr<ListOf<BaseIdentityChooseVO>>& optionData() const { return optionData_; }
  void setOptionData(const std::shared_ptr<ListOf<BaseIdentityChooseVO>>& trades) { optionData_ = trades; }
  // Selects the trade, and shows its name. Clears the field if the trade is not in optionData(), for example for
  // DEFAULT.
  void chooseTrade(int id);

  // Ticks or unticks the box savePassword. If the system has no key store for passwords, call forbidRemembering(),
  // which disables the box.
  void setRemembering(bool wanted);
  void forbidRemembering();

  bool loggingIn() const { return maskGroup->visible(); }
  void setLoggingIn(bool loggingIn);
  // Removes the focus, so that the keyboard closes.
  void clearFocus();

 protected:
  void createChildren() override;
  void layoutContents(double width, double height) override;
  void systemBackMenuClickHandler(KeyEvent& event) override;

 private:
  std::shared_ptr<HGroup> addRow(Container& card, const char* icon, const std::shared_ptr<TextInput>& input);
  void onAccountEnter(EventObject&) { passwordInput->setFocus(); }
  void onChooseTrade(EventObject&);
  void onKeyboard(EventObject&);
  void onKeyboardGone(EventObject&) { slideTo(0); }
  void slideTo(double y);

  std::shared_ptr<ListOf<BaseIdentityChooseVO>> optionData_;
  std::shared_ptr<Scroller> totalView_;
  std::shared_ptr<VGroup> form_;
  std::shared_ptr<Element> logo_;
  Tween slide_;
};

}  // namespace velmora
