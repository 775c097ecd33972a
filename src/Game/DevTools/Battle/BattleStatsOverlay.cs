/*
 * Shows running battle figures: damage totals for all the team's heroes together, and position,
 * attack speed and experience for the controlled one. Combat events feed the counters and the last
 * target, which the frame step then reads and writes to the texts.
 */
using R3;

namespace Eightfold;

/// <summary>Debug overlay with battle statistics. Each line is activated separately.</summary>
public sealed class BattleStatsOverlay : SceneComponent
{
    private readonly DamageCounter _damageDealt = new(), _damageTaken = new();
    private readonly HashSet<PlayerController> _trackedHeroes = [];
    /// <summary>
    /// Whoever was last damaged by any tracked hero, not just by the controlled one.
    /// </summary>
    private BaseCharacterController? _lastTarget;

    [FromTemplate] private Text DamageDealt { get; set; } = null!;
    [FromTemplate] private Text DamageTaken { get; set; } = null!;
    [FromTemplate] private Text TargetHealth { get; set; } = null!;
    [FromTemplate] private Text Position { get; set; } = null!;
    [FromTemplate] private Text AttackSpeed { get; set; } = null!;
    [FromTemplate] private Text BattleTime { get; set; } = null!;
    [FromTemplate] private Text Experience { get; set; } = null!;

    protected override void OnEveryFrame()
    {
        // Checked each frame so that heroes who join later are heard as well; Add is true only the
        // first time, which gives one subscription per hero.
        foreach (var hero in BattleDebugTools.Heroes)
            if (_trackedHeroes.Add(hero)) hero.CombatEvents.SubscribeAll(OnCharacterEvent, isPermanent: true).AddTo(this);
        _damageDealt.Update();
        _damageTaken.Update();
        if (BattleDebugTools.Hero is not { } current) return;
        Write(DamageDealt, _damageDealt);
        Write(DamageTaken, _damageTaken);
        // Reads "nobody yet" before the first hit, and again whenever OrNull yields nothing for
        // the stored target.
        TargetHealth.Write(_lastTarget.OrNull() is { } target ? $"{target.Stats.Health.Value:N0} / {target.Stats.Health.Max:N0}" : $"nobody yet");
        Position.Write($"{current.Position2D.X:0.0}, {current.Position2D.Y:0.0}");
        // At most two decimals: 1.256 reads "× 1.26" and 1.5 reads "× 1.5".
        AttackSpeed.Write($"× {current.Stats.StatCollection.GetValue(StatType.AttackSpeed):0.##}");
        BattleTime.Write($"{ManagerModeBase.Instance?.FightSeconds ?? 0} s");
        Experience.Write($"{current.PlayerHero.Exp:N0} / {HeroLevelConfig.Of(current.Id).GetLevelStats(current.PlayerHero.Level).ExpToNextLevel:N0}");
    }

    private static void Write(Text text, DamageCounter counter) =>
        text.Write($"{counter.Physical:N0} physical   {counter.Magical:N0} magical   {counter.Pure:N0} pure   {counter.Seconds:0} s");

    /// <summary>
    /// Both kinds of damage event must carry a damage object, as it is passed on unchecked; other
    /// events change nothing.
    /// </summary>
    private void OnCharacterEvent(CharacterEventType eventType, BaseCharacterController? other, FinalDamage? damage)
    {
        if (eventType == CharacterEventType.OnTakeDamageAll) _damageTaken.Add(damage!);
        if (eventType != CharacterEventType.OnDealDamageAll) return;
        _damageDealt.Add(damage!);
        _lastTarget = other;
    }
}
