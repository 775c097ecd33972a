namespace Eightfold;

/// <summary>Tells an enemy what its animations come to.</summary>
public sealed class EnemySpineController(EnemyController enemy) : SpineController(enemy)
{
    protected override void HandleEvent(TrackEntry entry, string name)
    {
        enemy.HandleEvent(entry, name);
        switch (name)
        {
            case "foot_step": Raise("effects/common/dust_step"); break;
            case "on_land": Raise("effects/common/dust_land"); break;
            case "impact_hard": Raise("effects/common/impact_ground"); break;
        }
    }

    protected override void EndAnimation(TrackEntry entry) => enemy.EndAnimation(entry);

    protected override void CompleteAnimation(TrackEntry entry)
    {
        // The dead stay as they fell.
        if (!entry.Loop && entry.Next is null && entry.Track is AttackTrack or SkillTrack or AppearTrack) SkeletonAnimation.Clear(entry);
    }

    private void Raise(string effect)
    {
        if (World.Painter.MainCamera.OrNull()?.IsInView(enemy.Position2D, margin: 2) == true) BattleFx.Instance.Play(effect, enemy.Position2D, enemy.State.FlipChar);
    }
}
