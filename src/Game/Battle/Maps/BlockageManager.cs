namespace Eightfold;

/// <summary>Closes an arena with barriers while its enemies live.</summary>
public sealed class BlockageManager : SceneComponent
{
    private bool _isStarted;
    private bool _isCleared;

    /// <summary>Arenas that have to be cleared. If empty, other code raises and lowers the barriers.</summary>
    public List<ManagerTurnSpawnEnemy> SpawnPoints { get; } = [];

    /// <summary>The left barrier, the right one, and then those that cover a shaft.</summary>
    public List<BlockageHandler> Blockages { get; } = [];

    /// <summary>Seconds from the last enemy's death until the barriers retract.</summary>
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

    /// <summary>Vertical and horizontal barriers have different sounds. Each sound is played once, however many barriers there are.</summary>
    private void Say(string what)
    {
        if (Object.Get<SoundController>().OrNull() is not { } sounds) return;
        if (Blockages.Exists(blockage => !blockage.IsLying)) sounds.Play(what);
        if (Blockages.Exists(blockage => blockage.IsLying)) sounds.Play(what + "Lying");
    }
}
