namespace Eightfold;

/// <summary>Closes a part of a map while its enemies are fought.</summary>
public sealed class BlockageManager : SceneComponent
{
    private bool _isCleared;
    private bool _isClosed;

    /// <summary>The zones that are waited for.</summary>
    public List<ManagerTurnSpawnEnemy> SpawnPoints { get; } = [];

    public List<SceneObject> Blockages { get; } = [];

    /// <summary>Seconds from the last death until the way is free.</summary>
    public float TimeDelayStop { get; set; } = 0.5f;

    protected override void OnEveryFrame()
    {
        if (_isCleared || !SpawnPoints.Exists(zone => zone.IsStarted)) return;
        _isCleared = SpawnPoints.TrueForAll(zone => zone.IsFinish);
        if (_isCleared) this.StartDelayMethod(TimeDelayStop, () => Close(false));
        else Close(true);
    }

    private void Close(bool isClosed)
    {
        if (_isClosed == isClosed) return;
        _isClosed = isClosed;
        Object.Get<SoundController>().OrNull()?.Play(isClosed ? "appear" : "disappear");
        foreach (var blockage in Blockages) blockage.ActiveSelf = isClosed;
    }
}
