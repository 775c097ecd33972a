namespace Eightfold;

/// <summary>
/// Finds a hero's active skills by the index of their button, and ends looping skills after their duration. No skill uses
/// the latter yet: skills with a duration end by themselves.
/// </summary>
public sealed class SkillController(PlayerController hero)
{
    /// <summary>Game time in seconds at which the looping skill began.</summary>
    public double LoopStartTime { get; set; }

    /// <summary>Duration of the looping skill, in seconds.</summary>
    public float LoopSeconds { get; set; }

    /// <summary>Animation that plays at the end of the looping skill; empty for none.</summary>
    public string LoopEndAnimation { get; set; } = "";

    /// <summary>Ends the looping skill when its duration is over.</summary>
    public void UpdateLoopingSkill()
    {
        if (World.Time.Now <= LoopStartTime + LoopSeconds) return;
        hero.PlayerState.IsLoopingSkill = false;
        if (LoopEndAnimation != "") hero.Animator.SetAnimation(UnitAnimator.AttackTrack, LoopEndAnimation);
    }

    /// <summary>Cancels the current skill and returns to the idle animation.</summary>
    public void CancelSkill()
    {
        if (!hero.State.IsUsingSkill) return;
        // Clearing the tracks ends the skill only if its animation is still playing, so the flag is reset here too.
        hero.Animator.ClearTracks();
        hero.State.IsUsingSkill = false;
        hero.Movement.StopWithForces(ForceAxis.X, ForceAxis.Y);
        hero.PlayIdle();
    }

    [return: AliveOrNull]
    public ActiveSkill? GetSkill(int skillIndex) => hero.PlayerActionController.GetSkill(SkillSlot.Skill1 + skillIndex);

    /// <summary>Returns the index of the skill's button, from 0.</summary>
    public int GetSkillIndex(int skillId) => CharacterSkills.Of(hero.Id)!.GetSkill(skillId)!.ActiveSlot - SkillSlot.Skill1;

    public bool CanUseSkill(int index) => hero.State is { IsAttacking: false, IsUsingSkill: false } && GetSkill(index)?.IsReady == true;
}
