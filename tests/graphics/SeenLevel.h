#pragma once

#include "engine/app/FrameLoop.h"
#include "engine/base/Random.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Display.h"
#include "engine/graphics/Graphics.h"
#include "engine/graphics/ShaderValues.h"
#include "graphics/world/SkarnWorldGraphics.h"
#include "hexmap/presets/BiomeTextureSettings.h"
#include "level/objects/SkarnForest.h"
#include "level/TestLevel.h"
#include "skarn/GameContent.h"
#include "support/Film.h"

namespace skarn
{

/// A level from a drawing with the game's looks: s h j c p b k n are frost, sun, fern, ember, night, blossom, storm
/// and root, o is night too. What stands there: ^ a forest, v a volcano, g a geyser, e an oracle's eye, and runestones
/// with 1, 3 and 6 arrows. Small ones are for films, without a hero, who may jump; without a size there is no picture
/// at all.
class SeenLevel : public TestLevel
{
public:
    explicit SeenLevel(const std::string& drawing, glm::ivec2 size = glm::ivec2(0), const char* hero = "Fox",
                       VisionType vision = VisionType::radiusOne)
        : TestLevel(drawing, {.Vision = vision, .Dress = [=](TestLevel& level) { Dress(level, size, hero); }})
    {
        if (size.x == 0)
            return;
        // The whole map, from where the player sees it.
        const vexa::Size cells = Data->GetMapSize();
        const float width = 4.5f * static_cast<float>(cells.Width + 1), depth = 5.2f * static_cast<float>(cells.Height);
        const float scale = std::max(width * static_cast<float>(size.y) / static_cast<float>(size.x), depth * 1.2f) / 2;
        engine::SceneObject& eye = engine::SceneObject::Create("Eye");
        auto& camera = eye.AddComponent<engine::Camera>();
        camera.Orthographic = true;
        camera.OrthographicSize = scale;
        camera.NearPlane = 30;
        camera.FarPlane = 500;
        const glm::vec3 middle(2.25f * static_cast<float>(cells.Width - 1), 0, 2.6f * static_cast<float>(cells.Height));
        eye.GetTransform().SetLocalEulerAngles({52, 0, 0});
        eye.GetTransform().SetPosition(middle - eye.GetTransform().Forward() * 200.0f);
    }

    /// Films what is queued until the land has come to rest, and a little longer.
    template <class Action, class... Arguments>
    int Film(::Film& film, Arguments&&... arguments)
    {
        int compiled = 0;
        Sequencer.AppendMapEvent(std::make_shared<Action>(*World, std::forward<Arguments>(arguments)...));
        for (int rest = 0; rest < 8; rest += !Sequencer.IsPlaying())
            compiled += Shoot(film);
        return compiled;
    }
    /// Gives the number of shaders that had to be compiled.
    static int Shoot(::Film& film)
    {
        engine::FrameLoop::Get().Run(1 / 60.0);
        film.Add(engine::Display::Get().Capture());
        return engine::Graphics::Get().LastFrame().Compiled;
    }

private:
    static void Dress(TestLevel& level, glm::ivec2 size, const char* hero)
    {
        engine::Random::SeedRun(1);
        if (size.x > 0)
            engine::Display::Get().Open({.Size = size, .Offscreen = true, .Samples = size.x < 400 ? 1 : 4});
        OpenGameContent();
        engine::Content& content = engine::Content::Get();
        content.Find<vexa::BiomeTextureSettings>("BiomeAtlas")->ApplySettingsToTilePresets();
        // The biomes are copies; the same trees grow on them.
        auto& trees = content.Find<SkarnForestPreset>("Forest")->BiomeTemplates;
        const auto known = trees;
        for (const auto& [letter, name] : {std::pair('s', "Frost"),
                                           {'h', "Sun"},
                                           {'j', "Fern"},
                                           {'c', "Ember"},
                                           {'p', "Night"},
                                           {'b', "Blossom"},
                                           {'k', "Storm"},
                                           {'n', "Root"},
                                           {'o', "Night"},
                                           {'~', "Sun"}})
        {
            const auto* original = content.Find<SkarnBiomePreset>(name);
            level.Biome(letter) = *original;
            for (auto tree : known)
                if (tree.BiomePreset == original)
                {
                    tree.BiomePreset = &level.Biome(letter);
                    trees.push_back(tree);
                }
        }
        level.Low = *content.Find<vexa::TerrainTilePreset>("LowLand");
        level.High = *content.Find<vexa::TerrainTilePreset>("MiddleLand");
        static_cast<vexa::TerrainTilePreset&>(level.Water) = *content.Find<vexa::TerrainTilePreset>("Water");
        for (const auto& [sign, name] : {std::pair('^', "Forest"),
                                         {'v', "Volcano"},
                                         {'g', "Geyser"},
                                         {'e', "Oracle"},
                                         {'1', "RunestoneOne"},
                                         {'3', "RunestoneTriangle"},
                                         {'6', "RunestoneAll"}})
            level.Things[sign] = content.Find<vexa::AMapObjectPreset>(name);
        if (size.x >= 300)
            level.Hero.Template = content.FindTemplate("Hero" + std::string(hero));
        level.Looks = engine::Instantiate(*content.FindTemplate("LevelWorld")).GetComponent<SkarnWorldGraphics>();
    }
};

} // namespace skarn
