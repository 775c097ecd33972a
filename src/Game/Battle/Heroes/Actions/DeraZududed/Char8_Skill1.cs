namespace Eightfold;

/// <summary>
/// DeraZududed's first skill: rings of projectiles that fly out one after the other. Every other ring is rotated by
/// half the angle between two projectiles. The rings continue after the skill has ended.
/// </summary>
public sealed class Char8_Skill1 : SequenceSkill
{
    /// <summary>Projectiles of one ring.</summary>
    public Shot Wave { get; set; } = null!;

    public int BulletLoopCount { get; set; } = 5;

    public float BulletLoopTimeDelay { get; set; } = 0.5f;

    public override void Init(PlayerController player)
    {
        base.Init(player);
        Wave.UseCostumeEffects(PrepareEffect);
    }

    protected internal override void HandleEventPlayer(TrackEntry entry, string name)
    {
        base.HandleEventPlayer(entry, name);
        if (entry != Entry || name != "storm") return;
        ScreenEdgeCollider.Create();
        Start(Storm());
    }

    private IEnumerator<Wait> Storm()
    {
        for (var wave = 0; wave < BulletLoopCount && !State.IsDead; wave++)
        {
            Wave.Angle = wave % 2 == 0 ? 0 : Wave.SpreadAngle / 2;
            Wave.Execute(AttackRunner);
            yield return Wait.Seconds(BulletLoopTimeDelay);
        }
    }
}
