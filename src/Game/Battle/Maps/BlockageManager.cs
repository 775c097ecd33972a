namespace Eightfold;

/// <summary>Closes an arena with barriers while its enemies live.</summary>
public sealed class BlockageManager : SceneComponent
{
    private bool _isStarted;
    private bool _isCleared;

    /// <summary>Arenas whose enemies have to be defeated before the barriers retract. If empty, other code raises and lowers the barriers.</summary>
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
        PlaySound("appear");
    }

    public void StartBlockageLeftOnly() => StartOnly(Blockages[0]);

    public void StartBlockageRightOnly() => StartOnly(Blockages[1]);

    public void HideBlockages()
    {
        foreach (var blockage in Blockages) blockage.Hide();
        PlaySound("disappear");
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

    private void StartOnly(BlockageHandler chosen)
    {
        _isStarted = true;
        foreach (var blockage in Blockages) blockage.Object.ActiveSelf = false;
        chosen.Show();
    }

    /// <summary>Vertical and horizontal barriers have different sounds. Each sound is played once, however many barriers there are.</summary>
    private void PlaySound(string sound)
    {
        if (Object.Get<SoundController>().OrNull() is not { } sounds) return;
        if (Blockages.Exists(blockage => !blockage.IsHorizontal)) sounds.Play(sound);
        if (Blockages.Exists(blockage => blockage.IsHorizontal)) sounds.Play(sound + "Lying");
    }
}
