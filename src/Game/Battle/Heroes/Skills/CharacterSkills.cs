namespace Eightfold;

/// <summary>All skills of a hero, and what each of them is to him.</summary>
public sealed class CharacterSkills : SheetAsset<CharacterSkills>
{
    private readonly Dictionary<int, (SkillData Data, TypeSkillMastery Type)> _skills = [];

    /// <summary>What he can do from the start; null for a hero without it.</summary>
    public SkillData? CharacterPassive { get; private set; }

    /// <summary>The steps of his combo on the ground, in their order.</summary>
    public IEnumerable<SkillData> ListAttack => OfType(TypeSkillMastery.Attack);

    /// <summary>The same in the air.</summary>
    public IEnumerable<SkillData> ListAirAttack => OfType(TypeSkillMastery.AirAttack);

    public SkillData? DashAttack => OfType(TypeSkillMastery.DashAttack).FirstOrDefault();

    /// <summary>Null for a hero whose skills aren't written yet.</summary>
    public static CharacterSkills? Of(int heroId) => GameLoaders.CharacterSkills.Get(heroId);

    public SkillData? GetSkill(int id) => _skills.TryGetValue(id, out var skill) ? skill.Data : null;

    /// <summary>What a button of the battle does, once he has learned it.</summary>
    public SkillData? On(SkillActiveSlot slot) => OfType(TypeSkillMastery.SkillActive).FirstOrDefault(skill => skill.ActiveSlot == slot);

    public TypeSkillMastery GetSkillType(int id) => _skills.TryGetValue(id, out var skill) ? skill.Type : TypeSkillMastery.None;

    /// <summary>How many a player can learn.</summary>
    public int GetLengthSkill() => _skills.Values.Count(skill => skill.Type is TypeSkillMastery.SkillActive or TypeSkillMastery.SkillPassive);

    protected override void LoadData(List<SheetRow> rows)
    {
        foreach (var row in rows)
        {
            if (World.Assets.Get<SkillData>($"conf/player/skill/{row.String("skill")}") is not { } skill) continue;
            var type = row.Enum<TypeSkillMastery>("type");
            if (!_skills.TryAdd(skill.Id, (skill, type))) Log.Error($"{row.Position}: skill {skill.Id} is there twice");
            if (type == TypeSkillMastery.Passive) CharacterPassive = skill;
        }
    }

    private IEnumerable<SkillData> OfType(TypeSkillMastery type) => _skills.Values.Where(skill => skill.Type == type).Select(skill => skill.Data);
}
