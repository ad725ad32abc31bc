#pragma once

#include "engine/base/Described.h"
#include "engine/content/Instantiate.h"
#include "engine/describe/TypeDescription.h"

#include <stdexcept>
#include <vector>

namespace vexa
{

/// As many copies of a template as a screen needs at the moment: ask for each by its index, then switch off the rest.
template <class T>
class DynamicObjectList
{
public:
    engine::Ref<engine::SceneObject> Template;
    engine::Ref<engine::SceneObject> ParentTransform;

    DynamicObjectList() = default;
    DynamicObjectList(engine::SceneObject* objectTemplate, engine::SceneObject* parentTransform)
        : Template(objectTemplate), ParentTransform(parentTransform)
    {
    }
    virtual ~DynamicObjectList() = default;

    int Count() const { return static_cast<int>(_controllers.size()); }
    /// Makes what is missing up to this one; null for a negative index.
    T* GetObjectAt(int index)
    {
        if (index < 0)
            return nullptr;
        while (index >= Count())
            InstantiateNewObject();
        return _controllers[static_cast<std::size_t>(index)].Get();
    }
    T* operator[](int index) { return GetObjectAt(index); }
    void ActivateFirstXItems(int count, bool createMissingItems)
    {
        for (int i = 0; i < (createMissingItems ? count : std::min(count, Count())); ++i)
            if (T* item = GetObjectAt(i))
                item->GetSceneObject().SetActive(true);
    }
    void DeactivateRest(int fromIndex)
    {
        for (int i = std::max(fromIndex, 0); i < Count(); ++i)
            if (T* item = GetObjectAt(i))
                item->GetSceneObject().SetActive(false);
    }
    void DeactivateAll() { DeactivateRest(0); }

    /// One more at the end. A template without a T is an error.
    virtual T* InstantiateNewObject()
    {
        if (!Template || !Template->template GetComponent<T>())
            throw std::logic_error("The template of a list has nothing that the list could hold");
        T* item = engine::Instantiate(*Template, ParentTransform.Get()).template GetComponent<T>();
        _controllers.emplace_back(item);
        return item;
    }
    /// Forgets all that it holds; what it made stays where it is.
    virtual void Dispose()
    {
        _controllers.clear();
        Template = nullptr;
        ParentTransform = nullptr;
    }

    static void Describe(engine::TypeDescription<DynamicObjectList>& type)
    {
        type.Field("Template", &DynamicObjectList::Template);
        type.Field("ParentTransform", &DynamicObjectList::ParentTransform);
    }

private:
    std::vector<engine::Ref<T>> _controllers;
};

} // namespace vexa
