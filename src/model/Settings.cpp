/*
 * Fills the settings from three sources of rising priority: the defaults in SETTINGS, the settings
 * file and the command line. All go through assign(), which chooses the parser by the type of the
 * option's field and stores nothing if the text does not fit. The constructor loads the defaults,
 * so instance() has values before read() is called. A refused read() may leave some options
 * already changed.
 */
#include "model/Settings.h"

namespace velmora {
namespace {

std::optional<ServerAddress> address(const QString& text) {
  const QUrl url("tcp://" + text.trimmed(), QUrl::StrictMode);
  // port() is -1 if the text has none. Even a lone slash after the port counts as a path.
  if (!url.isValid() || url.host().isEmpty() || url.port() < 1 || !url.path().isEmpty()) return {};
  return ServerAddress{url.host(), quint16(url.port())};
}

// Checks a web address, and removes the slashes at its end. If `several` is true, checks a list of addresses with
// commas between them. Returns nullopt if an address is invalid.
std::optional<QString> webAddresses(const QString& text, bool several) {
  QStringList all;
  for (const QString& part : several ? text.split(',') : QStringList(text)) {
    QString one = part.trimmed();
    const QUrl url(one, QUrl::StrictMode);
    if (!url.isValid() || url.host().isEmpty() || (url.scheme() != "http" && url.scheme() != "https")) return {};
    while (one.endsWith('/')) one.chop(1);
    all.append(one);
  }
  return all.join(',');
}

// Stores the text as the option's value. Returns false if the text does not fit the option.
bool assign(Settings& settings, const Settings::Option& option, const QString& text) {
  const QString form = option.form;
  if (const auto* field = std::get_if<QString Settings::*>(&option.field)) {
    // An empty address is accepted only where the default is empty too, as for voice-server.
    const bool checked = form.startsWith("url") && !(text.isEmpty() && !*option.fallback);
    const auto value = checked ? webAddresses(text, form != "url") : text;
    if (value) settings.** field = *value;
    return value.has_value();
  }
  if (const auto* field = std::get_if<int Settings::*>(&option.field)) {
    bool fits = false;
    const int value = text.toInt(&fits);
    if (fits) settings.** field = value;
    return fits;
  }
  if (const auto* field = std::get_if<QSize Settings::*>(&option.field)) {
    static const QRegularExpression form("^([1-9]\\d{0,4})x([1-9]\\d{0,4})$");
    const auto match = form.match(text);
    // An empty text has no captures, so both numbers become 0, and screenSize() falls back to
    // PHONE: 720x1280 at 320 dpi.
    if (match.hasMatch() || text.isEmpty()) settings.** field = {match.captured(1).toInt(), match.captured(2).toInt()};
    return match.hasMatch() || text.isEmpty();
  }
  Settings::ServerList servers;
  for (const QString& part : text.split(',')) {
    const auto one = address(part);
    // Returns before the assignment below, so a bad entry leaves the old list in place.
    if (!one) return false;
    servers.push_back(*one);
  }
  settings.*std::get<Settings::ServerList Settings::*>(option.field) = servers;
  return true;
}

}  // namespace

Settings::Settings() {
  for (const Option& option : SETTINGS) assign(*this, option, option.fallback);
}

Settings& Settings::instance() {
  static Settings settings;
  return settings;
}

std::optional<Settings::Refusal> Settings::read(const QStringList& arguments) {
  const QString usual = QStandardPaths::writableLocation(QStandardPaths::AppConfigLocation) + "/settings.ini";

  QCommandLineParser parser;
  const auto help = parser.addHelpOption();
  parser.addOption({"settings", "settings file, lines of name=value (" + usual + ")", "file", usual});
  for (const Option& option : SETTINGS) {
    const QString fallback = *option.fallback ? QString(" (%1)").arg(option.fallback) : QString();
    parser.addOption({option.name, option.meaning + fallback, option.form});
  }
  // parse() only reports errors, whereas process() would end the program itself.
  if (!parser.parse(arguments)) return Refusal{parser.errorText(), 2};
  if (parser.isSet(help)) return Refusal{parser.helpText(), 0};

  launchArguments = parser.positionalArguments();

  const QString path = parser.value("settings");
  // Only a file named on the command line must exist; without the usual one, the defaults stay.
  if (parser.isSet("settings") && !QFileInfo(path).isReadable())
    return Refusal{"The settings file " + path + " cannot be read.", 2};
  const QSettings file(path, QSettings::IniFormat);
  if (file.status() != QSettings::NoError) return Refusal{"The settings file " + path + " is damaged.", 2};

  // The file comes first so that the command line wins. A bad value in the file is refused even if
  // the command line overrides it.
  for (const Option& option : SETTINGS) {
    // QSettings returns a line with commas as a list, so its parts are joined again.
    if (file.contains(option.name) && !assign(*this, option, file.value(option.name).toStringList().join(',')))
      return Refusal{QString("%1 in %2 must have the form %3.").arg(option.name, path, option.form), 2};
    if (parser.isSet(option.name) && !assign(*this, option, parser.value(option.name)))
      return Refusal{QString("--%1 must have the form %2.").arg(option.name, option.form), 2};
  }
  // Tested after both sources, so 100 in the file passes if the command line sets 320.
  if (dpi < 160 || dpi > 640) return Refusal{"dpi must lie between 160 and 640.", 2};
  return {};
}

QString Settings::dataPath() const {
  return dataFolder.isEmpty() ? QStandardPaths::writableLocation(QStandardPaths::AppDataLocation) : dataFolder;
}

}  // namespace velmora
