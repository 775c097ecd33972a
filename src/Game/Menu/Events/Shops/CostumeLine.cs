namespace Eightfold;

/// <summary>Costume that is for sale: icon, name, and the hero who can wear it.</summary>
public sealed class CostumeLine : SceneComponent
{
    [FromTemplate] private ModuleItemReward? Thing { get; set; }
    [FromTemplate] private Text CostumeName { get; set; } = null!;
    [FromTemplate] private Text Wearer { get; set; } = null!;

    public void Show(Resource costume)
    {
        Thing.OrNull()?.InitData(costume);
        CostumeName.Content = ThingTexts.GetLocalizeFromType(costume.Type, costume.Id);
        CostumeName.Color = ItemHelper.GetRarityColor(ItemHelper.GetRarityByResource(costume.Type, costume.Id));
        Wearer.Content = ForWhom(costume);
    }

    /// <summary>Returns the id of the hero who can wear the costume; null for other items.</summary>
    internal static int? HeroOf(Resource thing) => thing.Type == TypeResources.Costume ? ItemRecords.Find(thing.Type, thing.Id)?.RequiredHeroId : null;

    internal static string ForWhom(Resource thing) => HeroOf(thing) is not { } hero ? ""
        : PlayerContext.Local.Account.Heroes.IsUnlock(hero) ? UtilityGame.Format("for_hero".Localize(), HeroName(hero))
        : $"<color={Ink.Bad}>{UtilityGame.Format("hero_not_owned".Localize(), HeroName(hero))}</color>";

    private static string HeroName(int hero) => ThingTexts.GetLocalizeFromType(TypeResources.Hero, hero);

    protected override void OnCreated() => Thing.OrNull()?.SetOnClick(RewardDetails.OnClickReward);
}
