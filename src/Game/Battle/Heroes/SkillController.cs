namespace Eightfold;

/// <summary>Ends the skills of a hero that go round, and answers for them by the number of their button.</summary>
public sealed class SkillController(PlayerController control)
{
    /// <summary>Game time at which the skill began to go round, and how long it may.</summary>
    public double TimeSkillMoveTo { get; set; }

    /// <inheritdoc cref="TimeSkillMoveTo"/>
    public float TimeCountSkill { get; set; }

    /// <summary>How the skill ends; nothing if it just does.</summary>
    public string NameSkillFinish { get; set; } = "";

    public void UpdateSkill()
    {
        if (World.Time.Now <= TimeSkillMoveTo + TimeCountSkill) return;
        control.PlayerState.IsSkillLoop = false;
        if (NameSkillFinish != "") control.SpineController.SetAnimation(SpineController.AttackTrack, NameSkillFinish);
    }

    /// <summary>Ends a skill in the middle of it, and he stands: somebody else has something to show.</summary>
    public void StopSkillCurrent()
    {
        if (!control.State.IsSkill) return;
        // It ends with its animation.
        control.SpineController.ClearTracks();
        control.State.IsSkill = false;
        control.Movement.StopWithForces(ForceType.X, ForceType.Y);
        control.SetAnimIdle();
    }

    [return: AliveOrNull]
    public BaseSkillActive? GetSkillActive(int skillIndex) => control.PlayerActionController.GetSkill(SkillActiveSlot.Skill1 + skillIndex);

    /// <summary>The number of its button.</summary>
    public int GetSkillIndex(int skillId) => CharacterSkills.Of(control.Id)!.GetSkill(skillId)!.ActiveSlot - SkillActiveSlot.Skill1;

    public bool CanUseSkill(int index) => control.State is { IsAttack: false, IsSkill: false } && GetSkillActive(index)?.IsReady == true;
}
