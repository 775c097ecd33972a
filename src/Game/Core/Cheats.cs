namespace Eightfold;

/// <summary>What developers switch on to try things. Battles obey.</summary>
public sealed class Cheats
{
    /// <summary>The game was started for developers: in no other one somebody can be invincible.</summary>
    public static bool IsForDevelopers { get; set; }

    public bool IsCheatEnemyTakeNoDamage { get; set => field = value && IsForDevelopers; }

    public bool IsCheatPlayerTakeNoDamage { get; set => field = value && IsForDevelopers; }

    /// <summary>The same for heroes that play by themselves.</summary>
    public bool IsCheatPlayerAITakeNoDamage { get; set => field = value && IsForDevelopers; }

    /// <summary>They only stand there.</summary>
    public bool IsCheatPlayerAIStopAction { get; set => field = value && IsForDevelopers; }

    /// <summary>Skills, the dash and the change of heroes are always ready.</summary>
    public bool IsCheatSkillNoCooldown { get; set => field = value && IsForDevelopers; }
}
