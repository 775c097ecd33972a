namespace Eightfold;

/// <summary>Popup with the details of a pet: level, hero, skills and innate bonuses.</summary>
public sealed class ModulePanelDetailPet : AnimatedPanel
{
    private static readonly Color InactiveColor = Color.Hex("#6A7289");

    /// <summary>Unique id of the player's own pet; 0 for a pet of another player.</summary>
    private int _ownPetUId;
    private PlayerHero? _companion;

    [FromTemplate] private InventoryCell Cell { get; set; } = null!;
    [FromTemplate] private Text NameText { get; set; } = null!;
    [FromTemplate] private Text RarityText { get; set; } = null!;
    [FromTemplate] private Text LevelText { get; set; } = null!;
    /// <summary>Tells which hero the pet accompanies.</summary>
    [FromTemplate] private Text FollowText { get; set; } = null!;
    [FromTemplate] private Text Stats { get; set; } = null!;
    /// <summary>Active skill.</summary>
    [FromTemplate] private PetSkillView Active { get; set; } = null!;
    /// <summary>Passive skill.</summary>
    [FromTemplate] private PetSkillView Passive { get; set; } = null!;

    /// <summary>Buttons for the player's own pets.</summary>
    [FromTemplate] private SceneObject Actions { get; set; } = null!;

    /// <param name="companion">Hero whom the pet accompanies; null for none. Found automatically for the player's own pets.</param>
    /// <param name="isOwn">Whether the pet belongs to the player, so that buttons for it are shown.</param>
    public void Show(Pet pet, PlayerHero? companion = null, bool isOwn = false)
    {
        _ownPetUId = isOwn ? pet.UId : 0;
        if (isOwn) companion ??= DataAccountPlayer.Account.Heroes.Heroes.Find(hero => hero.Pets.Contains(pet));
        _companion = companion;
        var (record, levels) = (ItemRecords.Find(ResourceType.Pet, pet.PetId)!, AssetPaths.PetLevels.Get(pet.PetId)!);
        Cell.LoadItem(pet);
        NameText.Content = record.Name;
        NameText.Color = RarityText.Color = ItemHelper.GetRarityColor(record.Rarity);
        RarityText.Content = ItemHelper.GetRarityName(record.Rarity);
        LevelText.Content = $"{TextKeys.LEVEL.Localize()} {pet.Level} <color={TextColors.Secondary}>/ {levels.MaxLevel}</color>";
        FollowText.Content = companion is null
            ? $"{"status".Localize()}: {"freedom".Localize()}"
            : UtilityGame.Format("following".Localize(), HeroProfile.Of(companion.HeroId).GetLocalizedName());
        Stats.Content = string.Join('\n', DescribeDamage(levels.GetLevelStats(pet.Level)).Concat(DescribeInnateBonuses(pet, record.Rarity)));
        Active.ShowActive(pet);
        Passive.ShowPassive(pet);
        Actions.ActiveSelf = isOwn;
    }

    /// <summary>Called by a button. Opens the pet collection for the hero whom the pet accompanies.</summary>
    public void OpenPets()
    {
        Close();
        HeroEquipmentView.OpenPets(_companion);
    }

    protected internal override void OnAccountReloaded()
    {
        if (DataAccountPlayer.Account.FindPet(_ownPetUId) is { } pet) Show(pet, isOwn: true);
    }

    /// <summary>Damage of the pet, as a percentage of its hero's damage.</summary>
    private static IEnumerable<string> DescribeDamage(PetLevelStats level)
    {
        foreach (var stat in (StatType[])[StatType.PhysicalDamage, StatType.MagicalDamage])
            if (level.GetStat(stat) is > 0 and var ratio)
                yield return $"<color={TextColors.Gold}>{(ratio * 100).ToString("0.#",
                    Text.Culture)}% {StatFormatter.GetStatName(stat)} {"of_hero".Localize()}</color>";
    }

    private static IEnumerable<string> DescribeInnateBonuses(Pet pet, RarityType rarity)
    {
        for (var i = 0; i < pet.Bonuses.Count; i++)
        {
            if (AssetPaths.PetBonusRanges.Get()!.Find(pet.Bonuses[i].Id, rarity) is not { } range) continue;
            var isActive = StatFormatter.IsBonusUnlocked(i, pet.Level);
            var bonus = StatFormatter.FormatBonusWithStat(range.GetMainStatModifier(pet.Bonuses[i]));
            yield return $"<color={(isActive ? TextColors.Primary : InactiveColor)}>{TextKeys.LEVEL_LABEL.Localize()} "
                + $"{StatFormatter.GetRequiredLevel(i)}: {bonus}</color>";
        }
    }
}
