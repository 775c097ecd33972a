/*
 * Lists the hero's upgradeable stats, describes the chosen one on the board and buys levels for
 * it. Show has to run before a press or purchase, since it stores the hero that the handlers from
 * OnCreated read. Next only plans a change, for display and for the message about missing
 * currency, while Raise buys through HeroInteractsHandler and then has the hall celebrate.
 */
namespace Eightfold;

/// <summary>Stat page of a hero: the upgradeable stats on a ring around the hero, and details of the selected one.</summary>
public sealed class StatUpgradeCharacter : HeroPage
{
    private PlayerHero _hero = null!;
    private AttributeUpgrade _chosen = null!;

    [FromTemplate] private AttributeUpgrade[] Attributes { get; set; } = [];
    [FromTemplate] private GrowthBoard Board { get; set; } = null!;
    [FromTemplate] private Button ResetButton { get; set; } = null!;

    public override void Show(PlayerHero hero)
    {
        _hero = hero;
        foreach (var attribute in Attributes) attribute.Show(hero, Next(attribute.StatType), attribute == _chosen);
        ShowChosen();
    }

    protected override void OnCreated()
    {
        // The board describes the chosen attribute at each Show, so there must be one from the
        // start; an empty Attributes array would throw here.
        _chosen = Attributes[0];
        foreach (var attribute in Attributes)
            attribute.Pressed = pressed =>
            {
                _chosen = pressed;
                Show(_hero);
            };
        Board.Wanted = Raise;
        // The handler reads the hero when the button is pressed, so this one registration serves
        // whichever hero is shown.
        ResetButton.Clicked.Add(_ => HeroReset.Ask(StatGrowth.IsRaised(_hero), "reset_stats_ask", StatGrowth.Refund(_hero, DataAccountPlayer.Rules),
            done => HeroInteractsHandler.ResetStatHero(_hero.HeroId, done), Hall.Refresh));
    }

    private AccountChange Next(StatType stat, int levels = 1) =>
        StatGrowth.Raise(DataAccountPlayer.Own, _hero.HeroId, new Dictionary<int, int> { [(int)stat] = levels }, DataAccountPlayer.Rules);

    private void ShowChosen()
    {
        var (stat, level) = (_chosen.StatType, _hero.GetStatsUpgradeLevel(_chosen.StatType));
        var levels = Loaders.StatUpgradeData.Get()!;
        // Without data for the next level, next is null, which stands for the highest level
        // throughout this method: no increase is shown, and the board gives that as the reason.
        var (now, next) = (levels.GetStatUpgradeData(stat, level)?.BonusStat ?? 0, levels.GetStatUpgradeData(stat, level + 1)?.BonusStat);
        var power = UnitStatsDisplay.GetCombatPower(_hero);
        // Only the gain over the current bonus is added to the hero's stats: with totals of 12 and
        // 15, the modifier is 3.
        var grown = next is null ? power
            : UnitStatsDisplay.ComputeCombatPower(UnitStatsDisplay.GetStatAfterAdd(_hero,
                new ModifierStat(AffectType.Player, (int)stat, CalculationType.Raw, next.Value - now, _hero.HeroId)));
        Board.Show(World.Assets.Sprite($"stats/{stat.ToString().ToLowerInvariant()}"), Ink.Gold, OptHelper.GetNameStat(stat),
            $"{Keys.LEVEL.Localize()} {level}", "",
        [
            new(OptHelper.GetNameStat(stat), Write(now), next is null ? "" : Write(next.Value - now)),
            new("power".Localize(), power.Format(), next is null ? "" : $"+{(grown - power).Format()}"),
        ]);
        // The board offers prices if one level is possible, and also gets the plan for 10 levels
        // with whether the hero's level allows them. So a hero at level 12 with the stat at 5 is
        // offered one level, but AllowsMore(10) is false.
        var deal = Next(stat);
        if (deal.IsPossible) Board.Offer(deal, Next(stat, 10), AllowsMore(10));
        else if (next is null) Board.Refuse("highest_level".Localize(), isHighest: true);
        else Board.Refuse(UtilityGame.Format("required_level".Localize(), _hero.Level + 1));
    }

    /// <summary>Formats a bonus with up to two decimals, because some stats rise by less than 1 per level.</summary>
    private static string Write(float bonus) => string.Create(Text.Culture, $"+{bonus:0.##}");

    private bool AllowsMore(int levels) => _hero.Level >= _hero.GetStatsUpgradeLevel(_chosen.StatType) + levels;

    /// <summary>Buys levels one at a time, until the currency runs out.</summary>
    private void Raise(int levels)
    {
        // Several levels are refused as a whole before anything is bought. A single level skips
        // this check and depends on the result of UpgradeStatHero.
        if (levels > 1 && !AllowsMore(levels))
        {
            AndroidUtils.ShowToast(Keys.WARNING_NOT_ENOUGH_LEVEL.Localize());
            return;
        }
        var raised = 0;
        while (raised < levels && HeroInteractsHandler.UpgradeStatHero(_hero.HeroId, _chosen.StatType)) raised++;
        // The loop stops at the first failed purchase, and the plan for one further level tells
        // the dialog what is missing. Levels bought before that are kept, so the effects are
        // skipped only if there were none.
        if (raised < levels) HeroReset.TellMissing(Next(_chosen.StatType));
        if (raised == 0) return;
        SoundManager.Instance.PlayAudioSE(TypeSoundSE.BuyPackage);
        _chosen.Celebrate();
        Hall.Celebrate();
    }
}
