/*
 * Drives the car form for the tests and reads back what it has sent. A test usually calls enter()
 * and begin(), fills the rows with pick(), write() and choose(), and calls publish(), which
 * returns the request as a Sent. The methods work through visible captions, so the form must be
 * open and show the page with that caption. Each test shares the local server's dealer, his free
 * posts and his drafts with these helpers.
 */
#pragma once

#include <pugixml.hpp>

#include "car/form/CarForm.h"
#include "car/form/ParmCarTextArea.h"
#include "driver/Story.h"
#include "events/PostingEvents.h"
#include "forms/fields/ParmComboBox.h"
#include "localserver/car/CarStock.h"
#include "localserver/web/WebServices.h"
#include "mvc/Framework.h"
#include "sql/proxy/PublishProxy.h"
#include "utils/ReportLog.h"

namespace velmora {

// The dealer has three free posts. The series of the brand "若川" have a "-" in their names.
class CarFormStory : public Story {
 protected:
  static constexpr char TRANSIT[] = "/ershouche/transitpost", CASCADE[] = "vip.get_subordinate_param_value";
  static constexpr char DESCRIPTION[] = "一手车\n无事故，手续齐全";

  // A post as the site received it: the names of its XML elements in their order, and their values.
  struct Sent {
    QStringList order;
    QHash<QString, QString> info;

    QString operator[](const QString& name) const { return info[name]; }
    // "Paras" has the form name|value$name|value, so "minprice|8.6$type|0" gives "8.6" for
    // "minprice". The word "absent" tells a name that was not sent from one that was sent without
    // a value.
    QString parameter(const QString& name) const {
      for (const QString& entry : info["Paras"].split('$'))
        if (entry.startsWith(name + '|')) return entry.section('|', 1);
      return "absent";
    }
    QString parameters(const QStringList& names) const {
      QStringList values;
      for (const QString& name : names) values += parameter(name);
      return values.join(',');
    }
  };

  CarFormStory() { ReportLog::AUTO_UPLOAD_TIMER_SECONDS = 1; }

  localserver::Person& dealer() { return *server.get<localserver::People>().find(demo::DEALER.uid); }
  quint32& freePosts() { return server.get<localserver::CarStock>().freePosts(dealer()); }
  std::vector<PublishRow> drafts() {
    return PublishProxy::getInstance().selectPublishMsgByUid(QString::number(demo::DEALER.uid));
  }

  void enter() {
    logIn(demo::DEALER);
    tap("发布");
    see("草稿箱");
  }
  // Opens the form from the list of categories.
  void begin() {
    tap("二手车");
    see("品牌:");
  }
  // Works from the draft box as well as from a screen that has a button leading to it.
  void reopen(const QString& title) {
    if (screen() != "DraftBoxView") tap("草稿箱");
    tap(title);
    see("品牌:");
  }
  void edit(quint64 id) { Framework::getInstance().broadcast(IMEvent::SHOW_CAR_UPDATE_VIEW, QString::number(id)); }
  void openRow(const char* caption) {
    scrollTo(caption);
    tap(a<ParmComboBox>().near(caption));
  }
  void pick(const char* caption, const Target& entry) {
    openRow(caption);
    scrollTo(entry);
    tap(entry);
  }
  void write(const char* caption, const QString& text) {
    scrollTo(caption);
    type(a<ParmTextInput>().near(caption), text);
  }
  void describe(const QString& text) {
    scrollTo(a<ParmCarTextArea>());
    type(a<ParmCarTextArea>(), text);
  }
  // The order matters: the series depend on the brand, and the models on both.
  void pickCar() {
    pick("品牌:", "若川");
    pick("车系:", "江-3");
    pick("车型:", "舒适型");
  }
  // The car comes first because the choice of colours follows the model.
  void fillIn() {
    pickCar();
    pick("颜色:", Target(colours().first()));
    openRow("首次上牌:");
    tap("确定");
    write("行驶里程:", "4.2");
    write("售价:", "8.6");
    describe(DESCRIPTION);
  }
  // Reads the choices from the field itself, so no picker needs to be open.
  QStringList colours() {
    QStringList texts;
    for (const IParm* const field : form().fields())
      if (field->param.describe == "颜色")
        for (const auto& choice : field->param.paraControlValuess) texts += choice.text;
    return texts;
  }
  // The file has to be in the album before the picker opens. It is the photo that gets chosen
  // there.
  void choose(const Target& way, const QString& file) {
    album += file;
    scrollTo(way);
    tap(way);
    tap("从相册选择");
  }
  CarForm& form() { return get<CarForm>(); }

  // The form for an edit is recognised by its heading and has a button of another name.
  void tapPublish() { tap(Target(shows("修改信息") ? "保存" : "发布").nth(0)); }
  // Takes the latest request, so at least one must have been made. The values are percent-encoded
  // inside the XML and are decoded here.
  Sent sent() {
    pugi::xml_document document;
    document.load_string(server[TRANSIT].last().value("infoxml").toUtf8());
    Sent sent;
    for (const pugi::xml_node element : document.child("Info")) {
      sent.order += element.name();
      sent.info[element.name()] = QUrl::fromPercentEncoding(element.text().get());
    }
    return sent;
  }
  // Returns as soon as the request has reached the server, even if the answer is held back. The
  // count is taken before the tap so that an earlier request is not mistaken for the new one.
  Sent publish() {
    const int before = server[TRANSIT].count();
    tapPublish();
    waitUntil([&] { return server[TRANSIT].count() > before; }, 60);
    return sent();
  }
  qsizetype uploads() { return std::ranges::count(server["/"].asked(), "/", &localserver::Call::name); }
  // Shows the size in which a photo was uploaded, which may be smaller than the file in the album.
  QSize sizeInPool(const QString& address) {
    return QImage::fromData(server.get<localserver::WebServices>().poolPicture(QUrl(address).path())).size();
  }
  void waitUntilClosed() {
    waitUntil([this] { return screen() != "CarPostView"; });
  }
};

}  // namespace velmora
