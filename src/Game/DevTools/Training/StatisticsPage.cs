/*
 * Lists the hero's nonzero stats in three parallel text columns: name, value before the battle and
 * current value. F3 opens or closes the page, and Show rewrites all texts on opening and
 * periodically while it stays open.
 */
using System.Globalization;

namespace Eightfold;

/// <summary>What the stats of the training scene's hero come to, before the battle and in it, and his combat power.</summary>
public sealed class StatisticsPage : SceneComponent
{
    [FromTemplate] private TrainingScene? Training { get; set; }
    [FromTemplate] private SceneObject Page { get; set; } = null!;
    [FromTemplate] private Text Title { get; set; } = null!;
    [FromTemplate] private Text Power { get; set; } = null!;
    [FromTemplate] private Text Names { get; set; } = null!;
    [FromTemplate] private Text Values { get; set; } = null!;

    /// <summary>What counts now, with all that a battle has changed.</summary>
    [FromTemplate] private Text Now { get; set; } = null!;

    public void Switch()
    {
        Page.ActiveSelf = !Page.ActiveSelf;
        if (Page.ActiveSelf) Show();
    }

    protected override void OnEveryFrame()
    {
        // Every 15th frame is enough to follow changes in battle without rebuilding the texts each
        // frame.
        if (World.Input.WentDown(Key.F3)) Switch();
        else if (Page.ActiveSelf && World.Time.FrameNumber % 15 == 0) Show();
    }

    private void Show()
    {
        var hero = Training!.Hero;
        var stats = UnitStatsDisplay.GetHeroStat(hero.PlayerHero);
        // All three columns are built from this one sorted list, which keeps their lines aligned.
        // A stat that is zero before the battle stays hidden, even if the battle raises it.
        StatType[] shown = [.. stats.Keys.Where(stat => stat != StatType.None && stats[stat] != 0).Order()];
        Title.Value = $"{HeroBannerInfo.Of(hero.Id).HeroName}, level {hero.PlayerHero.Level}".ToUpperInvariant();
        Power.Value = UnitStatsDisplay.ComputeCombatPower(stats).ToString("N0", CultureInfo.InvariantCulture);
        Names.Value = string.Join('\n', shown);
        Values.Value = string.Join('\n', shown.Select(stat => Write(stats[stat])));
        Now.Value = string.Join('\n', shown.Select(stat => Write(hero.Stat.StatCollection.GetValue(stat))));
    }

    /// <summary>
    /// Small values keep up to three decimals, such as 0.125; from 10 on, they are whole numbers
    /// with separators, such as 1,234.
    /// </summary>
    private static string Write(float value) => value.ToString(MathF.Abs(value) < 10 ? "0.###" : "N0", CultureInfo.InvariantCulture);
}
