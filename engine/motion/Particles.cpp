/*
 * Simulates a cloud of small pictures and draws it. Enabling joins the frame updates and restarts;
 * then Animate passes the clock's time to Advance, which emits what the stream owes, removes the
 * expired, moves the rest and measures their extent. Build only reads that state, and draws
 * nothing until there is a picture.
 */
#include "engine/motion/Particles.h"

#include "engine/core/Clock.h"
#include "engine/draw/Batches.h"

#include <numbers>

COMPONENT(Particles)
COLUMNS(Particles, sprite, burst, rate, time, life, speed, direction, spread, area, gravity, drag, startTurn, spin, startScale, flowing,
        growth, fade, color, taps)

void Particles::Created() {
    // Each component takes its seed from one shared generator, since equal seeds would make two
    // emitters move alike.
    static PerRun<std::minstd_rand> seeds;
    generator.seed((*seeds)());
    if (!sprite.empty()) SetSprite(sprite);
}

void Particles::SetSprite(const std::string& path) {
    sprite = path;
    // The answer counts only if the component still exists and still wants this path, so a later
    // call with another path wins.
    Atlases::Instance().Find(path, [self = Ref<Particles>(this), path](SpriteRef found) {
        if (self && self->sprite == path) self->picture = std::move(found);
    });
}

void Particles::OnEnabled() {
    Join();
    Restart();
}

void Particles::Restart() {
    all.clear();
    extent = {};
    age = due = 0;
    streams = true;
    Emit(burst);
    // Plays one longest life ahead: with a life of 2 to 4 seconds, 50 steps of 0.08.
    for (int step = 0; flowing && step < 50; ++step) Advance(life.y / 50);
}

float Particles::RandomIn(Vec2 range) {
    return range.x +
           (range.y - range.x) * static_cast<float>(generator() - generator.min()) / static_cast<float>(generator.max() - generator.min());
}

void Particles::Emit(int count) {
    for (; count > 0; --count) {
        float angle = (direction + RandomIn({-spread / 2, spread / 2})) * std::numbers::pi_v<float> / 180;
        Vec2 at{RandomIn({-area.x / 2, area.x / 2}), RandomIn({-area.y / 2, area.y / 2})};
        Vec2 velocity = Vec2{std::cos(angle), std::sin(angle)} * RandomIn(speed);
        // Build divides by the life, so it must not be 0.
        all.push_back({at, velocity, RandomIn(startTurn), RandomIn(spin), RandomIn(startScale), 0, std::max(RandomIn(life), 0.01f)});
    }
}

void Particles::Animate() { Advance(Clock::Instance().Delta()); }

void Particles::Advance(float delta) {
    if (streams && rate > 0) {
        age += delta;
        // The fraction is carried over: at 30 a second and frames of 1/60, `due` grows by 0.5 and
        // every second frame emits one.
        due += delta * rate;
        Emit(static_cast<int>(due));
        due -= std::floor(due);
        streams = time <= 0 || age < time;
    }
    for (Particle& each : all) each.age += delta;
    std::erase_if(all, [](const Particle& each) { return each.age >= each.life; });
    // Not below 0, or strong drag in a long frame would reverse the movement.
    float slower = std::max(0.0f, 1 - drag * delta);
    float half = picture ? picture->size.Length() / 2 : 0;
    extent = all.empty() ? Rect{} : Rect{all[0].at, all[0].at};
    for (Particle& each : all) {
        each.speed = each.speed * slower + Vec2{0, -gravity * delta};
        each.at += each.speed * delta;
        each.turn += each.spin * delta;
        float reach = half * each.size * std::max(growth, 1.0f);
        extent.Include(each.at - Vec2{reach, reach});
        extent.Include(each.at + Vec2{reach, reach});
    }
}

void Particles::Build(Batches& batches, const Matrix& toPixels, Color tint) {
    if (!picture) return;
    Vec2 low = -(picture->size * picture->pivot);
    for (const Particle& each : all) {
        float part = each.age / each.life, size = each.size * (1 + (growth - 1) * part);
        // With a fade of 0.5, the alpha stays full for half the life and is halved at three
        // quarters.
        Color now = tint.WithAlpha(tint.a * (fade > 0 ? std::min(1.0f, (1 - part) / fade) : 1));
        batches.Box(picture->page.get(), toPixels * Matrix::Placed(each.at, each.turn, {size, size}), {low, low + picture->size}, picture->area, now);
    }
}
