/*
 * Describes one pet from three sources: its item record for name and rarity, the level table from
 * PetFeeding for stats and experience, and the pet itself. Show fills the texts and skills, then
 * ShowStats the two stat columns and ShowGrowth the bar with its PetBonusMarker cells. Samples,
 * which have UId 0, get no assignment text and no growth section. For other pets, a null
 * assignedHero means that the pet is free.
 */
namespace Eightfold;

/// <summary>Details of a pet: rarity, level, assigned hero, stats, skills, and the bonuses that unlock as it grows.</summary>
public sealed class PetCard : SceneComponent
{
    /// <summary>Stats in display order.</summary>
    private static readonly StatType[] ShownStats = [StatType.PhysicalDamage, StatType.MagicalDamage, StatType.CriticalRate, StatType.CriticalDamage];

    private CellList<PetBonusMarker> _bonusMarkers = null!;

    [FromTemplate] private InventoryCell Cell { get; set; } = null!;
    [FromTemplate] private Text NameText { get; set; } = null!;
    [FromTemplate] private Text RarityText { get; set; } = null!;
    [FromTemplate] private Text LevelText { get; set; } = null!;
    [FromTemplate] private Text StatNames { get; set; } = null!;
    [FromTemplate] private Text StatValues { get; set; } = null!;
    [FromTemplate] private PetSkillView ActiveSkill { get; set; } = null!;
    [FromTemplate] private PetSkillView PassiveSkill { get; set; } = null!;
    [FromTemplate] private SceneObject GrowthSection { get; set; } = null!;
    [FromTemplate] private ProgressBar Experience { get; set; } = null!;
    [FromTemplate] private Transform Bonuses { get; set; } = null!;
    [FromTemplate] private Template BonusTemplate { get; set; } = null!;

    /// <param name="assignedHero">Hero to whom the pet is assigned, or null.</param>
    public void Show(Pet pet, PlayerHero? assignedHero)
    {
        var (record, levels) = (ItemRecords.Find(ResourceType.Pet, pet.PetId)!, PetFeeding.LevelsOf(pet, DataAccountPlayer.Rules));
        Cell.LoadItem(pet);
        NameText.Content = record.Name;
        NameText.Color = ItemHelper.GetRarityColor(record.Rarity);
        RarityText.Content = $"<color=#{ItemHelper.GetRarityColorHex(record.Rarity)}>{ItemHelper.GetRarityName(record.Rarity)}</color>  "
            + DescribeAssignment(pet, assignedHero);
        LevelText.Content = $"{TextKeys.LEVEL.Localize()} {pet.Level}<color={TextColors.Secondary}>/{levels.MaxLevel}</color>"
            + (pet.IsAdult ? "" : $"  <color={TextColors.Secondary}>{UtilityGame.Format("grows_up_at".Localize(), record.AdultLevel)}</color>");
        ShowStats(levels.GetLevelStats(pet.Level));
        ActiveSkill.ShowActive(pet);
        PassiveSkill.ShowPassive(pet);
        ShowGrowth(pet, levels, record.Rarity);
    }

    protected override void OnCreated() => _bonusMarkers = new CellList<PetBonusMarker>(BonusTemplate, Bonuses);

    /// <summary>Tells to which hero the pet is assigned. Empty for samples in the gallery.</summary>
    private static string DescribeAssignment(Pet pet, PlayerHero? assignedHero) => pet.UId == 0 ? ""
        : assignedHero is null ? "freedom".Localize()
            : UtilityGame.Format("following".Localize(), HeroProfile.Of(assignedHero.HeroId).GetLocalizedName());

    private void ShowStats(PetLevelStats level)
    {
        // Stats at zero are left out. Both columns are built from this one list, so each name
        // stays beside its value.
        var shown = ShownStats.Where(stat => level.GetStat(stat) > 0).ToList();
        StatNames.Content = string.Join('\n', shown.Select(StatFormatter.GetStatName));
        // Stats are fractions: 0.255 is written as 25.5%, and 0.3 as 30%. Physical and magical
        // damage get a suffix that marks them as relative to the hero.
        StatValues.Content = string.Join('\n', shown.Select(stat => string.Create(Text.Culture, $"{level.GetStat(stat) * 100:0.#}%")
            + (stat is StatType.PhysicalDamage or StatType.MagicalDamage ? $" <color={TextColors.Secondary}>{"of_hero".Localize()}</color>" : "")));
    }

    private void ShowGrowth(Pet pet, PetLevelTable levels, RarityType rarity)
    {
        GrowthSection.ActiveSelf = pet.UId != 0;
        if (!GrowthSection.ActiveSelf) return;
        var levelExp = levels.GetLevelStats(pet.Level).RequiredExp;
        // At the top level there is no next entry to look up. With long.MaxValue the fraction
        // below is practically zero, so the bar shows (MaxLevel - 1) / (MaxLevel - 1), which is
        // full.
        var nextLevelExp = pet.Level < levels.MaxLevel ? levels.GetLevelStats(pet.Level + 1).RequiredExp : long.MaxValue;
        // Each level takes an equal share of the bar, however much experience it needs. A level 3
        // pet with 150 experience, thresholds of 100 and 200 and a MaxLevel of 11 gives (2 + 0.5)
        // / 10 = 0.25.
        Experience.SetInstantly((pet.Level - 1 + (float)(pet.Exp - levelExp) / (nextLevelExp - levelExp)) / (levels.MaxLevel - 1));
        _bonusMarkers.Show(pet.Bonuses, (cell, bonus) => cell.Show(pet, pet.Bonuses.IndexOf(bonus), rarity, levels.MaxLevel));
    }
}
