// The institution of the tests as a program, for trying online banking in the real windows. It says how to reach it,
// and takes one command a line from its input.
#include <iostream>

#include "support/Institution.h"

int main() {
  Institution bank;
  // The balances agree with the transactions below: 1300.25 less 50.00 leaves 1250.25 for the
  // first account.
  bank.Balances = {{"100200300", "1250.25"}, {"100200301", "500"}, {"4111222233334444", "-7"}, {"INV-77", "948"}};
  bank.Add("100200300", "20160301", "1300.25", "A1", "Employer");
  bank.Add("100200300", "20160315", "-50.00", "A2", "Grocer");
  bank.Add("100200301", "20160302", "500.00", "S1", "Savings");
  bank.Add("4111222233334444", "20160310", "-7", "C1", "Cinema");
  bank.Add(
      "INV-77", "20160310",
      "<BUYSTOCK><INVBUY><INVTRAN><FITID>I1<DTTRADE>20160310</INVTRAN><SECID><UNIQUEID>037833100<UNIQUEIDTYPE>CUSIP"
      "</SECID><UNITS>10<UNITPRICE>5<TOTAL>-52<SUBACCTSEC>CASH<SUBACCTFUND>CASH</INVBUY><BUYTYPE>BUY</BUYSTOCK>");

  std::cout
      << "Line for the list of institutions:  Test Bank*Test*77*broker.example*" << bank.Url() << "*n\n"
      << "Start the program with:             SSL_CERT_FILE=" << HttpsServer::RootFile() << "\n"
      << "Sign on as:                         " << bank.User << ", " << bank.Password << "\n"
      << "Commands: add DATE AMOUNT NAME (20160316 -12.50 Baker), password (must be changed), slow SECONDS, break,\n"
      << "nonsense, nolist (of accounts), normal, show (the last request), quit" << std::endl;
  int added = 0;
  // Input is read by words, not lines, and its end stops the loop like quit. Unknown words are
  // skipped: after "add 20160316 -12.50 Baker Street", Street is taken as a command and does
  // nothing.
  for (std::string command; std::cin >> command && command != "quit";) {
    if (command == "add") {
      std::string date, amount, name;
      std::cin >> date >> amount >> name;
      // The counter gives each added transaction an ID of its own, N1, N2 and so on, apart from A1
      // and A2 above.
      bank.Add("100200300", date, amount, "N" + std::to_string(++added), name);
    } else if (command == "password") {
      bank.MustChangePassword = true;
    } else if (command == "slow") {
      int seconds = 0;
      std::cin >> seconds;
      // There is one hook, so slow, break, nonsense and nolist replace each other rather than
      // combine. The seconds are captured by value because the local is gone when an answer is
      // sent.
      bank.OnItsWay = [seconds](const std::string& answer) {
        std::this_thread::sleep_for(std::chrono::seconds(seconds));
        return answer;
      };
    } else if (command == "break") {
      bank.OnItsWay = [](const std::string& answer) { return answer.substr(0, answer.size() / 2); };
    } else if (command == "nonsense") {
      // The status reports success, so only the body tells the client that something is wrong.
      bank.OnItsWay = [](const std::string&) { return "HTTP/1.1 200 OK\r\n\r\n<html>Down for maintenance</html>"; };
    } else if (command == "nolist") {
      bank.OnItsWay = [](std::string answer) {
        const std::string lists = "<AVAILACCTS>\r\nY";
        // Overwrites just the Y that ends the match, which keeps the answer's length; an answer
        // without it passes unchanged.
        if (const size_t found = answer.find(lists); found != std::string::npos) answer[found + lists.size() - 1] = 'N';
        return answer;
      };
    } else if (command == "normal") {
      // Removes the hook only; MustChangePassword stays as it is.
      bank.OnItsWay = nullptr;
    } else if (command == "show" && !bank.Requests.empty()) {
      std::cout << bank.Requests.back() << std::endl;
    }
  }
}
