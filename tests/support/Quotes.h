// Stands in for the quotes service while it lives, with one number for each symbol.
//
//   const Quotes quotes({{"ACME", "12.5"}, {"USDEUR=X", "0.9"}});
#pragma once

#include "support/HttpServer.h"

class Quotes {
 public:
  using Numbers = std::map<QByteArray, QByteArray>;  // a symbol without one is answered as an unknown one

  explicit Quotes(const Numbers& numbers)
      : Quotes([numbers](const QByteArray& path) {
          const QByteArray symbol = path.mid(path.indexOf("s=") + 2).split('&')[0];
          const auto number = numbers.find(symbol);
          return HttpServer::Page('"' + symbol + "\"," + (number == numbers.end() ? "N/A" : number->second) +
                                  ",+0.1,\"3/11/2016\"\r\n");
        }) {}
  explicit Quotes(const HttpServer::Answer& answer) : mServer(answer) {
    qputenv("TALLYWICKE_QUOTES_HOST", mServer.Host().toLatin1());
  }
  ~Quotes() { qputenv("TALLYWICKE_QUOTES_HOST", "127.0.0.1:9"); }

 private:
  HttpServer mServer;
};
