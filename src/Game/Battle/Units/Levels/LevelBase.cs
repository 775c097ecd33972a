namespace Eightfold;

/// <summary>Level with a maximum and a change event. Counted from 0, but displayed from 1.</summary>
public class LevelBase
{
    private int _level;

    public int UnitId { get; set; }

    public int LevelMin { get; set; }

    public int LevelMax { get; set; } = 100;

    /// <summary>Setting it doesn't raise <see cref="OnLevelChange"/>.</summary>
    public int Lv
    {
        get => _level;
        set => _level = Math.Clamp(value, -1, LevelMax);
    }

    public int LevelNext => Math.Min(_level + 1, LevelMax);

    public int UILevel => _level + 1;

    /// <summary>Also raised if the level didn't change because it was at its limit.</summary>
    public event EventHandler<LevelChangeEventArgs>? OnLevelChange;

    public void IncreaseCurrentLevel() => SetLevel(_level + 1);

    public void SetLevel(int targetLevel)
    {
        var old = _level;
        Lv = targetLevel;
        OnLevelChange?.Invoke(this, new LevelChangeEventArgs(_level, old, UnitId));
    }
}

public sealed record LevelChangeEventArgs(int NewLevel, int OldLevel, int UnitId);
