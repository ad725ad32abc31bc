#pragma once

#include "engine/base/Object.h"
#include "engine/graphics/DrawList.h"

#include <memory>
#include <vector>

namespace engine
{

class Canvas;

/// All canvases that are on, in the order in which they are drawn.
class Canvases : public Object, public IDrawn
{
public:
    Canvases();
    ~Canvases() override;
    static Canvases& Get();

    void Add(Canvas& canvas);
    void Remove(Canvas& canvas);
    /// Orders or modes have changed.
    void Reorder() { _inOrder = false; }
    /// Those that are drawn by themselves: the outermost ones, and inner ones with an order of their own. What lies
    /// over all cameras comes last.
    const std::vector<Canvas*>& Drawn();
    /// The same as they lie over each other for the player, the topmost first.
    std::vector<Canvas*> FromAbove();

    /// The way in which graphics are drawn that have no material of their own.
    const Material* MaterialFor(bool masked);

    void Draw(const DrawView& view, DrawList& list) override;

private:
    void PlaceAll();

    std::vector<Canvas*> _canvases;
    std::vector<Canvas*> _drawn;
    std::unique_ptr<Material> _materials[2];
    bool _inOrder = false;
};

} // namespace engine
