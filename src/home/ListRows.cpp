/*
 * Fills the title rows of song groups, and opens the activity window from the side roads row.
 */
#include "home/ListRows.h"

#include "core/Windows.h"
#include "engine/object/Register.h"
#include "engine/ui/Touch.h"

REGISTER(UISongGroup)
REGISTER(UISongStayUp)
REGISTER(SideRoadsItem)

void UISongGroup::Show(const std::string& title, const std::string& won) {
    titleText->text = title;
    starsText->text = won;
    starsWon->SetActive(!won.empty());
}

void SideRoadsItem::OnCreate() {
    btnEnter->onClick = [] { Windows::ActivityWnd.Open(); };
    // Passes a click on the row to the button, so both do the same.
    object().GetOrAdd<Touch>().onClick = [this](const Pointer&) { btnEnter->Click(); };
}
