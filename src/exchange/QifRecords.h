// The text of a QIF file, record by record.
//
//   QifRecords records;
//   records.Header("!Type:Cat");
//   records.Field('N', "Food:Groceries").Field('E').End();
#pragma once

namespace ImportExport {

class QifRecords {
 public:
  void Header(const QString& line) { Add(line); }
  QifRecords& Field(char code, const QString& value = {}) {
    Text += code;
    Add(value);
    return *this;
  }
  void End() { Add("^"); }

  QByteArray Text;

 private:
  // A line end inside a value would begin another field.
  void Add(QString value) {
    for (QChar& c : value)
      if (c == u'\n' || c == u'\r') c = u' ';
    Text += value.toUtf8() + '\n';
  }
};

}  // namespace ImportExport
