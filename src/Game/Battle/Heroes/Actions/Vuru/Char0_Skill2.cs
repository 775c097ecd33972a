namespace Eightfold;

/// <summary>
/// Vuru's second skill: he charges ahead. The first hit stops the charge and starts a chain of attacks. The number of
/// hits in the skill's stats defines the length of the chain.
/// </summary>
public sealed class Char0_Skill2 : ActiveSkill
{
    /// <summary>Id of the passive that changes the cooldown with each kill during the skill.</summary>
    private const int CooldownPassiveId = 6;

    /// <summary>Id of the passive that lengthens the chain. The final attack then has a longer sound.</summary>
    private const int ChainPassiveId = 5;

    /// <summary>Number of hits outside the chain: the charge and the final attack.</summary>
    private const int HitsOutsideChain = 2;

    private bool _isCharging;
    private int _nextStepIndex;

    /// <summary>Number of attacks left before the final one. Negative during the final attack.</summary>
    private int _remainingAttacks;

    public override void Init(PlayerController hero)
    {
        base.Init(hero);
        if (hero.PlayerHero.GetSkillLevel(ChainPassiveId) > 0) Steps[^1].Sound = "long_chain";
        ChangeCooldownOn(CooldownPassiveId, BattleSignals.EnemyKilled, () => IsInProgress);
    }

    protected override void Play()
    {
        (_isCharging, _nextStepIndex) = (true, 1);
        PlayStep(Steps[0]);
    }

    protected override void OnHit()
    {
        base.OnHit();
        if (!_isCharging) return;
        _isCharging = false;
        Movement.StopWithForces(ForceAxis.X);
        _remainingAttacks = HitCount - HitsOutsideChain;
        ContinueChain();
    }

    protected internal override void OnAnimationComplete(TrackEntry entry)
    {
        if (entry != CurrentAnimation) return;
        if (_isCharging || _remainingAttacks < 0) FinishSkill();
        else ContinueChain();
    }

    /// <summary>Plays the next attack. The steps between the charge and the final attack repeat in turn.</summary>
    private void ContinueChain()
    {
        if (--_remainingAttacks < 0) PlayStep(Steps[^1]);
        else
        {
            PlayStep(Steps[_nextStepIndex]);
            _nextStepIndex = _nextStepIndex % (Steps.Count - HitsOutsideChain) + 1;
        }
    }
}
