using System.Numerics;

namespace Eightfold;

/// <summary>
/// He breathes out a shade, and is empty as long as it is out. Whoever kills it has hurt him; else he breathes it in again in
/// his last step, and is fed with each hit that it has landed.
/// </summary>
public sealed class Breath : EnemySkill
{
    /// <summary>It appears so far ahead of him.</summary>
    private const float Ahead = 3;

    private EnemyController? _shade;
    private Guid _life;
    private int _hits;

    /// <summary>The share of his health that its death costs him.</summary>
    public float Costs { get; set; } = 0.1f;

    /// <summary>The share of his health that each of its hits is worth.</summary>
    public float Feeds { get; set; } = 0.03f;

    /// <summary>What flies from where it was back to him.</summary>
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

    /// <summary>As soon as he loses something his emptiness is over, and only then it can be taken from him.</summary>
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
