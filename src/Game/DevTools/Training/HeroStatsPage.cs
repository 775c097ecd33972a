/*
 * Builds a table with one row per stat, comparing the hero's level value, the bonus from each
 * source, the computed total and the current value in battle. F3 opens or closes the page, and
 * Show rebuilds the contents on opening and periodically while it stays open. Rows are created on
 * demand by GetRow and reused, and the Format methods turn values into cell texts.
 */
using System.Globalization;

namespace Eightfold;

/// <summary>Table of the training hero's stats with the contribution of each source, and the combat power.</summary>
public sealed class HeroStatsPage : SceneComponent
{
    /// <summary>
    /// Defines the order of the bonus columns in each stat row.
    /// </summary>
    private static readonly BonusSource[] Sources = Enum.GetValues<BonusSource>();

    private readonly List<HeroStatsRow> _rows = [];

    [FromTemplate] private TrainingScene? Training { get; set; }
    [FromTemplate] private SceneObject Page { get; set; } = null!;
    [FromTemplate] private Image Portrait { get; set; } = null!;
    [FromTemplate] private Text Title { get; set; } = null!;
    [FromTemplate] private Text Description { get; set; } = null!;
    [FromTemplate] private Text Power { get; set; } = null!;
    [FromTemplate] private Transform Rows { get; set; } = null!;

    /// <summary>Status effects and other bonuses that aren't stats.</summary>
    [FromTemplate] private Text Effects { get; set; } = null!;

    [FromTemplate] private Template Row { get; set; } = null!;

    /// <summary>Opens or closes the page.</summary>
    public void Switch()
    {
        Page.ActiveSelf = !Page.ActiveSelf;
        if (Page.ActiveSelf) Show();
    }

    protected override void OnEveryFrame()
    {
        // Refreshing every 15th frame keeps the battle values current without rebuilding the table
        // each frame.
        if (World.Input.WentDown(Key.F3)) Switch();
        else if (Page.ActiveSelf && World.Time.FrameNumber % 15 == 0) Show();
    }

    private void Show()
    {
        var hero = Training!.Hero;
        var (record, stats, profile) = (hero.PlayerHero, HeroStatCalculator.GetStats(hero.PlayerHero), HeroProfile.Of(hero.Id));
        Portrait.Sprite = profile.SquareIcon;
        Title.Content = $"{profile.GetLocalizedName()}  {record.Level}".ToUpperInvariant();
        Description.Content = hero.Description;
        Power.Content = HeroStatCalculator.ComputeCombatPower(stats).ToString("N0", CultureInfo.InvariantCulture);
        // The titles between Level and Hero must match the number and order of the values in
        // Sources, because the stat rows fill those columns from it.
        GetRow(0).Show(false, ["", "Level", "Raised", "Gear", "Runes", "Sets", "Skills", "Costume", "Pets", "Hero", "Now"]);
        var count = 1;
        // Stats whose computed total is zero are left out, even if the battle has changed them.
        // The row index is taken before count is incremented and the stripe is decided after, so
        // the first stat uses row 1, tests 2 and is striped.
        foreach (var stat in stats.Keys.Where(stat => stat != StatType.None && stats[stat] != 0).Order())
            GetRow(count++).Show(count % 2 == 0,
            [
                ToReadableText(stat.ToString()), FormatValue(stat, HeroLevelConfig.Of(hero.Id).GetLevelStats(record.Level).GetStat(stat)),
                .. Sources.Select(source => FormatBonus(record, stat, source)),
                FormatValue(stat, stats[stat]), FormatValue(stat, hero.Stats.StatCollection.GetValue(stat)),
            ]);
        // Hides rows left over from an earlier refresh that listed more stats.
        for (var i = 0; i < _rows.Count; i++) _rows[i].Object.ActiveSelf = i < count;
        Effects.Content = string.Join(
            "   ·   ", HeroBonuses.Of(record).SelectMany(bonus => bonus.Modifier.Effects.Select(effect => Describe(bonus.Source, effect))));
    }

    /// <summary>
    /// Creates rows up to the index, so their order under the parent matches the list.
    /// </summary>
    private HeroStatsRow GetRow(int index)
    {
        while (_rows.Count <= index) _rows.Add(Row.Create(Rows).Get<HeroStatsRow>()!);
        return _rows[index];
    }

    /// <summary>Formats the flat and the percentage bonus that a source, such as gear, adds to a stat.</summary>
    private static string FormatBonus(PlayerHero hero, StatType stat, BonusSource source)
    {
        List<ModifierStat> bonuses = [.. HeroBonuses.Of(hero).Where(bonus => bonus.Source == source).SelectMany(bonus => bonus.Modifier.Stats)];
        // A raw bonus of 0 and a factor of 1 mean no change and are left blank. For a stat that
        // isn't a fraction, 60 and 1.15 give "+60 +15%"; Trim removes the leading space if there
        // is only a percentage.
        var (raw, factor) = HeroStatCalculator.CombineBonuses((int)stat, AffectType.Player, hero.HeroId, bonuses);
        return $"{(raw == 0 ? "" : "+" + FormatValue(stat, raw))}{(factor == 1 ? "" : $" +{factor - 1:0.#%}")}".Trim();
    }

    /// <summary>
    /// The chance is added only if the effect isn't certain: 0.25 appears as 25%.
    /// </summary>
    private static string Describe(BonusSource source, EffectData effect) =>
        $"{source}: {ToReadableText(effect.EffectId.ToString())}{(effect.ApplyChance < 1 ? $" {effect.ApplyChance:0%}" : "")}";

    /// <summary>
    /// Zero gives an empty cell. A fraction of 0.125 becomes 12.5%; other values keep up to two
    /// decimals below 10, such as 7.25, and are rounded to whole numbers with separators from
    /// there, such as 1,234.
    /// </summary>
    private static string FormatValue(StatType stat, float value) => value == 0 ? ""
        : StatFormatter.IsFraction(stat) ? value.ToString("0.#%", CultureInfo.InvariantCulture)
        : value.ToString(MathF.Abs(value) < 10 ? "0.##" : "N0", CultureInfo.InvariantCulture);

    /// <summary>Converts "PhysicalDamage" to "Physical damage".</summary>
    private static string ToReadableText(string name) =>
        string.Concat(name.Select((character, i) => i > 0 && char.IsUpper(character) ? $" {char.ToLowerInvariant(character)}" : $"{character}"));
}
