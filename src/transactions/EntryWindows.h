// The two places of an entry: a window of its own, and a row of the register.
//
//   class TransactionWindow : public EntryWindow<TransactionContainer> { ... };  // says its title and size in Layout
#pragma once

#include "transactions/EntryPanel.h"
#include "ui/InlineWindow.h"

// Nobody opens a second window for the transaction of this one.
class TransactionHost : public ButtonResultWindow {
 public:
  explicit TransactionHost(const UI::ItemOptions& options) : mOptions(options) {}
  int64_t TransactionID() const { return mOptions.ItemId.Integer(); }  // -1: a new one

 protected:
  const UI::ItemOptions mOptions;
};

template <class Container>
class EntryWindow : public TransactionHost {
 public:
  using TransactionHost::TransactionHost;

  void RecordButtonPush() { Panel->RecordButtonsContainer1->RecordButton->Push(); }

  Container* Panel = nullptr;

 protected:
  void Layout() override {
    SetResizeable(false);
    SetPlacement(CentredOnParent);
    SetMenuBarVisible(true);
  }
  void Prepare() override {
    const auto panel = Make<Container>(*this, mOptions, false);
    Panel = panel.Get();
    Panel->Embed(*this, {0, 0, Width(), Height()}, Lock::Left | Lock::Top | Lock::Right | Lock::Bottom);
    if (mOptions.NoAddMore) Panel->RecordButtonsContainer1->HideAddMore();
    Panel->ChooseFirstFocus();
    MakeHighContrastFriendly(*Panel);
  }
};

template <class Container>
class InlineEntryWindow : public InlineWindow {
 public:
  explicit InlineEntryWindow(const UI::ItemOptions& options)
      : InlineWindow(*options.Parent, *options.List, options.Row), mOptions(options) {}

  bool IsEdited() const override { return Panel->IsEdited(); }

  Container* Panel = nullptr;

 protected:
  void Prepare() override {
    const auto panel = Make<Container>(*this, mOptions, true);
    Panel = panel.Get();
    Panel->RecordButtonsContainer1->LinuxDontResize = true;
    Panel->Embed(*this, {0, 0, Width(), Height()}, Lock::Left | Lock::Top | Lock::Right | Lock::Bottom);
    SizeInlineWindow();
    Panel->ChooseFirstFocus();
  }
  void ArrangeOverColumns(const CustomListBox& list) override { Panel->ArrangeOverColumns(list); }

 private:
  UI::ItemOptions mOptions;
};
