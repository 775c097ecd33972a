namespace Eightfold;

/// <summary>Cheats for developers, which change the rules of battles.</summary>
public sealed class Cheats
{
    /// <summary>Whether the game was started in developer mode. Without it, cheats can't be activated.</summary>
    public static bool IsDeveloperMode { get; set; }

    public bool AreEnemiesInvulnerable { get; set => field = value && IsDeveloperMode; }

    public bool IsHeroInvulnerable { get; set => field = value && IsDeveloperMode; }

    /// <summary>Makes AI-controlled heroes invulnerable.</summary>
    public bool AreAIHeroesInvulnerable { get; set => field = value && IsDeveloperMode; }

    /// <summary>Makes AI-controlled heroes stand still.</summary>
    public bool AreAIHeroesPassive { get; set => field = value && IsDeveloperMode; }

    /// <summary>Removes the cooldown of skills, the dash and the hero switch.</summary>
    public bool HasNoCooldowns { get; set => field = value && IsDeveloperMode; }
}
