namespace Eightfold;

/// <summary>Rezidu kicks her way into somebody, jumps back and leaves a bomb: near, further, far, in turn.</summary>
public sealed class Char1_Skill3 : SkillStrikes
{
    /// <summary>The passive with which each use of any skill changes the wait for this one.</summary>
    private const int SkillReduceDuration = 9;

    private static readonly Curve Up = new(new Curve.Key(0, 0.2f), new Curve.Key(0.25f, 0.1f));
    private static readonly Curve Back = new(new Curve.Key(0, 0.16f), new Curve.Key(0.5f, 0.06f));

    private int _countBoom = -1;

    protected override int FirstShot => _countBoom;

    public override void Init(PlayerController player)
    {
        base.Init(player);
        DelayBy(SkillReduceDuration, BattleSignals.UseSkill, () => true);
    }

    protected override void Play()
    {
        _countBoom = (_countBoom + 1) % Steps[0].Shots.Count;
        base.Play();
    }

    protected internal override void HandleEventPlayer(TrackEntry entry, string name)
    {
        base.HandleEventPlayer(entry, name);
        if (entry != Entry || name != "back") return;
        Movement.AddForceOverTime(Up, ForceType.Y);
        Movement.AddForceOverTime(Back, ForceType.X, !State.FlipChar);
    }
}
