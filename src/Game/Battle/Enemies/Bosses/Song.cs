namespace Eightfold;

/// <summary>Summons the minions that maintain the boss's shield. It can be used again only after all of them are dead.</summary>
public sealed class Song : EnemySkill
{
    private MurrainWreath _wreath = null!;

    /// <summary>Fraction of damage that the shield absorbs while all minions live, after the first has died, and so on.</summary>
    public List<float> Keeps { get; } = [0.8f, 0.6f, 0.4f];

    public override void Init(EnemyController enemy)
    {
        base.Init(enemy);
        _wreath = enemy.Object.Get<MurrainWreath>()!;
    }

    public override bool CanCast() => base.CanCast() && !_wreath.IsUp;

    protected override void Happen(string name)
    {
        if (name == "call_protectors") _wreath.Call(Info!, Keeps);
    }
}
