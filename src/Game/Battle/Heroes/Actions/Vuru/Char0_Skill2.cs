namespace Eightfold;

/// <summary>Vuru rushes ahead. The first one he hits keeps him there, for a chain of strikes as long as the skill has hits.</summary>
public sealed class Char0_Skill2 : BaseSkillActive
{
    /// <summary>The passive with which each kill of the chain changes the wait for the next one.</summary>
    private const int SkillReduceCooldown = 6;

    /// <summary>The one that makes the chain longer: its end is heard longer, too.</summary>
    private const int SkillPassiveIncreaseTime = 5;

    /// <summary>The rush and the last strike are hits of their own.</summary>
    private const int Others = 2;

    private bool _isRushing;
    private int _next;

    /// <summary>How many strikes come before the last one.</summary>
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

    /// <summary>The strikes between the first and the last take turns.</summary>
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
