#include "level/world/HeadlessWorldGraphics.h"

namespace skarn
{
namespace
{

class HeadlessCellGraphics : public ASkarnCellGraphics
{
public:
    void UpdateState(bool) override {}
    void MarkAsReachable() override {}
    void MarkAsPath() override {}
    void MarkAsHighlighted() override {}
    void MarkAsSelected() override {}
    void UnMark() override {}
};

class HeadlessEntityGraphic : public engine::Object, public vexa::IMapEntityGraphic
{
public:
    engine::Transform* ModelTransform() const override { return nullptr; }
    void UpdateState(vexa::IVisualMapEntity&) override {}
    void Destroy() override {}
    bool IsGraphicVisible() const override { return false; }
};

} // namespace

SkarnHexCell& HeadlessWorldGraphics::CreateHexCell(vexa::Position2D position, int heightLevel)
{
    engine::SceneObject& object = engine::SceneObject::Create("Cell", &GetSceneObject());
    object.GetTransform().SetLocalPosition(PositionOf(position, heightLevel));
    auto& cell = object.AddComponent<SkarnHexCell>();
    cell.Graphics = &object.AddComponent<HeadlessCellGraphics>();
    _cells.push_back(&cell);
    return cell;
}

void HeadlessWorldGraphics::SetObserver(int playerNumber, bool apply)
{
    Observer = playerNumber;
    const auto isSeen = [&](const SkarnHexCell& cell)
    { return playerNumber == -1 || cell.IsRevealedForPlayer(playerNumber); };
    for (SkarnHexCell* cell : _cells)
        cell->ClearRevealedAndShadowState();
    for (SkarnHexCell* cell : _cells)
        if (isSeen(*cell))
        {
            cell->SetRevealedState(true, apply);
            for (const auto& neighbor : cell->Neighbors())
                if (auto* beside = static_cast<SkarnHexCell*>(neighbor.Get()); beside && !isSeen(*beside))
                    beside->SetShadowState(true, false);
        }
}

std::unique_ptr<vexa::IMapEntityGraphic> HeadlessWorldGraphics::CreateBiomeObjectGraphic()
{
    return std::make_unique<HeadlessEntityGraphic>();
}

} // namespace skarn
