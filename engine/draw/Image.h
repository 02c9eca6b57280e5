// A picture on a node, fitted into its rectangle.
#pragma once

#include "engine/draw/Graphic.h"
#include "engine/draw/Sprite.h"

enum class ImageKind { Plain, Sliced, Tiled };
enum class ImageFill { None, Left, Right, Bottom, Top, Radial };   // where the shown part begins; Radial: at the top, clockwise

class Image : public Graphic {
public:
    Image() { alwaysBuilds = true; }
    ColumnList Columns() const override;

    // "UICommon:coin"; an empty name shows a box of the plain colour. The picture appears once its atlas has been loaded.
    void SetSprite(std::string path);
    void SetSprite(SpriteRef value);
    const SpriteRef& Sprite() const { return shown; }
    const std::string& SpriteName() const { return sprite; }
    // Shows this instead of the image's own sprite, until it is called with null.
    void SetOverride(SpriteRef value);
    void UseNativeSize();                            // resizes the node, as soon as the picture is there

    void SetFill(float part) { amount = part; }      // 0 to 1 of the picture; only if the template sets `fill`
    float Fill() const { return amount; }

    void Build(Batches& batches, const Matrix& toPixels, Color color) override;
    float PreferredWidth() override { return shown ? shown->size.x : 0; }
    float PreferredHeight(float) override { return shown ? shown->size.y : 0; }

protected:
    void Created() override;
    void OnEnabled() override;
    void Copied(const Component& source) override;

private:
    void SetOwn(SpriteRef value);
    Rect Fitted() const;
    void BuildSliced(Batches& batches, const Matrix& toPixels, Rect box, Color color) const;
    void BuildTiled(Batches& batches, const Matrix& toPixels, Rect box, Color color) const;
    void BuildFan(Batches& batches, const Matrix& toPixels, Rect box, const std::vector<Vec2>& outline, Color color) const;
    std::vector<Vec2> Sector(Rect box) const;
    std::vector<Vec2> Rounded(Rect box) const;

    SpriteRef shown;                                 // the override, or its own
    ImageKind kind = ImageKind::Sliced;              // Sliced draws a sprite without edges like Plain
    ImageFill fill = ImageFill::None;
    float amount = 1;
    float round = 0;                                 // corners cut off with this radius; half the size gives an ellipse
    bool keepAspect = false;
    bool late = false;                               // loads its atlas when it is first enabled, not when it is made
    std::string sprite;
    SpriteRef own;
    bool resolved = false;                           // `own` has been looked up in the atlas, or set by code
    bool native = false;                             // takes the picture's size once that is loaded
};

// Shows a picture that is made at run time, or that was read from a file.
class Texture : public Graphic {
public:
    ColumnList Columns() const override;
    void SetPixels(Pixels pixels);
    void SetPage(std::shared_ptr<Page> value) { page = std::move(value); }
    void SetPart(Rect value) { part = value; }       // 0 to 1; low is the upper left corner
    const std::shared_ptr<Page>& ShownPage() const { return page; }
    void Build(Batches& batches, const Matrix& toPixels, Color color) override;

protected:
    void Copied(const Component& source) override;

private:
    std::shared_ptr<Page> page;
    Rect part{{0, 0}, {1, 1}};
};
