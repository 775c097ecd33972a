namespace Eightfold;

/// <summary>A level with an end, and word of its changes. It counts from 0 and is shown from 1.</summary>
public class LevelBase
{
    private int _level;

    public int UnitId { get; set; }

    public int LevelMin { get; set; }

    public int LevelMax { get; set; } = 100;

    /// <summary>Setting it tells nobody.</summary>
    public int Lv
    {
        get => _level;
        set => _level = Math.Clamp(value, -1, LevelMax);
    }

    public int LevelNext => Math.Min(_level + 1, LevelMax);

    public int UILevel => _level + 1;

    /// <summary>Told also when it stayed the same, because it was at its end.</summary>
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
