// Turns the figure that it stands on into the player's own cook, in the clothes that the player has chosen:
//     <figure skeleton="Character/doll" skin="chef" animation="hello"><PlayersCook/></figure>
// Until the player has created one, the template's figure shows.
#pragma once

#include "engine/core/Component.h"

class PlayersCook : public Component {
public:
    ColumnList Columns() const override;

protected:
    void Created() override;
    void OnEnabled() override;

private:
    Routine Appear();
    void Dress(bool atOnce);

    bool late = false;                               // nothing waits for the clothes: the cook appears once they are loaded
    bool dressed = false;
};
