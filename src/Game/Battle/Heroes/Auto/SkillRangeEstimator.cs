namespace Eightfold;

/// <summary>Estimates the range of a skill for auto-play.</summary>
internal static class SkillRangeEstimator
{
    /// <summary>Distance at which the projectiles of every hero hit. Those of ranged heroes fly at least as far as their attacks.</summary>
    private const float MinShotRange = 7;

    /// <summary>Returns the maximum distance ahead of the hero at which the skill hits.</summary>
    public static float GetRange(ActiveSkill skill)
    {
        var shotRange = Math.Max(MinShotRange, skill.Hero.MaxAttackRange);
        var (range, movedDistance) = (0f, 0f);
        foreach (var step in skill.Steps)
        {
            if (step.Advance is { } advance) movedDistance += AttackRunner.TotalDistance(advance);
            foreach (var action in step.Actions)
                switch (action)
                {
                    case MeleeHit meleeHit:
                        range = Math.Max(range, movedDistance + meleeHit.Center.X + meleeHit.Size.X / 2);
                        break;
                    case AttackMovement { Forward: { } push } when movedDistance == 0:
                        movedDistance += Math.Max(0, AttackRunner.TotalDistance(push));
                        break;
                    case Eightfold.Shot or Hazard { IsAttached: false }:
                        range = Math.Max(range, shotRange);
                        break;
                }
        }
        // A skill without attacks in its steps fires projectiles by itself.
        return range == 0 ? shotRange : Math.Min(range, shotRange);
    }

    /// <summary>Returns the maximum height difference at which the skill's aimed projectiles find a target; 0 if it has none.</summary>
    public static float GetAimedShotHeight(ActiveSkill skill)
    {
        var height = 0f;
        foreach (var step in skill.Steps)
            if (HasAimedShots(step))
                height = Math.Max(height, step.TargetArea.Y / 2);
        return height;
    }

    /// <summary>Whether the step fires projectiles that are aimed at a target.</summary>
    public static bool HasAimedShots(AttackStep step) => step.Actions.Exists(static action => action is Eightfold.Shot { Aim: not ShotAim.Ahead });
}
