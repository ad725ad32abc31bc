#pragma once

#include "economy/CurrencyDefinition.h"
#include "engine/base/Signal.h"
#include "foundation/values/MaskedNumbers.h"

#include <glm/vec3.hpp>
#include <optional>

namespace vexa
{

/// What a pocket leaves in a save. The balance stands there masked, as it lies in memory.
class ACurrencyPocketSO
{
public:
    virtual ~ACurrencyPocketSO() = default;
    std::string CurrencyID;

    /// Takes over the balance of a record of the same kind; false for another kind.
    virtual bool OverrideWith(const ACurrencyPocketSO& other) = 0;
};

class CurrencyPocketIntSO : public ACurrencyPocketSO
{
public:
    std::int32_t ProtectedValue = 0;

    SInt Masked() const;
    void SetMasked(const SInt& value) { ProtectedValue = value.ProtectedValue(); }
    bool OverrideWith(const ACurrencyPocketSO& other) override;
    static void Describe(engine::TypeDescription<CurrencyPocketIntSO>& type);
};

class CurrencyPocketDoubleSO : public ACurrencyPocketSO
{
public:
    std::int64_t P1 = 0;
    std::int64_t P2 = 0;
    bool Side = false;

    SDouble Masked() const { return {P1, P2, Side}; }
    void SetMasked(const SDouble& value);
    bool OverrideWith(const ACurrencyPocketSO& other) override;
    static void Describe(engine::TypeDescription<CurrencyPocketDoubleSO>& type);
};

/// A change of a balance that may still have to be shown.
class IUpdateCurrencyDisplayValue
{
public:
    virtual ~IUpdateCurrencyDisplayValue() = default;
    /// Shows the change now.
    virtual void ApplyToDisplayValue() const = 0;
    /// Lets the change fly in from a place in the world; what arrives is shown then, and at once when there is no
    /// display.
    virtual void Animate(const std::optional<glm::vec3>& fromPosition, float delay) const = 0;
};

/// The balance of one currency in a wallet. The value is what the player owns; the display value is what widgets show,
/// and follows only when somebody applies a change to it: a reward is credited at once and counted up when it arrives.
class ACurrencyPocket : public engine::Object
{
public:
    /// To be marked after a change.
    virtual ISaveObjectDirty* Saving() const = 0;
    virtual const ABaseCurrencyDefinition* BaseDefinition() const = 0;
    virtual std::shared_ptr<ACurrencyPocketSO> PocketSO() const = 0;
    /// Shows what the player owns.
    virtual void SyncDisplayValue() = 0;
    /// The saved record was changed by somebody else: holds and shows what it says now.
    virtual void Reload() = 0;
    /// From now on nobody hears of this pocket.
    virtual void Dispose() = 0;
};

template <class T>
struct TCurrencyKind;
template <>
struct TCurrencyKind<std::int32_t>
{
    using Masked = SInt;
    using Record = CurrencyPocketIntSO;
};
template <>
struct TCurrencyKind<double>
{
    using Masked = SDouble;
    using Record = CurrencyPocketDoubleSO;
};

template <class T>
class TCurrencyPocket : public ACurrencyPocket
{
public:
    using Number = T;
    using Masked = typename TCurrencyKind<T>::Masked;
    using Record = typename TCurrencyKind<T>::Record;

    struct CurrencyChange
    {
        T PreviousValue = 0;
        T CurrentValue = 0;

        /// How much was added.
        T Difference() const;
    };
    struct CurrencyAnimatedChange
    {
        CurrencyChange Change;
        std::optional<glm::vec3> FromPosition;
        float Delay = 0;
    };

    /// Handed back by every change of the value. One that is not valid does nothing.
    class CurrencyPocketChangeEntry : public IUpdateCurrencyDisplayValue
    {
    public:
        CurrencyPocketChangeEntry() = default;
        CurrencyPocketChangeEntry(TCurrencyPocket& pocket, const vexa::TCurrencyPocket<T>::CurrencyChange& change)
            : CurrencyChange(change), CurrencyPocket(&pocket), _isValid(true)
        {
        }

        typename TCurrencyPocket::CurrencyChange CurrencyChange;
        engine::Ref<TCurrencyPocket> CurrencyPocket;

        bool IsValid() const { return _isValid; }
        static CurrencyPocketChangeEntry GetInvalid() { return {}; }
        void ApplyToDisplayValue() const override;
        void Animate(const std::optional<glm::vec3>& fromPosition, float delay) const override;
        void Animate(const engine::Transform& from, float delay) const { Animate(from.Position(), delay); }
        void Animate(const engine::Component& from, float delay) const { Animate(from.GetTransform(), delay); }

    private:
        bool _isValid = false;
    };

    TCurrencyPocket(const ACurrencyDefinition<T>& definition, std::shared_ptr<Record> record, ISaveObjectDirty* saving);

    const ACurrencyDefinition<T>* Definition() const { return _definition.Get(); }
    const ABaseCurrencyDefinition* BaseDefinition() const override { return _definition.Get(); }
    ISaveObjectDirty* Saving() const override { return _saveObject; }
    std::shared_ptr<ACurrencyPocketSO> PocketSO() const override { return _record; }

    T Value() const { return _value.Value(); }
    // No bound is kept: a balance may fall below 0.
    CurrencyPocketChangeEntry Add(const Masked& amount) { return Change(_value + amount); }
    CurrencyPocketChangeEntry Subtract(const Masked& amount) { return Change(_value - amount); }
    CurrencyPocketChangeEntry Set(const Masked& value) { return Change(value); }

    T DisplayValue() const { return _displayValue; }
    void SetDisplayValue(T value);
    T AddDisplayValue(T value);
    T SubtractDisplayValue(T value);
    T ApplyChangeToDisplayValue(const CurrencyChange& change);
    void SyncDisplayValue() override { SetDisplayValue(Value()); }
    void Reload() override
    {
        Change(_record->Masked());
        SyncDisplayValue();
    }

    void Dispose() override;

    engine::Signal<TCurrencyPocket&, const CurrencyChange&> SignalOnCurrencyChange;
    engine::Signal<TCurrencyPocket&, const CurrencyChange&> SignalOnCurrencyDisplayValueChange;
    engine::Signal<TCurrencyPocket&, const CurrencyAnimatedChange&> SignalOnCurrencyAnimateChange;

private:
    CurrencyPocketChangeEntry Change(const Masked& value);

    engine::Ref<const ACurrencyDefinition<T>> _definition;
    ISaveObjectDirty* _saveObject;
    std::shared_ptr<Record> _record;
    Masked _value;
    T _displayValue = 0;
};
using CurrencyPocketInt = TCurrencyPocket<std::int32_t>;
using CurrencyPocketDouble = TCurrencyPocket<double>;

/// A change that is shown exactly once: the first time that somebody asks for it, or when everybody has dropped it.
template <class T>
class TPendingChange : public TCurrencyPocket<T>::CurrencyPocketChangeEntry
{
public:
    using Entry = typename TCurrencyPocket<T>::CurrencyPocketChangeEntry;

    explicit TPendingChange(const Entry& entry) : Entry(entry) {}
    TPendingChange(const TPendingChange&) = delete;
    ~TPendingChange() override;

    void ApplyToDisplayValue() const override
    {
        if (!std::exchange(_isShown, true))
            Entry::ApplyToDisplayValue();
    }
    void Animate(const std::optional<glm::vec3>& fromPosition, float delay) const override
    {
        if (!std::exchange(_isShown, true))
            Entry::Animate(fromPosition, delay);
    }

private:
    mutable bool _isShown = false;
};

/// Calls with the pocket as what it is. Nothing happens without one.
template <class Call>
void WithPocket(ACurrencyPocket* pocket, Call call)
{
    if (auto* whole = dynamic_cast<CurrencyPocketInt*>(pocket))
        call(*whole);
    else if (auto* real = dynamic_cast<CurrencyPocketDouble*>(pocket))
        call(*real);
}

} // namespace vexa
