/*
 * Turns the command line into a running local server. The options are parsed first, then the world
 * is built with its services, the ports are opened, the faults are added and the addresses are
 * printed, before the event loop takes over. Exit code 1 means that a port could not be opened,
 * and 2 that a fault's sentence was not understood.
 */
#include <QtCore/QCommandLineParser>
#include <QtCore/QCoreApplication>
#include <QtCore/QSocketNotifier>
#include <QtCore/QUrl>
#include <cstdio>

#include "localserver/World.h"
#include "localserver/shop/Appointments.h"

// Runs the server that comes with the app, so that the app can be used without an account at any real service.
int main(int argc, char** argv) {
  QCoreApplication app(argc, argv);
  QCommandLineParser parser;
  parser.addHelpOption();
  const QCommandLineOption host("host", "Address to listen on.", "address", "127.0.0.1");
  const QCommandLineOption imPort("im-port", "Port of the IM server.", "port", "7443");
  const QCommandLineOption imKeyPart("im-key-part", "The client's share of the IM handshake.", "text", "vlm");
  const QCommandLineOption appointmentKey("appointment-key", "What a shop signs its answers to appointments with.",
                                          "text", localserver::Appointments::USUAL_KEY);
  const QCommandLineOption webPort("web-port", "Port of the web services, pictures and all.", "port", "7480");
  const QCommandLineOption names("names", "List the names of the calls that are served.");
  const QCommandLineOption fault("fault",
                                 "What goes wrong with a call: \"NAME [with KEY=VALUE] [after N] [next N] HOW\", where "
                                 "HOW is late MS, jumble MS, silent, hangup, fail [CODE], refuse [CODE] [TEXT], garble "
                                 "[SEED] or say TEXT. May be given many times.",
                                 "words");
  const QCommandLineOption untilEof("until-eof", "End when the standard input ends.");
  parser.addOptions({host, imPort, imKeyPart, appointmentKey, webPort, names, fault, untilEof});
  // Ends the program itself for --help or an unknown option, so the code below need not handle
  // either.
  parser.process(app);

  // Calls are not recorded, so a server that runs for long does not pile them up.
  localserver::World world({.lively = true, .keepsCalls = false, .keyPart = parser.value(imKeyPart)});
  world.get<localserver::Appointments>().key = parser.value(appointmentKey);
  // The services have joined in the world's constructor, so the names are known without opening a
  // port.
  if (parser.isSet(names)) {
    for (const QString& name : world.calls.served()) std::puts(qUtf8Printable(name));
    return 0;
  }
  world.calls.onComplaint = [](const QString& complaint) {
    std::fprintf(stderr, "not as the protocol has it: %s\n", qUtf8Printable(complaint));
  };
  if (!world.listen(parser.value(host), parser.value(imPort).toUShort(), parser.value(webPort).toUShort())) {
    std::fprintf(stderr, "%s\n", qUtf8Printable(world.errorText()));
    return 1;
  }
  for (const QString& sentence : parser.values(fault)) {
    try {
      localserver::addFault(world.calls, sentence);
    } catch (const std::invalid_argument& error) {
      std::fprintf(stderr, "--fault \"%s\": %s\n", qUtf8Printable(sentence), error.what());
      return 2;
    }
  }
  // The ports are asked from the world, because port 0 in the options lets the system choose one.
  std::printf("web services on %s:%d\n", qPrintable(parser.value(host)), QUrl(world.webAddress()).port());
  std::printf("IM server on %s:%d\n", qPrintable(parser.value(host)), world.imPort());
  // Output to a pipe is buffered, and exec() does not return until the end: a program that waits
  // for these lines would not get them.
  std::fflush(stdout);
  if (parser.isSet(untilEof)) {
    const auto* const input = new QSocketNotifier(fileno(stdin), QSocketNotifier::Read, &app);
    QObject::connect(input, &QSocketNotifier::activated, &app, &QCoreApplication::quit);
  }
  return app.exec();
}
