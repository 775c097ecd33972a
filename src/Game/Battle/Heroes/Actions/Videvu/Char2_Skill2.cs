namespace Eightfold;

/// <summary>Videvu's second skill: a slash, on the ground or in a leap, which sends out a projectile. The recoil pushes her back a little.</summary>
public sealed class Char2_Skill2 : ActiveSkill
{
    private const int CooldownPassiveId = 5;

    /// <summary>Passive that gives a chance of a different, much shorter cooldown; null if it isn't learned.</summary>
    private SkillLevelData? _cooldownPassive;

    /// <summary>The hero is also weightless if the skill begins in the air.</summary>
    protected override UnitStatus StatusDuringSkill => State.IsGrounded ? base.StatusDuringSkill : base.StatusDuringSkill | UnitStatus.Weightless;

    public override void Init(PlayerController hero)
    {
        base.Init(hero);
        _cooldownPassive = GetLearnedPassive(CooldownPassiveId);
    }

    public override bool Execute()
    {
        if (!State.IsGrounded && Animator.IsPlaying(Animator.Names.AnimKnockUp, UnitAnimator.MainTrack)) return false;
        base.Execute();
        if (_cooldownPassive is { } passive && RandNumber.Random01() < passive.GetStatValue(SkillStatType.Chance))
            SetRemainingCooldown(passive.GetStatValue(SkillStatType.Cooldown));
        return true;
    }

    protected override void Play()
    {
        Movement.RemoveForces(ForceAxis.Y);
        PlayStep(State.IsGrounded ? Steps[0] : Steps[1]);
    }
}
