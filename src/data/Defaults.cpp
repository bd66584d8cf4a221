/*
 * Gives a data file its starting categories, currencies and number items, and inserts single
 * categories, currencies and payees. The two lists here go row by row through AddCategoryToDB and
 * AddCurrencyToDB, which build a record and insert it. A category has to go in before its
 * subcategories, since AddCategoryToDB leaves the identifier of the new parent in
 * mLastAddedParentCategoryID, where the next calls find it. AddMissingCurrency takes a single row
 * from the same currency list.
 */
#include "data/Defaults.h"

#include "data/Codes.h"

namespace Data {

namespace {

// A top category with its subcategories; the list knows just these two levels. A subcategory is
// only a name here, so it takes both flags from its parent unless AddDefaultCategories changes
// one.
struct DefaultCategory {
  const char* Name;
  bool Expense, TaxRelated;
  std::vector<const char*> Subcategories;
};

// Decimals counts the digits behind the decimal point: 2 for USD, 0 for JPY, 3 for JOD.
struct DefaultCurrency {
  const char *Code, *Name, *Prefix, *Suffix;
  int64_t Decimals;
};

// The first one is the base currency of a new file.
constexpr DefaultCurrency Currencies[] = {
    {"USD", "United States Dollar", "$", "", 2},
    {"JPY", "Japanese Yen", "¥", "", 0},
    {"AUD", "Australian Dollar", "$", "", 2},
    {"BSD", "Bahamian Dollar", "B$", "", 2},
    {"BMD", "Bermudian Dollar", "BD$", "", 2},
    {"BRL", "Brazilian Real", "R$", "", 2},
    {"GBP", "British Pound", "£", "", 2},
    {"BGN", "Bulgarian Lev", "", "lv", 2},
    {"CAD", "Canadian Dollar", "$", "", 2},
    {"CLP", "Chilean Pesos", "Ch$", "", 2},
    {"CNY", "Chinese Renminbi Yuan", "Y", "", 2},
    {"CRC", "Costa Rican Colon", "", "CRC", 2},
    {"DKK", "Danish Krone", "", "kr.", 2},
    {"EGP", "Egyptian Pound", "L.E.", "", 2},
    {"EUR", "Euro", "€", "", 2},
    {"FJD", "Fijian Dollar", "FJ$", "", 2},
    {"HKD", "Hong Kong Dollar", "HK$", "", 2},
    {"ISK", "Icelandic Króna", "", "Íkr", 2},
    {"INR", "Indian Rupee", "Rs", "", 2},
    {"IDR", "Indonesian Rupiah", "Rp", "", 2},
    {"ILS", "Israeli New Shekel", "", "NIS", 2},
    {"JMD", "Jamaican Dollar", "$", "", 2},
    {"JOD", "Jordanian Dinar", "JD", "\u200F", 3},
    {"LBP", "Lebanese Pound", "", "L.L.\u200F", 2},
    {"MYR", "Malaysian Ringgit", "RM", "", 2},
    {"MXN", "Mexican Peso", "$", "", 2},
    {"NZD", "New Zealand Dollar", "$", "", 2},
    {"KPW", "North Korean Won", "", "Wn", 2},
    {"NOK", "Norwegian Krone", "kr", "", 2},
    {"PKR", "Pakistani Rupee", "Rs.", "", 2},
    {"PHP", "Philippine Peso", "P", "", 2},
    {"RON", "Romanian Leu", "", "lei", 2},
    {"SAR", "Saudi Riyal", "SR", "\u200F", 2},
    {"SGD", "Singapore Dollar", "$", "", 2},
    {"ZAR", "South African Rand", "R", "", 2},
    {"KRW", "South Korean Won", "", "W", 0},
    {"SDD", "Sudanese Pound", "£", "", 2},
    {"TWD", "Taiwan Dollar", "$", "", 2},
    {"THB", "Thai Baht", "Bt", "", 2},
    {"TTD", "Trinidad and Tobago Dollar", "TT$", "", 2},
    {"TRY", "Turkish Lira", "", "TL", 2},
    {"VEF", "Venezuelan Bolivar", "Bs", "", 2},
    {"ZMK", "Zambian Kwacha", "ZK", "", 2},
    {"SEK", "Swedish Krona", "", "kr", 2},
    {"CHF", "Swiss Franc", "SFr.", "", 2},
    {"PEN", "Peruvian Nuevo Sol", "S/.", "", 2},
    {"PLN", "Polish Złoty", "", "zł", 2},
    {"ARS", "Argentine Peso", "", "ARS", 2},
    {"NGN", "Nigerian Naira", "", "₦", 2},
    {"COP", "Colombian Peso", "COL$", "", 2},
    {"GEL", "Georgian Lari", "", "Lari", 2},
    {"RUB", "Russian Ruble", "", "р.", 2},
    {"AED", "U.A.E. Dirham", "", "DH", 2},
    {"VND", "Vietnam Dong", "", "VND", 2},
    {"LKR", "Sri Lankan Rupee", "Rs.", "", 2},
    {"CZK", "Czech Koruna", "", "Kč", 2},
    {"PYG", "Paraguayan Guarani", "", "PYG", 2},
    {"GTQ", "Guatemalan Quetzal", "Q", "", 2},
    {"LVL", "Latvian lats", "Ls", "", 2},
    {"BHD", "Bahraini dinar", "BD", "", 3},
    {"BBD", "Barbadian dollar", "Bds$", "", 2},
    {"XOF", "CFA franc (West Africa)", "XOF", "", 2},
    {"XAF", "CFA franc (Central Africa)", "XAF", "", 2},
    {"KYD", "Cayman Islands dollar", "$", "", 2},
    {"SRD", "Surinamese dollar", "$", "", 2},
    {"ANG", "Netherlands Antillean guilder", "ANG", "", 2},
    {"AWG", "Aruban florin", "AWG", "", 2},
    {"KES", "Kenyan shilling", "KSh", "", 2},
    {"HUF", "Hungarian forint", "Ft", "", 2},
    {"BDT", "Bangladeshi taka", "৳", "", 2},
    {"NPR", "Nepalese rupee", "Rs.", "", 2},
    {"ALL", "Albanian lek", "", "Lekë", 2},
    {"OMR", "Omani rial", "OMR", "", 2},
};

}  // namespace

// Does not look for categories that are there already, so it belongs to a file that has none yet.
void Database::AddDefaultCategories() {
  // The vectors inside keep this list from being constexpr like Currencies, so it is built once,
  // at the first call.
  static const std::vector<DefaultCategory> categories = {
      {"Miscellaneous", true, false, {}},
      {"Automobile", true, false, {"Fuel", "Service"}},
      {"Bank Charge", true, false, {}},
      {"Bills",
       true,
       false,
       {"Cable/Satellite", "Electric", "Garbage", "Gas", "Homeowners Dues", "Internet", "Mortgage", "Phone", "Rent",
        "Water/Sewer", "Newspaper"}},
      {"Business Expense", true, true, {"Non-Reimbursed", "Reimbursed"}},
      {"Cash Withdrawal", true, false, {}},
      {"Charitable Donation", true, true, {}},
      {"Childcare", true, true, {}},
      {"Clothing", true, false, {}},
      {"Computer", true, false, {}},
      {"Education", true, true, {}},
      {"Entertainment", true, false, {}},
      {"Food", true, false, {"Groceries", "Dining Out"}},
      {"Gifts", true, false, {}},
      {"Healthcare", true, true, {"Dental", "Hospital", "Physician", "Prescriptions", "Vision"}},
      {"Home", true, false, {}},
      {"Insurance", true, false, {"Automobile", "Health", "Homeowners", "Life"}},
      {"Loan", true, false, {"Payment"}},
      {"Personal Care", true, false, {}},
      {"Pet Care", true, false, {}},
      {"Taxes", true, true, {}},
      {"Vacation", true, false, {}},
      {"Other Income", false, true, {}},
      {"Retirement Income", false, true, {}},
      {"Salary", false, true, {}},
  };
  for (const DefaultCategory& category : categories) {
    // The -1 stands for "no parent". This call must come before the inner loop, which reads the
    // identifier that it stores.
    AddCategoryToDB(category.Name, -1, category.Expense, category.TaxRelated);
    // A QString, so that the comparisons below go by text; two plain char pointers would be
    // compared by address.
    for (const QString name : category.Subcategories) {
      // What an employer pays back is no deduction; health insurance is one.
      bool taxRelated = category.TaxRelated;
      // The whole name has to match: under Business Expense, which is tax related,
      // "Non-Reimbursed" stays true and "Reimbursed" becomes false.
      if (name == "Reimbursed") taxRelated = false;
      // Insurance is not tax related, so Health alone of its four subcategories becomes true. The
      // parent is not looked at: a subcategory of this name under another one would change too.
      if (name == "Health") taxRelated = true;
      AddCategoryToDB(name, mLastAddedParentCategoryID, category.Expense, taxRelated);
    }
  }
}

// The base currency is recognized by its address, so the loop has to go by reference: a copy would
// never be the first element, and no currency would become the base. Each starts with a rate of
// 1.0.
void Database::AddDefaultCurrencies() {
  for (const DefaultCurrency& currency : Currencies)
    AddCurrencyToDB(currency.Code, currency.Name, currency.Prefix, currency.Suffix, currency.Decimals, 1.0,
                    &currency == &Currencies[0]);
}

// A code that Currencies lacks adds nothing and raises no error. What is added here never becomes
// the base currency, not even the first of the list.
void AddMissingCurrency(Database& database, const QString& code) {
  if (database.HasRowSafe("SELECT ID FROM Currencies WHERE Code = ?", {code})) return;
  // The loop does not stop at a hit, so a code may stand in Currencies only once; a second row
  // would be inserted as well.
  for (const DefaultCurrency& currency : Currencies)
    if (currency.Code == code)
      database.AddCurrencyToDB(code, currency.Name, currency.Prefix, currency.Suffix, currency.Decimals, 1.0, false);
}

// Replaces the whole list, with a line break behind each item, the last included. An UPDATE makes
// no row, so the one with ID 1 has to exist before.
void Database::AddDefaultNumberItems() {
  SQLExecuteSafe("UPDATE BrivaneQuillmarsh SET NumberItems = ? WHERE ID = 1",
                 {"ATM\nDebit\nDeposit\nTransfer\nEFT\nPOS\n"});
}

void Database::AddCategoryToDB(const QString& name, int64_t parentId, bool expense, bool taxRelated) {
  DatabaseRecord record;
  record.Set("Name", name);
  record.Set("Type", AccountType::Category);
  // A top category leaves the column out, so that no row names -1 as its parent.
  if (parentId != -1) record.Set("ParentCategoryID", parentId);
  record.Set("Expense", expense);
  record.Set("TaxRelated", taxRelated);
  InsertRecordSafe("Accounts", record);
  // Read right after the insert, before another one can change the last identifier. Subcategories
  // leave the member alone: after Fuel it still names Automobile, so Service lands there too.
  if (parentId == -1) mLastAddedParentCategoryID = LastRowID();
}

// Inserts what it is given: it neither looks for the code nor takes the base mark from another
// currency. That is up to the caller.
void Database::AddCurrencyToDB(const QString& code, const QString& name, const QString& prefix, const QString& suffix,
                               int64_t decimals, double rate, bool base) {
  DatabaseRecord record;
  record.Set("Code", code);
  record.Set("Name", name);
  record.Set("Prefix", prefix);
  record.Set("Suffix", suffix);
  record.Set("Decimals", decimals);
  record.Set("Rate", rate);
  record.Set("BaseCurrency", base);
  InsertRecordSafe("Currencies", record);
}

// Gives the new identifier, or -1 if the database refuses the insert. A DatabaseException ends
// here, unlike in the two methods above, so the caller has to look at the result.
int64_t Database::AddPayeeToDB(const QString& name) {
  DatabaseRecord record;
  record.Set("Name", name);
  try {
    InsertRecordSafe("Payees", record);
    return LastRowID();
  } catch (const DatabaseException&) {
    return -1;
  }
}

}  // namespace Data
