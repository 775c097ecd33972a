/*
 * Shows the hero's stats, with the price and effect of raising the selected one, and carries out
 * upgrades and resets. Show stores the hero, gives each attribute its plan for one level and then
 * fills the details, so the handlers set up in OnCreated work on the hero shown last. Plans only
 * tell what an upgrade would do; the purchase itself goes through HeroRequests. After a purchase,
 * Celebrate on the screen refreshes the page.
 */
namespace Eightfold;

/// <summary>Stat page of a hero: the upgradeable stats on a ring around the hero, and details of the selected one.</summary>
public sealed class StatPage : HeroPage
{
    private PlayerHero _hero = null!;
    private AttributeUpgrade _selected = null!;

    [FromTemplate] private AttributeUpgrade[] Attributes { get; set; } = [];
    [FromTemplate] private UpgradePanel Details { get; set; } = null!;
    [FromTemplate] private Button ResetButton { get; set; } = null!;

    public override void Show(PlayerHero hero)
    {
        _hero = hero;
        foreach (var attribute in Attributes) attribute.Show(hero, PlanUpgrade(attribute.StatType), attribute == _selected);
        ShowSelected();
    }

    protected override void OnCreated()
    {
        // Show needs a selection, so the first attribute is selected here; the template must have
        // at least one.
        _selected = Attributes[0];
        foreach (var attribute in Attributes)
            attribute.Pressed = pressed =>
            {
                // Redrawing the page moves the highlight and updates the details together.
                // Pressing the selected attribute again keeps it selected.
                _selected = pressed;
                Show(_hero);
            };
        Details.UpgradeRequested = Upgrade;
        ResetButton.Clicked.Add(_ =>
            HeroUpgradeDialogs.ConfirmReset(StatGrowth.HasUpgrades(_hero), "reset_stats_ask", StatGrowth.Refund(_hero, DataAccountPlayer.Rules),
            done => HeroRequests.ResetStatHero(_hero.HeroId, done), HeroScreen.Refresh));
    }

    private AccountChange PlanUpgrade(StatType stat, int levels = 1) =>
        StatGrowth.Upgrade(DataAccountPlayer.Account, _hero.HeroId, new Dictionary<int, int> { [(int)stat] = levels }, DataAccountPlayer.Rules);

    private void ShowSelected()
    {
        var (stat, level) = (_selected.StatType, _hero.GetStatUpgradeLevel(_selected.StatType));
        var levels = AssetPaths.StatUpgradeData.Get()!;
        // Bonuses are totals for a level, so the gain is a difference: totals of 12 and 15 are
        // shown as +12 and +3. A missing entry counts as 0 for the current level, and as the end
        // of the upgrades for the next one.
        var (currentBonus, nextBonus) = (levels.GetStatUpgradeData(stat, level)?.TotalBonus ?? 0, levels.GetStatUpgradeData(stat, level + 1)?.TotalBonus);
        // Rounded before the subtraction, so that the increase is the difference between the displayed numbers.
        var power = Math.Round(HeroStatCalculator.GetCombatPower(_hero));
        // Powers of 100.4 and 101.6 become 100 and 102, so the increase shown is 2 and not 1.2.
        var nextPower = nextBonus is null ? power : Math.Round(HeroStatCalculator.ComputeCombatPower(HeroStatCalculator.GetStatsWithBonus(
            _hero, new ModifierStat(AffectType.Player, (int)stat, CalculationType.Raw, nextBonus.Value - currentBonus, _hero.HeroId))));
        Details.Show(World.Assets.Sprite($"stats/{stat.ToString().ToLowerInvariant()}"), TextColors.Gold, StatFormatter.GetStatName(stat),
            $"{TextKeys.LEVEL.Localize()} {level}", "",
        [
            new(StatFormatter.GetStatName(stat), FormatBonus(currentBonus), nextBonus is null ? "" : FormatBonus(nextBonus.Value - currentBonus)),
            new("power".Localize(), power.Format(), nextBonus is null ? "" : $"+{(nextPower - power).Format()}"),
        ]);
        var change = PlanUpgrade(stat);
        // The plan for one level decides between prices and a reason. The missing next level is
        // checked before the hero's level, because a higher hero level wouldn't help there.
        // Otherwise a hero at level 7 is told that level 8 is required.
        if (change.IsPossible) Details.ShowPrices(change, PlanUpgrade(stat, 10), IsHeroLevelEnough(10));
        else if (nextBonus is null) Details.ShowReason("highest_level".Localize(), isMaxLevel: true);
        else Details.ShowReason(UtilityGame.Format("required_level".Localize(), _hero.Level + 1));
    }

    /// <summary>Formats a bonus with up to two decimals, because some stats rise by less than 1 per level.</summary>
    private static string FormatBonus(float bonus) => string.Create(Text.Culture, $"+{bonus:0.##}");

    /// <summary>
    /// A hero at level 20 can raise a stat from 10 by 10 levels, but not from 11, as that would end
    /// at 21.
    /// </summary>
    private bool IsHeroLevelEnough(int levels) => _hero.Level >= _hero.GetStatUpgradeLevel(_selected.StatType) + levels;

    /// <summary>Buys levels one at a time, until the currency runs out.</summary>
    private void Upgrade(int levels)
    {
        if (levels > 1 && !IsHeroLevelEnough(levels))
        {
            Toasts.Show(TextKeys.WARNING_NOT_ENOUGH_LEVEL.Localize());
            return;
        }
        var boughtLevels = 0;
        while (boughtLevels < levels && HeroRequests.UpgradeStatHero(_hero.HeroId, _selected.StatType)) boughtLevels++;
        // A purchase can end early: if 4 of 10 levels were bought, the dialog about the missing
        // currency opens, and the 4 levels are still celebrated below.
        if (boughtLevels < levels) HeroUpgradeDialogs.ShowMissingCurrency(PlanUpgrade(_selected.StatType));
        if (boughtLevels == 0) return;
        SoundManager.Instance.PlaySound(SoundType.BuyPackage);
        _selected.PlayUpgradeEffect();
        HeroScreen.Celebrate();
    }
}
