#pragma once

#include "core/DefaultGame.h"
#include "engine/app/FrameLoop.h"
#include "engine/base/Context.h"
#include "engine/base/TemporaryFolder.h"
#include "engine/content/Content.h"
#include "engine/describe/TypeRegistry.h"
#include "engine/device/Device.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/UiTypes.h"
#include "view/screens/ScreenManager.h"
#include "view/ViewTypes.h"

#include <filesystem>
#include <fstream>
#include <map>

namespace vexa
{

/// A game with nothing but screens and windows. Its files lie in a folder of its own.
class ViewGame
{
public:
    ViewGame()
    {
        engine::Context::Reset();
        engine::RegisterUiTypes(engine::TypeRegistry::Get());
        RegisterViewTypes(engine::TypeRegistry::Get());
        std::filesystem::create_directories(_folder.Path() / "content");
        engine::Device::Get().SetDataFolder(_folder.Path());

        engine::SceneObject& game = engine::SceneObject::Create("game");
        game.AddComponent<DefaultGame>();
        {
            engine::BuildScope build;
            Build(game);
        }
        Frames(1);
    }
    ~ViewGame() { engine::Context::Reset(); }

    /// Files by their names.
    void OpenContent(const std::map<std::string, std::string>& files)
    {
        for (const auto& [name, text] : files)
            std::ofstream(_folder.Path() / "content" / name) << text;
        engine::Content::Get().Open(_folder.Path() / "content");
    }

    static void Frames(int count)
    {
        for (int i = 0; i < count; ++i)
            engine::FrameLoop::Get().Run(1 / 60.0);
    }

    ScreenManager* Manager = nullptr;
    WindowManager* Windows = nullptr;

private:
    void Build(engine::SceneObject& game)
    {
        engine::SceneObject& windows = Layer("windows", game);
        Windows = &windows.AddComponent<WindowManager>();
        Windows->BottomUI = &Layer("bottom", windows);
        Windows->MainUI = &Layer("main", windows);
        Windows->TopUI = &Layer("top", windows);
        Windows->RegInGlobalManager = true;
        Windows->MoveUnderGlobalManager = false;
        Manager = &engine::SceneObject::Create("screens", &game).AddComponent<ScreenManager>();
        Manager->WindowManager = Windows;
        Manager->RegInGlobalManager = true;
        Manager->MoveUnderGlobalManager = false;
    }

    static engine::SceneObject& Layer(const char* name, engine::SceneObject& parent)
    {
        return engine::SceneObject::Create(name, &parent, std::make_unique<engine::RectTransform>());
    }

    engine::TemporaryFolder _folder;
};

} // namespace vexa
