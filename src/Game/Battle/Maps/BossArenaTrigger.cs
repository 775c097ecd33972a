namespace Eightfold;

/// <summary>Raises a signal once, when the hero approaches the boss's arena, which is the last one of the map.</summary>
public sealed class BossArenaTrigger : SceneComponent
{
    /// <summary>Distance before the arena at which the signal is raised, in world units.</summary>
    private const float TriggerDistance = 9;

    private bool _isRaised;

    protected override void OnFirstFrame()
    {
        var arena = Object.GetInParents<BattleMap>()!.Arenas[^1];
        Transform.Position = arena.Transform.Position with { X = arena.Arena.Left - TriggerDistance };
    }

    protected override void OnContactBegin(Collider other)
    {
        if (_isRaised || other.Unit() is not PlayerController { IsActivePlayerHero: true }) return;
        _isRaised = true;
        BattleSignals.BossArenaApproached.Post();
    }
}
