namespace Eightfold;

/// <summary>Elites with this skill don't fight. They run through the arena once, invulnerable, and leave the battle at the other side.</summary>
public sealed class RunThrough : EnemySkill
{
    public override void Reset(NonHeroSkillData? info)
    {
        base.Reset(Enemy.IsElite ? info : null);
        if (!Enemy.IsElite) return;
        // There is no entrance. The elite is hidden until the run begins.
        Enemy.SkeletonAnimation.Alpha = 0;
        Enemy.IsBoss = false;
        Enemy.Statuses.Request(this, UnitStatus.HitImmune | UnitStatus.Invulnerable);
        Enemy.RunIfAliveAfter(0, () =>
        {
            if (IsActive) return;
            Enemy.Animator.ClearTrack(UnitAnimator.AppearTrack);
            Enemy.SetAppearing(false);
            Enemy.Cast(this);
        });
    }

    public override bool CanCast() => false;

    public override void Cast()
    {
        base.Cast();
        Enemy.SkeletonAnimation.Alpha = 1;
    }

    /// <summary>Removes the elite from the battle, unless the battle itself has ended.</summary>
    protected override void OnEnded()
    {
        if (Enemy.State.IsDead || !Enemy.Object.IsActive) return;
        Enemy.SetDead(true);
        BattleSignals.EnemyLeft.Post(Enemy);
        Enemy.ReturnToPool();
    }
}
