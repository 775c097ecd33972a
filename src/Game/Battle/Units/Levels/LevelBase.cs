namespace Eightfold;

/// <summary>Level with a maximum and a change event. Counted from 0, but displayed from 1.</summary>
public class LevelBase
{
    private int _level;

    public int UnitId { get; set; }

    /// <summary>Lowest level of the unit. Not enforced: <see cref="Level"/> can be as low as −1.</summary>
    public int MinLevel { get; set; }

    public int MaxLevel { get; set; } = 100;

    /// <summary>Current level. Setting it directly doesn't raise <see cref="LevelChanged"/>.</summary>
    public int Level
    {
        get => _level;
        set => _level = Math.Clamp(value, -1, MaxLevel);
    }

    public int NextLevel => Math.Min(_level + 1, MaxLevel);

    public int DisplayedLevel => _level + 1;

    /// <summary>Raised by <see cref="SetLevel"/>, even if the level stays the same because it is at its limit.</summary>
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
