namespace Eightfold;

/// <summary>Level with a maximum and a change event. Counted from 0, but displayed from 1.</summary>
public class LevelBase
{
    private int _level;

    public int UnitId { get; set; }

    public int MinLevel { get; set; }

    public int MaxLevel { get; set; } = 100;

    /// <summary>Setting it doesn't raise <see cref="LevelChanged"/>.</summary>
    public int Level
    {
        get => _level;
        set => _level = Math.Clamp(value, -1, MaxLevel);
    }

    public int NextLevel => Math.Min(_level + 1, MaxLevel);

    public int DisplayedLevel => _level + 1;

    /// <summary>Also raised if the level didn't change because it was at its limit.</summary>
    public event EventHandler<LevelChangeEventArgs>? LevelChanged;

    public void IncreaseLevel() => SetLevel(_level + 1);

    public void SetLevel(int targetLevel)
    {
        var old = _level;
        Level = targetLevel;
        LevelChanged?.Invoke(this, new LevelChangeEventArgs(_level, old, UnitId));
    }
}

public sealed record LevelChangeEventArgs(int NewLevel, int OldLevel, int UnitId);
