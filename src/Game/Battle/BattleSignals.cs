namespace Eightfold;

/// <summary>Events of a battle.</summary>
public static class BattleSignals
{
    public static readonly Signal<PlayerController> HeroSpawned = new();
    public static readonly Signal<PlayerController> HeroSwitched = new();
    public static readonly Signal<PlayerController> HeroEntranceEnded = new();

    /// <summary>The hero on the field has changed. The glow of a ready ultimate skill takes this hero's colour.</summary>
    public static readonly Signal<PlayerController> UltimateGlowColorChanged = new();
    public static readonly Signal<PlayerController> HeroHealthChanged = new();
    public static readonly Signal<PlayerController> HeroKilled = new();

    /// <summary>One of the player's heroes has left the field for the other one.</summary>
    public static readonly Signal<PlayerController> HeroRemoved = new();
    public static readonly Signal<BaseCharacterController> HeroHit = new();
    public static readonly Signal<PlayerController> HeroDoubleJumped = new();
    public static readonly Signal<PlayerController> HeroUsedSkill = new();

    /// <summary>The hit combo has grown or ended.</summary>
    public static readonly Signal<ComboCounter> ComboChanged = new();

    /// <summary>A combo has ended. The rank is always <see cref="ComboRank.None"/>.</summary>
    public static readonly Signal<ComboRank> ComboRankReset = new();

    /// <summary>The health of an AI-controlled hero has changed.</summary>
    public static readonly Signal<PlayerController> OpponentHealthChanged = new();
    public static readonly Signal<PlayerController> OpponentSpawned = new();
    public static readonly Signal<PlayerController> OpponentKilled = new();

    /// <summary>An AI-controlled hero has left the field for the other one.</summary>
    public static readonly Signal<PlayerController> OpponentRemoved = new();

    public static readonly Signal<EnemyController> EnemySpawned = new();
    public static readonly Signal<EnemyController> EnemyKilled = new();

    /// <summary>An enemy has left the battle without being killed.</summary>
    public static readonly Signal<EnemyController> EnemyLeft = new();

    /// <summary>An enemy was killed, by this kind of damage.</summary>
    public static readonly Signal<DamageSource> EnemyKilledBySource = new();

    /// <summary>An enemy was killed by a direct hit, not by a status effect such as poison.</summary>
    public static readonly Signal<DamageController> EnemyKilledByHit = new();

    /// <summary>The hero approaches the boss's arena.</summary>
    public static readonly Signal BossArenaApproached = new();

    /// <summary>A boss has spawned or woken up. It may still wait for its introduction.</summary>
    public static readonly Signal<EnemyController> BossArrived = new();

    /// <summary>A boss is visible for the first time.</summary>
    public static readonly Signal<EnemyController> BossAppeared = new();

    /// <summary>A boss has lost half of its health, or its next form emerges. The music becomes more intense.</summary>
    public static readonly Signal<EnemyController> BossEnraged = new();

    /// <summary>The health of an elite or boss has changed, or a hit had no effect on it.</summary>
    public static readonly Signal<EnemyController> EliteOrBossHit = new();

    public static readonly Signal HiddenBoxDestroyed = new();

    /// <summary>All enemies of the campaign stage with this full id are dead. The server hasn't confirmed the victory yet.</summary>
    public static readonly Signal<int> StageCleared = new();

    /// <summary>A campaign stage was won: the result screen is open, and the account has the rewards. Listeners can queue a popup.</summary>
    public static readonly Signal<StageWon> StageWon = new();

    /// <summary>The battle is won, and all drops fly to the hero.</summary>
    public static readonly Signal LootAttracted = new();

    /// <summary>The player has paused the battle.</summary>
    public static readonly Signal PauseRequested = new();

    /// <summary>The player has changed the key bindings.</summary>
    public static readonly Signal KeyBindingsChanged = new();

    /// <summary>An elevator ride has begun (true), or has ended and the player controls the hero again (false).</summary>
    public static readonly Signal<bool> ElevatorRideChanged = new();

    public static readonly Signal CutsceneStarted = new();
    public static readonly Signal CutsceneEnded = new();
}

/// <param name="IsFirst">Whether the stage was won for the first time.</param>
public readonly record struct StageWon(int FullStageId, bool IsFirst);
