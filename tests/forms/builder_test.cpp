/*
 * Checks how an XML template becomes a form, how its fields take, commit, judge and send values,
 * and how the answer to a publication is read. The fixture wraps snippets of XML into a template
 * and builds it with `descriptions`, which are looked up by id and so must be filled in before the
 * build. What the form reports is collected in `actions`. The last three tests need no form and
 * call the functions for patterns, parameter strings and answers directly.
 */
#include "../ui/UiTest.h"

#include "../ui/Touches.h"
#include "forms/builder/TemplateForm.h"
#include "forms/fields/FieldRule.h"
#include "forms/fields/ParmGroupRadioButton.h"
#include "forms/fields/ParmTextInput.h"
#include "forms/fields/PostWidgets.h"
#include "forms/publish/PostPublishManger.h"

namespace velmora {
namespace {

class Templates : public UiTest {
 protected:
  static QString item(const QString& type, const QString& content = {}) {
    return "<item type='views.componets." + type + "'>" + content + "</item>";
  }
  static QString entry(const char* kind, const QString& key, const QString& value) {
    return QString("<%1 key='%2' value='%3'/>").arg(kind, key, value);
  }
  // The document ends with this function, so the template must not point into it. XML that does
  // not parse fails the test here, so a nullopt in a passing test is the template's own refusal.
  static std::optional<FormTemplate> read(const QString& content) {
    pugi::xml_document document;
    EXPECT_TRUE(document.load_string(("<templet>" + content + "</templet>").toUtf8()));
    return FormTemplate::read(document);
  }
  // Puts a new form on the stage. The listener is set before build(), so `actions` also holds what
  // the form reports while it is built. A template that cannot be read throws in value().
  bool build(const QString& content) {
    form = stage->add<TemplateForm>();
    form->onEvent = [this](FormPart&, const QString& action, const EventObject&) { actions += action; };
    return form->build(read(content).value(), postWidgets(), descriptions);
  }
  UnitParam& describe(int id, const QString& name) {
    descriptions[id].parameterID = id;
    descriptions[id].parameterName = name;
    return descriptions[id];
  }
  IParm& field(const QString& type, int id) {
    EXPECT_TRUE(build(item("GroupItem", item(type, entry("pro", "id", QString::number(id))))));
    return *form->fields().at(0);
  }

  UnitParams descriptions;
  std::shared_ptr<TemplateForm> form;
  QStringList actions;
};

TEST_F(Templates, OnlyWhatIsDescribedIsAFieldAndAConstantBeatsTheDefault) {
  describe(1, "fixed").defaultValue = "server";
  describe(2, "plain").defaultValue = "server";
  describe(3, "apart");
  const auto input = [](const char* id, const QString& more = {}) {
    return item("ParmTextInput", more + entry("pro", "id", id));
  };
  ASSERT_TRUE(build(item("GroupItem", entry("pro", "visible", "no") + input("2") + input("9") +
                                          input("1", entry("pro", "defaultValue", "0")) +
                                          input("3", entry("pro", "isGlobal", "true"))) +
                    "<forms>" + input("2") + "</forms>"));
  // Input 9 has no description and input 3 is global, so neither is sent. Input 1 sends its own
  // constant 0 instead of "server". The second input 2, under forms, adds no second value.
  EXPECT_EQ(form->parameters().text(), "plain|server$fixed|0");
  EXPECT_TRUE(form->childAt(0)->visible());
  EXPECT_EQ(form->childAt(0)->numChildren(), 4);
}

TEST_F(Templates, AKeyReadsAllItsWidgetsAndWritesTheFirst) {
  const QString bound =
      item("ParmTextInput", entry("data", "huxing", "defaultValue") + entry("data", "other", "defaultValue") +
                                entry("pro", "defaultValue", "1"));
  ASSERT_TRUE(build("<separator>" + entry("item", "huxing", "-") + "</separator>" + bound + bound));
  // Two widgets share the key and start with 1. The first becomes 3, so reading gives 3 and 1,
  // joined by the separator declared for huxing, or by | where none is declared.
  form->setValueByKey("huxing", "3");
  EXPECT_EQ(form->getValueByKey("huxing"), "3-1");
  EXPECT_EQ(form->getValueByKey("other"), "3|1");
}

TEST_F(Templates, ABrokenOneStopsTheBuildAndAnEndlessOneIsNotRead) {
  for (const QString& broken : {item("Script"), item("ParmLabel", entry("event", "click", "type"))}) {
    EXPECT_FALSE(build(item("GroupItem") + broken + item("GroupItem")));
    EXPECT_EQ(form->numChildren(), 1);
  }
  // The first text is too deep, with 100,000 nested items; the second is flat, but one item over
  // the limit.
  EXPECT_FALSE(read(QString("<item>").repeated(100'000) + QString("</item>").repeated(100'000)));
  EXPECT_FALSE(read(QString("<item/>").repeated(FormTemplate::MOST_ITEMS + 1)));
}

TEST_F(Templates, AChoiceShowsItsTextAndIsSentAsItsValue) {
  describe(7, "woshi").paraControlValuess = {{1, "1", "主卧"}, {2, "2", "次卧"}};
  ASSERT_TRUE(build(item("ParmComboBox", entry("event", "change", "titleChange") + entry("pro", "id", "7") +
                                             entry("pro", "defaultValue", "2"))));
  EXPECT_EQ(form->getValueByID(7), "次卧");
  actions.clear();
  form->setValueByID(7, "次卧");
  form->setValueByID(7, "主卧");
  EXPECT_EQ(actions, QStringList{"titleChange"});
  EXPECT_EQ(form->parameters().text(), "woshi|1");

  describe(1612, "huxingshi").paraControlValuess = {{2, "2", "两室"}};
  field("ParmTextInput", 1612).setDefaultValue("2");
  EXPECT_EQ(form->getValueByID(1612), "2");
  describe(8, "buytime");
  field("ParmDateComboBox", 8).setDefaultValue("2024|3");
  EXPECT_EQ(form->getValueByID(8), "202403");
}

TEST_F(Templates, AFieldCommitsItsValueWhenTheFormSetsItOrItIsLeft) {
  describe(7, "xiaoqu");
  for (const char* type : {"ParmTextInput", "ParmTextArea"}) {
    ASSERT_TRUE(build(item(type, entry("event", "valueCommit", "titleChange") + entry("pro", "id", "7"))));
    IParm& community = *form->fields().at(0);
    auto* const input = dynamic_cast<ParmTextInput*>(&community);
    TextField& text = input ? *input->textField : dynamic_cast<TextField&>(community);
    const auto actionsAfter = [&](const std::function<void()>& step) {
      actions.clear();
      step();
      frames(1);
      return actions.size();
    };
    EXPECT_EQ(actionsAfter([&] { form->setValueByID(7, "光华里"); }), 1) << type;
    text.setFocus();
    EXPECT_EQ(actionsAfter([&] { text.insertText("二区"); }), 0) << type;
    // The first time, the typed text is committed on leaving. The second time nothing was typed in
    // between, so nothing is reported.
    for (const int times : {1, 0}) {
      text.setFocus();
      EXPECT_EQ(actionsAfter([&] { stage->setFocus(nullptr); }), times) << type;
    }
  }
}

TEST_F(Templates, FieldsJudgeWhatTheyShow) {
  // The first pattern that fails gives the objection: 7 is a number, but not two characters long.
  // Whether an empty value passes depends on isNull, while a blank counts as text. 面议 is no
  // number, yet passes in text input 1786 and combo box 1016, and the text area accepts x.
  const struct {
    const char* type;
    int id, isNull;
    const char *value, *objection;
  } cases[] = {
      {"ParmTextInput", 1, 1, "", ""},        {"ParmTextInput", 1, 0, "", "信息不能为空！"},
      {"ParmTextInput", 1, 1, " ", "数字"},   {"ParmTextInput", 1, 0, "7", "两位"},
      {"ParmTextInput", 1, 0, "77", ""},      {"ParmTextInput", 1, 0, "面议", "数字"},
      {"ParmTextInput", 1786, 0, "面议", ""}, {"ParmComboBox", 1786, 0, "面议", "数字"},
      {"ParmComboBox", 1016, 0, "面议", ""},  {"ParmTextArea", 1, 0, "x", ""},
  };
  for (const auto& one : cases) {
    UnitParam& description = describe(one.id, "price");
    description.isNull = one.isNull;
    description.unitParameterRegexs = {{"^\\d+$", "数字"}, {"..", "两位"}};
    IParm& judged = field(one.type, one.id);
    judged.setDefaultValue(one.value);
    EXPECT_EQ(judged.judgeWithRegexs(), one.objection) << one.type << ' ' << one.id << ' ' << one.value;
  }
}

TEST_F(Templates, AnErrorMarkStaysUntilTheFieldChanges) {
  describe(1, "price");
  for (const char* type : {"ParmTextInput", "ParmComboBox"}) {
    IParm& judged = field(type, 1);
    const auto isMarked = [&judged] {
      frames(2);
      return !judged.element().graphics().empty();
    };
    // The second round checks that a mark which a change has removed comes back.
    for (int round = 0; round < 2; ++round) {
      judged.setDefaultValue({});
      EXPECT_NE(judged.judgeWithRegexs(), "") << type;
      EXPECT_TRUE(isMarked()) << type;
      if (auto* const input = dynamic_cast<ParmTextInput*>(&judged)) {
        input->textField->insertText("7");
        EXPECT_FALSE(isMarked());
        input->setText({});
      } else {
        judged.setDefaultValue("7");
        EXPECT_FALSE(isMarked());
      }
    }
  }
}

TEST_F(Templates, AMerchantThatTheFormSetStaysOne) {
  describe(5, "isbiz");
  IParm& who = field("ParmGroupRadioButton", 5);
  // The boxes have no size of their own here, since their pictures are missing.
  for (const int box : {0, 1}) who.element().childAt(box)->setMinSize(160, 60);
  const auto after = [&](const char* caption) {
    seconds(1);
    touches::tapText(*stage, caption);
    return who.defaultValue();
  };
  EXPECT_EQ(after("商家"), ParmGroupRadioButton::SELLER);
  EXPECT_EQ(after("商家"), ParmGroupRadioButton::PERSONAL);
  // He may take back his own choice, as above, but not one that the form has set: the tap on the
  // other box changes nothing.
  who.setDefaultValue(ParmGroupRadioButton::SELLER);
  EXPECT_EQ(after("个人"), ParmGroupRadioButton::SELLER);
}

TEST(FieldRules, ReadTheServersEscapesAndEndInTime) {
  // Backtracking over the ways to split 60 letters would take practically forever; obeys() has to
  // give up and refuse the value.
  const QString endless = QString("a").repeated(60) + '!';
  // An escape counts with or without its backslash, but the u in blue is a letter. The escaped
  // 002e is a literal dot, so x fails. A pattern that does not compile lets the value pass.
  const struct {
    QString pattern, value;
    bool passes;
  } cases[] = {
      {R"(^[\u4e00-\u9fa5a-zA-Z]+$)", "abc王", true},
      {R"(^[\u4e00-\u9fa5a-zA-Z]+$)", "12", false},
      {"^[u4E00-U9FA5]+$", "王", true},
      {"^blue$", "blue", true},
      {R"(^\u002e$)", "x", false},
      {"(", "anything", true},
      {"^(a|aa)+$", endless, false},
  };
  for (const auto& one : cases) EXPECT_EQ(obeys(one.value, {one.pattern, {}}), one.passes) << qPrintable(one.pattern);
}

TEST(ParameterStrings, TypedSignsAddNoParameter) {
  ParameterString values;
  // A raw $ would start a second parameter named type, and | a second value. They are sent as
  // full-width signs, and read() turns them back.
  values.add({"note", "a|b$type 5%"});
  values.add({"type", "0"});
  EXPECT_EQ(values.text(), "note|a｜b＄type 5%$type|0");
  EXPECT_EQ(ParameterString::read(values.text())["note"], QStringList{"a|b$type 5%"});
}

TEST(PublishAnswers, AreReadAsTheServiceMeansThem) {
  // The state decides what is kept: the id and link survive for 11, but the id is dropped for 7
  // and 3.
  const std::pair<QString, PublicationResultData> taken[] = {
      {"<state>11</state><infoid>7</infoid><url>http://a/?b&amp;c</url>", {false, "7", "http://a/?b&c"}},
      {"<state>7</state><infoid>7</infoid>", {}},
      {"<state>3</state><infoid>7</infoid>", {true}},
  };
  for (const auto& [content, result] : taken)
    EXPECT_EQ(*PostPublishManger::resultOf("<r>" + content + "</r>"), result) << qPrintable(content);
  // The server's own message is shown as it is. Error 10 names the blacklist when reason 5 comes
  // with it, and gives the general text without a reason. Cut-off XML and a well-formed page with
  // no known element are both bad data.
  const std::pair<QString, Failure> others[] = {
      {"<errmsg>太快了</errmsg>", {ResultCode::FAIL_OTHER_SERVER, "太快了"}},
      {"<errcode>10</errcode><iqas><illegalreason>5</illegalreason></iqas>",
       {ResultCode::FAIL_OTHER_SERVER, "发布失败，您的账号已进入黑名单"}},
      {"<state>0</state><errcode>10</errcode>", {ResultCode::FAIL_OTHER_SERVER, "发布失败，请稍后再试"}},
      {"<state>1", {ResultCode::FAIL_SERVER_DATA}},
      {"<body>Wi-Fi</body>", {ResultCode::FAIL_SERVER_DATA}},
  };
  for (const auto& [content, expected] : others) {
    const Failure failure = PostPublishManger::resultOf("<r>" + content + "</r>").failure();
    EXPECT_EQ(failure.code, expected.code) << qPrintable(content);
    EXPECT_EQ(failure.text, expected.text);
  }
}

}  // namespace
}  // namespace velmora
