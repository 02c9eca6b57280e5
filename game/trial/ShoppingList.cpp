// What the cook needs for tomorrow: a list to scroll, and a question before it is all bought.
#include "views/QuestionView.h"
#include "views/ShoppingListView.h"

namespace {

// Fills a scrolling list with one row per food when created and wires its buttons. Close destroys
// the owner node; Buy opens a question window that either answer closes, and yes destroys the
// owner as well.
class ShoppingList : public Component {
    void Created() override;
    void Ask();
    ShoppingListView view;
};
COMPONENT(ShoppingList)

void ShoppingList::Created() {
    if (!view.FindChildren(Owner())) return;
    for (const char* food : {"burger", "fries", "drink", "steak", "baguette", "bread", "lettuce", "tomato", "cheese", "onion",
                             "egg", "bacon", "potato", "salad", "hotdog", "pizza", "pancakes", "croissant", "donut", "cake"}) {
        ShoppingListRowView row;
        if (!row.FindChildren(view.xxRowTransform->Copy(view.ListScrollRectContent))) return;
        row.NameTextText->SetText(food);
        // The food's name is both the row's text and the picture's key: "burger" gives
        // "UIGamePictureAtlas:burger".
        row.PictureImage->SetSprite(fmt::format("UIGamePictureAtlas:{}", food));
    }
    // The template row goes only after the loop, because each row is copied from it.
    view.xxRowTransform->Destroy();
    view.CloseButtonButton->OnClick([this] { Owner().Destroy(); });
    view.BuyButtonButton->OnClick([this] { Ask(); });
}

void ShoppingList::Ask() {
    QuestionView question;
    if (!question.Make()) return;
    // The handlers capture this pointer by value, since `question` is a local that is gone when a
    // button is tapped.
    Node* window = question.transform;
    question.QuestionTextText->SetText("Buy all 20 things for tomorrow?");
    question.NoButtonButton->OnClick([window] { window->Destroy(); });
    question.YesButtonButton->OnClick([this, window] {
        window->Destroy();
        Owner().Destroy();
    });
}

}  // namespace
