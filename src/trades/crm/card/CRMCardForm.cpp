#include "crm/card/CRMCardForm.h"

#include "screens/Shown.h"
#include "ui/alerts/InputAlertView.h"
#include "ui/styles/views/InputStyles.h"
#include "ui/widgets/OptionalButtonsComponent.h"
#include "utils/SmsManager.h"

namespace velmora {
namespace {

constexpr int NOTE_SIZE = 34;
constexpr double NOTE_HEIGHT = 140;
// Also of an extension, and of two numbers: without what sets them apart, they would run into one.
constexpr char NUMBER_CHARACTERS[] = "0-9０-９+＋ ()（）\\-－,，;；/、|｜或转分机";

}  // namespace

CRMCardForm::CRMCardForm(std::function<void()> call)
    : nameInput_(name_->addInput<TextInput>(views::CustomerEditeTextInputStyle, QString("客户的称呼"))),
      phoneInput_(phone_->addInput<TextInput>(views::CustomerEditeTextInputStyle, QString("手机或座机号码"))),
      noteInput_(note_->addInput<IMTextArea>()),
      callButton_(phone_->add<CRMIconButton>("resource3_0/crm/callImage.png", std::move(call))) {
  setPercentWidth(100);
  setGap(0);
  phoneInput_->setSoftKeyboardType("number");
  phoneInput_->setRestrict(NUMBER_CHARACTERS);
  phoneInput_->addEventListener(EventObject::CHANGE,
                                [this](EventObject&) { phone_->setBorderColor(CRMField::BORDER); });
  need_->setChooser([this] { chooseNeed(); });
  noteInput_->setPrompt("预算、偏好等");
  noteInput_->setHeight(NOTE_HEIGHT);
  noteInput_->im_FontSize(NOTE_SIZE);
  noteInput_->im_FontColor(FILLED_IN);
  for (TextField* const field :
       std::initializer_list<TextField*>{nameInput_->textField.get(), phoneInput_->textField.get(), noteInput_.get()})
    field->setPromptColor(CRMField::PROMPT);
}

void CRMCardForm::show(const CRMCustomerCardVO& card, bool editing) {
  name_->label->setText(card.name());
  nameInput_->setText(card.name());
  phone_->label->setText(card.cTel);
  phoneInput_->setText(card.cTel);
  source_->label->setText(card.cFromName());
  setNeed(card.cNeed, card.needText());
  note_->label->setText(card.cRemand);
  noteInput_->setText(card.cRemand);
  setShown(*callButton_, SmsManager::canCall(card.cTel));
  for (const auto& field : {name_, phone_, need_, note_}) field->setEditing(editing);
}

void CRMCardForm::collect(CRMCustomerCardVO& card) const {
  card.cName = nameInput_->text().trimmed().isEmpty() ? QString() : nameInput_->text();
  card.cTel = phoneInput_->text();
  card.cNeed = needCode_;
  card.cNeedContent = need_->label->text();
  card.cRemand = noteInput_->text();
}

bool CRMCardForm::checkPhone() {
  const bool isGiven =
      std::ranges::any_of(phoneInput_->text(), [](QChar one) { return one.isPrint() && !one.isSpace(); });
  phone_->setBorderColor(isGiven ? CRMField::BORDER : CRMField::WRONG_BORDER);
  return isGiven;
}

void CRMCardForm::chooseNeed() {
  using namespace CRMCustomerNeedType;
  std::vector<std::pair<int, QString>> needs;
  for (const int need : {HouseQiugou, HouseQiuzu, HouseChushou, HouseChuzu}) needs.emplace_back(need, wordOf(need));
  needs.emplace_back(Manual, "手动填写");
  const auto sheet = std::make_shared<OptionalButtonsComponent>();
  sheet->offer(needs, bound([this](int need) { need == Manual ? askForNeed() : setNeed(need, wordOf(need)); }));
  sheet->show();
}

void CRMCardForm::askForNeed() {
  const auto dialog = std::make_shared<InputAlertView>();
  dialog->okButton->setText("好");
  dialog->initElement({}, bound([this](const QString& text) {
                        const QString need = text.trimmed();
                        if (!need.isEmpty()) setNeed(CRMCustomerNeedType::Manual, need);
                      }));
  PopUpManager::getInstance().showWindow(dialog);
}

void CRMCardForm::setNeed(int need, const QString& text) {
  needCode_ = need;
  need_->label->setText(text);
}

}  // namespace velmora
