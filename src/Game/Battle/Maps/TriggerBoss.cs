namespace Eightfold;

/// <summary>Announces once that the hero nears the arena of a boss, the last one of its map.</summary>
public sealed class TriggerBoss : SceneComponent
{
    /// <summary>World units from there.</summary>
    private const float Before = 9;

    private bool _isShow;

    protected override void OnFirstFrame()
    {
        var zone = Object.GetInParents<ManagerMapPVE>()!.SpawnPoints[^1];
        Transform.Position = zone.Transform.Position with { X = zone.Arena.Left - Before };
    }

    protected override void OnContactBegin(Collider other)
    {
        if (_isShow || other.Unit() is not PlayerController { IsPlayers: true }) return;
        _isShow = true;
        BattleSignals.BeginShowBoss.Post();
    }
}
