namespace Eightfold;

/// <summary>An enemy's skills.</summary>
public partial class EnemyController
{
    /// <summary>
    /// Seconds after which an idle boss gets shorter cooldowns; the reduction per further second; and the maximum
    /// reduction in seconds.
    /// </summary>
    private const float MaxIdleSeconds = 3.5f, CooldownReductionRate = 2, MaxCooldownReduction = 6;

    /// <summary>Skills for the current difficulty, one for each slot.</summary>
    private readonly List<EnemySkill> _activeSkills = [];

    /// <summary>
    /// Skills for all difficulties, in order of priority. Of several in the same slot, only the one for the current
    /// difficulty is used.
    /// </summary>
    [TakesChildren] public List<EnemySkill> Skills { get; } = [];

    /// <summary>Skill in use; null while there is none.</summary>
    public EnemySkill? CurrentSkill { get; private set; }

    /// <summary>Whether the enemy chooses randomly among its ready skills, instead of by priority.</summary>
    public bool ChoosesRandomly { get; set; }

    /// <summary>Seconds for which the enemy pauses after each skill.</summary>
    public float PauseAfterSkill { get; set; }

    private double _pausesUntil;

    /// <summary>Reduction of all cooldowns in seconds, for a boss who has been idle for too long.</summary>
    internal float CooldownReduction =>
        IsBoss ? Math.Clamp((float)(World.Time.Now - _pausesUntil - MaxIdleSeconds) * CooldownReductionRate, 0, MaxCooldownReduction) : 0;

    public EnemySkill? GetSkill(int slot)
    {
        foreach (var skill in _activeSkills)
            if (skill.Slot == slot)
                return skill;
        return null;
    }

    /// <summary>Uses a skill immediately, regardless of its cooldown. Interrupts the current skill.</summary>
    public void Cast(EnemySkill skill)
    {
        CurrentSkill?.Stop();
        Movement.Stop();
        CurrentSkill = skill;
        (State.IsAttacking, State.IsUsingSkill) = (skill.Slot == 0, skill.Slot != 0);
        skill.Cast();
    }

    internal void OnSkillEnded()
    {
        (CurrentSkill, _pausesUntil) = (null, World.Time.Now + PauseAfterSkill);
        State.IsAttacking = State.IsUsingSkill = false;
    }

    /// <summary>Chooses the skill of each slot: the one for the highest difficulty that isn't above the battle's.</summary>
    private void SelectSkills()
    {
        var difficulty = BattleParameters.Instance.Difficulty;
        _activeSkills.Clear();
        _pausesUntil = 0;
        foreach (var skill in Skills)
        {
            if (skill.MinDifficulty > difficulty) continue;
            var otherIndex = _activeSkills.FindIndex(known => known.Slot == skill.Slot);
            if (otherIndex < 0) _activeSkills.Add(skill);
            else if (skill.MinDifficulty > _activeSkills[otherIndex].MinDifficulty) _activeSkills[otherIndex] = skill;
        }
        foreach (var skill in _activeSkills) skill.Reset(GetSkillInfo(skill.Slot));
    }

    /// <summary>Returns the table values of a skill. Slot 0 is the basic attack.</summary>
    internal NonHeroSkillData? GetSkillInfo(int slot) => GameAssetPaths.EnemySkills.Get()!.GetSkill(Id, slot, BattleParameters.Instance.Difficulty, IsElite);
}
