namespace Eightfold;

/// <summary>How a hero who fights by himself judges his skills.</summary>
internal static class SkillSense
{
    /// <summary>So far a shot is sure enough.</summary>
    private const float Shot = 7;

    /// <summary>How far ahead somebody can stand to be met by it.</summary>
    public static float Reach(BaseSkillActive skill)
    {
        var (reach, way) = (0f, 0f);
        foreach (var step in skill.Steps)
        {
            if (step.Advance is { } advance) way += StrikePlayer.Length(advance);
            foreach (var cue in step.Cues)
                switch (cue)
                {
                    case Blow blow:
                        reach = Math.Max(reach, way + blow.Center.X + blow.Size.X / 2);
                        break;
                    case Push { X: { } push } when way == 0:
                        way += Math.Max(0, StrikePlayer.Length(push));
                        break;
                    case Eightfold.Shot or Hazard { IsHeld: false }:
                        reach = Math.Max(reach, Shot);
                        break;
                }
        }
        return Math.Min(reach, Shot);
    }

    /// <summary>How much higher or lower somebody can be whom its shots find by themselves; 0 when they find nobody.</summary>
    public static float Height(BaseSkillActive skill)
    {
        var height = 0f;
        foreach (var step in skill.Steps)
            if (Finds(step))
                height = Math.Max(height, step.Sight.Y / 2);
        return height;
    }

    /// <summary>What leaves his hands flies to somebody whom he sees, wherever that is.</summary>
    public static bool Finds(AttackStep step) => step.Cues.Exists(static cue => cue is Eightfold.Shot { Aims: not ShotAim.Ahead });
}
