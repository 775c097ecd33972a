namespace Eightfold;

/// <summary>Closes a part of a map while its enemies are fought.</summary>
public sealed class BlockageManager : SceneComponent
{
    private bool _isStarted;
    private bool _isCleared;

    /// <summary>The zones that are waited for. Without one, somebody else says when.</summary>
    public List<ManagerTurnSpawnEnemy> SpawnPoints { get; } = [];

    /// <summary>The left one first, then the right one. Those that cover a shaft come last.</summary>
    public List<BlockageHandler> Blockages { get; } = [];

    /// <summary>Seconds from the last death until the way is free.</summary>
    public float TimeDelayStop { get; set; } = 0.5f;

    public void SetUp(ManagerTurnSpawnEnemy zone, IReadOnlyList<BlockageHandler> blockages)
    {
        SpawnPoints.Add(zone);
        Blockages.AddRange(blockages);
        foreach (var blockage in Blockages) blockage.Object.ActiveSelf = false;
    }

    public void StartBlockage()
    {
        _isStarted = true;
        foreach (var blockage in Blockages) blockage.Show();
        Say("appear");
    }

    public void StartBlockageLeftOnly() => StartOnly(Blockages[0]);

    public void StartBlockageRightOnly() => StartOnly(Blockages[1]);

    public void HideBlockages()
    {
        foreach (var blockage in Blockages) blockage.Hide();
        Say("disappear");
    }

    protected override void OnEveryFrame()
    {
        if (_isCleared || SpawnPoints.Count == 0) return;
        if (!_isStarted)
        {
            if (SpawnPoints.Exists(zone => zone.IsStarted)) StartBlockage();
        }
        else if (SpawnPoints.TrueForAll(zone => zone.IsFinish))
        {
            _isCleared = true;
            this.StartDelayMethod(TimeDelayStop, HideBlockages);
        }
    }

    private void StartOnly(BlockageHandler one)
    {
        _isStarted = true;
        foreach (var blockage in Blockages) blockage.Object.ActiveSelf = false;
        one.Show();
    }

    /// <summary>Standing and lying ones sound different; all of a kind sound once.</summary>
    private void Say(string what)
    {
        if (Object.Get<SoundController>().OrNull() is not { } sounds) return;
        if (Blockages.Exists(blockage => !blockage.IsLying)) sounds.Play(what);
        if (Blockages.Exists(blockage => blockage.IsLying)) sounds.Play(what + "Lying");
    }
}
