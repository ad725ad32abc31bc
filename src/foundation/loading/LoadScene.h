#pragma once

#include "engine/base/Described.h"
#include "engine/object/Component.h"
#include "engine/object/Scene.h"

namespace vexa
{

/// Loads a scene when it starts.
class LoadScene : public engine::Component
{
public:
    std::string SceneName;
    engine::LoadMode LoadMode = engine::LoadMode::Additive;

    static void Describe(engine::TypeDescription<LoadScene>& type);

private:
    void OnStarted() override;
};

} // namespace vexa
