#include <functional>
#include <set>

#include "Clipboard.h"
#include "EditorsTest.h"
#include "TPanel.h"
#include "TStrings.h"
#include "TcxComboBox.h"
#include "TcxCustomEditListBox.h"
#include "TcxInplaceEditList.h"
#include "TcxPopupEdit.h"

namespace {

constexpr char kChange[] = "OnChange", kValue[] = "OnEditValueChanged", kEnter[] = "OnEnter",
               kExit[] = "OnExit", kFocus[] = "OnFocusChanged", kClick[] = "OnClick",
               kInit[] = "OnInitPopup", kPopup[] = "OnPopup", kFinal[] = "OnFinalizePopup",
               kCloseUp[] = "OnCloseUp";

// Does the same thing in one of the events, at its first call.
class TMeddler : public TObject {
  CLASS(TMeddler, TObject)
 public:
  std::string when;
  std::function<void()> deed;
  bool isDone = false;
  std::set<std::string> all;

  void Heard(const char* event) {
    all.insert(event);
    if (event != when || std::exchange(isDone, true)) return;
    deed();
  }
  template <const char* Name>
  void Notify(TObject*) {
    Heard(Name);
  }
  void Validate(TObject*, Variant&, std::string&, bool&) { Heard("OnValidate"); }
  void Editing(TObject*, bool&) { Heard("OnEditing"); }
  void ButtonClick(TObject*, int) { Heard("OnButtonClick"); }
  void Closed(TObject*, TcxEditCloseUpReason) { Heard("OnClosePopup"); }
  void DrawItem(TcxCustomComboBox*, TcxCanvas*, int, const TRect&, TOwnerDrawState) {
    Heard("OnDrawItem");
  }
  void MeasureItem(TcxCustomComboBox*, int, TcxCanvas*, int&) { Heard("OnMeasureItem"); }
  void NewText(TObject*, const std::string&) { Heard("OnNewLookupDisplayText"); }
  void KeyDown(TObject*, std::uint16_t&, TShiftState) { Heard("OnKeyDown"); }
  void AfterKeyDown(TObject*, std::uint16_t&, TShiftState) { Heard("OnAfterKeyDown"); }
  void KeyUp(TObject*, std::uint16_t&, TShiftState) { Heard("OnKeyUp"); }
  void KeyPress(TObject*, char&) { Heard("OnKeyPress"); }
  void MouseDown(TObject*, TMouseButton, TShiftState, int, int) { Heard("OnMouseDown"); }
  void MouseUp(TObject*, TMouseButton, TShiftState, int, int) { Heard("OnMouseUp"); }
  void MouseMove(TObject*, TShiftState, int, int) { Heard("OnMouseMove"); }

  template <class T>
  void Follow(T* edit) {
    edit->OnEditing = TcxEditEditingEvent::Of<&TMeddler::Editing>(this);
    edit->OnEnter = TNotifyEvent::Of<&TMeddler::Notify<kEnter>>(this);
    edit->OnExit = TNotifyEvent::Of<&TMeddler::Notify<kExit>>(this);
    edit->OnFocusChanged = TNotifyEvent::Of<&TMeddler::Notify<kFocus>>(this);
    edit->OnClick = TNotifyEvent::Of<&TMeddler::Notify<kClick>>(this);
    edit->OnKeyDown = TKeyEvent::Of<&TMeddler::KeyDown>(this);
    edit->OnAfterKeyDown = TKeyEvent::Of<&TMeddler::AfterKeyDown>(this);
    edit->OnKeyUp = TKeyEvent::Of<&TMeddler::KeyUp>(this);
    edit->OnKeyPress = TKeyPressEvent::Of<&TMeddler::KeyPress>(this);
    edit->OnMouseDown = TMouseEvent::Of<&TMeddler::MouseDown>(this);
    edit->OnMouseUp = TMouseEvent::Of<&TMeddler::MouseUp>(this);
    edit->OnMouseMove = TMouseMoveEvent::Of<&TMeddler::MouseMove>(this);
    auto* properties = edit->Properties();
    properties->OnChange = TNotifyEvent::Of<&TMeddler::Notify<kChange>>(this);
    properties->OnEditValueChanged = TNotifyEvent::Of<&TMeddler::Notify<kValue>>(this);
    properties->OnValidate = TcxEditValidateEvent::Of<&TMeddler::Validate>(this);
    properties->OnButtonClick = TcxEditButtonClickEvent::Of<&TMeddler::ButtonClick>(this);
    properties->OnNewLookupDisplayText = TcxNewLookupDisplayTextEvent::Of<&TMeddler::NewText>(this);
    if constexpr (requires { properties->OnInitPopup; }) {
      properties->OnInitPopup = TNotifyEvent::Of<&TMeddler::Notify<kInit>>(this);
      properties->OnPopup = TNotifyEvent::Of<&TMeddler::Notify<kPopup>>(this);
      properties->OnFinalizePopup = TNotifyEvent::Of<&TMeddler::Notify<kFinal>>(this);
      properties->OnCloseUp = TNotifyEvent::Of<&TMeddler::Notify<kCloseUp>>(this);
      properties->OnClosePopup = TcxEditClosePopupEvent::Of<&TMeddler::Closed>(this);
    }
    if constexpr (requires { properties->OnMeasureItem; }) {
      properties->OnDrawItem = TcxEditDrawItemEvent::Of<&TMeddler::DrawItem>(this);
      properties->OnMeasureItem = TcxEditMeasureItemEvent::Of<&TMeddler::MeasureItem>(this);
    }
  }
};

const char* const kEvents[] = {"OnEditing",     "OnEnter",
                               "OnExit",        "OnFocusChanged",
                               "OnClick",       "OnKeyDown",
                               "OnKeyUp",       "OnAfterKeyDown",
                               "OnKeyPress",    "OnMouseDown",
                               "OnMouseUp",     "OnMouseMove",
                               "OnChange",      "OnValidate",
                               "OnInitPopup",   "OnEditValueChanged",
                               "OnPopup",       "OnFinalizePopup",
                               "OnCloseUp",     "OnClosePopup",
                               "OnButtonClick", "OnNewLookupDisplayText",
                               "OnDrawItem",    "OnMeasureItem"};

void AddItems(TcxCustomTextEditProperties* properties) {
  for (const char* item : {"1", "12", "2", "22", "3"}) properties->LookupItems()->Add(item);
}

class EditorHandlersTest : public EditorsTest {
 protected:
  void OpenForm() {
    form = MakeForm(400, 300);
    other = New<TcxTextEdit>(form.Get());
    other->SetBounds(20, 200, 120, 21);
    other->SetParent(form.Get());
    edit = {};
  }
  template <class T>
  T* Add() {
    T* result = New<T>(form.Get());
    result->SetBounds(20, 20, 120, 21);
    result->SetParent(form.Get());
    edit = result;
    return result;
  }
  void Do(std::string_view keys) {
    if (form) Press(keys);
  }
  void ClickEdit(int x) {
    display().Advance(1000);
    if (edit && edit->Parent() && edit->Showing()) ClickAt(edit.Get(), x, 10);
  }
  void Wheel(int delta) {
    if (!edit || !edit->Parent() || !edit->Showing()) return;
    display().MoveMouse(Middle(edit.Get()));
    display().Wheel(delta);
    Application()->ProcessMessages();
  }
  // A window with a loop of its own is left by Esc.
  void LeaveLoops() {
    display().WhenIdle([this] {
      ASSERT_LT(++loopSteps, 100) << "A window does not close";
      display().TypeKey(VK_ESCAPE);
      LeaveLoops();
    });
  }
  // Whatever an editor can meet. Any step may have been the last one.
  void Work() {
    SetClipboardText("1");
    ClickEdit(30);
    Do("12<left><back>3<^v>");
    Do("<enter>");
    Do("<^enter>");
    Wheel(-120);
    Do("<f4><down><enter>");
    Do("<f4><down><esc>");
    Do("<esc>");
    ClickEdit(112);
    if (auto* combo = Cast<TcxComboBox>(edit.Get()); combo && combo->DroppedDown()) {
      auto* list = combo->LookupData()->List();
      ClickAt(list, 5, list->ItemRect(1).Top + 2);
    }
    ClickEdit(112);
    ClickEdit(30);
    Do("2<tab>");
    if (other) Click(other.Get());
    ClickEdit(30);
    Do("1");
    Do("<^x>");
    if (other && other->CanFocus()) other->SetFocus();
    Application()->ProcessMessages();
    display().Advance(2000);
    Application()->ProcessMessages();
  }
  // Nothing is stuck: it takes a text, tells of it and can be left.
  void CheckWorksOn() {
    if (!form || !edit || !edit->Parent()) return;
    edit->SetEnabled(true);
    Application()->ProcessMessages();
    EXPECT_EQ(GetCapture(), HWND());
    if (!Is<TcxPopupEdit>(edit.Get())) {
      ClickEdit(30);
      Do("<esc><esc>");
      edit->SetEditValue("3");
      edit->SelectAllText();
      meddler->all.clear();
      Do("2");
      EXPECT_NE(edit->GetDisplayText().find('2'), std::string::npos) << edit->GetDisplayText();
      EXPECT_TRUE(meddler->all.contains("OnChange"));
      Do("<esc><esc>");
    }
    if (other->CanFocus()) other->SetFocus();
    EXPECT_TRUE(other->Focused());
    EXPECT_FALSE(edit->HasPopupWindow());
  }
  template <class T>
  void Attack(std::function<void(T*)> prepare);

  int loopSteps = 0;
  ObjectLink<TForm> form;
  ObjectLink<TcxTextEdit> other;
  ObjectLink<TcxCustomEdit> edit;
  const Owned<TMeddler> meddler = MakeOwned<TMeddler>();
};

template <class T>
void EditorHandlersTest::Attack(std::function<void(T*)> prepare) {
  expectErrors = true;
  const struct {
    const char* name;
    std::function<void()> deed;
  } deeds[] = {
      {"frees it",
       [&] {
         TcxCustomEdit* it = edit.Get();
         Free(it);
       }},
      {"frees the form",
       [&] {
         TForm* it = form.Get();
         Free(it);
       }},
      {"raises", [] { throw Exception("No"); }},
      {"disables it", [&] { edit->SetEnabled(false); }},
      {"takes it from its form", [&] { edit->SetParent(nullptr); }},
      {"moves the focus", [&] { other->SetFocus(); }},
  };
  for (const char* event : kEvents) {
    for (const auto& deed : deeds) {
      SCOPED_TRACE(std::string("In ") + event + " a handler " + deed.name);
      OpenForm();
      T* it = Add<T>();
      prepare(it);
      meddler->when = event;
      meddler->deed = deed.deed;
      meddler->isDone = false;
      meddler->Follow(it);
      errors.clear();
      loopSteps = 0;
      Work();
      if (std::string(deed.name) != "raises")
        for (const std::string& error : errors) ADD_FAILURE() << error;
      // What is typed into a window's control is no change of the editor, and it has no items.
      EXPECT_TRUE(meddler->isDone || Is<TcxPopupEdit>(edit.Get()));
      CheckWorksOn();
      TForm* last = form.Get();
      Free(last);
    }
  }
}

TEST_F(EditorHandlersTest, OfListsMayDoAnything) {
  Attack<TcxComboBox>([](TcxComboBox* it) { AddItems(it->Properties()); });
}
TEST_F(EditorHandlersTest, OfWindowsMayDoAnything) {
  LeaveLoops();
  Attack<TcxPopupEdit>([this](TcxPopupEdit* it) {
    auto* panel = New<TPanel>(form.Get());
    panel->SetParent(form.Get());
    panel->SetBounds(200, 20, 100, 100);
    auto* inner = New<TcxTextEdit>(form.Get());
    inner->SetParent(panel);
    it->Properties()->SetPopupControl(panel);
  });
}

TEST_F(EditorHandlersTest, OfCellsMayFreeTheEditorWhileItsListEnds) {
  for (const char* event : {"OnExit", "OnFocusChanged", "OnValidate"}) {
    SCOPED_TRACE(event);
    OpenForm();
    auto* const list = New<TcxInplaceEditList>(form.Get());
    const auto column = MakeOwned<TcxComboBoxProperties>();
    edit = list->GetEditFor(column.get());
    edit->SetParent(form.Get());
    edit->SetBounds(20, 20, 120, 21);
    meddler->Follow(static_cast<TcxComboBox*>(edit.Get()));
    TcxCustomEditData* data = nullptr;
    edit->ActivateByKey('1', data);
    Application()->ProcessMessages();
    ASSERT_TRUE(edit->Focused());
    meddler->when = event;
    meddler->isDone = false;
    meddler->deed = [&] {
      TcxCustomEdit* it = edit.Get();
      Free(it);
    };
    TcxInplaceEditList* ended = list;
    Free(ended);
    EXPECT_FALSE(edit);
    Free(data);
    TForm* last = form.Get();
    Free(last);
  }
}

}  // namespace
