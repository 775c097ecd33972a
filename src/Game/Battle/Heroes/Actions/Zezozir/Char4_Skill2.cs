namespace Eightfold;

/// <summary>Zezozir's choir of homing orbs. A learned passive lets her walk during the skill, but not turn round.</summary>
public sealed class Char4_Skill2 : SkillStrikes
{
    private const int SkillPassiveMove = 6;

    private bool _canMove;

    protected override Hold Holding => _canMove ? Hold.Immortal : base.Holding;

    public override void Init(PlayerController player)
    {
        base.Init(player);
        _canMove = player.PlayerHero.GetSkillLevel(SkillPassiveMove) > 0;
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
