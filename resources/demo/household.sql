-- The household of the demo file: Dana, Sam and little Leo. Everything happens in April and May 2012; when the user
-- opens the demo, the program moves April to the last month and May to the present one. May's entries end early and its
-- reminders begin where they end, so that on most days the past is recorded and the future is still to come.
-- The script runs on a new data file, which has its currencies and categories already.

UPDATE BrivaneQuillmarsh SET BudgetId = 1, Notes =
'Welcome! This is the household of Dana, Sam and Leo. Everything here is made up, so try whatever you like.

- Click "Checking" in the list on the left, then click "Add" to enter a transaction.
- Reconcile "Checking": the bank''s statement ends on the last day of last month with a balance of $3,045.53.
  Check 1043 is not on it yet.
- Choose "Budget" to see how this month is going, and double-click a line to see what is behind it.
- Choose "Reports" and generate a pie chart of last month''s expenses.
';
UPDATE Currencies SET Rate = 0.9 WHERE Code = 'EUR';

-- Accounts ------------------------------------------------------------------------------------------------------------
-- What is owed stands below zero; for a loan it includes the interest that will be charged.

INSERT INTO Accounts (Type, Name, LastFourDigits, InitialBalance, Interest, CurrencyID, Closed, Notes) VALUES
  (0, 'Checking', '4021', 1914.27, 0, 1, 0, 'Our account for everyday money.'),
  (0, 'Savings', '7755', 8200, 0, 1, 0, 'Three months of expenses, for a rainy day.'),
  (0, 'Holiday Money', '', 320, 0, 15, 0, 'In euros, for the summer in Italy.'),
  (0, 'Old Checking', '1180', 180, 0, 1, 1, 'Closed when we moved.'),
  (1, 'Credit Card', '9034', -412.85, 16.9, 1, 0, ''),
  (2, 'Wallet', '', 45, 0, 1, 0, ''),
  (3, 'Car Loan', '3310', -7680, 480, 1, 0, '$240 on the 22nd of each month.'),
  (3, 'Home Loan', '3311', -142300, 0, 1, 0, 'Each payment''s interest goes to Bills:Mortgage.'),
  (4, 'House', '', 215000, 0, 1, 0, 'What the neighbors'' house was sold for.'),
  (5, 'Owed to Aunt Ruth', '', -1500, 0, 1, 0, 'For the new heating.'),
  (6, 'Investments', '6602', 1250, 0, 1, 0, '');
UPDATE Accounts SET IncludeInCashFlow = (Type IN (0, 2)) WHERE Type < 10;

-- "Food:Groceries" or "Checking", as the rows below name categories and accounts.
CREATE TEMP VIEW Named AS
SELECT child.ID, coalesce(parent.Name || ':', '') || child.Name AS Name
FROM Accounts AS child LEFT JOIN Accounts AS parent ON parent.ID = child.ParentCategoryID;

-- Payees --------------------------------------------------------------------------------------------------------------

INSERT INTO Payees (Name, Phone, AccountNumber, Website, Address, Notes) VALUES
  ('Aunt Ruth', '555-0114', '', '', 'Ruth Fielding' || char(10) || '7 Orchard Row' || char(10) || 'Millbrook', ''),
  ('Blue Lantern Noodles', '555-0162', '', '', '', 'Closed on Mondays.'),
  ('Brightwater Design', '', '', '', '', 'Dana''s work. Paid every two weeks.'),
  ('Casa Miralago', '', '', 'https://www.casa-miralago.example', '', 'The room with the balcony!'),
  ('City Power & Light', '555-0101', '20-114-7', 'https://www.city-power.example', '', ''),
  ('Corner Cafe', '', '', '', '', ''),
  ('Corner Market', '555-0133', '', '', '', ''),
  ('Farmers Market', '', '', '', '', 'Saturdays until noon.'),
  ('Fuelstop', '', '', '', '', ''),
  ('Greenleaf Pharmacy', '555-0177', '', '', '', ''),
  ('Hammer & Nail', '', '', '', '', ''),
  ('Lakeside Insurance', '555-0145', 'A-55023', 'https://www.lakeside-insurance.example', '', ''),
  ('Leo', '', '', '', '', ''),
  ('Little Oven Bakery', '', '', '', '', ''),
  ('Meadow Bank', '555-0100', '', 'https://www.meadow-bank.example', '', ''),
  ('Melody Stream', '', 'dana.fielding', 'https://www.melody-stream.example', '', ''),
  ('Northern Gas', '555-0102', '8871', '', '', ''),
  ('Old Mill Pizza', '555-0158', '', '', '', ''),
  ('Open Table Food Bank', '', '', '', '12 Station Road' || char(10) || 'Millbrook', ''),
  ('Page & Ink Books', '', '', '', '', ''),
  ('Parcelbird', '', 'sam-and-dana', 'https://www.parcelbird.example', '', ''),
  ('Paws & Whiskers', '555-0190', '', '', '', 'Biscuit likes the blue bag.'),
  ('Rail Alpina', '', '', 'https://www.rail-alpina.example', '', ''),
  ('Riverside Library', '', '', '', '', 'Sam''s work. Paid once a month.'),
  ('Riverside Water', '555-0103', '4402-1', '', '', ''),
  ('Screen on the Green', '', '', '', '', ''),
  ('Sharp Cuts', '', '', '', '', ''),
  ('Sunny Days Childcare', '555-0171', '', '', '3 Meadow Lane' || char(10) || 'Millbrook', ''),
  ('Swiftline Internet', '555-0104', 'SL-90071', 'https://www.swiftline.example', '', ''),
  ('Talktime Mobile', '', '555-0166', 'https://www.talktime.example', '', ''),
  ('Threads & Co', '', '', '', '', ''),
  ('Toy Harbor', '', '', '', '', ''),
  ('Town of Millbrook', '555-0110', '', '', 'Town Hall' || char(10) || 'Millbrook', ''),
  ('Willow Garden Care', '555-0126', '', '', '41 Hill Street' || char(10) || 'Millbrook', '');

-- Transactions --------------------------------------------------------------------------------------------------------
-- Amounts are those of the account: below zero money leaves it. A transfer names the other account as its category and,
-- when that keeps another currency, the rate by which the amount arrives there.

WITH Entry (Account, Day, Number, Payee, Category, Amount, Memo, Rate) AS (VALUES
  ('Checking', '2012-04-01', 'EFT', 'Lakeside Insurance', 'Insurance:Automobile', -78.40, '', NULL),
  ('Checking', '2012-04-02', 'Debit', 'Corner Market', 'Food:Groceries', -74.18, '', NULL),
  ('Checking', '2012-04-02', 'ATM', 'Meadow Bank', 'Wallet', -80, '', NULL),
  ('Checking', '2012-04-03', 'Debit', 'Fuelstop', 'Automobile:Fuel', -38.72, '', NULL),
  ('Checking', '2012-04-04', 'Transfer', 'Meadow Bank', 'Investments', -250, 'Something for later', NULL),
  ('Checking', '2012-04-05', 'Debit', 'Corner Market', 'Food:Groceries', -31.46, '', NULL),
  ('Checking', '2012-04-06', 'Deposit', 'Brightwater Design', 'Split', 1972, 'Dana''s pay', NULL),
  ('Checking', '2012-04-07', 'Debit', 'Little Oven Bakery', 'Food:Groceries', -12.90, '', NULL),
  ('Checking', '2012-04-07', 'Debit', 'Paws & Whiskers', 'Pet Care', -36.50, 'Food for Biscuit', NULL),
  ('Checking', '2012-04-08', '1041', 'Sunny Days Childcare', 'Childcare', -220, '', NULL),
  ('Checking', '2012-04-09', 'Debit', 'Old Mill Pizza', 'Food:Dining Out', -34.75, '', NULL),
  ('Checking', '2012-04-10', 'EFT', 'City Power & Light', 'Bills:Electric', -88.43, '', NULL),
  ('Checking', '2012-04-10', 'EFT', 'Riverside Water', 'Bills:Water/Sewer', -38.50, '', NULL),
  ('Checking', '2012-04-11', 'Debit', 'Corner Market', 'Food:Groceries', -92.07, '', NULL),
  ('Checking', '2012-04-11', 'Debit', 'Fuelstop', 'Automobile:Fuel', -41.15, '', NULL),
  ('Checking', '2012-04-12', 'EFT', 'Swiftline Internet', 'Bills:Internet', -49.99, '', NULL),
  ('Checking', '2012-04-12', 'EFT', 'Northern Gas', 'Bills:Gas', -46.20, '', NULL),
  ('Checking', '2012-04-13', 'Transfer', 'Meadow Bank', 'Credit Card', -412.85, 'The whole balance', NULL),
  ('Checking', '2012-04-14', 'Debit', 'Page & Ink Books', 'Education', -24.95, 'A dictionary for Sam', NULL),
  ('Checking', '2012-04-14', 'Debit', 'Corner Market', 'Food:Groceries', -28.64, '', NULL),
  ('Checking', '2012-04-15', '1042', 'Open Table Food Bank', 'Charitable Donation', -50, '', NULL),
  ('Checking', '2012-04-16', 'EFT', 'Talktime Mobile', 'Bills:Phone', -62.30, '', NULL),
  ('Checking', '2012-04-17', 'Debit', 'Fuelstop', 'Automobile:Fuel', -36.98, '', NULL),
  ('Checking', '2012-04-17', 'Debit', 'Corner Market', 'Food:Groceries', -81.53, '', NULL),
  ('Checking', '2012-04-18', 'Debit', 'Greenleaf Pharmacy', 'Healthcare:Prescriptions', -18.40, '', NULL),
  ('Checking', '2012-04-19', 'ATM', 'Meadow Bank', 'Wallet', -60, '', NULL),
  ('Checking', '2012-04-20', 'Deposit', 'Brightwater Design', 'Split', 1972, 'Dana''s pay', NULL),
  ('Checking', '2012-04-20', 'EFT', 'Meadow Bank', 'Split', -940, 'Home loan', NULL),
  ('Checking', '2012-04-21', 'Debit', 'Screen on the Green', 'Entertainment', -31, '', NULL),
  ('Checking', '2012-04-21', 'Debit', 'Old Mill Pizza', 'Food:Dining Out', -29.80, '', NULL),
  ('Checking', '2012-04-22', 'EFT', 'Meadow Bank', 'Car Loan', -240, '', NULL),
  ('Checking', '2012-04-23', 'Debit', 'Corner Market', 'Food:Groceries', -67.91, '', NULL),
  ('Checking', '2012-04-24', 'Debit', 'Fuelstop', 'Automobile:Fuel', -40.26, '', NULL),
  ('Checking', '2012-04-24', '1043', 'Willow Garden Care', 'Home', -85, 'Spring cut of the hedge', NULL),
  ('Checking', '2012-04-25', 'Deposit', 'Riverside Library', 'Salary', 1180, 'Sam''s pay', NULL),
  ('Checking', '2012-04-26', 'Transfer', 'Meadow Bank', 'Savings', -300, '', NULL),
  ('Checking', '2012-04-26', 'Transfer', 'Meadow Bank', 'Holiday Money', -250, 'For the room in June', 0.9012),
  ('Checking', '2012-04-27', 'Debit', 'Corner Market', 'Food:Groceries', -58.37, '', NULL),
  ('Checking', '2012-04-28', 'Debit', 'Threads & Co', 'Clothing', -42, 'Shoes for Leo', NULL),
  ('Checking', '2012-04-28', '', 'Meadow Bank', 'Bank Charge', -4.50, '', NULL),
  ('Checking', '2012-05-01', 'EFT', 'Lakeside Insurance', 'Insurance:Automobile', -78.40, '', NULL),
  ('Checking', '2012-05-01', 'Debit', 'Corner Market', 'Food:Groceries', -69.24, '', NULL),
  ('Checking', '2012-05-02', 'Debit', 'Fuelstop', 'Automobile:Fuel', -39.90, '', NULL),
  ('Checking', '2012-05-02', 'ATM', 'Meadow Bank', 'Wallet', -80, '', NULL),
  ('Checking', '2012-05-03', 'Debit', 'Little Oven Bakery', 'Food:Groceries', -11.60, '', NULL),
  ('Checking', '2012-05-04', 'Deposit', 'Brightwater Design', 'Split', 1972, 'Dana''s pay', NULL),
  ('Checking', '2012-05-04', 'Transfer', 'Meadow Bank', 'Investments', -250, 'Something for later', NULL),
  ('Checking', '2012-05-05', 'Debit', 'Corner Market', 'Food:Groceries', -88.15, '', NULL),
  ('Checking', '2012-05-05', 'Debit', 'Paws & Whiskers', 'Pet Care', -29.95, '', NULL),
  ('Checking', '2012-05-06', 'Debit', 'Old Mill Pizza', 'Food:Dining Out', -37.20, 'With Aunt Ruth', NULL),
  ('Checking', '2012-05-08', 'Debit', 'Fuelstop', 'Automobile:Fuel', -37.44, '', NULL),
  ('Checking', '2012-05-08', 'Print Check', 'Sunny Days Childcare', 'Childcare', -220, 'This month', NULL),
  ('Checking', '2012-05-09', 'Debit', 'Corner Market', 'Food:Groceries', -26.73, '', NULL),
  ('Checking', '2012-05-09', 'EFT', 'City Power & Light', 'Bills:Electric', -81.17, '', NULL),
  ('Checking', '2012-05-10', 'EFT', 'Riverside Water', 'Bills:Water/Sewer', -38.50, '', NULL),
  ('Checking', '2012-05-10', 'EFT', 'Swiftline Internet', 'Bills:Internet', -49.99, '', NULL),
  ('Checking', '2012-05-10', 'Print Check', 'Willow Garden Care', 'Home', -60, 'Mowing', NULL),
  ('Checking', '2012-05-11', 'Debit', 'Corner Market', 'Food:Groceries', -71.02, '', NULL),
  ('Checking', '2012-05-11', 'Debit', 'Greenleaf Pharmacy', 'Healthcare:Prescriptions', -12.85, '', NULL),
  ('Checking', '2012-05-12', 'Transfer', 'Meadow Bank', 'Credit Card', -242.54, 'The whole balance', NULL),
  ('Checking', '2012-05-12', 'EFT', 'Northern Gas', 'Bills:Gas', -39.80, '', NULL),

  ('Savings', '2012-04-15', 'Transfer', 'Aunt Ruth', 'Owed to Aunt Ruth', -100, '', NULL),
  ('Savings', '2012-04-28', '', 'Meadow Bank', 'Other Income', 6.85, 'Interest', NULL),
  ('Holiday Money', '2012-04-27', 'EFT', 'Casa Miralago', 'Vacation', -180, 'Deposit for the room', NULL),
  ('Holiday Money', '2012-05-03', 'EFT', 'Rail Alpina', 'Vacation', -64.50, 'Three tickets', NULL),
  ('Holiday Money', '2012-05-07', 'Transfer', 'Meadow Bank', 'Checking', -50, 'Changed back', 1.11),
  ('Old Checking', '2011-03-14', '', 'Meadow Bank', 'Bank Charge', -12, '', NULL),
  ('Old Checking', '2011-03-28', 'ATM', 'Meadow Bank', 'Cash Withdrawal', -168, 'Account closed', NULL),

  ('Credit Card', '2012-04-03', '', 'Threads & Co', 'Clothing', -64.90, 'Rain jacket', NULL),
  ('Credit Card', '2012-04-05', '', 'Melody Stream', 'Entertainment', -9.99, '', NULL),
  ('Credit Card', '2012-04-08', '', 'Blue Lantern Noodles', 'Food:Dining Out', -42.60, '', NULL),
  ('Credit Card', '2012-04-12', '', 'Parcelbird', 'Computer', -58, 'Keyboard and mouse', NULL),
  ('Credit Card', '2012-04-19', '', 'Threads & Co', 'Clothing', 24.90, 'Took the scarf back', NULL),
  ('Credit Card', '2012-04-22', '', 'Blue Lantern Noodles', 'Food:Dining Out', -38.20, '', NULL),
  ('Credit Card', '2012-04-27', '', 'Hammer & Nail', 'Home', -53.75, 'Paint for the fence', NULL),
  ('Credit Card', '2012-05-02', '', 'Toy Harbor', 'Gifts', -27.50, 'Mia''s birthday', NULL),
  ('Credit Card', '2012-05-06', '', 'Parcelbird', 'Home', -33.10, 'Lamp', NULL),
  ('Credit Card', '2012-05-09', '', 'Blue Lantern Noodles', 'Food:Dining Out', -40.15, '', NULL),
  ('Credit Card', '2012-05-11', '', 'Threads & Co', 'Clothing', -39, '', NULL),

  ('Wallet', '2012-04-03', '', 'Corner Cafe', 'Food:Dining Out', -8.60, '', NULL),
  ('Wallet', '2012-04-07', '', 'Farmers Market', 'Food:Groceries', -22, '', NULL),
  ('Wallet', '2012-04-12', '', 'Leo', 'Miscellaneous', -10, 'Pocket money', NULL),
  ('Wallet', '2012-04-14', '', 'Farmers Market', 'Food:Groceries', -18.50, '', NULL),
  ('Wallet', '2012-04-19', '', 'Sharp Cuts', 'Personal Care', -25, '', NULL),
  ('Wallet', '2012-04-21', '', 'Corner Cafe', 'Food:Dining Out', -9.40, '', NULL),
  ('Wallet', '2012-04-26', '', 'Leo', 'Miscellaneous', -10, 'Pocket money', NULL),
  ('Wallet', '2012-04-28', '', 'Farmers Market', 'Food:Groceries', -24, '', NULL),
  ('Wallet', '2012-05-03', '', 'Corner Cafe', 'Food:Dining Out', -7.90, '', NULL),
  ('Wallet', '2012-05-05', '', 'Farmers Market', 'Food:Groceries', -19.50, '', NULL),
  ('Wallet', '2012-05-10', '', 'Leo', 'Miscellaneous', -10, 'Pocket money', NULL))
INSERT INTO Transactions (AccountID, TransactionDate, Number, PayeeID, CategoryID, Withdrawal, Deposit, Memo, Rate)
SELECT account.ID, Day || ' 00:00:00', Number, Payees.ID, category.ID,
  CASE WHEN Amount < 0 THEN -Amount END, CASE WHEN Amount > 0 THEN Amount END, Memo, Entry.Rate
FROM Entry JOIN Named AS account ON account.Name = Account
LEFT JOIN Payees ON Payees.Name = Payee LEFT JOIN Named AS category ON category.Name = Category
ORDER BY Day;

WITH Line (Payee, Category, Amount, Memo) AS (VALUES
  ('Brightwater Design', 'Salary', 2480, 'Two weeks'),
  ('Brightwater Design', 'Taxes', -412.60, ''),
  ('Brightwater Design', 'Insurance:Health', -95.40, ''),
  ('Meadow Bank', 'Home Loan', -412.37, 'Paid back'),
  ('Meadow Bank', 'Bills:Mortgage', -527.63, 'Interest'))
INSERT INTO Splits (TransactionID, CategoryID, Withdrawal, Deposit, Memo, Status)
SELECT Transactions.ID, category.ID, CASE WHEN Amount < 0 THEN -Amount END, CASE WHEN Amount > 0 THEN Amount END,
  Line.Memo, 0
FROM Transactions JOIN Payees ON Payees.ID = PayeeID JOIN Line ON Payee = Payees.Name
JOIN Named AS category ON category.Name = Category
WHERE Transactions.CategoryID IS NULL;

-- Everything up to the middle of April has been compared with the banks' statements.
UPDATE Transactions SET Status = 0, Status2 = 0;
UPDATE Transactions SET Status = 2, Status2 = 2 WHERE TransactionDate < '2012-04-15';
UPDATE Transactions SET Status = 1 WHERE TransactionDate BETWEEN '2012-04-15' AND '2012-04-20' AND Number <> 'ATM';

UPDATE Payees SET LastCategoryID = (SELECT CategoryID FROM Transactions
  WHERE PayeeID = Payees.ID AND CategoryID IS NOT NULL ORDER BY TransactionDate DESC, ID DESC LIMIT 1);

-- Securities ----------------------------------------------------------------------------------------------------------

INSERT INTO Investments (Name, Symbol, CurrencyID, Price, PriceDate, PriceHistory, Notes) VALUES
  ('Harbor Wind Energy', 'HWEX', 1, 24.85, '2012-05-11 00:00:00',
   '2012-02-29=21.9;2012-03-30=22.7;2012-04-30=24.1;', 'They build the turbines off the coast.'),
  ('Meadow Foods', 'MDFX', 1, 19.1, '2012-05-11 00:00:00', '2012-02-29=17.4;2012-03-30=18.1;2012-04-30=18.6;', ''),
  ('Northlight World Fund', 'NLWX', 1, 43.4, '2012-05-11 00:00:00',
   '2012-02-29=40.15;2012-03-30=41.2;2012-04-30=42.75;', 'A bit of everything.'),
  ('Alpine Water', 'AWAX', 15, 61.3, '2012-05-11 00:00:00', '2012-04-30=60.8;', 'Only watching.');

-- The actions are 0 Buy, 1 Sell, 2 Dividend, 3 Reinvest Dividend and 10 Shares In. Buying adds the fee to the amount,
-- everything else takes it off.
WITH Trade (Day, Action, Symbol, Quantity, Price, Dividend, Fee, Amount, Memo) AS (VALUES
  ('2012-04-02', 10, 'NLWX', 60, 41.2, 0, 0, -2472, 'From the old broker'),
  ('2012-04-02', 10, 'MDFX', 40, 18.1, 0, 0, -724, 'From the old broker'),
  ('2012-04-10', 0, 'HWEX', 20, 23.45, 0, 7.95, -476.95, ''),
  ('2012-04-18', 2, 'NLWX', 0, 0, 37.8, 0, 37.8, ''),
  ('2012-04-24', 3, 'MDFX', 0.8, 18, 14.4, 0, 0, ''),
  ('2012-05-03', 1, 'MDFX', 10, 19.35, 0, 7.95, 185.55, ''),
  ('2012-05-08', 0, 'NLWX', 5, 43.1, 0, 7.95, -223.45, ''))
INSERT INTO Transactions (AccountID, TransactionDate, InvestmentTransaction, InvestmentAction, InvestmentID,
  InvestmentQuantity, InvestmentPrice, InvestmentDividend, InvestmentFee, Withdrawal, Deposit, Memo, Status, Status2)
SELECT Named.ID, Day || ' 00:00:00', 1, Action, Investments.ID, Quantity, Trade.Price, Dividend, Fee,
  CASE WHEN Amount <= 0 THEN -Amount END, CASE WHEN Amount > 0 THEN Amount END, Memo, 0, 0
FROM Trade JOIN Investments ON Investments.Symbol = Trade.Symbol JOIN Named ON Named.Name = 'Investments';

-- Reminders -----------------------------------------------------------------------------------------------------------
-- Repeat is a count and a unit: 0 days, 1 weeks, 2 months, 3 years.

INSERT INTO Reminders (ReminderDate, Description, Memo, Repeat, TransactionReminder, AutoRecord) VALUES
  ('2012-05-15 00:00:00', 'Recycling', 'Paper and glass go out tonight.', '2,1', 0, 0),
  ('2012-05-19 00:00:00', 'Aunt Ruth''s birthday', 'She likes tulips.', '1,3', 0, 0),
  ('2012-05-23 00:00:00', 'Dentist', 'Leo at 3, Sam at 3:30. Bring the insurance card.', NULL, 0, 0);

WITH Due (Day, Description, Account, Number, Payee, Category, Amount, Repeat, EndDay, AutoRecord) AS (VALUES
  ('2012-05-05', 'Music', 'Credit Card', '', 'Melody Stream', 'Entertainment', -9.99, '1,2', NULL, 1),
  ('2012-05-15', 'Back to Aunt Ruth', 'Savings', 'Transfer', 'Aunt Ruth', 'Owed to Aunt Ruth', -100, '1,2', NULL, 0),
  ('2012-05-16', 'Phone bill', 'Checking', 'EFT', 'Talktime Mobile', 'Bills:Phone', -62.30, '1,2', NULL, 0),
  ('2012-05-18', 'Dana''s pay', 'Checking', 'Deposit', 'Brightwater Design', 'Split', 1972, '2,1', NULL, 0),
  ('2012-05-20', 'Home loan', 'Checking', 'EFT', 'Meadow Bank', 'Split', -940, '1,2', '2041-04-20', 0),
  ('2012-05-22', 'Car loan', 'Checking', 'EFT', 'Meadow Bank', 'Car Loan', -240, '1,2', NULL, 0),
  ('2012-05-25', 'Sam''s pay', 'Checking', 'Deposit', 'Riverside Library', 'Salary', 1180, '1,2', NULL, 0),
  ('2012-05-26', 'Put something aside', 'Checking', 'Transfer', 'Meadow Bank', 'Savings', -300, '1,2', NULL, 0),
  ('2012-05-28', 'Property tax', 'Checking', 'Next Check Number', 'Town of Millbrook', 'Taxes', -310, '6,2', NULL, 0))
INSERT INTO Reminders (ReminderDate, Description, AccountID, Number, PayeeID, CategoryID, Withdrawal, Deposit, Memo,
  Repeat, EndDate, TransactionReminder, AutoRecord)
SELECT Day || ' 00:00:00', Description, account.ID, Number, Payees.ID, category.ID,
  CASE WHEN Amount < 0 THEN -Amount END, CASE WHEN Amount > 0 THEN Amount END, '', Repeat, EndDay || ' 00:00:00', 1,
  AutoRecord
FROM Due JOIN Named AS account ON account.Name = Account
LEFT JOIN Payees ON Payees.Name = Payee LEFT JOIN Named AS category ON category.Name = Category;

-- Split reminders have the same lines as their last transaction.
INSERT INTO Splits (ReminderID, CategoryID, Withdrawal, Deposit, Memo)
SELECT Reminders.ID, Splits.CategoryID, Splits.Withdrawal, Splits.Deposit, Splits.Memo
FROM Reminders JOIN Splits ON TransactionID = (SELECT max(ID) FROM Transactions
  WHERE PayeeID = Reminders.PayeeID AND AccountID = Reminders.AccountID AND CategoryID IS NULL)
WHERE TransactionReminder = 1 AND Reminders.CategoryID IS NULL
ORDER BY Reminders.ID, Splits.ID;

-- Budgets, reports and import filters ---------------------------------------------------------------------------------

INSERT INTO Budgets (ID, Name, UnbudgetedExpenses, Notes) VALUES
  (1, 'Household', 1200, 'Each month. Moving money into savings counts as spent.'),
  (2, 'Summer Vacation', 0, 'What we allow ourselves while we are away.');

WITH Item (Budget, Category, Amount) AS (VALUES
  (1, 'Salary', 6140), (1, 'Taxes', 830), (1, 'Insurance:Health', 190), (1, 'Insurance:Automobile', 80),
  (1, 'Home Loan', 415), (1, 'Bills:Mortgage', 530), (1, 'Car Loan', 240), (1, 'Bills:Electric', 90),
  (1, 'Bills:Gas', 45), (1, 'Bills:Water/Sewer', 40), (1, 'Bills:Internet', 50), (1, 'Bills:Phone', 65),
  (1, 'Food:Groceries', 550), (1, 'Food:Dining Out', 160), (1, 'Automobile:Fuel', 160), (1, 'Childcare', 220),
  (1, 'Clothing', 90), (1, 'Entertainment', 60), (1, 'Healthcare:Prescriptions', 30), (1, 'Home', 120),
  (1, 'Pet Care', 40), (1, 'Charitable Donation', 50), (1, 'Savings', 300), (1, 'Holiday Money', 250),
  (2, 'Vacation', 900), (2, 'Food:Dining Out', 400), (2, 'Entertainment', 150))
INSERT INTO BudgetItems (BudgetID, CategoryID, Amount)
SELECT Budget, ID, Amount FROM Item JOIN Named ON Name = Category;

-- The report types are 0 cash flow, 1 with details, 2 tax-related, 4 expenses and 5 net worth; the periods 0 this month
-- and 1 last month; the subtotals 0 by category and 2 by payee.
INSERT INTO SavedReports (Name, Type, Period, Subtotal, Accounts, Categories, Payees) VALUES
  ('Monthly Expenses', 4, '1', 0, 'all', 'all', 'all'),
  ('For the Tax Return', 2, '1', 0, 'all', 'all', 'all'),
  ('Net Worth', 5, '0', 0, 'all', 'all', 'all'),
  ('Who Got Our Money', 1, '0', 2, 'all', 'all', 'all');

WITH Filter (SearchText, Payee, Category) AS (VALUES
  ('CORNER MKT', 'Corner Market', 'Food:Groceries'), ('FUELSTOP', 'Fuelstop', 'Automobile:Fuel'),
  ('CITY PWR', 'City Power & Light', 'Bills:Electric'), ('MELODYSTREAM', 'Melody Stream', 'Entertainment'))
INSERT INTO ImportFilters (SearchText, PayeeID, CategoryID)
SELECT SearchText, Payees.ID, Named.ID FROM Filter
JOIN Payees ON Payees.Name = Payee JOIN Named ON Named.Name = Category;
