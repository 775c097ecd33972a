namespace Eightfold;

public static class TalentBonuses
{
    /// <summary>Returns the combined bonuses of all learned talents, which apply to each hero of a run.</summary>
    public static Modifier Of(PlayerSurvival? survival)
    {
        var total = new Modifier();
        foreach (var (talent, level) in survival?.TalentLevels ?? [])
            if (level > 0 && GameAssetPaths.SurvivalTalentSkills.Get(talent) is { } talentData)
                total.Add(talentData.Skill.GetLevelData(level).Modifiers.GetModifier());
        return total;
    }
}
