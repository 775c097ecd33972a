namespace Eightfold;

/// <summary>Upgradeable stat on the ring around the hero, with its level and the price of the next one.</summary>
public sealed class AttributeUpgrade : SceneComponent
{
    private static readonly Color Plain = Color.Hex("#E9E4FF");

    public StatType StatType { get; set; }

    public Action<AttributeUpgrade>? Pressed { get; set; }

    [FromTemplate] private Button Button { get; set; } = null!;
    [FromTemplate] private SceneObject Chosen { get; set; } = null!;
    [FromTemplate] private Image Icon { get; set; } = null!;
    [FromTemplate] private Text Level { get; set; } = null!;
    [FromTemplate] private Text Label { get; set; } = null!;
    [FromTemplate] private PriceLabel Price { get; set; } = null!;
    [FromTemplate] private Text Hint { get; set; } = null!;
    [FromTemplate] private SceneObject Dot { get; set; } = null!;
    [FromTemplate] private SceneObject Burst { get; set; } = null!;

    /// <param name="next">Change to the account for one more level, with its price.</param>
    public void Show(PlayerHero hero, AccountChange next, bool isChosen)
    {
        Chosen.ActiveSelf = isChosen;
        Icon.Color = isChosen ? Ink.Gold : Plain;
        Level.Content = $"{hero.GetStatsUpgradeLevel(StatType)}";
        Label.Content = OptHelper.GetNameStat(StatType);
        Price.Show(next.Costs.FirstOrDefault(cost => cost.MoneyType == MoneyType.SoulUpgrade));
        Hint.Content = next.Refusal == LogicCode.HERO_LEVEL_NOT_ENOUGH ? UtilityGame.Format("required_level".Localize(), hero.Level + 1) : "";
        Dot.ActiveSelf = next.IsPossible && ResourcesUtil.Instance.IsEnough([.. next.Costs]);
    }

    public void Celebrate() => Burst.Restart();

    protected override void OnCreated()
    {
        Icon.Sprite = World.Assets.Sprite($"stats/{StatType.ToString().ToLowerInvariant()}");
        Button.Clicked.Add(_ => Pressed?.Invoke(this));
    }
}
