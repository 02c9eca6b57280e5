// A character made of small pictures on bones. New pictures, tints and skins are seen in the same frame, even if it was hidden or
// its speed is 0.
#pragma once

#include "engine/draw/Graphic.h"
#include "engine/draw/Sprite.h"
#include "engine/motion/Animations.h"
#include "engine/motion/Skeleton.h"

// One animation that was set to play.
struct FigureEntry {
    std::string name;
    int id = 0;            // never 0 for a real one
    int track = 0;
    bool loop = false;
};

class Figure : public Graphic, public Animated {
public:
    ColumnList Columns() const override;

    bool SetSkeleton(const std::string& path);             // "Character/doll"
    void SetSkeleton(std::shared_ptr<const Skeleton> value);
    const std::shared_ptr<const Skeleton>& Bones() const { return bones; }

    // -- Animations. Where both tracks move a bone, track 1 counts. The figure goes from its present pose to the new one in `mix` seconds.
    static constexpr float defaultMix = 0.12f;
    // Returns the id of the entry; 0 if there is no such animation.
    int Play(const std::string& name, int track = 0, bool loop = true, float mix = defaultMix);
    // Plays an animation once and stays in its last pose. `end` is called exactly once in any case: when it has ended, is replaced
    // or cleared, when the figure is destroyed, or if there is no such animation.
    int PlayOnce(const std::string& name, std::function<void()> end = {}, int track = 0, float mix = defaultMix);
    void Clear(int track, float mix = defaultMix);         // fades it out
    void ClearAll();                                       // back to the resting pose at once
    const FigureEntry* Playing(int track = 0) const;       // null when there is none
    float Time(int track = 0) const;                       // seconds since the entry, or this round of its loop, began
    void SetTime(float seconds, int track = 0);
    bool Has(const std::string& name) const { return bones && bones->FindAnimation(name); }
    float LengthOf(const std::string& name) const;         // 0 when absent
    float Speed() const { return speed; }
    void SetSpeed(float value) { speed = value; }          // 0: time stands still

    // Raised when all figures have moved; handlers may play new animations.
    Signal<const FigureEntry&> PlayStarted, PlayCompleted, PlayEnded;   // completed: at the end of each round; ended: replaced or cleared

    // -- Looks
    bool SetSkin(const std::string& name);                 // resets all slots to the skin's; false if there is none
    void SetPicture(std::string_view slot, SpriteRef picture);   // null: nothing is drawn there
    void SetSlotTint(std::string_view slot, Color tint);
    void DressLike(const Figure& as);                      // takes over its skeleton, skin, pictures and tints
    void WaitForPictures();                                // reads those that the worker hasn't read yet

    // -- Its extent
    Rect Bounds() const override;                          // of what is drawn, in its node's space
    bool Hit(Vec2 point) const override;
    void Build(Batches& batches, const Matrix& toPixels, Color color) override;

protected:
    void Created() override;
    void OnEnabled() override { Join(); }
    void OnDisabled() override { Leave(); }
    void Destroyed() override;
    void Copied(const Component& source) override;

private:
    struct Track {
        const Skeleton::Animation* animation = nullptr;
        FigureEntry entry;
        float time = 0;
        bool completed = false;
        std::function<void()> end;
    };
    struct Slot {
        SpriteRef picture;
        Color tint;
        bool awaits = false;                               // the skin's picture, whose atlas isn't there yet
    };
    struct Piece {
        int slot;
        Vec2 corners[4];
    };
    using Event = Signal<const FigureEntry&> Figure::*;

    void Animate() override;
    bool Settling() const override { return mixTime > 0; }
    int Set(const std::string& name, int track, bool loop, float mix, std::function<void()> end);
    void Drop(Track& track);                               // ends its entry, and raises PlayEnded
    void Raise(Event event, const FigureEntry& entry);
    void MixFromHere(float seconds);
    void Pose() const;

    std::string skeleton, skin = "default", animation;     // as templates name them
    std::shared_ptr<const Skeleton> bones;
    const Skeleton::Skin* worn = nullptr;
    std::vector<Slot> slots;
    Track tracks[2];
    float speed = 1;
    std::vector<float> mixFrom;                            // `values` of the pose that it mixes from
    float mixTime = 0, mixed = 0;

    // Computed by Pose when needed.
    mutable bool posed = false;
    mutable std::vector<float> values;                     // by Skeleton::Track::value
    mutable std::vector<Piece> pieces;
    mutable Rect extent;
};
