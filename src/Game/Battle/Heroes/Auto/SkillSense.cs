namespace Eightfold;

/// <summary>Estimates the range of a skill for auto-play.</summary>
internal static class SkillSense
{
    /// <summary>Maximum distance at which projectiles are expected to hit.</summary>
    private const float Shot = 7;

    /// <summary>Returns the distance ahead of the hero up to which the skill hits.</summary>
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

    /// <summary>Returns the height difference up to which the skill's aimed projectiles find a target; 0 if it has none.</summary>
    public static float Height(BaseSkillActive skill)
    {
        var height = 0f;
        foreach (var step in skill.Steps)
            if (Finds(step))
                height = Math.Max(height, step.Sight.Y / 2);
        return height;
    }

    /// <summary>Whether the step fires projectiles that are aimed at a target.</summary>
    public static bool Finds(AttackStep step) => step.Cues.Exists(static cue => cue is Eightfold.Shot { Aims: not ShotAim.Ahead });
}
