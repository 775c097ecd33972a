namespace Eightfold;

/// <summary>Levels that all scores of survival together lead to. Each is a point for the talents.</summary>
public sealed class SurvivalLevelData : SheetAsset<SurvivalLevelData>
{
    private List<SurvivalLevel> _levels = [];

    /// <summary>0 below the first.</summary>
    public int CalculateCurrentLevelSurvival(float exp) => _levels.FindLast(level => level.ExpRequiredTotal <= exp)?.Level ?? 0;

    /// <summary>The first one for those below it, and where there is no such level.</summary>
    public SurvivalLevel GetDataLevel(int level) => level > 0 && level <= _levels.Count ? _levels[level - 1] : _levels[0];

    protected override void LoadData(List<SheetRow> rows) =>
        _levels = rows.ConvertAll(row => new SurvivalLevel(row.Int("level"), row.Int("exp_required_total")));
}

public sealed record SurvivalLevel(int Level, int ExpRequiredTotal);
