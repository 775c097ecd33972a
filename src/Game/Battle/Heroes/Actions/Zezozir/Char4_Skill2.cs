namespace Eightfold;

/// <summary>Zezozir's second skill: homing orbs. A learned passive lets her walk during the skill, but not turn round.</summary>
public sealed class Char4_Skill2 : SequenceSkill
{
    private const int MovePassiveId = 6;

    private bool _canMove;

    protected override UnitStatus StatusDuringSkill => _canMove ? UnitStatus.Immortal : base.StatusDuringSkill;

    public override void Init(PlayerController player)
    {
        base.Init(player);
        _canMove = player.PlayerHero.GetSkillLevel(MovePassiveId) > 0;
        Steps.RemoveAt(_canMove ? 0 : 1);
    }

    protected override void Play()
    {
        Player.CanFlip = !_canMove;
        base.Play();
    }

    protected override void OnEveryFrame()
    {
        base.OnEveryFrame();
        if (IsInTimeSkill && _canMove && Player.InputHandler.MoveInput == 0 && Spine.IsAnimRun) Spine.SetAnimIdle();
    }

    protected override void FinishSkill()
    {
        Player.CanFlip = true;
        base.FinishSkill();
    }
}
