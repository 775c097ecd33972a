namespace Eightfold;

/// <summary>Ends looping skills after their duration, and finds skills by the index of their button.</summary>
public sealed class SkillController(PlayerController hero)
{
    /// <summary>Game time at which the looping skill began, and its duration in seconds.</summary>
    public double TimeSkillMoveTo { get; set; }

    /// <inheritdoc cref="TimeSkillMoveTo"/>
    public float TimeCountSkill { get; set; }

    /// <summary>Animation that ends the looping skill; empty for none.</summary>
    public string NameSkillFinish { get; set; } = "";

    public void UpdateSkill()
    {
        if (World.Time.Now <= TimeSkillMoveTo + TimeCountSkill) return;
        hero.PlayerState.IsSkillLoop = false;
        if (NameSkillFinish != "") hero.SpineController.SetAnimation(SpineController.AttackTrack, NameSkillFinish);
    }

    /// <summary>Cancels the current skill and returns to the idle animation.</summary>
    public void StopSkillCurrent()
    {
        if (!hero.State.IsSkill) return;
        // Clearing the animation also ends the skill.
        hero.SpineController.ClearTracks();
        hero.State.IsSkill = false;
        hero.Movement.StopWithForces(ForceType.X, ForceType.Y);
        hero.SetAnimIdle();
    }

    [return: AliveOrNull]
    public BaseSkillActive? GetSkillActive(int skillIndex) => hero.PlayerActionController.GetSkill(SkillActiveSlot.Skill1 + skillIndex);

    /// <summary>Returns the index of the skill's button, from 0.</summary>
    public int GetSkillIndex(int skillId) => CharacterSkills.Of(hero.Id)!.GetSkill(skillId)!.ActiveSlot - SkillActiveSlot.Skill1;

    public bool CanUseSkill(int index) => hero.State is { IsAttack: false, IsSkill: false } && GetSkillActive(index)?.IsReady == true;
}
