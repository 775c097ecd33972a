/*
 * Gathers the damage that the player's heroes deal and take, and writes it each frame beside the
 * current hero's figures. Events fill the two windows and the last foe between frames; the frame
 * step subscribes to new heroes, moves the windows on and then refreshes the texts.
 */
using R3;

namespace Eightfold;

/// <summary>Debug overlay with battle statistics. Each line is activated separately.</summary>
public sealed class BattleNumbers : SceneComponent
{
    private readonly DamageWindow _dealt = new(), _taken = new();
    /// <summary>
    /// Heroes already subscribed to; without it, every frame would register the handler again and
    /// count each hit several times.
    /// </summary>
    private readonly HashSet<PlayerController> _heard = [];
    private BaseCharacterController? _foe;

    [FromTemplate] private Text Dealt { get; set; } = null!;
    [FromTemplate] private Text Taken { get; set; } = null!;
    [FromTemplate] private Text Foe { get; set; } = null!;
    [FromTemplate] private Text Place { get; set; } = null!;
    [FromTemplate] private Text Speed { get; set; } = null!;
    [FromTemplate] private Text Clock { get; set; } = null!;
    [FromTemplate] private Text Experience { get; set; } = null!;

    protected override void OnEveryFrame()
    {
        foreach (var hero in BattleTools.Heroes)
            if (_heard.Add(hero)) hero.CharacterTriggerEvent.RegisterAllTrigger(Hear, isOwn: true).AddTo(this);
        // Comes before the check for a current hero, so the windows follow in frames without one
        // too.
        _dealt.Follow();
        _taken.Follow();
        // Without a hero the texts keep what they last showed.
        if (BattleTools.Hero is not { } current) return;
        Write(Dealt, _dealt);
        Write(Taken, _taken);
        Foe.Write(_foe.OrNull() is { } foe ? $"{foe.Stat.Health.Value:N0} / {foe.Stat.Health.Max:N0}" : $"nobody yet");
        Place.Write($"{current.Position2D.X:0.0}, {current.Position2D.Y:0.0}");
        Speed.Write($"× {current.Stat.StatCollection.GetValue(StatType.AttackSpeed):0.##}");
        Clock.Write($"{ManagerModeBase.Instance?.TotalTimePlay ?? 0} s");
        Experience.Write($"{current.PlayerHero.Exp:N0} / {DataLevelConfig.Of(current.Id).GetDataLevel(current.PlayerHero.Level).NextExp:N0}");
    }

    private static void Write(Text text, DamageWindow window) =>
        text.Write($"{window.Physical:N0} physical   {window.Magical:N0} magical   {window.Pure:N0} pure   {window.Seconds:0} s");

    private void Hear(CharacterEventType happened, BaseCharacterController? other, FinalDamage? damage)
    {
        if (happened == CharacterEventType.OnTakeDamageAll) _taken.Add(damage!);
        // Only damage dealt gets past here, so a hit taken never changes the foe.
        if (happened != CharacterEventType.OnDealDamageAll) return;
        _dealt.Add(damage!);
        _foe = other;
    }
}
