// The base of everything of which there is one in the game: class CoinModel : public Manager<CoinModel>.
#pragma once

#include "engine/core/PerRun.h"
#include "engine/core/Scene.h"

template <class T>
class Manager : public Component {
public:
    // The one T: taken from the scene when a template put it there, else made on first use on a node that outlives scenes.
    static T& Instance() {
        PerRun<T*>& instance = Held();
        // During the end of the run the old one still answers.
        if (*instance && ((*instance)->Alive() || Scene::Instance().Ending())) return **instance;
        *instance = Scene::Instance().FindFirst<T>();
        if (*instance) return **instance;
        Node& node = Scene::Instance().Make(ClassName(typeid(T)) + " (Singleton)");
        node.KeepAcrossScenes();
        // Stored before any hook runs, since those may ask for it.
        node.Add([]() -> Component* { return new T; }, [&](Component& made) { *instance = static_cast<T*>(&made); });
        (*instance)->InitImmediately();
        return **instance;
    }

protected:
    // One that a scene had may go with it.
    ~Manager() override {
        if (*Held() == this) *Held() = nullptr;
    }
    virtual void InitImmediately() {}   // once, right after Instance has made it

private:
    static PerRun<T*>& Held() {
        static PerRun<T*> instance;
        return instance;
    }
};
