namespace Eightfold;

/// <summary>
/// DeraZududed's first skill: several waves of projectiles, each of which flies out in a ring. Every other wave is
/// rotated by half the angle between two projectiles. The waves continue after the skill has ended.
/// </summary>
public sealed class Char8_Skill1 : SequenceSkill
{
    /// <summary>Projectiles of one wave.</summary>
    public Shot Wave { get; set; } = null!;

    public int WaveCount { get; set; } = 5;

    public float WaveIntervalSeconds { get; set; } = 0.5f;

    public override void Init(PlayerController hero)
    {
        base.Init(hero);
        Wave.UseCostumeEffects(GetPreloadedEffectPath);
    }

    protected internal override void OnAnimationEvent(TrackEntry entry, string name)
    {
        base.OnAnimationEvent(entry, name);
        if (entry != CurrentAnimation || name != "storm") return;
        ScreenEdgeCollider.Create();
        Start(FireWaves());
    }

    private IEnumerator<Wait> FireWaves()
    {
        for (var wave = 0; wave < WaveCount && !State.IsDead; wave++)
        {
            Wave.Angle = wave % 2 == 0 ? 0 : Wave.SpreadAngle / 2;
            Wave.Execute(AttackRunner);
            yield return Wait.Seconds(WaveIntervalSeconds);
        }
    }
}
