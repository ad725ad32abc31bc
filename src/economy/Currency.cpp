#include "economy/CurrencyAmount.h"
#include "economy/CurrencyPocket.h"
#include "engine/base/Log.h"
#include "engine/content/Content.h"
#include "engine/describe/TypeDescription.h"
#include "engine/graphics/Sprite.h"

#include <algorithm>
#include <stdexcept>

namespace vexa
{
namespace
{

/// Whole numbers wrap around, as the masked balances do.
std::int32_t Wrapped(std::uint32_t value)
{
    return static_cast<std::int32_t>(value);
}
std::int32_t Sum(std::int32_t a, std::int32_t b)
{
    return Wrapped(static_cast<std::uint32_t>(a) + static_cast<std::uint32_t>(b));
}
std::int32_t Difference(std::int32_t a, std::int32_t b)
{
    return Wrapped(static_cast<std::uint32_t>(a) - static_cast<std::uint32_t>(b));
}
std::int32_t Product(std::int32_t a, std::int32_t b)
{
    return Wrapped(static_cast<std::uint32_t>(a) * static_cast<std::uint32_t>(b));
}
double Sum(double a, double b)
{
    return a + b;
}
double Difference(double a, double b)
{
    return a - b;
}
double Product(double a, double b)
{
    return a * b;
}

} // namespace

// --- Definitions ---

const engine::Ref<engine::Sprite>& ABaseCurrencyDefinition::GetSprite(SpriteSize size) const
{
    switch (size)
    {
    case SpriteSize::Small:
        return SmallSprite;
    case SpriteSize::Normal:
        return NormalSprite;
    case SpriteSize::Large:
        return LargeSprite;
    case SpriteSize::Huge:
        return HugeSprite;
    case SpriteSize::Outline:
        return OutlineSprite;
    case SpriteSize::Reward:
        return RewardSprite;
    }
    throw std::out_of_range("size");
}

void ABaseCurrencyDefinition::Describe(engine::TypeDescription<ABaseCurrencyDefinition>& type)
{
    type.Field("UniqueID", &ABaseCurrencyDefinition::UniqueID);
    type.Field("CurrencyTitleTerm", &ABaseCurrencyDefinition::CurrencyTitleTerm);
    type.Field("TextColor", &ABaseCurrencyDefinition::TextColor);
    type.Field("IconColor", &ABaseCurrencyDefinition::IconColor);
    type.Field("BackgroundColor", &ABaseCurrencyDefinition::BackgroundColor);
    type.Field("TextSpriteName", &ABaseCurrencyDefinition::TextSpriteName);
    type.Field("SmallSprite", &ABaseCurrencyDefinition::SmallSprite);
    type.Field("NormalSprite", &ABaseCurrencyDefinition::NormalSprite);
    type.Field("LargeSprite", &ABaseCurrencyDefinition::LargeSprite);
    type.Field("HugeSprite", &ABaseCurrencyDefinition::HugeSprite);
    type.Field("OutlineSprite", &ABaseCurrencyDefinition::OutlineSprite);
    type.Field("RewardSprite", &ABaseCurrencyDefinition::RewardSprite);
    type.Field("OnlyInLevels", &ABaseCurrencyDefinition::OnlyInLevels);
}

template <class T>
bool ACurrencyDefinition<T>::CanInitializeFrom(const ACurrencyPocketSO& record) const
{
    return dynamic_cast<const typename TCurrencyKind<T>::Record*>(&record) != nullptr;
}

template <class T>
std::unique_ptr<ACurrencyPocket> ACurrencyDefinition<T>::InitCurrencyPocket(std::shared_ptr<ACurrencyPocketSO> record,
                                                                            ISaveObjectDirty* saving) const
{
    auto own = std::dynamic_pointer_cast<typename TCurrencyKind<T>::Record>(record);
    if (!own)
        throw std::invalid_argument("The saved record is of another kind than currency " + UniqueID);
    return std::make_unique<TCurrencyPocket<T>>(*this, std::move(own), saving);
}

template <class T>
std::unique_ptr<ACurrencyPocket> ACurrencyDefinition<T>::CreateNewCurrencyPocket(ISaveObjectDirty* saving) const
{
    return CreateNewCurrencyPocket(saving, InitialAmount);
}

template <class T>
std::unique_ptr<ACurrencyPocket> ACurrencyDefinition<T>::CreateNewCurrencyPocket(ISaveObjectDirty* saving,
                                                                                 T initialAmount) const
{
    auto record = std::make_shared<typename TCurrencyKind<T>::Record>();
    record->CurrencyID = UniqueID;
    record->SetMasked(initialAmount);
    return std::make_unique<TCurrencyPocket<T>>(*this, std::move(record), saving);
}

template <class T>
void ACurrencyDefinition<T>::Describe(engine::TypeDescription<ACurrencyDefinition>& type)
{
    type.template Extends<ABaseCurrencyDefinition>();
    type.Field("InitialAmount", &ACurrencyDefinition::InitialAmount);
}

template class ACurrencyDefinition<std::int32_t>;
template class ACurrencyDefinition<double>;

std::vector<engine::Ref<ABaseCurrencyDefinition>>
CurrencyHelper::ListedOrOwned(const std::vector<engine::Ref<ABaseCurrencyDefinition>>& listed)
{
    auto currencies = engine::Content::Get().ListedOrAll(listed);
    if (listed.empty())
        std::erase_if(currencies, [](const auto& each) { return each->OnlyInLevels; });
    return currencies;
}

void CurrencyDefinitions::RegisterOnCreate()
{
    AService::RegisterOnCreate();
    AvailableCurrencies = engine::Content::Get().ListedOrAll(AvailableCurrencies);
}

ABaseCurrencyDefinition* CurrencyDefinitions::GetCurrencyDefinition(const std::string& uniqueID) const
{
    const auto at = std::ranges::find_if(AvailableCurrencies, [&](const auto& definition)
                                         { return definition && definition->UniqueID == uniqueID; });
    return at == AvailableCurrencies.end() ? nullptr : at->Get();
}

void CurrencyDefinitions::Describe(engine::TypeDescription<CurrencyDefinitions>& type)
{
    type.Field("AvailableCurrencies", &CurrencyDefinitions::AvailableCurrencies);
}

// --- Amounts ---

template <>
std::string CurrencyAmountInt::UniqueID() const
{
    return CurrencyDefinition ? CurrencyDefinition->UniqueID : "_undefInt";
}

template <>
std::string CurrencyAmountDouble::UniqueID() const
{
    return CurrencyDefinition ? CurrencyDefinition->UniqueID : "_undefDbl";
}

template <class T>
TCurrencyAmount<T> TCurrencyAmount<T>::CopyAdd(T addValue) const
{
    return CopySet(Sum(Value, addValue));
}

template <class T>
TCurrencyAmount<T> TCurrencyAmount<T>::CopyMultiply(T multiplyBy) const
{
    return CopySet(Product(Value, multiplyBy));
}

template <class T>
void TCurrencyAmount<T>::Describe(engine::TypeDescription<TCurrencyAmount>& type)
{
    type.Tag(std::is_same_v<T, double> ? "CADbl" : "CAInt");
    type.Property("UID", &TCurrencyAmount::UniqueID, &TCurrencyAmount::SetUniqueID);
    type.Field("V", &TCurrencyAmount::Value);
    // Content names the asset: presets are loaded before anybody knows currencies by their id.
    type.Field("CurrencyDefinition", &TCurrencyAmount::CurrencyDefinition).ContentOnly();
    type.Field("Value", &TCurrencyAmount::Value).ContentOnly();
}

template class TCurrencyAmount<std::int32_t>;
template class TCurrencyAmount<double>;

int CompareTo(const ICurrencyAmount* currencyAmount, const ICurrencyAmount* other)
{
    if (auto* whole = dynamic_cast<const CurrencyAmountInt*>(currencyAmount))
    {
        auto* otherWhole = dynamic_cast<const CurrencyAmountInt*>(other);
        return otherWhole ? whole->CompareTo(*otherWhole) : 0;
    }
    auto* real = dynamic_cast<const CurrencyAmountDouble*>(currencyAmount);
    auto* otherReal = dynamic_cast<const CurrencyAmountDouble*>(other);
    return real && otherReal ? real->CompareTo(*otherReal) : 0;
}

CurrencyAmountInt operator+(const CurrencyAmountInt& a, const CurrencyAmountInt& b)
{
    return a.CurrencyDefinition == b.CurrencyDefinition ? a.CopyAdd(b.Value) : a;
}

// --- Saved pockets ---

SInt CurrencyPocketIntSO::Masked() const
{
    SInt value;
    value.SetProtectedValue(ProtectedValue);
    return value;
}

bool CurrencyPocketIntSO::OverrideWith(const ACurrencyPocketSO& other)
{
    const auto* same = dynamic_cast<const CurrencyPocketIntSO*>(&other);
    if (same)
        ProtectedValue = same->ProtectedValue;
    return same != nullptr;
}

void CurrencyPocketIntSO::Describe(engine::TypeDescription<CurrencyPocketIntSO>& type)
{
    type.Tag("_CInt");
    type.Field("id", &CurrencyPocketIntSO::CurrencyID);
    type.Field("V", &CurrencyPocketIntSO::ProtectedValue);
}

void CurrencyPocketDoubleSO::SetMasked(const SDouble& value)
{
    P1 = value.P1;
    P2 = value.P2;
    Side = value.Side;
}

bool CurrencyPocketDoubleSO::OverrideWith(const ACurrencyPocketSO& other)
{
    const auto* same = dynamic_cast<const CurrencyPocketDoubleSO*>(&other);
    if (same)
        SetMasked(same->Masked());
    return same != nullptr;
}

void CurrencyPocketDoubleSO::Describe(engine::TypeDescription<CurrencyPocketDoubleSO>& type)
{
    type.Tag("_CDbl");
    type.Field("id", &CurrencyPocketDoubleSO::CurrencyID);
    type.Field("P1", &CurrencyPocketDoubleSO::P1);
    type.Field("P2", &CurrencyPocketDoubleSO::P2);
    type.Field("S", &CurrencyPocketDoubleSO::Side);
}

// --- Pockets ---

template <class T>
T TCurrencyPocket<T>::CurrencyChange::Difference() const
{
    return vexa::Difference(CurrentValue, PreviousValue);
}

template <class T>
TCurrencyPocket<T>::TCurrencyPocket(const ACurrencyDefinition<T>& definition, std::shared_ptr<Record> record,
                                    ISaveObjectDirty* saving)
    : _definition(&definition), _saveObject(saving), _record(std::move(record)), _value(_record->Masked())
{
}

template <class T>
typename TCurrencyPocket<T>::CurrencyPocketChangeEntry TCurrencyPocket<T>::Change(const Masked& value)
{
    const T previous = Value();
    _value = value;
    _record->SetMasked(_value);
    // Made first: a listener may end the wallet, and this pocket with it.
    const CurrencyPocketChangeEntry entry(*this, {previous, Value()});
    SignalOnCurrencyChange.Dispatch(*this, entry.CurrencyChange);
    return entry;
}

template <class T>
void TCurrencyPocket<T>::SetDisplayValue(T value)
{
    const T previous = std::exchange(_displayValue, value);
    SignalOnCurrencyDisplayValueChange.Dispatch(*this, {previous, value});
}

template <class T>
T TCurrencyPocket<T>::AddDisplayValue(T value)
{
    const T sum = Sum(_displayValue, value);
    SetDisplayValue(sum);
    return sum;
}

template <class T>
T TCurrencyPocket<T>::SubtractDisplayValue(T value)
{
    const T rest = Difference(_displayValue, value);
    SetDisplayValue(rest);
    return rest;
}

template <class T>
T TCurrencyPocket<T>::ApplyChangeToDisplayValue(const CurrencyChange& change)
{
    return AddDisplayValue(change.Difference());
}

template <class T>
void TCurrencyPocket<T>::Dispose()
{
    _definition = nullptr;
    _saveObject = nullptr;
    SignalOnCurrencyChange.Clear();
    SignalOnCurrencyAnimateChange.Clear();
    SignalOnCurrencyDisplayValueChange.Clear();
}

template <class T>
void TCurrencyPocket<T>::CurrencyPocketChangeEntry::ApplyToDisplayValue() const
{
    if (_isValid && CurrencyPocket)
        CurrencyPocket->ApplyChangeToDisplayValue(CurrencyChange);
}

template <class T>
void TCurrencyPocket<T>::CurrencyPocketChangeEntry::Animate(const std::optional<glm::vec3>& fromPosition,
                                                            float delay) const
{
    if (_isValid && CurrencyPocket)
        CurrencyPocket->SignalOnCurrencyAnimateChange.Dispatch(*CurrencyPocket, {CurrencyChange, fromPosition, delay});
}

template class TCurrencyPocket<std::int32_t>;
template class TCurrencyPocket<double>;

template <class T>
TPendingChange<T>::~TPendingChange()
{
    engine::Guard("A change of the wallet", [this] { TPendingChange::ApplyToDisplayValue(); });
}

template class TPendingChange<std::int32_t>;
template class TPendingChange<double>;

} // namespace vexa
