#include "crm/phone/CRMContactDataModel.h"

#include "crm/phone/PhoneBooks.h"
#include "platform/PlatformConstant.h"
#include "platform/PlatformManager.h"
#include "runtime/Background.h"

namespace velmora {
namespace {

constexpr int CALLS_ASKED = 50;

ISystemmManager& deviceSystem() {
  return PlatformManager::instance().systemManager();
}

}  // namespace

CRMContactDataModel::CRMContactDataModel() {
  serve(CRMCustomerEvents::GET_CONTACTS_DATA,
        [this](auto answer) { begin(addressBook_, answer, [] { deviceSystem().getPhoneAddress(); }); });
  serve(CRMCustomerEvents::GET_CALLRECORDS_DATA,
        [this](auto answer) { begin(callLog_, answer, [] { deviceSystem().getHistoryContact(CALLS_ASKED); }); });
  deviceSystem().addEventListeners(PlatformConstant::GET_ADDRESS_COMPLETE,
                                   listener(this, &CRMContactDataModel::onAddressBook));
  deviceSystem().addEventListeners(PlatformConstant::GET_HISTORYCALL_COMPLETE,
                                   listener(this, &CRMContactDataModel::onCallLog));
}

// Asks the device after a short delay. The screen needs this time to appear: the phone blocks the app while it reads.
void CRMContactDataModel::begin(Read& read, const Reply<CRMContacts>& answer, std::function<void()> askDevice) {
  read.waiting.push_back(answer);
  read.start.start(CRMCustomerEvents::DEVICE_DELAY_MS, std::move(askDevice));
}

// Parses the address book or the call log, which the device has returned as `text`. Does so in the background:
// thousands of names take longer to sort than a frame lasts.
void CRMContactDataModel::end(Read& read, const QString& text, CRMContacts (*reader)(const QString&)) {
  if (read.waiting.empty()) return;
  read.start.stop();
  inBackground<CRMContacts>([text, reader] { return reader(text); },
                            bound([waiting = std::exchange(read.waiting, {})](const CRMContacts& contacts) {
                              for (const auto& answer : waiting) answer(contacts);
                            }));
}

void CRMContactDataModel::onAddressBook(EventObject&) {
  end(addressBook_, deviceSystem().phoneAddressData, PhoneBooks::contactsIn);
}

void CRMContactDataModel::onCallLog(EventObject&) {
  end(callLog_, deviceSystem().historyContactData, PhoneBooks::callersIn);
}

}  // namespace velmora
