#pragma once

#include "foundation/sequencing/TweenSequenceAction.h"
#include "hexmap/cities/BaseCity.h"

namespace vexa
{

/// The model of a city while its cell is revealed, with its piece of interface over it.
class BaseCityGraphic : public engine::Object, public IBaseCityGraphic
{
public:
    explicit BaseCityGraphic(AWorldGraphics* worldGraphics) : WorldGraphics(worldGraphics) {}

    engine::Ref<AWorldGraphics> WorldGraphics;
    /// Not to be seen, whatever its cell says.
    bool ForceHidden = false;

    engine::Transform* ModelTransform() const override { return _modelTransform.Get(); }
    /// Throws std::invalid_argument for what is no city.
    void UpdateState(IVisualMapEntity& entity) override;
    void OnSelectionChange(const BaseCity& city, bool selected) override;
    void Destroy() override;
    bool IsGraphicVisible() const override
    {
        return _modelTransform && _modelTransform->GetSceneObject().ActiveInHierarchy();
    }

protected:
    virtual bool IsVisible(const BaseCity& city) const;
    /// Only over cities of real players.
    virtual bool IsUIVisible(const BaseCity& city) const;

private:
    void Punch();

    engine::Ref<engine::Transform> _modelTransform;
    int _modelLevel = 0;
    /// At rest.
    glm::vec3 _modelScale{1};
    engine::Ref<IBaseCityUIController> _uiController;
    /// The jump of a selected city; kept, for one runs at a time.
    std::shared_ptr<TweenSequenceAction> _sequenceAction;
};

} // namespace vexa
