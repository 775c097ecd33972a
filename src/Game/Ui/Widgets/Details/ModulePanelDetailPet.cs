namespace Eightfold;

/// <summary>Popup with the details of a pet: level, hero, skills and innate bonuses.</summary>
public sealed class ModulePanelDetailPet : AnimatorUGUIPanel
{
    private static readonly Color Asleep = Color.Hex("#6A7289");

    [FromTemplate] private ModuleItemAccessory Cell { get; set; } = null!;
    [FromTemplate] private Text NameText { get; set; } = null!;
    [FromTemplate] private Text RarityText { get; set; } = null!;
    [FromTemplate] private Text LevelText { get; set; } = null!;
    [FromTemplate] private Text FollowText { get; set; } = null!;
    [FromTemplate] private Text Stats { get; set; } = null!;
    [FromTemplate] private PetSkillView Active { get; set; } = null!;
    [FromTemplate] private PetSkillView Passive { get; set; } = null!;

    /// <summary>Buttons for the player's own pets.</summary>
    [FromTemplate] private SceneObject Actions { get; set; } = null!;

    /// <param name="follows">Hero whom the pet accompanies; null for none. For the player's own pets it may be omitted.</param>
    /// <param name="isOwn">Whether the pet belongs to the player, so that buttons for it are shown.</param>
    public void Show(Pet pet, PlayerHero? follows = null, bool isOwn = false)
    {
        if (isOwn) follows ??= DataAccountPlayer.Own.Heroes.Heroes.Find(hero => hero.Pets.Contains(pet));
        var (kind, levels) = (ItemRecords.Find(TypeResources.Pet, pet.PetId)!, Loaders.PetDataAsset.Get(pet.PetId)!);
        Cell.LoadItem(pet);
        NameText.Content = kind.Name;
        NameText.Color = RarityText.Color = ItemHelper.GetRarityColor(kind.Rarity);
        RarityText.Content = ItemHelper.GetRarityName(kind.Rarity);
        LevelText.Content = $"{Keys.LEVEL.Localize()} {pet.Level} <color={Ink.Pale}>/ {levels.MaxLevel}</color>";
        FollowText.Content = follows is null
            ? $"{"status".Localize()}: {"freedom".Localize()}"
            : UtilityGame.Format("following".Localize(), HeroBannerInfo.Of(follows.HeroId).GetHeroNameLocalized());
        Stats.Content = string.Join('\n', Strength(levels.GetPetDataLevel(pet.Level)).Concat(Born(pet, kind.Rarity)));
        Active.ShowActive(pet);
        Passive.ShowPassive(pet);
        Actions.ActiveSelf = isOwn;
    }

    /// <summary>Called by a button. Opens the pet collection.</summary>
    public void OpenPets()
    {
        Close();
        MainMenuCanvas.Open(MainMenuPanelType.PetInventoryScreen);
    }

    /// <summary>Damage of the pet, as a percentage of its hero's damage.</summary>
    private static IEnumerable<string> Strength(PetDataLevel level)
    {
        foreach (var stat in (StatType[])[StatType.PhysicalDamage, StatType.MagicalDamage])
            if (level.GetStat(stat) is > 0 and var share)
                yield return $"<color={Ink.Gold}>{(share * 100).ToString("0.#", Text.Culture)}% {OptHelper.GetNameStat(stat)} {"of_hero".Localize()}</color>";
    }

    private static IEnumerable<string> Born(Pet pet, RarityType rarity)
    {
        for (var i = 0; i < pet.ListOpt.Count; i++)
        {
            if (Loaders.PetOptData.Get()!.Find(pet.ListOpt[i].Id, rarity) is not { } range) continue;
            var isAwake = OptHelper.IsEnabledOpt(i, pet.Level);
            yield return $"<color={(isAwake ? Ink.Bright : Asleep)}>{Keys.LV.Localize()} {OptHelper.GetLevelOfOpt(i)}: {OptHelper.GetLineContentStatBonus(range.GetModifierStat(pet.ListOpt[i]))}</color>";
        }
    }
}
