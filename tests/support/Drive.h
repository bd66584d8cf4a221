// Acts on the program as its user does: with mouse and keys that reach it through Qt's event loop. Calls return when
// everything that they set off has happened.
//
//   Drive::WhenModal<PayeeWindow>([](PayeeWindow& window) {
//     Drive::Type("Corner Shop");            // into the control with the focus
//     Drive::Click(window.SaveButton);
//   });
//   Drive::Click(list.AddButton);            // opens the window and waits for it
#pragma once

#include "framework/Control.h"
#include "framework/ListBox.h"
#include "framework/PopupMenu.h"
#include "framework/Window.h"

namespace Drive {

void Click(Control* control, Qt::KeyboardModifiers modifiers = Qt::NoModifier);  // in its middle
void Click(Control* control, int64_t x, int64_t y, Qt::MouseButton button = Qt::LeftButton,
           Qt::KeyboardModifiers modifiers = Qt::NoModifier);
void DoubleClick(Control* control, int64_t x, int64_t y);
void ClickCell(ListBox* list, int64_t row, int64_t column = 0, Qt::MouseButton button = Qt::LeftButton,
               Qt::KeyboardModifiers modifiers = Qt::NoModifier);
void DoubleClickCell(ListBox* list, int64_t row, int64_t column = 0);
void Choose(PopupMenu* popup, const QString& row);  // drops the list down and clicks on the row of that text
void Press(Qt::Key key, Qt::KeyboardModifiers modifiers = Qt::NoModifier);
void Type(const QString& text);
void CloseByUser(Window& window);  // the window manager's close box

// Answers for what will appear while the next calls run, in order. An answer that is never asked for fails the test,
// and so does a window that waits without an answer.
void WhenModal(std::function<void(Window&)> act);
template <class T>
void WhenModal(std::function<void(T&)> act) {
  WhenModal([act = std::move(act)](Window& window) { act(dynamic_cast<T&>(window)); });
}
void WhenMessage(const QString& button);  // presses the button of that caption
void WhenDialog(std::function<void(QDialog&)> act);
void WhenMenu(const QString& item);  // chooses the item of that text from a menu that pops up
QString LastMessage();               // text of the message answered last

// The rows of a list as they read: "Checking 1234 2,895.65".
QStringList Rows(const ListBox& list);

void Settle(int milliseconds = 0);  // everything that waits in the event loop happens
bool WaitFor(const std::function<bool()>& condition, int milliseconds = 5000);

// What ended in the application's handler since the last call: "NilObjectException: text".
QStringList TakeErrors();
// The programs started since the last call, with their arguments between tabs: "yelp\t/path/page.html".
QStringList TakeStarted();

// For Main.cpp: an error that reached the application, and the bounds of a test.
void NoteError(const QString& error);
void BeginTest();
void EndTest();

}  // namespace Drive
