#include "hexmap/players/ABasePlayer.h"

#include "engine/content/Content.h"
#include "engine/describe/TypeDescription.h"
#include "hexmap/cities/BaseCity.h"
#include "hexmap/research/ResearchTree.h"

namespace vexa
{

void PlayerWalletData::WriteDefaults()
{
    PlayerNumber = -1;
    BaseWalletData::WriteDefaults();
}

void PlayerWalletData::Describe(engine::TypeDescription<PlayerWalletData>& type)
{
    type.Extends<BaseWalletData>();
    type.Field("PN", &PlayerWalletData::PlayerNumber);
}

void ABasePlayer::Initialize(ISaveObjectDirty* saveObject,
                             std::span<const engine::Ref<ABaseCurrencyDefinition>> currencies,
                             const IRelationsManager* relations)
{
    _relationsManager = relations;
    _wallet = std::make_unique<vexa::Wallet>(fmt::format("Player_{}", PlayerNumber()), BaseData()->PlayerWalletData,
                                             saveObject, currencies);
}

bool ABasePlayer::IsLocalPlayer() const
{
    const auto& brain = BaseData()->Brain;
    return brain && brain->IsLocalPlayer();
}

std::shared_ptr<PlayerBrain> ABasePlayer::GetBrainInstance() const
{
    const auto& brain = BaseData()->Brain;
    return brain ? engine::Content::Get().Copy(*brain) : nullptr;
}

EntityRelation ABasePlayer::GetRelationTo(const IRelatedEntity* otherEntity) const
{
    return _relationsManager ? _relationsManager->GetRelation(this, CastToPlayerOwner(otherEntity))
                             : EntityRelation::Undefined;
}

void ABasePlayer::OnDestroyed()
{
    UnregisterAllOwnedEntities(false, true);
    _relationsManager = nullptr;
}

void PlayerPersistentData::Describe(engine::TypeDescription<PlayerPersistentData>& type)
{
    type.Tag("_Plr");
    type.Extends<AUniqueEntityPersistentData>();
    type.Field("TN", &PlayerPersistentData::TeamNumber);
    type.Field("PSet", &PlayerPersistentData::PlayerPreset);
    type.Field("Col", &PlayerPersistentData::Color);
    type.Field("ResTree", &PlayerPersistentData::ResearchTreePreset).OmittedAtDefault();
    type.Field("Research", &PlayerPersistentData::ResearchPersistentData).TypeAlways().OmittedAtDefault();
    type.Field("CCity", &PlayerPersistentData::CapitalCityEID);
    type.Field("Own", &PlayerPersistentData::_ownedEntities).OmittedAtDefault();
}

Player::Player() = default;
Player::~Player() = default;

void Player::Initialize(std::shared_ptr<PlayerPersistentData> record, ISaveObjectDirty* saveObject,
                        std::span<const engine::Ref<ABaseCurrencyDefinition>> currencies,
                        const IRelationsManager* relations)
{
    Data = std::move(record);
    ABasePlayer::Initialize(saveObject, currencies, relations);
    if (!Data->ResearchTreePreset)
        return;
    ResearchTree = engine::Content::Get().Copy(*Data->ResearchTreePreset);
    ResearchTree->SetUp();
    ResearchTree->LinkTreePersistentData(Data->ResearchPersistentData);
}

std::vector<Technology*> Player::GetUnitTechnologies() const
{
    return ResearchTree ? ResearchTree->BuildUnitTechnologies() : std::vector<Technology*>();
}

std::vector<AvailableTechnology> Player::GetUnitTechnologies(ResearchScope scope) const
{
    return ResearchTree ? GetSortedBuildUnitTechnologies(*ResearchTree, *Wallet(), scope)
                        : std::vector<AvailableTechnology>();
}

void Player::UpdateResearchCostIncrement()
{
    if (ResearchTree)
        ResearchTree->CostIncrement = GetCountOfOwnedEntitiesOfType<BaseCity>(*this) - 1;
}

Player* CastToPlayerOwner(const IRelatedEntity* relatedEntity)
{
    return dynamic_cast<Player*>(GetTopOwner(relatedEntity));
}

} // namespace vexa
