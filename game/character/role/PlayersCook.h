// Makes the figure that it stands on the player's own cook, as he has dressed him:
//     <figure skeleton="Character/doll" skin="chef" animation="hello"><PlayersCook/></figure>
// Whoever has made none yet sees the one of the template.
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

    bool late = false;                               // where nothing may wait for his clothes, he comes when they are there
    bool dressed = false;
};
