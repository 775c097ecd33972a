namespace Eightfold;

/// <summary>Table of all enemies' skills, by difficulty, with separate rows for elites.</summary>
public sealed class SkillEnemiesData : SheetAsset<SkillEnemiesData>
{
    private readonly Dictionary<(int Id, bool MiniBoss), InfoSkill> _skills = [];

    /// <param name="slot">Number of the skill; 0 is the basic attack.</param>
    /// <returns>Null if the enemy doesn't have the skill.</returns>
    public InfoSkill? GetSkillEnemy(int enemyId, int slot, DifficultLevel difficulty, bool isMiniBoss) =>
        _skills.GetValueOrDefault((slot * 100 + (int)difficulty * 10000 + enemyId, isMiniBoss));

    protected override void LoadData(List<SheetRow> rows)
    {
        // The rows for elites have the same id.
        var groups = Sheet.Group(rows, "id_skill").SelectMany(group => Sheet.Group(group, "miniboss"));
        foreach (var skill in groups.Select(group => new InfoSkill(group))) _skills[(skill.IdSkill, skill.MiniBoss)] = skill;
    }
}
