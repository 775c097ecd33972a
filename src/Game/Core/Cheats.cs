namespace Eightfold;

/// <summary>What developers switch on to try things. Battles obey.</summary>
public sealed class Cheats
{
    /// <summary>Developers build the game for themselves with more than players get: in theirs somebody can be invincible.</summary>
    public static bool IsDeveloperBuild { get; set; } =
#if DEBUG
        true;
#else
        false;
#endif

    public bool IsCheatEnemyTakeNoDamage { get; set => field = value && IsDeveloperBuild; }

    public bool IsCheatPlayerTakeNoDamage { get; set => field = value && IsDeveloperBuild; }

    /// <summary>The same for heroes that play by themselves.</summary>
    public bool IsCheatPlayerAITakeNoDamage { get; set => field = value && IsDeveloperBuild; }

    /// <summary>They only stand there.</summary>
    public bool IsCheatPlayerAIStopAction { get; set => field = value && IsDeveloperBuild; }

    /// <summary>Skills, the dash and the change of heroes are always ready.</summary>
    public bool IsCheatSkillNoCooldown { get; set; }
}
