namespace Eightfold;

/// <summary>Events of a battle.</summary>
public static class BattleSignals
{
    public static readonly Signal<PlayerController> SpawnPlayer = new();
    public static readonly Signal<PlayerController> SwitchHero = new();
    public static readonly Signal<PlayerController> PlayerSpawnAnimationComplete = new();
    /// <summary>The hero on the field has changed, so that the effect of a ready ultimate skill has to follow.</summary>
    public static readonly Signal<PlayerController> ChangeEffectUltimate = new();
    public static readonly Signal<PlayerController> ChangeHP = new();
    public static readonly Signal<PlayerController> KillPlayer = new();
    public static readonly Signal<PlayerController> RemovePlayer = new();
    public static readonly Signal<BaseCharacterController> PlayerTakeHit = new();
    public static readonly Signal<PlayerController> DoubleJump = new();
    public static readonly Signal<PlayerController> UseSkill = new();

    /// <summary>The hit combo has grown or ended.</summary>
    public static readonly Signal<ComboSystemHandler> ComboHit = new();
    public static readonly Signal<ComboAttack> ComboAttackHit = new();

    /// <summary>The health of an AI-controlled hero has changed.</summary>
    public static readonly Signal<PlayerController> ChangeHPHeroAI = new();
    public static readonly Signal<PlayerController> SpawnAIHero = new();
    public static readonly Signal<PlayerController> HeroAIDead = new();
    /// <summary>An AI-controlled hero has left the field for the other one.</summary>
    public static readonly Signal<PlayerController> RemoveAIHero = new();

    public static readonly Signal<EnemyController> SpawnEnemy = new();
    public static readonly Signal<EnemyController> KillEnemy = new();

    /// <summary>An enemy has left the battle without being killed.</summary>
    public static readonly Signal<EnemyController> LeaveEnemy = new();

    /// <summary>An enemy was killed, by this kind of damage.</summary>
    public static readonly Signal<DamageSource> KillEnemyWithSource = new();

    /// <summary>An enemy was killed by a direct hit, not by a status effect such as poison.</summary>
    public static readonly Signal<DamageController> KillingEnemyBySelf = new();

    /// <summary>The hero approaches the boss's arena.</summary>
    public static readonly Signal BeginShowBoss = new();

    /// <summary>A boss has spawned or woken up. It may still wait for its introduction.</summary>
    public static readonly Signal<EnemyController> BossArrived = new();

    /// <summary>A boss is visible for the first time.</summary>
    public static readonly Signal<EnemyController> BossAppear = new();

    /// <summary>The second phase of a boss fight begins.</summary>
    public static readonly Signal<EnemyController> BossEnraged = new();

    /// <summary>The health of an elite or boss has changed, or a hit had no effect on it.</summary>
    public static readonly Signal<EnemyController> ShowHealthEnemy = new();

    public static readonly Signal DestroyHiddenBox = new();

    /// <summary>All enemies of a campaign stage are dead. The server hasn't confirmed the victory yet.</summary>
    public static readonly Signal<int> StageCleared = new();

    /// <summary>A campaign stage was won: the result screen is open, and the account has the rewards. Listeners can queue a popup.</summary>
    public static readonly Signal<StageWon> StageWon = new();

    /// <summary>The battle is won, and all drops fly to the hero.</summary>
    public static readonly Signal SuckItem = new();

    /// <summary>The player has paused the battle.</summary>
    public static readonly Signal Pause = new();

    /// <summary>The player has changed the key bindings.</summary>
    public static readonly Signal ChangeKeys = new();

    /// <summary>A lift has started (true) or stopped (false) carrying the hero.</summary>
    public static readonly Signal<bool> CarryPlayer = new();

    public static readonly Signal StartingCutScene = new();
    public static readonly Signal CompleteCutScene = new();
}

/// <param name="IsFirst">Whether the stage was won for the first time.</param>
public readonly record struct StageWon(int FullStageId, bool IsFirst);
