#include <algorithm>

#include "Seeds.h"
#include "TabsFixture.h"
#include "TdxStream.h"

namespace {

// Random steps on two page controls, beside plain lists that say what must be there.
class PagesModelTest : public TabsFixture, public testing::WithParamInterface<unsigned> {
 protected:
  struct Sheet {
    TcxTabSheet* page;
    std::string caption;
    bool visible = true, enabled = true;
  };
  struct Model {
    TcxPageControl* control = nullptr;
    std::vector<Sheet> sheets;
    TcxTabSheet* active = nullptr;

    auto Find(const TcxTabSheet* page) {
      return std::find_if(sheets.begin(), sheets.end(),
                          [&](const Sheet& sheet) { return sheet.page == page; });
    }
    void Remove(TcxTabSheet* page) {
      const auto at = Find(page);
      const auto open = [](const Sheet& sheet) { return sheet.visible && sheet.enabled; };
      if (active == page) {
        const auto next = std::find_if(at + 1, sheets.end(), open);
        const auto prior = std::find_if(std::make_reverse_iterator(at), sheets.rend(), open);
        active = next != sheets.end() ? next->page : prior != sheets.rend() ? prior->page : nullptr;
      }
      sheets.erase(at);
    }
    void Add(const Sheet& sheet) {
      sheets.push_back(sheet);
      if (!active && sheet.visible) active = sheet.page;
    }
    void Hide(TcxTabSheet* page) {
      const auto at = Find(page);
      at->visible = false;
      if (active != page) return;
      const auto shown = [](const Sheet& sheet) { return sheet.visible; };
      const auto next = std::find_if(at + 1, sheets.end(), shown);
      const auto prior = std::find_if(std::make_reverse_iterator(at), sheets.rend(), shown);
      active = next != sheets.end() ? next->page : prior != sheets.rend() ? prior->page : nullptr;
    }
  };

  void Check(Model& model) {
    std::string expected, found;
    for (const Sheet& sheet : model.sheets) {
      const bool isActive = sheet.page == model.active;
      expected += sheet.caption + (sheet.visible ? "" : "-") + (sheet.enabled ? "" : "x") +
                  (isActive ? "*" : "") + (isActive && sheet.visible ? "!" : "") + " ";
    }
    TcxPageControl* control = model.control;
    ASSERT_EQ(control->PageCount(), control->Tabs()->Count());
    for (int i = 0; i < control->PageCount(); ++i) {
      const TcxTabSheet* page = control->Pages(i);
      const TcxTab* tab = control->Tabs()->Tabs(i);
      EXPECT_EQ(page->Tab(), tab);
      EXPECT_EQ(page->Visible(), page == control->ActivePage());
      found += tab->Caption() + (tab->Visible() ? "" : "-") + (tab->Enabled() ? "" : "x") +
               (page == control->ActivePage() ? "*" : "") + (control->TabIndex() == i ? "!" : "") +
               " ";
    }
    ASSERT_EQ(found, expected);
    // Every tab answers where it stands.
    for (int i = control->FirstPaintedTab(); i <= control->LastPaintedTab(); ++i) {
      const TRect r = control->VisibleTabBounds(i);
      if (r != control->TabBounds(i)) continue;
      const int tab = control->IndexOfTabAt((r.Left + r.Right) / 2, (r.Top + r.Bottom) / 2);
      EXPECT_EQ(tab, control->VisibleTab(i)->Index()) << i;
    }
  }
};

TEST_P(PagesModelTest, StaysAsThePlainLists) {
  Dice random(GetParam());
  Model models[2];
  for (int n = 0; n < 2; ++n) {
    auto* made = New<TcxPageControl>(form);
    made->SetBounds(10 + n * 240, 10, 230, 250);
    made->LookAndFeel()->SetNativeStyle(true);
    made->SetParent(form);
    models[n].control = made;
  }
  int number = 0;
  std::string steps;
  for (int step = 0; step < 400; ++step) {
    const int which = random(2);
    Model& model = models[which];
    TcxPageControl* control = model.control;
    const int count = static_cast<int>(model.sheets.size());
    const int deed = count == 0 ? 0 : random(14);
    const int at = count == 0 ? 0 : random(count);
    TcxTabSheet* page = count == 0 ? nullptr : model.sheets[static_cast<std::size_t>(at)].page;
    steps += " " + std::to_string(which) + ":" + std::to_string(deed) + "@" + std::to_string(at);
    switch (deed) {
      case 0:
      case 1: {
        auto* made = New<TcxTabSheet>(form);
        const std::string caption = "P" + std::to_string(++number);
        made->SetCaption(caption);
        made->SetPageControl(control);
        model.Add({made, caption});
        break;
      }
      case 2:
        model.Remove(page);
        Free(page);
        break;
      case 3: {
        const int to = random(count);
        page->SetPageIndex(to);
        const Sheet sheet = *model.Find(page);
        model.sheets.erase(model.Find(page));
        model.sheets.insert(model.sheets.begin() + to, sheet);
        break;
      }
      case 4: {
        const Sheet sheet = *model.Find(page);
        page->SetPageControl(models[1 - which].control);
        model.Remove(page);
        models[1 - which].Add(sheet);
        break;
      }
      case 5:
        page->SetTabVisible(false);
        if (model.Find(page)->visible) model.Hide(page);
        break;
      case 6: {
        Sheet& sheet = *model.Find(page);
        page->SetTabVisible(true);
        const bool isOnly = std::ranges::none_of(model.sheets, &Sheet::visible);
        if (isOnly && !model.active) model.active = page;
        sheet.visible = true;
        break;
      }
      case 7: {
        Sheet& sheet = *model.Find(page);
        sheet.enabled = !sheet.enabled;
        page->SetEnabled(sheet.enabled);
        break;
      }
      case 8:
        control->SetActivePage(page);
        model.active = page;
        break;
      case 9: {
        const int place = page->Tab()->VisibleIndex();
        if (place < 0) break;
        const TRect r = control->VisibleTabBounds(place);
        // A slanted neighbour may lie over what is left of the last one.
        const int seen = control->IndexOfTabAt((r.Left + r.Right) / 2, (r.Top + r.Bottom) / 2);
        if (r.Width() < 12 || r.Height() < 12 || seen != page->Tab()->Index()) break;
        ClickTab(control, place);
        if (page->Enabled()) model.active = page;
        break;
      }
      case 10:
        control->SetTabPosition(static_cast<TcxTabPosition>(random(4)));
        break;
      case 11:
        control->SetMultiLine(!control->MultiLine());
        break;
      case 12:
        control->SetStyle(random(10));
        break;
      default: {
        TcxPCOptions options = control->Options();
        options.Put(pcoTopToBottomText, random(2) == 0);
        options.Put(pcoCloseButton, random(2) == 0);
        options.Put(pcoGoDialog, random(2) == 0);
        control->SetOptions(options);
        try {
          control->SetRotate(random(2) == 0);
        } catch (const EdxException&) {
        }
      }
    }
    if (random(3) == 0) Application()->ProcessMessages();
    for (Model& each : models) Check(each);
    if (HasFailure()) FAIL() << steps;
  }
}
INSTANTIATE_TEST_SUITE_P(Steps, PagesModelTest, Seeds(4));

}  // namespace
