namespace Eightfold;

/// <summary>Survival levels, which depend on the sum of all the player's scores. Each level grants a talent point.</summary>
public sealed class SurvivalLevelData : SheetAsset<SurvivalLevelData>
{
    private List<SurvivalLevel> _levels = [];

    /// <summary>Returns the level for a total score; 0 below the first level.</summary>
    public int GetLevel(float exp) => _levels.FindLast(level => level.RequiredTotalExp <= exp)?.Level ?? 0;

    /// <summary>Returns the data of a level, or that of the first level if there is no such level.</summary>
    public SurvivalLevel GetLevelData(int level) => level > 0 && level <= _levels.Count ? _levels[level - 1] : _levels[0];

    protected override void LoadData(List<SheetRow> rows) =>
        _levels = rows.ConvertAll(row => new SurvivalLevel(row.Int("level"), row.Int("exp_required_total")));
}

public sealed record SurvivalLevel(int Level, int RequiredTotalExp);
