namespace Eightfold;

/// <summary>Videvu's slash, on the ground or in a leap, sends out a flying slash. The recoil pushes her back a little.</summary>
public sealed class Char2_Skill2 : BaseSkillActive
{
    private const int PassiveCanResetCooldown = 5;

    /// <summary>Passive that gives a chance of a much shorter cooldown; null if it isn't learned.</summary>
    private DataSkillLevel? _luck;

    /// <summary>In the air, gravity is suspended during the skill.</summary>
    protected override Hold Holding => State.IsGrounded ? base.Holding : base.Holding | Hold.Weightless;

    public override void Init(PlayerController player)
    {
        base.Init(player);
        _luck = Learned(PassiveCanResetCooldown);
    }

    public override bool Execute()
    {
        if (!State.IsGrounded && Spine.CheckAnimation(Spine.View.AnimKnockUp, SpineController.MainTrack)) return false;
        base.Execute();
        if (_luck is { } luck && RandNumber.Random01() < luck.GetStatValue(SkillStatType.Chance)) WaitFor(luck.GetStatValue(SkillStatType.Cooldown));
        return true;
    }

    protected override void Play()
    {
        Movement.ClearListForceOnCollide(ForceType.Y);
        Begin(State.IsGrounded ? Steps[0] : Steps[1]);
    }
}
