namespace Eightfold;

/// <summary>Summons the minions that maintain the boss's shield. It can be used again only after all of them are dead.</summary>
public sealed class SummonWickers : EnemySkill
{
    private MurrainShield _shield = null!;

    /// <summary>Fraction of damage that the shield absorbs while all minions live, after the first has died, and so on.</summary>
    public List<float> DamageReductions { get; } = [0.8f, 0.6f, 0.4f];

    public override void Init(EnemyController enemy)
    {
        base.Init(enemy);
        _shield = enemy.Object.Get<MurrainShield>()!;
    }

    public override bool CanCast() => base.CanCast() && !_shield.IsUp;

    protected override void OnAnimationEvent(string name)
    {
        if (name == "call_protectors") _shield.Summon(Info!, DamageReductions);
    }
}
