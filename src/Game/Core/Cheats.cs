namespace Eightfold;

/// <summary>Cheats for developers, which change the rules of battles.</summary>
public sealed class Cheats
{
    /// <summary>Whether the game was started in developer mode. Without it, cheats can't be activated.</summary>
    public static bool IsDeveloperMode { get; set; }

    public bool IsCheatEnemyTakeNoDamage { get; set => field = value && IsDeveloperMode; }

    public bool IsCheatPlayerTakeNoDamage { get; set => field = value && IsDeveloperMode; }

    /// <summary>Makes AI-controlled heroes invulnerable.</summary>
    public bool IsCheatPlayerAITakeNoDamage { get; set => field = value && IsDeveloperMode; }

    /// <summary>Makes AI-controlled heroes stand still.</summary>
    public bool IsCheatPlayerAIStopAction { get; set => field = value && IsDeveloperMode; }

    /// <summary>Removes the cooldown of skills, the dash and the hero switch.</summary>
    public bool IsCheatSkillNoCooldown { get; set => field = value && IsDeveloperMode; }
}
