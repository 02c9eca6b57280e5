// The base of the game's singletons: class CoinModel : public Manager<CoinModel>.
#pragma once

#include "engine/core/PerRun.h"
#include "engine/core/Scene.h"

// Finds or makes a Manager's only instance. Not a template, so that this is compiled once, not in each file.
class SingletonHolder {
public:
    struct Kind {
        const std::type_info& type;
        bool (*is)(const Component&);
        Component* (*make)();
        void (*made)(Component&);
    };
    Component& Get(const Kind& kind);
    void Forget(const Component& ended);

private:
    PerRun<Component*> instance;
};

template <class T>
class Manager : public Component {
public:
    // The only T: the one in the scene if a template put it there, else made on first use, on a node that outlives scenes.
    static T& Instance() {
        static constexpr SingletonHolder::Kind kind{typeid(T),
                                            [](const Component& other) { return dynamic_cast<const T*>(&other) != nullptr; },
                                            []() -> Component* { return new T; },
                                            [](Component& made) { static_cast<Manager&>(made).InitImmediately(); }};
        return static_cast<T&>(Holder().Get(kind));
    }

protected:
    // One that belongs to a scene may be destroyed with it.
    ~Manager() override { Holder().Forget(*this); }
    virtual void InitImmediately() {}   // once, right after Instance has made it

private:
    static SingletonHolder& Holder() {
        static constinit SingletonHolder holder;
        return holder;
    }
};
