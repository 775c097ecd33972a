namespace Eightfold;

/// <summary>All skills that a hero can have, with their types.</summary>
public sealed class CharacterSkills : SheetAsset<CharacterSkills>
{
    private readonly Dictionary<int, (SkillData Data, SkillKind Type)> _skills = [];

    /// <summary>Innate passive skill; null for a hero without one.</summary>
    public SkillData? InnatePassive { get; private set; }

    /// <summary>Steps of the ground combo, in order.</summary>
    public IEnumerable<SkillData> GroundComboSteps => OfType(SkillKind.Attack);

    /// <summary>Steps of the air combo, in order.</summary>
    public IEnumerable<SkillData> AirComboSteps => OfType(SkillKind.AirAttack);

    public SkillData? DashAttack => OfType(SkillKind.DashAttack).FirstOrDefault();

    /// <summary>Returns the skills of a hero, or null if none are defined.</summary>
    public static CharacterSkills? Of(int heroId) => GameAssetPaths.CharacterSkills.Get(heroId);

    public SkillData? GetSkill(int id) => _skills.TryGetValue(id, out var skill) ? skill.Data : null;

    /// <summary>Returns the skill for a battle button, whether the hero has learned it or not.</summary>
    public SkillData? GetActiveSkill(SkillSlot slot) => OfType(SkillKind.SkillActive).FirstOrDefault(skill => skill.ActiveSlot == slot);

    public SkillKind GetSkillType(int id) => _skills.TryGetValue(id, out var skill) ? skill.Type : SkillKind.None;

    /// <summary>Number of skills that the player can learn.</summary>
    public int CountLearnableSkills() => _skills.Values.Count(skill => skill.Type is SkillKind.SkillActive or SkillKind.SkillPassive);

    protected override void LoadData(List<SheetRow> rows)
    {
        foreach (var row in rows)
        {
            if (World.Assets.Get<SkillData>($"conf/player/skill/{row.String("skill")}") is not { } skill) continue;
            var type = row.Enum<SkillKind>("type");
            if (!_skills.TryAdd(skill.Id, (skill, type))) Log.Error($"{row.Position}: duplicate skill {skill.Id}");
            if (type == SkillKind.Passive) InnatePassive = skill;
        }
    }

    private IEnumerable<SkillData> OfType(SkillKind type) => _skills.Values.Where(skill => skill.Type == type).Select(skill => skill.Data);
}
