/*
 * Init settles once, from the passive's level, which attack step stays and whether she can walk;
 * the status, turning and idle handling during each use follow from that.
 */
namespace Eightfold;

/// <summary>Zezozir's second skill: homing orbs. A learned passive lets her walk during the skill, but not turn round.</summary>
public sealed class Char4_Skill2 : SequenceSkill
{
    private const int MovePassiveId = 6;

    private bool _canMove;

    /// <summary>
    /// Replaces the inherited status, so a walking use begun in the air isn't made weightless.
    /// </summary>
    protected override UnitStatus StatusDuringSkill => _canMove ? UnitStatus.HitImmune : base.StatusDuringSkill;

    public override void Init(PlayerController hero)
    {
        base.Init(hero);
        _canMove = hero.PlayerHero.GetSkillLevel(MovePassiveId) > 0;
        // The first two steps are alternatives: with the passive, index 0 goes and the former step
        // 1 plays first.
        Steps.RemoveAt(_canMove ? 0 : 1);
    }

    protected override void Play()
    {
        Hero.CanTurn = !_canMove;
        base.Play();
    }

    protected override void OnEveryFrame()
    {
        base.OnEveryFrame();
        if (IsInProgress && _canMove && Hero.InputHandler.MoveInput == 0 && Animator.IsRunPlaying) Animator.PlayIdle();
    }

    protected override void FinishSkill()
    {
        Hero.CanTurn = true;
        base.FinishSkill();
    }
}
