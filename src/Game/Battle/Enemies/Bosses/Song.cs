namespace Eightfold;

/// <summary>Calls those who keep a wreath around the singer. None is called as long as one of the last ones stands.</summary>
public sealed class Song : EnemySkill
{
    private MurrainWreath _wreath = null!;

    /// <summary>What the wreath keeps off as long as all stand, when one is gone, and so on.</summary>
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
