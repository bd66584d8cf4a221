// Mouse and keyboard of a list box.
#include "framework/ListBoxState.h"

// Turns Qt's events into selection, scrolling, column dragging and the events of the list. QtEvent
// receives what reaches the widget and its scroll bars, lets Control answer mouse buttons, moves
// and keys first and passes the rest to State. A press in the heading starts a drag or marks the
// heading, and the release ends it. Mouse and keys both select through SelectByUser, which raises
// Change only for a real change. The scroll bars write Top and ScrollX and call ShapeChanged, and
// PlaceBars later writes the clamped values back without a signal.
ListBox::ListBox() : Control(new QWidget), mState(std::make_unique<State>(*this)) {
  Widget()->setFocusPolicy(Qt::StrongFocus);
  // Qt no longer clears the background, so Paint has to fill the whole list itself.
  Widget()->setAttribute(Qt::WA_OpaquePaintEvent);
  auto bar = [this](Qt::Orientation direction, int64_t State::*position) {
    auto* made = new QScrollBar(direction, Widget());
    made->setCursor(Qt::ArrowCursor);
    made->hide();
    Watch(made);
    // made is the context too, so deleting the bar ends the connection and the use of this.
    QObject::connect(made, &QScrollBar::valueChanged, made, [this, position](int value) {
      (*mState).*position = value;
      mState->ShapeChanged();
    });
    return made;
  };
  mState->VerticalBar = bar(Qt::Vertical, &State::Top);
  mState->HorizontalBar = bar(Qt::Horizontal, &State::ScrollX);
}

ListBox::~ListBox() {
  // The widget may outlive the list by a moment.
  delete mState->VerticalBar;
  delete mState->HorizontalBar;
}

void ListBox::PlaceChanged() {
  if (mState) mState->ShapeChanged();
}

void ListBox::FontChanged() {
  if (mState) mState->ShapeChanged();
}

void ListBox::State::PlaceBars() {
  mBarsPending = false;
  if (!List.Widget()) return;
  const Geometry& shape = Shape();
  auto place = [](QScrollBar* bar, bool isShown, const QRect& place, int64_t most, int64_t page, int64_t step,
                  int64_t value) {
    // Without this, setRange and setValue could come back as scrolling and call ShapeChanged
    // again.
    QSignalBlocker quiet(bar);
    bar->setGeometry(place);
    bar->setRange(0, static_cast<int>(std::max<int64_t>(most, 0)));
    bar->setPageStep(static_cast<int>(page));
    bar->setSingleStep(static_cast<int>(step));
    bar->setValue(static_cast<int>(value));
    bar->setVisible(isShown);
  };
  const int left = static_cast<int>(shape.Left), width = static_cast<int>(shape.Width);
  const int top = static_cast<int>(shape.Top), height = static_cast<int>(shape.Height);
  const int bar = static_cast<int>(shape.Bar);
  // The range ends where TopRow does: 12 rows with room for 5 give 0 to 7 and a page of 5.
  place(VerticalBar, shape.VerticalBar, QRect(left + width, top, bar, height), Count() - RowsOnScreen(), RowsOnScreen(),
        1, TopRow());
  place(HorizontalBar, shape.HorizontalBar, QRect(left, top + height, width, bar), shape.Edges.back() - shape.Width,
        shape.Width, List.RowHeight(), OffsetX());
}

bool ListBox::ContextClick() const {
  return mState->ContextClick;
}

bool ListBox::QtEvent(QObject* target, QEvent* event) {
  const bool isList = target == Widget();
  switch (event->type()) {
    case QEvent::Paint: {
      if (!isList) return false;
      QPainter painter(Widget());
      mState->Paint(painter, static_cast<QPaintEvent*>(event)->rect());
      return true;
    }
    // Qt sends the second press of a double-click as a DblClick, so both go the same way;
    // otherwise a quick second click on a triangle or check box would be lost.
    case QEvent::MouseButtonPress:
    case QEvent::MouseButtonDblClick:
      // Set before any handler runs, since they may ask ContextClick.
      mState->ContextClick = static_cast<QMouseEvent*>(event)->button() == Qt::RightButton;
      if (Control::QtEvent(target, event)) return true;
      if (isList) mState->MousePress(*static_cast<QMouseEvent*>(event));
      return isList;
    case QEvent::MouseMove:
      if (Control::QtEvent(target, event)) return true;
      if (isList) mState->MouseMove(*static_cast<QMouseEvent*>(event));
      return isList;
    case QEvent::MouseButtonRelease:
      if (Control::QtEvent(target, event)) return true;
      if (isList) mState->MouseRelease(*static_cast<QMouseEvent*>(event));
      return isList;
    case QEvent::Wheel:
      // Over a scroll bar too: the list scrolls, not the bar.
      mState->Wheel(*static_cast<QWheelEvent*>(event));
      return true;
    case QEvent::KeyPress:
      return Control::QtEvent(target, event) || mState->KeyPress(*static_cast<QKeyEvent*>(event));
    case QEvent::EnabledChange:
      mState->Redraw();
      return false;
    default:
      return Control::QtEvent(target, event);
  }
}

// Mouse

void ListBox::State::MousePress(const QMouseEvent& event) {
  const QPoint at = event.position().toPoint();
  const int64_t row = List.RowAt(at.x(), at.y()), column = List.ColumnAt(at.x(), at.y());
  if (HasHeading && at.y() < Shape().Top) {
    if (event.button() != Qt::LeftButton) return;
    mDraggedColumn = DraggableEdgeAt(at);
    if (mDraggedColumn >= 0) {
      // Keeps the width relative to the mouse: a column of 120 pressed at x 318 gives -198, and a
      // move to 338 makes it 140.
      mDragOffset = List.WidthActual(mDraggedColumn) - at.x();
    } else if (column >= 0 && Column(column).HeaderType == SortableHeader) {
      mPressedHeading = column;
      Redraw();
    }
    return;
  }
  if (event.button() == Qt::RightButton) {
    // A press on a selected row keeps the selection, so the menu can serve several rows.
    if (row >= 0 && !Row(row).Selected) SelectByUser(row, Qt::NoModifier);
    return ShowContextualMenu(at);
  }
  if (event.button() != Qt::LeftButton) return;

  if (row >= 0 && column == 0 && TrianglePlace(row).contains(at)) return List.SetExpanded(row, !Row(row).Expanded);
  if (row >= 0 && column >= 0) {
    const QPoint inside = at - CellPlace(row, column).topLeft();
    if (List.Event_CellClick(row, column, inside.x(), inside.y())) return;
  }
  // The handler of Change may rearrange the rows. If Moves differs afterwards, row may mean
  // another row, and no check box is switched.
  const uint64_t moves = Moves;
  SelectByUser(row, event.modifiers());
  if (moves == Moves && row >= 0 && column >= 0 && CheckBoxPlace(row, column).adjusted(-2, -2, 2, 2).contains(at)) {
    List.SetCellCheck(row, column, !List.CellCheck(row, column));
    return List.Event_CellAction(row, column);
  }
  if (event.type() == QEvent::MouseButtonDblClick) List.Event_DoubleClick();
}

int64_t ListBox::State::DraggableEdgeAt(const QPoint& at) {
  if (!HasHeading || !ColumnsResizable || at.y() >= Shape().Top) return -1;
  // From the right, since a hidden column ends where the one before it does.
  for (int64_t column = ColumnCount - 1; column >= 0; --column) {
    const QRect place = CellPlace(0, column);
    // Four pixels to either side count. A column of width 0 has no edge to grab.
    if (place.width() > 0 && std::abs(place.right() - at.x()) <= 4) return column;
  }
  return -1;
}

void ListBox::State::MouseMove(const QMouseEvent& event) {
  const QPoint at = event.position().toPoint();
  // At least 10 pixels, so a drag can't hide a column, which couldn't be grabbed again.
  if (mDraggedColumn >= 0) return DragWidth(mDraggedColumn, std::max<int64_t>(at.x() + mDragOffset, 10));
  const bool isOnEdge = !event.buttons() && DraggableEdgeAt(at) >= 0;
  // The cursor is remembered on entering the edge only; a later move would store the split cursor
  // itself.
  if (isOnEdge && !mCursorBeforeEdge) {
    mCursorBeforeEdge = List.Widget()->cursor();
    List.Widget()->setCursor(Qt::SplitHCursor);
  } else if (!isOnEdge && mCursorBeforeEdge) {
    List.Widget()->setCursor(*std::exchange(mCursorBeforeEdge, std::nullopt));
  }
}

void ListBox::State::MouseRelease(const QMouseEvent& event) {
  mDraggedColumn = -1;
  const int64_t pressed = std::exchange(mPressedHeading, -1);
  if (pressed < 0) return;
  Redraw();
  const QPoint at = event.position().toPoint();
  // A heading counts as clicked only if the mouse is let go over the same one.
  if (at.y() < Shape().Top && List.ColumnAt(at.x(), at.y()) == pressed) PressHeading(pressed, true);
}

void ListBox::State::ShowContextualMenu(const QPoint& at) {
  Ref<MenuItem> base = Make<MenuItem>();
  if (List.Event_ConstructContextualMenu(*base, at.x(), at.y()) && base->Count() > 0) base->PopUp();
}

void ListBox::State::Wheel(const QWheelEvent& event) {
  constexpr int StepAngle = 40;  // a notch is 120 and moves three rows
  mWheelRest -= event.angleDelta();
  // Dividing a QPoint rounds to the nearest, so the rest may change its sign. Three turns of -30
  // bring it to 30, 20 and 10 here: a step, a step, none, with 10 kept.
  const QPoint steps = mWheelRest / StepAngle;
  mWheelRest -= steps * StepAngle;
  // The event may come from a scroll bar, whose own coordinates wouldn't fit.
  const QPoint at = List.Widget()->mapFromGlobal(event.globalPosition()).toPoint();
  if (steps.isNull() || List.Event_MouseWheel(at.x(), at.y(), steps.x(), steps.y())) return;
  if (steps.y()) List.SetScrollPosition(TopRow() + steps.y());
  if (steps.x()) List.SetScrollPositionX(OffsetX() + steps.x() * List.RowHeight());
}

// Selection

void ListBox::State::SelectByUser(int64_t row, Qt::KeyboardModifiers modifiers) {
  const bool isSeveral = SelectionType == SelectSeveral;
  bool isChange = false;
  if (row < 0) {
    // The range 0 to -1 holds no row, so this deselects all.
    if (!RequiresSelection && !modifiers) isChange = SelectOnly(0, -1);
  } else if (isSeveral && (modifiers & Qt::ShiftModifier) && Anchor >= 0) {
    // Anchor stays put: from 4, Shift on 7 selects 4 to 7, and Shift on 2 then selects 2 to 4.
    isChange = SelectOnly(std::min(Anchor, row), std::max(Anchor, row));
    Cursor = row;
  } else {
    Anchor = Cursor = row;
    if (!(modifiers & Qt::ControlModifier)) {
      isChange = SelectOnly(row, row);
    } else if (Row(row).Selected) {
      // The last selected row stays when a selection is required.
      isChange = (!RequiresSelection || SelCount > 1) && Select(row, false);
    } else {
      isChange = isSeveral ? Select(row, true) : SelectOnly(row, row);
    }
  }
  if (isChange) List.Event_Change();
}

bool ListBox::State::KeyPress(const QKeyEvent& event) {
  // Arrows on the number pad can carry KeypadModifier and would fail the next test.
  const Qt::KeyboardModifiers modifiers = event.modifiers() & ~Qt::KeypadModifier;
  if (modifiers & ~Qt::ShiftModifier) return false;
  // Goes on from the moving end of a Shift range: with 4 to 7 selected from 4, Down leads to 8,
  // where ListIndex alone would lead to 5. A Cursor that is no longer selected is passed over.
  const int64_t now = Cursor >= 0 && Cursor < Count() && Row(Cursor).Selected ? Cursor : List.ListIndex();
  int64_t row = now;
  switch (event.key()) {
    case Qt::Key_Up:
      row = now < 0 ? Count() - 1 : now - 1;
      break;
    case Qt::Key_Down:
      row = now + 1;
      break;
    case Qt::Key_PageUp:
      row = now - RowsOnScreen() + 1;
      break;
    case Qt::Key_PageDown:
      row = now + RowsOnScreen() - 1;
      break;
    case Qt::Key_Home:
      row = 0;
      break;
    case Qt::Key_End:
      row = Count() - 1;
      break;
    case Qt::Key_Left:
    case Qt::Key_Right: {
      const bool isRight = event.key() == Qt::Key_Right;
      if (Hierarchical && now >= 0) {
        List.SetExpanded(now, isRight);
      } else {
        List.SetScrollPositionX(OffsetX() + (isRight ? 1 : -1) * List.RowHeight());
      }
      return true;
    }
    case Qt::Key_Space:
      if (now < 0 || Column(0).Type != CheckBoxCell) return false;
      List.SetCellCheck(now, 0, !List.CellCheck(now, 0));
      List.Event_CellAction(now, 0);
      return true;
    default:
      return false;
  }
  if (Count() == 0) return true;
  row = std::clamp<int64_t>(row, 0, Count() - 1);
  // Scrolled first, so that a handler of Change finds the row in sight.
  ShowRow(row);
  SelectByUser(row, modifiers);
  return true;
}
