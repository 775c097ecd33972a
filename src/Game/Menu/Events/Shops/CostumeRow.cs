namespace Eightfold;

/// <summary>Costume that is for sale: icon, name, and the hero who can wear it.</summary>
public sealed class CostumeRow : SceneComponent
{
    [FromTemplate] private ModuleItemReward? Icon { get; set; }
    [FromTemplate] private Text CostumeName { get; set; } = null!;
    [FromTemplate] private Text HeroLabel { get; set; } = null!;

    public void Show(Resource costume)
    {
        Icon.OrNull()?.InitData(costume);
        CostumeName.Content = ItemTexts.GetName(costume.Type, costume.Id);
        CostumeName.Color = ItemHelper.GetRarityColor(ItemHelper.GetRarity(costume.Type, costume.Id));
        HeroLabel.Content = DescribeHero(costume);
    }

    /// <summary>Returns the id of the hero who can wear the costume; null for other items.</summary>
    internal static int? HeroIdOf(Resource item) => item.Type == ResourceType.Costume ? ItemRecords.Find(item.Type, item.Id)?.RequiredHeroId : null;

    internal static string DescribeHero(Resource item) => HeroIdOf(item) is not { } heroId ? ""
        : PlayerContext.Local.Account.Heroes.IsUnlocked(heroId) ? UtilityGame.Format("for_hero".Localize(), HeroName(heroId))
        : $"<color={TextColors.Bad}>{UtilityGame.Format("hero_not_owned".Localize(), HeroName(heroId))}</color>";

    private static string HeroName(int heroId) => ItemTexts.GetName(ResourceType.Hero, heroId);

    protected override void OnCreated() => Icon.OrNull()?.SetOnClick(RewardDetails.ShowDetailOfCell);
}
