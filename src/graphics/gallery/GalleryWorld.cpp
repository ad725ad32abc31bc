#include "graphics/gallery/GalleryWorld.h"

#include "engine/base/Random.h"
#include "engine/content/Content.h"
#include "engine/describe/TypeDescription.h"
#include "engine/graphics/MeshBuilder.h"
#include "engine/graphics/MeshCollider.h"
#include "engine/graphics/MeshFilter.h"
#include "engine/graphics/MeshRenderer.h"
#include "engine/graphics/Model.h"
#include "engine/motion/ClipPlayer.h"
#include "engine/motion/TransformTweens.h"
#include "engine/object/SceneObject.h"
#include "hexmap/cells/ABaseCell.h"

#include <algorithm>
#include <cmath>
#include <glm/ext/matrix_transform.hpp>
#include <glm/geometric.hpp>
#include <glm/gtc/constants.hpp>
#include <glm/trigonometric.hpp>
#include <map>
#include <stdexcept>

namespace skarn
{
namespace
{

constexpr float Radius = 3;
constexpr float HeightStep = 0.62f * Radius;
constexpr float WaterLevel = -0.34f * Radius;
constexpr float FloorLevel = -2.42f * Radius;
constexpr float NoLand = -9 * Radius;
const float RowHeight = Radius * std::sqrt(3.0f);
/// Shadows fall away from the sun.
const glm::vec2 AwayFromSun = glm::normalize(glm::vec2(0.62f, -0.22f));

struct BiomeLook
{
    int Tile;
    const char* Tree;
    std::vector<std::pair<const char*, float>> Growth;
};

const std::map<char, BiomeLook> Biomes{
    {'S', {0, "tree_frost", {{"frost_snow", 2.0f}, {"frost_shard", 0.5f}}}},
    {'H', {1, "tree_sun", {{"sun_dune", 1.0f}}}},
    {'J', {2, "tree_fern", {{"fern_tuft", 3.0f}, {"fern_daisy", 1.2f}}}},
    {'C', {3, "tree_ember", {{"ember_rock", 2.0f}, {"ember_coral", 1.6f}}}},
    {'P', {4, "tree_night", {{"night_mushroom", 1.6f}, {"night_tuft", 1.0f}}}},
};
const std::map<char, std::string> Things{{'v', "volcano"}, {'g', "geyser"}, {'r', "runestone_one"}, {'o', "oracle"}};

const glm::vec2 TileScale(1 / 8.0f, 1);

glm::vec2 TileOffset(char biome)
{
    const auto found = Biomes.find(biome);
    return {found == Biomes.end() ? 0.0f : static_cast<float>(found->second.Tile) * TileScale.x, 0};
}

glm::vec2 MiddleOf(const glm::ivec2& cell)
{
    const bool odd = cell.x & 1;
    return {1.5f * Radius * static_cast<float>(cell.x), RowHeight * (static_cast<float>(cell.y) + (odd ? 0.5f : 0.0f))};
}

glm::mat4 Place(const glm::vec3& position, const glm::vec3& turn, float scale)
{
    const glm::mat4 turned = glm::mat4_cast(engine::Transform::FromEulerAngles(turn));
    return glm::scale(glm::translate(glm::mat4(1), position) * turned, glm::vec3(scale));
}

const engine::Model* FindModel(const std::string& name)
{
    const engine::Model* model = engine::Content::Get().Find<engine::Model>(name);
    if (!model)
        throw std::runtime_error("there is no model \"" + name + "\"");
    return model;
}

float Draw(engine::Random& random, float from, float to)
{
    return from + (to - from) * static_cast<float>(random.NextDouble());
}

class TappableCell : public engine::Component, public vexa::ITapHandler
{
public:
    void OnTap(const glm::vec2&, const engine::RayHit&) override
    {
        engine::SceneObject& lid = *GetSceneObject().FirstChild();
        lid.SetActive(!lid.ActiveInHierarchy());
        engine::TweenPunchPosition(lid.GetTransform(), {0, 1.5f, 0}, 0.3f, 1, 0);
    }
};

} // namespace

void GalleryWorld::Describe(engine::TypeDescription<GalleryWorld>& type)
{
    type.Field("Map", &GalleryWorld::Map);
    type.Field("Hero", &GalleryWorld::Hero);
    type.Field("TopMaterial", &GalleryWorld::TopMaterial);
    type.Field("WallMaterial", &GalleryWorld::WallMaterial);
    type.Field("OwnedTopMaterial", &GalleryWorld::OwnedTopMaterial);
    type.Field("OwnedWallMaterial", &GalleryWorld::OwnedWallMaterial);
    type.Field("WaterMaterial", &GalleryWorld::WaterMaterial);
    type.Field("ThingMaterial", &GalleryWorld::ThingMaterial);
    type.Field("ShadowMaterial", &GalleryWorld::ShadowMaterial);
    type.Field("SkirtMaterial", &GalleryWorld::SkirtMaterial);
    type.Field("ShaftMaterial", &GalleryWorld::ShaftMaterial);
    type.Field("TappedMaterial", &GalleryWorld::TappedMaterial);
    type.Field("WaveRadius", &GalleryWorld::WaveRadius);
    type.Field("WaveSpread", &GalleryWorld::WaveSpread);
    type.Field("WaveHeight", &GalleryWorld::WaveHeight);
}

void GalleryWorld::OnCreated()
{
    ReadMap();
    _ground.Use();
    for (const Cell& cell : _cells)
        _ground.Set(cell.Place, cell.Height, cell.IsWater() ? LevelGround::Kind::Water : LevelGround::Kind::Land,
                    cell.IsOwned());
    LevelGround::SetWave({_heroPosition.x, _heroPosition.z}, WaveRadius, WaveSpread, WaveHeight);
    BuildSkirt();
    BuildLand();
    BuildThings();
    BuildShadows();
    BuildShafts();
    if (TappedMaterial)
        BuildTappableCells();
}

void GalleryWorld::ReadMap()
{
    for (std::size_t row = 0; row < Map.size(); ++row)
    {
        for (std::size_t at = 0, column = 0; at < Map[row].size(); ++column)
        {
            const std::size_t end = std::min(Map[row].find(' ', at), Map[row].size());
            const std::string word = Map[row].substr(at, end - at);
            at = end;
            while (at < Map[row].size() && Map[row][at] == ' ')
                ++at;
            if (word.empty() || word[0] == '.')
                continue;
            Cell& cell = _cells.emplace_back();
            // The first row of the text is the farthest.
            const int x = static_cast<int>(column);
            cell.Place = {x, -static_cast<int>(row) - (x & 1)};
            cell.Biome = word[0];
            cell.Height =
                cell.IsWater() || word.size() < 2 ? WaterLevel : static_cast<float>(word[1] - '0') * HeightStep;
            cell.Thing = word.size() > 2 ? word[2] : '-';
            if (cell.Thing == 'h')
                _heroPosition = {MiddleOf(cell.Place).x, cell.Height, MiddleOf(cell.Place).y};
        }
    }
}

float GalleryWorld::HeightAt(const glm::vec2& point) const
{
    for (const Cell& cell : _cells)
        if (glm::distance(point, MiddleOf(cell.Place)) < RowHeight / 2)
            return cell.Height;
    return NoLand;
}

float GalleryWorld::LiftOf(const Cell& cell) const
{
    const glm::vec2 hero(_heroPosition.x, _heroPosition.z);
    const float t = (WaveRadius - glm::distance(MiddleOf(cell.Place), hero)) / WaveSpread;
    return cell.IsOwned() ? 1 - std::min(std::abs(t), 1.0f) : 0.0f;
}

void GalleryWorld::Show(const char* name, engine::Mesh& mesh, const engine::Ref<engine::Material>& material)
{
    engine::SceneObject& object = engine::SceneObject::Create(name, &GetSceneObject());
    object.AddComponent<engine::MeshFilter>().SharedMesh = &mesh;
    object.AddComponent<engine::MeshRenderer>().Materials = {material};
}

void GalleryWorld::BuildLand()
{
    const engine::Model* top = FindModel("top_mid_a");
    const engine::Model* side = FindModel("side");
    const engine::Model* column = FindModel("column");
    const engine::Model* water = FindModel("water");
    engine::MeshBuilder tops, walls, ownedTops, ownedWalls, lake;
    for (const Cell& cell : _cells)
    {
        const glm::vec2 middle = MiddleOf(cell.Place);
        const glm::vec3 position(middle.x, cell.Height, middle.y);
        if (cell.IsWater())
        {
            // Reaches below the shore.
            lake.Add(*water->Meshes().front(), glm::scale(Place(position, glm::vec3(0), 1), {1.13f, 1, 1.13f}));
            continue;
        }
        const glm::vec2 offset = cell.IsOwned() ? glm::vec2(0) : TileOffset(cell.Biome);
        const float turn = static_cast<float>((cell.Place.x * 5 + cell.Place.y * 3) % 6) * 60;
        (cell.IsOwned() ? ownedTops : tops)
            .Add(*top->Meshes().front(), Place(position, {0, turn, 0}, 1), TileScale, offset);
        for (int direction = 0; direction < 6; ++direction)
        {
            const float angle = glm::radians(static_cast<float>(direction) * 60);
            const glm::vec2 next = middle + glm::vec2(std::sin(angle), std::cos(angle)) * RowHeight;
            // A higher neighbour hides it, unless a wave lifts it.
            if (!cell.IsOwned() && HeightAt(next) > cell.Height - 0.28f * Radius)
                continue;
            const glm::mat4 place = Place(position, {0, static_cast<float>(direction) * 60, 0}, 1);
            for (const engine::Model* piece : {side, column})
                (cell.IsOwned() ? ownedWalls : walls).Add(*piece->Meshes().front(), place, TileScale, offset);
        }
    }
    const auto show = [&](const char* name, engine::MeshBuilder& builder, const engine::Ref<engine::Material>& material)
    {
        engine::Mesh& mesh = *_meshes.emplace_back(std::make_unique<engine::Mesh>(name));
        builder.MoveTo(mesh);
        Show(name, mesh, material);
    };
    show("Tops", tops, TopMaterial);
    show("Walls", walls, WallMaterial);
    show("Owned tops", ownedTops, OwnedTopMaterial);
    show("Owned walls", ownedWalls, OwnedWallMaterial);
    show("Water", lake, WaterMaterial);
}

void GalleryWorld::Put(const std::string& name, const Cell& cell, const glm::vec3& offset, const glm::vec3& turn,
                       float scale)
{
    const engine::Model* model = FindModel(name);
    engine::SceneObject& object = model->Build(ThingMaterial, &GetSceneObject());
    const glm::vec2 middle = MiddleOf(cell.Place);
    object.GetTransform().SetLocalPosition(glm::vec3(middle.x, cell.Height, middle.y) + offset);
    object.GetTransform().SetLocalEulerAngles(turn);
    object.GetTransform().SetLocalScale(glm::vec3(scale));
    if (model->FindClip("Idle"))
    {
        auto& player = object.AddComponent<engine::ClipPlayer>();
        player.Model = const_cast<engine::Model*>(model);
        player.WrapMode = engine::WrapMode::Loop;
        player.Play(engine::Content::Get().Find<engine::AnimationClip>("ModelIdle"));
    }
    for (engine::MeshRenderer* renderer : object.GetComponentsInChildren<engine::MeshRenderer>(true))
    {
        renderer->Properties().SetTextureScale("_MainTex", TileScale);
        renderer->Properties().SetTextureOffset("_MainTex", TileOffset(cell.Biome));
    }
}

void GalleryWorld::BuildThings()
{
    engine::Random random(7);
    engine::MeshBuilder plants;
    const auto plant =
        [&](const char* name, const Cell& cell, const glm::vec2& offset, const glm::vec3& turn, float scale)
    {
        const engine::Model* model = FindModel(name);
        const glm::vec2 at = MiddleOf(cell.Place) + offset;
        plants.Add(*model->Meshes().front(), Place({at.x, cell.Height, at.y}, turn, scale), TileScale,
                   TileOffset(cell.Biome));
    };
    engine::Random lilies(5);
    for (const Cell& cell : _cells)
    {
        const glm::vec2 middle = MiddleOf(cell.Place);
        const glm::vec3 position(middle.x, cell.Height, middle.y);
        if (cell.IsWater() && Draw(lilies, 0, 1) < 0.4f)
        {
            const glm::vec2 offset(Draw(lilies, -1, 1), Draw(lilies, -1, 1));
            plant("lily", cell, offset, {0, Draw(lilies, 0, 360), 0}, 1);
            plant("lily_pad", cell, offset + glm::vec2(1.4f, 0.7f), {0, Draw(lilies, 0, 360), 0}, 1);
        }
        const auto biome = Biomes.find(cell.Biome);
        if (cell.Thing == 'h')
        {
            Put(Hero, cell, glm::vec3(0), {0, 173, 0}, 1);
            _shadows.push_back({position, 2.6f * Radius, 1.6f * Radius});
        }
        if (biome == Biomes.end())
            continue;
        if (const auto thing = Things.find(cell.Thing); thing != Things.end())
        {
            Put(thing->second, cell, glm::vec3(0), {0, cell.Thing == 'r' ? 60.0f : 0.0f, 0}, 1.05f);
            _shadows.push_back({position, 1.7f * Radius, 1.2f * Radius});
            continue;
        }
        std::vector<const char*> growth;
        for (const auto& [name, count] : biome->second.Growth)
            growth.insert(growth.end(), static_cast<std::size_t>(count + Draw(random, 0, 1)), name);
        float angle = Draw(random, 0, 360);
        for (const char* name : growth)
        {
            angle += 360 / static_cast<float>(growth.size()) * Draw(random, 0.8f, 1.2f);
            const bool dune = std::string_view(name).ends_with("dune");
            const float away = (dune ? 0.12f : Draw(random, 0.44f, 0.66f)) * Radius;
            const float turned = glm::radians(angle);
            plant(name, cell, glm::vec2(std::cos(turned), std::sin(turned)) * away,
                  {0, 180 + Draw(random, -30, 30) * (dune ? 0.5f : 1.0f), 0}, Draw(random, 0.85f, 1.2f));
        }
        const float start = Draw(random, 0, 360);
        for (int i = 0; i < 4 && cell.Thing == 't'; ++i)
        {
            const float turned = glm::radians(start + static_cast<float>(i) * 90);
            const glm::vec2 offset = glm::vec2(std::cos(turned), std::sin(turned)) * ((i ? 0.46f : 0.40f) * Radius);
            const float size = Draw(random, 0.72f, 1.27f), lean = Draw(random, -3.5f, 3.5f);
            plant(biome->second.Tree, cell, offset, {lean, Draw(random, 0, 360), lean}, size / 0.62f);
            _shadows.push_back(
                {position + glm::vec3(offset.x, 0, offset.y), 0.95f * size * Radius, 0.62f * size * Radius});
        }
    }
    engine::Mesh& mesh = *_meshes.emplace_back(std::make_unique<engine::Mesh>("Plants"));
    plants.MoveTo(mesh);
    Show("Plants", mesh, ThingMaterial);
}

void GalleryWorld::BuildShadows()
{
    engine::MeshBuilder discs;
    const glm::vec2 along = AwayFromSun, across(-along.y, along.x);
    const engine::Color32 color(42, 20, 88, 158);
    for (const Shadow& shadow : _shadows)
    {
        const glm::vec2 from(shadow.Position.x, shadow.Position.z);
        float length = shadow.Length;
        // Shorter where the cell ends.
        for (int i = 0; i < 6; ++i)
            if (std::abs(HeightAt(from + along * (length * 0.72f)) - shadow.Position.y) > 0.08f * Radius)
                length *= 0.86f;
        const glm::vec2 middle = from + along * (length * 0.32f);
        const glm::vec2 x = along * (length * 0.625f), z = across * (std::min(shadow.Width, length) * 0.625f);
        const float y = shadow.Position.y + 0.015f * Radius;
        const auto corner = [&](const glm::vec2& offset)
        { return glm::vec3(middle.x + offset.x, y, middle.y + offset.y); };
        discs.AddQuad({corner(-x - z), corner(-x + z), corner(x + z), corner(x - z)}, {color, color, color, color});
    }
    engine::Mesh& mesh = *_meshes.emplace_back(std::make_unique<engine::Mesh>("Shadows"));
    discs.MoveTo(mesh);
    Show("Shadows", mesh, ShadowMaterial);
}

void GalleryWorld::BuildSkirt()
{
    // Dark floor around the land that is known, fading out.
    glm::vec2 low(0), high(0);
    for (const Cell& cell : _cells)
    {
        low = glm::min(low, MiddleOf(cell.Place));
        high = glm::max(high, MiddleOf(cell.Place));
    }
    constexpr float reach = 3.2f * Radius, step = 0.35f * Radius;
    const auto color = [&](const glm::vec2& point)
    {
        float nearest = reach;
        for (const Cell& cell : _cells)
            nearest = std::min(nearest, glm::distance(point, MiddleOf(cell.Place)));
        const float t = std::clamp((nearest / Radius - 1.12f) / (3.2f - 1.12f), 0.0f, 1.0f);
        return engine::Color32(engine::Color{0.2f, 0.125f, 0.42f, 0.62f * (1 - t * t * (3 - 2 * t))});
    };
    engine::MeshBuilder floor;
    for (float z = low.y - reach; z < high.y + reach; z += step)
        for (float x = low.x - reach; x < high.x + reach; x += step)
        {
            const glm::vec2 corners[] = {{x, z}, {x, z + step}, {x + step, z + step}, {x + step, z}};
            glm::vec3 points[4];
            engine::Color32 colors[4];
            int visible = 0;
            for (int i = 0; i < 4; ++i)
            {
                points[i] = {corners[i].x, FloorLevel, corners[i].y};
                colors[i] = color(corners[i]);
                visible += colors[i].a > 0;
            }
            if (visible)
                floor.AddQuad(points, colors);
        }
    engine::Mesh& mesh = *_meshes.emplace_back(std::make_unique<engine::Mesh>("Skirt"));
    floor.MoveTo(mesh);
    Show("Skirt", mesh, SkirtMaterial);
}

void GalleryWorld::BuildShafts()
{
    // Light stands over the cells that the wave lifts.
    engine::MeshBuilder shafts;
    for (const Cell& cell : _cells)
    {
        const float crest = LiftOf(cell);
        if (crest < 0.3f)
            continue;
        const glm::vec2 middle = MiddleOf(cell.Place);
        const float bottom = cell.Height + WaveHeight * crest - 0.03f * Radius, height = (0.5f + 1.5f * crest) * Radius;
        const engine::Color32 light(engine::Color{1, 0.5f, 0.17f, 0.27f * crest}), none(255, 128, 43, 0);
        for (int side = 0; side < 6; ++side)
        {
            const auto corner = [&](int number, float up)
            {
                const float angle = glm::radians(static_cast<float>(number) * 60);
                const float away = (0.93f + up * 0.1f) * Radius;
                return glm::vec3(middle.x + std::cos(angle) * away, bottom + up * height,
                                 middle.y + std::sin(angle) * away);
            };
            shafts.AddQuad({corner(side, 0), corner(side, 1), corner(side + 1, 1), corner(side + 1, 0)},
                           {light, none, none, light});
        }
    }
    engine::Mesh& mesh = *_meshes.emplace_back(std::make_unique<engine::Mesh>("Shafts of light"));
    shafts.MoveTo(mesh);
    Show("Shafts of light", mesh, ShaftMaterial);
}

void GalleryWorld::BuildTappableCells()
{
    const engine::Model* top = FindModel("top_mid_a");
    engine::MeshBuilder column;
    column.Add(*top->Meshes().front(), glm::mat4(1));
    for (int direction = 0; direction < 6; ++direction)
        for (const char* piece : {"side", "column"})
            column.Add(*FindModel(piece)->Meshes().front(),
                       Place(glm::vec3(0), {0, static_cast<float>(direction) * 60, 0}, 1));
    engine::Mesh& mesh = *_meshes.emplace_back(std::make_unique<engine::Mesh>("Column"));
    column.MoveTo(mesh);

    for (const Cell& cell : _cells)
    {
        if (cell.IsWater())
            continue;
        const glm::vec2 middle = MiddleOf(cell.Place);
        engine::SceneObject& object = engine::SceneObject::Create("Cell", &GetSceneObject());
        object.GetTransform().SetLocalPosition({middle.x, cell.Height, middle.y});
        object.AddComponent<engine::MeshCollider>().CollisionMesh = &mesh;
        object.AddComponent<TappableCell>();
        engine::SceneObject& lid = top->Build(TappedMaterial, &object);
        lid.GetTransform().SetLocalPosition({0, 0.1f, 0});
        lid.SetActive(false);
    }
}

} // namespace skarn
