namespace Eightfold;

/// <summary>Closes an arena with barriers while its enemies live.</summary>
public sealed class ArenaBarriers : SceneComponent
{
    private bool _isStarted;
    private bool _isCleared;

    public bool AreRaised { get; private set; }

    /// <summary>Arenas whose enemies have to be defeated before the barriers retract. If empty, other code raises and lowers the barriers.</summary>
    public List<ArenaController> Arenas { get; } = [];

    /// <summary>The left barrier, the right one, and then those that cover a shaft. An end over a hole has none.</summary>
    public List<ArenaBarrier> Barriers { get; } = [];

    /// <summary>Seconds from the last enemy's death until the barriers retract.</summary>
    public float RetractDelay { get; set; } = 0.5f;

    public void SetUp(ArenaController arena, IReadOnlyList<ArenaBarrier> barriers)
    {
        Arenas.Add(arena);
        Barriers.AddRange(barriers);
        foreach (var barrier in Barriers) barrier.Object.ActiveSelf = false;
    }

    public void Raise()
    {
        _isStarted = AreRaised = true;
        foreach (var barrier in Barriers) barrier.Show();
        PlaySound("appear");
    }

    public void RaiseLeftOnly() => RaiseOnly(Barriers[0]);

    public void RaiseRightOnly() => RaiseOnly(Barriers[1]);

    /// <summary>Lowers the barriers. Does nothing if they aren't raised.</summary>
    public void Retract()
    {
        if (!AreRaised) return;
        AreRaised = false;
        foreach (var barrier in Barriers) barrier.Hide();
        PlaySound("disappear");
    }

    protected override void OnEveryFrame()
    {
        if (_isCleared || Arenas.Count == 0) return;
        if (!_isStarted)
        {
            if (Arenas.Exists(arena => arena.IsStarted)) Raise();
        }
        else if (Arenas.TrueForAll(arena => arena.IsCleared))
        {
            _isCleared = true;
            this.InvokeAfter(RetractDelay, Retract);
        }
    }

    private void RaiseOnly(ArenaBarrier chosen)
    {
        _isStarted = AreRaised = true;
        foreach (var barrier in Barriers) barrier.Object.ActiveSelf = false;
        chosen.Show();
    }

    /// <summary>Vertical and horizontal barriers have different sounds. Each sound is played once, however many barriers there are.</summary>
    private void PlaySound(string sound)
    {
        if (Object.Get<SoundController>().OrNull() is not { } sounds) return;
        if (Barriers.Exists(barrier => !barrier.IsHorizontal)) sounds.Play(sound);
        if (Barriers.Exists(barrier => barrier.IsHorizontal)) sounds.Play(sound + "Lying");
    }
}
