/*
 * Shows one stat of a hero and reports presses to its owner through Pressed. The owner sets
 * StatType, then calls Show with the hero and a precomputed change for the next level, from which
 * price, hint and dot are derived. Nothing is bought here; a press only passes this object on.
 */
namespace Eightfold;

/// <summary>Upgradeable stat on the ring around the hero, with its level and the price of the next level.</summary>
public sealed class AttributeUpgrade : SceneComponent
{
    private static readonly Color DefaultColor = Color.Hex("#E9E4FF");

    public StatType StatType { get; set; }

    public Action<AttributeUpgrade>? Pressed { get; set; }

    [FromTemplate] private Button Button { get; set; } = null!;
    [FromTemplate] private SceneObject SelectedHighlight { get; set; } = null!;
    [FromTemplate] private Image Icon { get; set; } = null!;
    [FromTemplate] private Text Level { get; set; } = null!;
    [FromTemplate] private Text Label { get; set; } = null!;
    [FromTemplate] private PriceLabel Price { get; set; } = null!;

    /// <summary>Hero level that the next upgrade requires.</summary>
    [FromTemplate] private Text Hint { get; set; } = null!;

    [FromTemplate] private SceneObject UpgradeDot { get; set; } = null!;
    [FromTemplate] private SceneObject UpgradeEffect { get; set; } = null!;

    /// <param name="nextLevel">Change to the account for one more level, with its price.</param>
    public void Show(PlayerHero hero, AccountChange nextLevel, bool isSelected)
    {
        SelectedHighlight.ActiveSelf = isSelected;
        Icon.Color = isSelected ? TextColors.Gold : DefaultColor;
        Level.Content = $"{hero.GetStatUpgradeLevel(StatType)}";
        Label.Content = StatFormatter.GetStatName(StatType);
        Price.Show(nextLevel.Costs.FirstOrDefault(cost => cost.MoneyType == MoneyType.SoulUpgrade));
        // Other reasons for refusal leave the hint empty. A hero at level 7 who is refused for the
        // level gets a hint that names level 8.
        Hint.Content = nextLevel.Result == LogicCode.HERO_LEVEL_NOT_ENOUGH ? UtilityGame.Format("required_level".Localize(), hero.Level + 1) : "";
        // Checks the full list of costs, whereas the price label shows just the SoulUpgrade one.
        UpgradeDot.ActiveSelf = nextLevel.IsPossible && ResourcesUtil.Instance.CanAfford([.. nextLevel.Costs]);
    }

    public void PlayUpgradeEffect() => UpgradeEffect.Restart();

    protected override void OnCreated()
    {
        // Read once, so StatType must be set before this runs; a later change would alter the
        // label but not the icon.
        Icon.Sprite = World.Assets.Sprite($"stats/{StatType.ToString().ToLowerInvariant()}");
        Button.Clicked.Add(_ => Pressed?.Invoke(this));
    }
}
