#pragma once

#include "engine/graphics/ARenderer.h"

namespace engine
{

class MeshFilter;

/// Draws the mesh of the MeshFilter on its object.
class MeshRenderer : public ARenderer
{
public:
    static void Describe(TypeDescription<MeshRenderer>& type);

private:
    void Collect(const DrawView& view, DrawList& list) override;

    Ref<MeshFilter> _filter;
};

} // namespace engine
