namespace Eightfold;

/// <summary>
/// Vuru charges ahead. The first hit stops the charge and starts a chain of attacks; the number of hits in the skill's
/// stats sets its length.
/// </summary>
public sealed class Char0_Skill2 : BaseSkillActive
{
    /// <summary>Id of the passive that changes the cooldown with each kill during the skill.</summary>
    private const int SkillReduceCooldown = 6;

    /// <summary>Id of the passive that lengthens the chain. The final attack then has a longer sound.</summary>
    private const int SkillPassiveIncreaseTime = 5;

    /// <summary>Hits that don't belong to the chain: the charge and the final attack.</summary>
    private const int Others = 2;

    private bool _isRushing;
    private int _next;

    /// <summary>Remaining attacks before the final one.</summary>
    private int _left;

    public override void Init(PlayerController player)
    {
        base.Init(player);
        if (player.PlayerHero.GetSkillLevel(SkillPassiveIncreaseTime) > 0) Steps[^1].Sound = "long_chain";
        DelayBy(SkillReduceCooldown, BattleSignals.KillEnemy, () => IsInTimeSkill);
    }

    protected override void Play()
    {
        (_isRushing, _next) = (true, 1);
        Begin(Steps[0]);
    }

    protected override void OnHit()
    {
        base.OnHit();
        if (!_isRushing) return;
        _isRushing = false;
        Movement.StopWithForces(ForceType.X);
        _left = CountAttack - Others;
        GoOn();
    }

    protected internal override void CompleteAnimationPlayer(TrackEntry entry)
    {
        if (entry != Entry) return;
        if (_isRushing || _left < 0) FinishSkill();
        else GoOn();
    }

    /// <summary>Plays the next attack. The steps between the charge and the final attack repeat in turn.</summary>
    private void GoOn()
    {
        if (--_left < 0) Begin(Steps[^1]);
        else
        {
            Begin(Steps[_next]);
            _next = _next % (Steps.Count - Others) + 1;
        }
    }
}
