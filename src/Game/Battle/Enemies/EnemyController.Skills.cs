namespace Eightfold;

/// <summary>What it can do, and what it is doing.</summary>
public partial class EnemyController
{
    /// <summary>
    /// Seconds for which a boss stands about at most without doing anything: then his rests pass so much faster, until so many are made up for.
    /// </summary>
    private const float Patience = 3.5f, Haste = 2, MostHaste = 6;

    /// <summary>Those of this life: one a slot.</summary>
    private readonly List<EnemySkill> _skills = [];

    /// <summary>Which one comes first where several can be used, the earlier first. A slot may have others on higher difficulties.</summary>
    [TakesChildren] public List<EnemySkill> Skills { get; } = [];

    /// <summary>What it is doing; null while it is free.</summary>
    public EnemySkill? Skill { get; private set; }

    /// <summary>It does any of what it could do, not the first.</summary>
    public bool IsFickle { get; set; }

    /// <summary>Seconds for which it stands there after each of its deeds.</summary>
    public float Rests { get; set; }

    private double _restsUntil;

    /// <summary>Seconds that are taken off the rest of all that he can do.</summary>
    internal float Impatience => IsBoss ? Math.Clamp((float)(World.Time.Now - _restsUntil - Patience) * Haste, 0, MostHaste) : 0;

    public EnemySkill? GetSkill(int slot)
    {
        foreach (var skill in _skills)
            if (skill.Slot == slot)
                return skill;
        return null;
    }

    /// <summary>Does it now, whether it is rested or not.</summary>
    public void Cast(EnemySkill skill)
    {
        Skill?.Stop();
        Movement.Stop();
        Skill = skill;
        (State.IsAttack, State.IsSkill) = (skill.Slot == 0, skill.Slot != 0);
        skill.Cast();
    }

    internal void Free()
    {
        (Skill, _restsUntil) = (null, World.Time.Now + Rests);
        State.IsAttack = State.IsSkill = false;
    }

    /// <summary>Each slot has the one of the highest difficulty that the battle reaches.</summary>
    private void RenewSkills()
    {
        var difficulty = DataSceneManager.Instance.TypeLevelMap;
        _skills.Clear();
        _restsUntil = 0;
        foreach (var skill in Skills)
        {
            if (skill.Mode > difficulty) continue;
            var other = _skills.FindIndex(known => known.Slot == skill.Slot);
            if (other < 0) _skills.Add(skill);
            else if (skill.Mode > _skills[other].Mode) _skills[other] = skill;
        }
        foreach (var skill in _skills) skill.Renew(GetSkillInfo(skill.Slot));
    }

    /// <summary>The numbers of one of its skills; 0 is its attack.</summary>
    internal InfoSkill? GetSkillInfo(int slot) => GameLoaders.SkillEnemies.Get()!.GetSkillEnemy(Id, slot, DataSceneManager.Instance.TypeLevelMap, IsSpecial);
}
