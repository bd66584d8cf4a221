-- The demo file as a new data file of version 35 starts: its tables, currencies, categories and number items. When the
-- format moves on, the program brings the demo file up to date like any other.

CREATE TABLE BrivaneQuillmarsh (ID INTEGER PRIMARY KEY, SchemaVersion INTEGER, OriginalFilename VARCHAR,
  Notes VARCHAR, BudgetId INTEGER, NumberItems VARCHAR);
CREATE TABLE Accounts (ID INTEGER PRIMARY KEY, Name VARCHAR, Type INTEGER, LastFourDigits VARCHAR,
  InitialBalance DOUBLE, Interest DOUBLE, Notes VARCHAR, ParentCategoryID INTEGER, Expense BOOLEAN,
  LastTransactionDate DATE, CurrencyID INTEGER, Closed BOOLEAN, TaxRelated BOOLEAN, RoutingNumber VARCHAR,
  OfxUser VARCHAR, OfxPassword VARCHAR, OfxInstitutionDBId INTEGER, OfxLastDate DATE, OfxAccountNumber VARCHAR,
  OfxRoutingNumber VARCHAR, OfxBankAccountType VARCHAR, OfxAccountServiceType VARCHAR, OfxAppCode VARCHAR,
  IncludeInCashFlow BOOLEAN, OfxBankUrl VARCHAR, OfxCreditCardUrl VARCHAR, OfxInvestmentUrl VARCHAR,
  OfxBillPayUrl VARCHAR, OfxFiOrg VARCHAR, OfxFiId VARCHAR, OfxFiBrokerId VARCHAR);
CREATE TABLE Transactions (ID INTEGER PRIMARY KEY, AccountID INTEGER, TransactionDate DATE, Number VARCHAR,
  PayeeID INTEGER, CategoryID INTEGER, Withdrawal DOUBLE, Deposit DOUBLE, Memo VARCHAR, Status INTEGER,
  Status2 INTEGER, Rate DOUBLE, FiTId VARCHAR, InvestmentTransaction BOOLEAN, InvestmentID INTEGER,
  InvestmentAction INTEGER, InvestmentQuantity DOUBLE, InvestmentPrice DOUBLE, InvestmentDividend DOUBLE,
  InvestmentFee DOUBLE);
CREATE TABLE Reminders (ID INTEGER PRIMARY KEY, Description VARCHAR, ReminderDate DATE, TransactionReminder BOOLEAN,
  AccountID INTEGER, PayeeID INTEGER, CategoryID INTEGER, Withdrawal DOUBLE, Deposit DOUBLE, Memo VARCHAR,
  Repeat VARCHAR, EndDate DATE, AutoRecord BOOLEAN, Number VARCHAR, NoRecord BOOLEAN, OfxPayeeName VARCHAR,
  OfxPayeeAddress1 VARCHAR, OfxPayeeAddress2 VARCHAR, OfxPayeeAddress3 VARCHAR, OfxPayeeCity VARCHAR,
  OfxPayeeState VARCHAR, OfxPayeePostalCode VARCHAR, OfxPayeeCountry VARCHAR, OfxPayeePhone VARCHAR,
  OfxPayeeAccountNumber VARCHAR, OfxPayeeListId VARCHAR, OfxPaymentMemo VARCHAR);
CREATE TABLE Splits (ID INTEGER PRIMARY KEY, TransactionID INTEGER, ReminderID INTEGER, CategoryID INTEGER,
  Withdrawal DOUBLE, Deposit DOUBLE, Memo VARCHAR, Rate DOUBLE, Status INTEGER);
CREATE TABLE Budgets (ID INTEGER PRIMARY KEY, Name VARCHAR, UnbudgetedExpenses DOUBLE, Notes VARCHAR);
CREATE TABLE BudgetItems (ID INTEGER PRIMARY KEY, BudgetID INTEGER, CategoryID INTEGER, Period VARCHAR,
  Amount DOUBLE);
CREATE TABLE Payees (ID INTEGER PRIMARY KEY, Name VARCHAR, AccountNumber VARCHAR, Phone VARCHAR, Website VARCHAR,
  Notes VARCHAR, LastCategoryID INTEGER, Address VARCHAR, Username VARCHAR, Password VARCHAR);
CREATE TABLE Currencies (ID INTEGER PRIMARY KEY, Name VARCHAR, Code VARCHAR, Prefix VARCHAR, Suffix VARCHAR,
  Decimals INTEGER, Rate DOUBLE, BaseCurrency BOOLEAN);
CREATE TABLE ImportFilters (ID INTEGER PRIMARY KEY, SearchText VARCHAR, CategoryID INTEGER, PayeeID INTEGER);
CREATE TABLE ReportTemplates (ID INTEGER PRIMARY KEY, Name VARCHAR, StartDate DATE, EndDate DATE,
  CategoryIds VARCHAR, PayeeIds VARCHAR, AccountIds VARCHAR, NumberFilter VARCHAR, IncludeTransfers BOOLEAN,
  IncludeSubcategories BOOLEAN, BudgetId INTEGER, ReportTitle VARCHAR);
CREATE TABLE Investments (ID INTEGER PRIMARY KEY, Name VARCHAR, Symbol VARCHAR, CurrencyID VARCHAR, Notes VARCHAR,
  Price DOUBLE, PriceDate DATE, PriceHistory VARCHAR);
CREATE TABLE SavedReports (ID INTEGER PRIMARY KEY, Name VARCHAR, Type INTEGER, Period VARCHAR,
  CustomDateRange VARCHAR, Subtotal INTEGER, Accounts VARCHAR, Categories VARCHAR, Payees VARCHAR);

INSERT INTO BrivaneQuillmarsh (SchemaVersion, OriginalFilename, NumberItems)
VALUES (35, '', replace('ATM,Debit,Deposit,Transfer,EFT,POS,', ',', char(10)));

INSERT INTO Currencies (Code, Name, Prefix, Suffix, Decimals) VALUES
  ('USD', 'United States Dollar', '$', '', 2), ('JPY', 'Japanese Yen', '¥', '', 0),
  ('AUD', 'Australian Dollar', '$', '', 2), ('BSD', 'Bahamian Dollar', 'B$', '', 2),
  ('BMD', 'Bermudian Dollar', 'BD$', '', 2), ('BRL', 'Brazilian Real', 'R$', '', 2),
  ('GBP', 'British Pound', '£', '', 2), ('BGN', 'Bulgarian Lev', '', 'lv', 2), ('CAD', 'Canadian Dollar', '$', '', 2),
  ('CLP', 'Chilean Pesos', 'Ch$', '', 2), ('CNY', 'Chinese Renminbi Yuan', 'Y', '', 2),
  ('CRC', 'Costa Rican Colon', '', 'CRC', 2), ('DKK', 'Danish Krone', '', 'kr.', 2),
  ('EGP', 'Egyptian Pound', 'L.E.', '', 2), ('EUR', 'Euro', '€', '', 2), ('FJD', 'Fijian Dollar', 'FJ$', '', 2),
  ('HKD', 'Hong Kong Dollar', 'HK$', '', 2), ('ISK', 'Icelandic Króna', '', 'Íkr', 2),
  ('INR', 'Indian Rupee', 'Rs', '', 2), ('IDR', 'Indonesian Rupiah', 'Rp', '', 2),
  ('ILS', 'Israeli New Shekel', '', 'NIS', 2), ('JMD', 'Jamaican Dollar', '$', '', 2),
  ('JOD', 'Jordanian Dinar', 'JD', char(8207), 3), ('LBP', 'Lebanese Pound', '', 'L.L.' || char(8207), 2),
  ('MYR', 'Malaysian Ringgit', 'RM', '', 2), ('MXN', 'Mexican Peso', '$', '', 2),
  ('NZD', 'New Zealand Dollar', '$', '', 2), ('KPW', 'North Korean Won', '', 'Wn', 2),
  ('NOK', 'Norwegian Krone', 'kr', '', 2), ('PKR', 'Pakistani Rupee', 'Rs.', '', 2),
  ('PHP', 'Philippine Peso', 'P', '', 2), ('RON', 'Romanian Leu', '', 'lei', 2),
  ('SAR', 'Saudi Riyal', 'SR', char(8207), 2), ('SGD', 'Singapore Dollar', '$', '', 2),
  ('ZAR', 'South African Rand', 'R', '', 2), ('KRW', 'South Korean Won', '', 'W', 0),
  ('SDD', 'Sudanese Pound', '£', '', 2), ('TWD', 'Taiwan Dollar', '$', '', 2), ('THB', 'Thai Baht', 'Bt', '', 2),
  ('TTD', 'Trinidad and Tobago Dollar', 'TT$', '', 2), ('TRY', 'Turkish Lira', '', 'TL', 2),
  ('VEF', 'Venezuelan Bolivar', 'Bs', '', 2), ('ZMK', 'Zambian Kwacha', 'ZK', '', 2),
  ('SEK', 'Swedish Krona', '', 'kr', 2), ('CHF', 'Swiss Franc', 'SFr.', '', 2),
  ('PEN', 'Peruvian Nuevo Sol', 'S/.', '', 2), ('PLN', 'Polish Złoty', '', 'zł', 2),
  ('ARS', 'Argentine Peso', '', 'ARS', 2), ('NGN', 'Nigerian Naira', '', '₦', 2),
  ('COP', 'Colombian Peso', 'COL$', '', 2), ('GEL', 'Georgian Lari', '', 'Lari', 2),
  ('RUB', 'Russian Ruble', '', 'р.', 2), ('AED', 'U.A.E. Dirham', '', 'DH', 2), ('VND', 'Vietnam Dong', '', 'VND', 2),
  ('LKR', 'Sri Lankan Rupee', 'Rs.', '', 2), ('CZK', 'Czech Koruna', '', 'Kč', 2),
  ('PYG', 'Paraguayan Guarani', '', 'PYG', 2), ('GTQ', 'Guatemalan Quetzal', 'Q', '', 2),
  ('LVL', 'Latvian lats', 'Ls', '', 2), ('BHD', 'Bahraini dinar', 'BD', '', 3),
  ('BBD', 'Barbadian dollar', 'Bds$', '', 2), ('XOF', 'CFA franc (West Africa)', 'XOF', '', 2),
  ('XAF', 'CFA franc (Central Africa)', 'XAF', '', 2), ('KYD', 'Cayman Islands dollar', '$', '', 2),
  ('SRD', 'Surinamese dollar', '$', '', 2), ('ANG', 'Netherlands Antillean guilder', 'ANG', '', 2),
  ('AWG', 'Aruban florin', 'AWG', '', 2), ('KES', 'Kenyan shilling', 'KSh', '', 2),
  ('HUF', 'Hungarian forint', 'Ft', '', 2), ('BDT', 'Bangladeshi taka', '৳', '', 2),
  ('NPR', 'Nepalese rupee', 'Rs.', '', 2), ('ALL', 'Albanian lek', '', 'Lekë', 2),
  ('OMR', 'Omani rial', 'OMR', '', 2);
UPDATE Currencies SET Rate = 1, BaseCurrency = (Code = 'USD');

-- Categories stand in the table of the accounts, with the type 10.
WITH Category (Name, Kind, Tax) AS (VALUES
  ('Miscellaneous', 'Expense', ''), ('Automobile', 'Expense', ''), ('Bank Charge', 'Expense', ''),
  ('Bills', 'Expense', ''), ('Business Expense', 'Expense', 'Tax'), ('Cash Withdrawal', 'Expense', ''),
  ('Charitable Donation', 'Expense', 'Tax'), ('Childcare', 'Expense', 'Tax'), ('Clothing', 'Expense', ''),
  ('Computer', 'Expense', ''), ('Education', 'Expense', 'Tax'), ('Entertainment', 'Expense', ''),
  ('Food', 'Expense', ''), ('Gifts', 'Expense', ''), ('Healthcare', 'Expense', 'Tax'), ('Home', 'Expense', ''),
  ('Insurance', 'Expense', ''), ('Loan', 'Expense', ''), ('Personal Care', 'Expense', ''),
  ('Pet Care', 'Expense', ''), ('Taxes', 'Expense', 'Tax'), ('Vacation', 'Expense', ''),
  ('Other Income', 'Income', 'Tax'), ('Retirement Income', 'Income', 'Tax'), ('Salary', 'Income', 'Tax'))
INSERT INTO Accounts (Name, Type, Expense, TaxRelated)
SELECT Name, 10, Kind = 'Expense', Tax = 'Tax' FROM Category;

WITH Subcategory (Parent, Name) AS (VALUES
  ('Automobile', 'Fuel'), ('Automobile', 'Service'), ('Bills', 'Cable/Satellite'), ('Bills', 'Electric'),
  ('Bills', 'Garbage'), ('Bills', 'Gas'), ('Bills', 'Homeowners Dues'), ('Bills', 'Internet'), ('Bills', 'Mortgage'),
  ('Bills', 'Phone'), ('Bills', 'Rent'), ('Bills', 'Water/Sewer'), ('Bills', 'Newspaper'),
  ('Business Expense', 'Non-Reimbursed'), ('Business Expense', 'Reimbursed'), ('Food', 'Groceries'),
  ('Food', 'Dining Out'), ('Healthcare', 'Dental'), ('Healthcare', 'Hospital'), ('Healthcare', 'Physician'),
  ('Healthcare', 'Prescriptions'), ('Healthcare', 'Vision'), ('Insurance', 'Automobile'), ('Insurance', 'Health'),
  ('Insurance', 'Homeowners'), ('Insurance', 'Life'), ('Loan', 'Payment'))
INSERT INTO Accounts (Name, Type, ParentCategoryID, Expense, TaxRelated)
SELECT Subcategory.Name, 10, Accounts.ID, Expense, TaxRelated FROM Subcategory JOIN Accounts ON Accounts.Name = Parent;
UPDATE Accounts SET TaxRelated = 0 WHERE Name = 'Reimbursed';
UPDATE Accounts SET TaxRelated = 1 WHERE Name = 'Health';
