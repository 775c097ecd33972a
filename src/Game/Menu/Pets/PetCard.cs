namespace Eightfold;

/// <summary>Details of a pet: rarity, level, assigned hero, stats, skills, and the bonuses that unlock as it grows.</summary>
public sealed class PetCard : SceneComponent
{
    /// <summary>Stats in display order.</summary>
    private static readonly StatType[] Shown = [StatType.PhysicalDamage, StatType.MagicalDamage, StatType.CriticalRate, StatType.CriticalDamage];

    private CellList<PetTalent> _talents = null!;

    [FromTemplate] private ModuleItemAccessory Cell { get; set; } = null!;
    [FromTemplate] private Text NameText { get; set; } = null!;
    [FromTemplate] private Text RarityText { get; set; } = null!;
    [FromTemplate] private Text LevelText { get; set; } = null!;
    [FromTemplate] private Text StatNames { get; set; } = null!;
    [FromTemplate] private Text StatValues { get; set; } = null!;
    [FromTemplate] private PetSkillView Active { get; set; } = null!;
    [FromTemplate] private PetSkillView Passive { get; set; } = null!;
    [FromTemplate] private SceneObject Growth { get; set; } = null!;
    [FromTemplate] private ProgressBar Experience { get; set; } = null!;
    [FromTemplate] private Transform Talents { get; set; } = null!;
    [FromTemplate] private Template TalentTemplate { get; set; } = null!;

    /// <param name="follows">Hero to whom the pet is assigned, or null.</param>
    public void Show(Pet pet, PlayerHero? follows)
    {
        var (kind, levels) = (ItemRecords.Find(TypeResources.Pet, pet.PetId)!, PetFeeding.LevelsOf(pet, DataAccountPlayer.Rules));
        Cell.LoadItem(pet);
        NameText.Content = kind.Name;
        NameText.Color = ItemHelper.GetRarityColor(kind.Rarity);
        RarityText.Content = $"<color=#{ItemHelper.GetStringColorRarity(kind.Rarity)}>{ItemHelper.GetRarityName(kind.Rarity)}</color>  {StateOf(pet, follows)}";
        LevelText.Content = $"{Keys.LEVEL.Localize()} {pet.Level}<color={Ink.Pale}>/{levels.MaxLevel}</color>"
            + (pet.CanAwaken ? "" : $"  <color={Ink.Pale}>{UtilityGame.Format("grows_up_at".Localize(), kind.AdultLevel)}</color>");
        ShowStats(levels.GetPetDataLevel(pet.Level));
        Active.ShowActive(pet);
        Passive.ShowPassive(pet);
        ShowGrowth(pet, levels, kind.Rarity);
    }

    protected override void OnCreated() => _talents = new CellList<PetTalent>(TalentTemplate, Talents);

    /// <summary>Tells to which hero the pet is assigned. Empty for samples in the gallery.</summary>
    private static string StateOf(Pet pet, PlayerHero? follows) => pet.UId == 0 ? ""
        : follows is null ? "freedom".Localize() : UtilityGame.Format("following".Localize(), HeroBannerInfo.Of(follows.HeroId).GetHeroNameLocalized());

    private void ShowStats(PetDataLevel level)
    {
        var shown = Shown.Where(stat => level.GetStat(stat) > 0).ToList();
        StatNames.Content = string.Join('\n', shown.Select(OptHelper.GetNameStat));
        StatValues.Content = string.Join('\n', shown.Select(stat => string.Create(Text.Culture, $"{level.GetStat(stat) * 100:0.#}%")
            + (stat is StatType.PhysicalDamage or StatType.MagicalDamage ? $" <color={Ink.Pale}>{"of_hero".Localize()}</color>" : "")));
    }

    private void ShowGrowth(Pet pet, PetDataAsset levels, RarityType rarity)
    {
        Growth.ActiveSelf = pet.UId != 0;
        if (!Growth.ActiveSelf) return;
        var (now, next) = (levels.GetPetDataLevel(pet.Level).Exp, pet.Level < levels.MaxLevel ? levels.GetPetDataLevel(pet.Level + 1).Exp : long.MaxValue);
        Experience.SetInstantly((pet.Level - 1 + (float)(pet.Exp - now) / (next - now)) / (levels.MaxLevel - 1));
        _talents.Show(pet.ListOpt, (cell, talent) => cell.Show(pet, pet.ListOpt.IndexOf(talent), rarity, levels.MaxLevel));
    }
}
