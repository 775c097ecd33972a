using System.Numerics;

namespace Eightfold;

/// <summary>
/// Summons a shade. The boss can't be hurt while the shade is out. If it is killed he loses health; otherwise he
/// recalls it in the skill's last step, and is healed for each hit that it landed.
/// </summary>
public sealed class Breath : EnemySkill
{
    /// <summary>Distance from the boss at which the shade appears.</summary>
    private const float Ahead = 3;

    private EnemyController? _shade;
    private Guid _life;
    private int _hits;

    /// <summary>Fraction of the boss's maximum health that he loses when the shade is killed.</summary>
    public float Costs { get; set; } = 0.1f;

    /// <summary>Fraction of the boss's maximum health that each hit of the shade restores.</summary>
    public float Feeds { get; set; } = 0.03f;

    /// <summary>Template of the projectile that flies from the recalled shade to the boss.</summary>
    public string Wisp { get; set; } = "";

    internal override void OnEveryFrame()
    {
        base.OnEveryFrame();
        if (_shade == null) return;
        if (_shade.State.IsDead || _shade.UnitGuid != _life) Suffer();
        else if (Strikes.Step == Steps[^1]) TakeBack(_shade);
    }

    protected override void Happen(string name)
    {
        if (name != "call_ghost" || Info is not { } row) return;
        _shade = Enemy.Bring((EnemyIdEnum)row.SummonMinionId, Enemy.Level, Terrain.Ahead(Enemy, Ahead), counts: false);
        (_life, _hits) = (_shade.UnitGuid, 0);
        _shade.CharacterTriggerEvent.RegisterTrigger(CharacterEventType.OnDealDamageAll, (_, _) => _hits++);
    }

    protected override void End() => _shade = null;

    /// <summary>
    /// Damages the boss for the loss of the shade. <see cref="BaseCharacterController.OnHpLost"/> has to be called
    /// first: it ends the skill step that makes the boss invulnerable.
    /// </summary>
    private void Suffer()
    {
        _shade = null;
        var loss = Enemy.Stat.Health.Max * Costs;
        Enemy.OnHpLost(loss);
        BattleFx.Instance.ShowNumber((int)loss, Enemy.Head, Enemy.State.FlipChar, NumberKind.Physical);
        Enemy.ProcessHealth.ReduceHealth(loss, default);
    }

    private void TakeBack(EnemyController shade)
    {
        _shade = null;
        var breath = BattleFx.Instance.Play(Wisp, shade.Middle, Enemy.Position2D.X < shade.Position2D.X, Enemy.Color).Get<Bullet>()!;
        breath.Fly(Enemy.Middle);
        shade.OnDead(default);
        if (_hits > 0) Enemy.IfAliveAfter(breath.AirTime, () => Enemy.Stat.AddHealth(Enemy.Stat.Health.Max * Feeds * _hits));
    }
}
