namespace Eightfold;

public static class TalentPower
{
    /// <summary>Returns the combined bonuses of all learned talents, which apply to each hero of a run.</summary>
    public static Modifier Of(PlayerSurvival? own)
    {
        var all = new Modifier();
        foreach (var (talent, level) in own?.Talent ?? [])
            if (level > 0 && GameLoaders.SurvivalTalentSkill.Get(talent) is { } learned)
                all.Add(learned.Skill.GetDataLevel(level).StaticOpt.GetModifier());
        return all;
    }
}
