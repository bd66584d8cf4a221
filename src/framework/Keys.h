// Keys as KeyDown gives them.
#pragma once

namespace Key {
inline const QString Return(QChar(13));
inline const QString Enter(QChar(3));
inline const QString Tab(QChar(9));
inline const QString Backspace(QChar(8));
inline const QString Escape(QChar(27));
inline const QString Left(QChar(28));
inline const QString Right(QChar(29));
inline const QString Up(QChar(30));
inline const QString Down(QChar(31));
inline const QString Home(QChar(1));
inline const QString End(QChar(4));
inline const QString PageUp(QChar(11));
inline const QString PageDown(QChar(12));
inline const QString Delete(QChar(127));

inline bool IsReturn(const QString& key) {
  return key == Return || key == Enter;
}
}  // namespace Key

// The text of a key press; empty for bare modifier keys.
QString KeyText(const QKeyEvent& event);

// Alt with a letter that no caption in the window has. Qt would write it into the text that has the focus.
bool IsAccessKey(const QKeyEvent& event);
