namespace Eightfold;

/// <summary>What happens in a fight.</summary>
public static class BattleSignals
{
    public static readonly Signal<PlayerController> SpawnPlayer = new();
    public static readonly Signal<PlayerController> SwitchHero = new();
    public static readonly Signal<PlayerController> PlayerSpawnAnimationComplete = new();
    public static readonly Signal<PlayerController> ChangeEffectUltimate = new();
    public static readonly Signal<PlayerController> ChangeHP = new();
    public static readonly Signal<PlayerController> KillPlayer = new();
    public static readonly Signal<PlayerController> RemovePlayer = new();
    public static readonly Signal<BaseCharacterController> PlayerTakeHit = new();
    public static readonly Signal<PlayerController> DoubleJump = new();
    public static readonly Signal<PlayerController> UseSkill = new();

    /// <summary>One more hit, or its end.</summary>
    public static readonly Signal<ComboSystemHandler> ComboHit = new();
    public static readonly Signal<ComboAttack> ComboAttackHit = new();

    /// <summary>Heroes that fight by themselves have their own.</summary>
    public static readonly Signal<PlayerController> ChangeHPHeroAI = new();
    public static readonly Signal<PlayerController> SpawnAIHero = new();
    public static readonly Signal<PlayerController> HeroAIDead = new();
    public static readonly Signal<PlayerController> RemoveAIHero = new();

    public static readonly Signal<EnemyController> SpawnEnemy = new();
    public static readonly Signal<EnemyController> KillEnemy = new();

    /// <summary>An enemy has gone, and nobody has killed it.</summary>
    public static readonly Signal<EnemyController> LeaveEnemy = new();

    /// <summary>How an enemy was killed.</summary>
    public static readonly Signal<DamageSource> KillEnemyWithSource = new();

    /// <summary>The blow that an enemy died of; who dies of a poison dies of none.</summary>
    public static readonly Signal<DamageController> KillingEnemyBySelf = new();

    /// <summary>The hero nears the arena of a boss.</summary>
    public static readonly Signal BeginShowBoss = new();

    /// <summary>A boss of the arena wakes: he may wait until he is looked at.</summary>
    public static readonly Signal<EnemyController> BossComes = new();

    /// <summary>A boss is seen for the first time.</summary>
    public static readonly Signal<EnemyController> BossAppear = new();

    /// <summary>His second life, or whatever makes the fight another one, begins.</summary>
    public static readonly Signal<EnemyController> BossRages = new();

    /// <summary>An elite or a boss was hit.</summary>
    public static readonly Signal<EnemyController> ShowHealthEnemy = new();

    public static readonly Signal DestroyHiddenBox = new();

    /// <summary>Nobody is left in a stage of the campaign; the server is still to hear of it.</summary>
    public static readonly Signal<int> StageCleared = new();

    /// <summary>
    /// A stage of the campaign was won: the result is open, and the account has what it brought. Whoever has something to say queues his popup.
    /// </summary>
    public static readonly Signal<StageWon> StageWon = new();

    /// <summary>The battle is won: what lies about flies to the hero.</summary>
    public static readonly Signal SuckItem = new();

    /// <summary>It stands still until the player wants to go on.</summary>
    public static readonly Signal Pause = new();

    /// <summary>The player has chosen other keys.</summary>
    public static readonly Signal ChangeKeys = new();

    /// <summary>A part of the map carries the hero, or has put him down again.</summary>
    public static readonly Signal<bool> CarryPlayer = new();

    public static readonly Signal StartingCutScene = new();
    public static readonly Signal CompleteCutScene = new();
}

/// <param name="IsFirst">It had never been won before.</param>
public readonly record struct StageWon(int FullStageId, bool IsFirst);
