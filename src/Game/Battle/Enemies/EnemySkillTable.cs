namespace Eightfold;

/// <summary>Table of all enemies' skills, by difficulty, with separate rows for elites.</summary>
public sealed class EnemySkillTable : SheetAsset<EnemySkillTable>
{
    /// <summary>By id in the table and whether the row is for elites. The id combines difficulty, skill slot and kind of enemy.</summary>
    private readonly Dictionary<(int Id, bool IsElite), NonHeroSkillData> _skills = [];

    /// <param name="slot">Number of the skill; 0 is the basic attack.</param>
    /// <returns>Null if the enemy doesn't have the skill.</returns>
    public NonHeroSkillData? GetSkill(int enemyId, int slot, DifficultyLevel difficulty, bool isElite) =>
        _skills.GetValueOrDefault((slot * 100 + (int)difficulty * 10000 + enemyId, isElite));

    protected override void LoadData(List<SheetRow> rows)
    {
        // The rows for elites have the same id.
        var groups = Sheet.Group(rows, "id_skill").SelectMany(group => Sheet.Group(group, "miniboss"));
        foreach (var skill in groups.Select(group => new NonHeroSkillData(group))) _skills[(skill.Id, skill.IsElite)] = skill;
    }
}
