using R3;

namespace Eightfold;

/// <summary>Shared state of the client: server time, collision masks, developer settings, and battle settings that are kept between scenes.</summary>
public sealed class GameManager : PersistentSingleton<GameManager>
{
    public static readonly int LayerGroundMask = GetLayerMask("Ground");
    public static readonly int LayerEnemyMask = GetLayerMask("Enemy");
    public static readonly int LayerPlayerMask = GetLayerMask("Player");
    public static readonly int LayerPlatformMask = GetLayerMask("Platform");

    /// <summary>Colliders that reflect beams and projectiles: the ground and the edge of the screen.</summary>
    public static readonly int LayerBounceMask = LayerGroundMask | GetLayerMask("ScreenEdge");

    public static readonly int LayerGroundPlayerMask = LayerGroundMask | LayerPlayerMask;
    public static readonly int LayerObstacleMask = LayerGroundMask | LayerPlayerMask | LayerEnemyMask;
    public static readonly int LayerGroundPlatformMask = LayerGroundMask | LayerPlatformMask;
    public static readonly int LayerGroundPlatformPlayerMask = LayerGroundPlatformMask | LayerPlayerMask;

    private const string EnemyTestLevelKey = "enemyTestLevel";

    /// <summary>Deviation from the server's clock that is ignored.</summary>
    private const int ServerTimeToleranceSeconds = 5;

    private static double _serverTimeReceivedAt;

    /// <summary>Last time received from the server, in Unix seconds; 0 before the first one.</summary>
    public static long LastServerTime { get; private set; }

    /// <summary>Whether test mode is on. Developers toggle it in the running game, for additional information and cheats.</summary>
    public bool IsTestModeOn { get; set; }

    public Cheats Cheats { get; } = new();

    /// <summary>Whether the performance display shows only the frame rate.</summary>
    public ReactiveProperty<bool> ShowsOnlyFrameRate { get; } = new(true);

    /// <summary>Whether items are shown with their unique ids, for developers.</summary>
    public bool ShowsItemIds { get; set; }

    /// <summary>Level of the enemies of a <see cref="GuardSpawner"/> in test mode; 0 for their regular one.</summary>
    public int EnemyTestLevel
    {
        get => World.Device.Settings.GetInt(EnemyTestLevelKey);
        set => World.Device.Settings.Set(EnemyTestLevelKey, value);
    }

    /// <summary>Whether the running battle is a hero tryout. Not used.</summary>
    public bool IsTryingHero { get; set; }

    /// <summary>Whether auto-attack is on. Kept from battle to battle.</summary>
    public bool IsAutoAttackOn { get; set; }

    /// <summary>Whether auto-skill is on. Kept from battle to battle.</summary>
    public bool IsAutoSkillOn { get; set; }

    public static void SetServerTime(long serverTime) =>
        (LastServerTime, _serverTimeReceivedAt) = (serverTime, World.Time.WallNow);

    /// <summary>Adjusts the server time if the server's clock was changed, by more than a small tolerance.</summary>
    /// <param name="serverTime">Server time in the response, in Unix seconds.</param>
    /// <param name="responseSeconds">Seconds since the request was sent. The response may be as old as that.</param>
    public static void CorrectServerTime(long serverTime, double responseSeconds)
    {
        var difference = GetCurrentTime() - serverTime;
        if (serverTime > 0 && (difference < -ServerTimeToleranceSeconds || difference > responseSeconds + ServerTimeToleranceSeconds))
            SetServerTime(serverTime);
    }

    /// <summary>
    /// Returns the current server time in Unix seconds, which all countdowns, events and daily resets use. It also
    /// advances while the game is paused.
    /// </summary>
    public static long GetCurrentTime() => LastServerTime + (long)(World.Time.WallNow - _serverTimeReceivedAt + Clock.RoundingTolerance);

    private static int GetLayerMask(string layer) => 1 << new Layers()[layer];
}
