#pragma once

#include "effects/pictures/RendererWrapper.h"
#include "effects/update/UpdateInEditorCore.h"

namespace pellmore
{

/// Base of the effects that draw their object's picture with a moving material of their own. Disabled, the picture
/// looks as it would without them.
class AMaterialEffect : public UpdateInEditorCore
{
public:
    /// After changing a field that does not move by itself.
    void Refresh();

protected:
    virtual const char* ShaderName() const = 0;
    /// Writes what the designer set.
    virtual void WriteSettings(engine::Material& material) = 0;
    virtual void Move(engine::Material& material, float seconds) = 0;

    static void SetBlending(engine::Material& material, bool adds);

    void OnEnabled() override;
    void OnUpdate() override;
    void OnDisabled() override;

private:
    RendererWrapper _renderer;
    std::unique_ptr<engine::Material> _material;
};

} // namespace pellmore
