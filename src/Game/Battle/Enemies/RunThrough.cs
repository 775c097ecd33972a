namespace Eightfold;

/// <summary>
/// An elite of its kind doesn't fight. It comes through once: nothing hurts it, and where it leaves the picture it has left
/// the battle.
/// </summary>
public sealed class RunThrough : EnemySkill
{
    public override void Renew(InfoSkill? info)
    {
        base.Renew(Enemy.IsSpecial ? info : null);
        // It makes no entrance: one sees it when it comes.
        Enemy.SkeletonAnimation.Alpha = Enemy.IsSpecial ? 0 : 1;
        if (!Enemy.IsSpecial) return;
        Enemy.IsBoss = false;
        Enemy.Holds.Request(this, Hold.Immortal | Hold.Unhurtable);
        Enemy.IfAliveAfter(0, () =>
        {
            if (IsUnderway) return;
            Enemy.SpineController.ClearTrack(SpineController.AppearTrack);
            Enemy.SetShowTime(false);
            Enemy.Cast(this);
        });
    }

    public override bool CanCast() => false;

    public override void Cast()
    {
        base.Cast();
        Enemy.SkeletonAnimation.Alpha = 1;
    }

    /// <summary>Whoever ends the whole battle meanwhile doesn't need to hear of it.</summary>
    protected override void End()
    {
        if (Enemy.State.IsDead || !Enemy.Object.IsActive) return;
        Enemy.SetDead(true);
        BattleSignals.LeaveEnemy.Post(Enemy);
        Enemy.DeSpawnSceneObject();
    }
}
