namespace Eightfold;

/// <summary>What all enemies can do, on each difficulty, and elites apart.</summary>
public sealed class SkillEnemiesData : SheetAsset<SkillEnemiesData>
{
    private readonly Dictionary<(int Id, bool MiniBoss), InfoSkill> _skills = [];

    /// <param name="slot">0 is the attack that every enemy has.</param>
    /// <returns>Null for what this enemy can't do.</returns>
    public InfoSkill? GetSkillEnemy(int enemyId, int slot, DifficultLevel difficulty, bool isMiniBoss) =>
        _skills.GetValueOrDefault((slot * 100 + (int)difficulty * 10000 + enemyId, isMiniBoss));

    protected override void LoadData(List<SheetRow> rows)
    {
        // Elites follow under the same number.
        var blocks = Sheet.Group(rows, "id_skill").SelectMany(block => Sheet.Group(block, "miniboss"));
        foreach (var skill in blocks.Select(block => new InfoSkill(block))) _skills[(skill.IdSkill, skill.MiniBoss)] = skill;
    }
}
