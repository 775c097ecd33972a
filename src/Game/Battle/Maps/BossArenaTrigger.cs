namespace Eightfold;

/// <summary>Raises a signal once, when the hero approaches the boss's arena, which is the last one of the map.</summary>
public sealed class BossArenaTrigger : SceneComponent
{
    /// <summary>Distance before the arena at which the signal is raised, in world units.</summary>
    private const float TriggerDistance = 9;

    /// <summary>Minimum distance to the previous arena, in which the hero may still be fighting.</summary>
    private const float PreviousArenaDistance = 1;

    private bool _isRaised;

    protected override void OnFirstFrame()
    {
        var arenas = Object.GetInParents<BattleMap>()!.Arenas;
        var x = arenas[^1].Arena.Left - TriggerDistance;
        if (arenas.Count > 1) x = Math.Max(x, arenas[^2].Arena.Right + PreviousArenaDistance);
        Transform.Position = arenas[^1].Transform.Position with { X = x };
    }

    protected override void OnContactBegin(Collider other)
    {
        if (_isRaised || other.Unit() is not PlayerController { IsActivePlayerHero: true }) return;
        _isRaised = true;
        BattleSignals.BossArenaApproached.Post();
    }
}
