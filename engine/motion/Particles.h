// Many small pictures that fly, turn, grow and fade: sparkles, confetti, smoke. They start again when enabled.
#pragma once

#include "engine/draw/Graphic.h"
#include "engine/draw/Sprite.h"
#include "engine/motion/Animations.h"

#include <random>

// Where a member is a range, each particle gets a random value from it. Templates set all of this; angles are degrees, 90 is up.
class Particles : public Graphic, public Animated {
public:
    ColumnList Columns() const override;

    void Emit(int count);                            // this many at once
    void Restart();                                  // removes all particles, then starts with the burst again
    void SetSprite(const std::string& path);
    int Count() const { return static_cast<int>(all.size()); }

    void Build(Batches& batches, const Matrix& toPixels, Color color) override;
    Rect Bounds() const override { return extent; }

protected:
    void Created() override;
    void OnEnabled() override;
    void OnDisabled() override { Leave(); }

private:
    struct Particle {
        Vec2 at, speed;
        float turn, spin, size, age, life;
    };
    void Animate() override;
    void Advance(float seconds);
    float RandomIn(Vec2 range);

    std::string sprite;
    int burst = 0;                                   // number of particles at the start
    float rate = 0;                                  // and then each second
    float time = 0;                                  // for this many seconds; 0 = without end
    bool flowing = false;                            // shows at once what a stream looks like after a while: snow, falling leaves
    Vec2 life{1, 1};                                 // seconds
    Vec2 speed{100, 100};                            // units a second
    float direction = 90, spread = 360;              // they start within `spread` around `direction`
    Vec2 area;                                       // and within this box around the node
    float gravity = 0;                               // units per second squared, downwards
    float drag = 0;                                  // after 1 / drag seconds, about a third of its speed is left
    Vec2 startTurn, spin;                            // degrees; degrees a second
    Vec2 startScale{1, 1};
    float growth = 1;                                // scale at the end of its life, relative to the first
    float fade = 0.5f;                               // the part of its life in which it fades out

    SpriteRef picture;
    std::vector<Particle> all;
    Rect extent;
    float age = 0, due = 0;                          // of the stream, in seconds; fraction of the next particle
    bool streams = false;
    std::minstd_rand generator;                      // not Random: what is shown must not affect the game's random numbers
};
