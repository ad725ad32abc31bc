#pragma once

#include "engine/base/Object.h"

#include <vector>

namespace engine
{

class Canvas;

/// All canvases that are on, in the order in which they are drawn.
class Canvases : public Object
{
public:
    Canvases();
    static Canvases& Get();

    void Add(Canvas& canvas);
    void Remove(Canvas& canvas);
    /// Orders or modes have changed.
    void Reorder() { _inOrder = false; }
    /// The outermost ones; what lies over all cameras comes last.
    const std::vector<Canvas*>& Roots();

private:
    void OnScreenChanged();

    std::vector<Canvas*> _canvases;
    std::vector<Canvas*> _roots;
    bool _inOrder = false;
};

} // namespace engine
