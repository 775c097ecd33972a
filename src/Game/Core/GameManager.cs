using R3;

namespace Eightfold;

/// <summary>
/// What the whole client shares: the clock of the server, the layers that battles look for, and the switches that are
/// carried from scene to scene.
/// </summary>
public sealed class GameManager : SingletonMonoDontDestroy<GameManager>
{
    public static readonly int LayerGroundMask = Mask("Ground");
    public static readonly int LayerEnemyMask = Mask("Enemy");
    public static readonly int LayerPlayerMask = Mask("Player");
    public static readonly int LayerPlatformMask = Mask("Platform");

    /// <summary>What throws back light: ground, and the edge of the screen.</summary>
    public static readonly int LayerBounceMask = LayerGroundMask | Mask("DeraZududedLayout");

    public static readonly int LayerGroundPlayerMask = LayerGroundMask | LayerPlayerMask;
    public static readonly int LayerCheckHardSurface = LayerGroundMask | LayerPlayerMask | LayerEnemyMask;
    public static readonly int LayerCheckGroundAndPlatform = LayerGroundMask | LayerPlatformMask;
    public static readonly int LayerCheckGroundAndPlatformAndPlayer = LayerCheckGroundAndPlatform | LayerPlayerMask;

    private const string EnemyTestLevelKey = "enemyTestLevel";

    /// <summary>Seconds.</summary>
    private const int Grace = 5;

    private static double _timeHaveServerTime;

    /// <summary>The server's time when it last told it, in Unix seconds; 0 until then.</summary>
    public static long ServerTimeLong { get; private set; }

    /// <summary>Developers' mode.</summary>
    public bool IsTest { get; set; }

    public Cheats Cheats { get; } = new();

    /// <summary>Of what the game costs, only the frame rate is shown.</summary>
    public ReactiveProperty<bool> IsOnlyFpsTest { get; } = new(true);

    /// <summary>Item views show the number of each single item: a help for developers.</summary>
    public bool ShowItemUId { get; set; }

    /// <summary>The level of the enemies in the developers' scenes.</summary>
    public int EnemyTestLevel
    {
        get => World.Device.Settings.Int(EnemyTestLevelKey);
        set => World.Device.Settings.Set(EnemyTestLevelKey, value);
    }

    /// <summary>A battle runs in which a hero is only tried.</summary>
    public bool IsTryingHero { get; set; }

    /// <summary>The switches of the battle screen, kept from battle to battle.</summary>
    public bool IsActivedAutoAttack { get; set; }

    /// <inheritdoc cref="IsActivedAutoAttack"/>
    public bool IsActivedAutoSkill { get; set; }

    public static void SetServerTime(long serverTimeResponse) =>
        (ServerTimeLong, _timeHaveServerTime) = (serverTimeResponse, World.Time.WallNow);

    /// <summary>Its clock may have been put right since. They needn't agree to the second.</summary>
    /// <param name="said">What time it was there when it answered.</param>
    /// <param name="wait">Seconds since it was asked: the answer may be as old as that.</param>
    public static void FollowServerTime(long said, double wait)
    {
        var ahead = GetCurrentTime() - said;
        if (said > 0 && (ahead < -Grace || ahead > wait + Grace)) SetServerTime(said);
    }

    /// <summary>
    /// The server's clock in Unix seconds: every countdown, event and daily reset goes by it. It runs on while the game
    /// is paused.
    /// </summary>
    public static long GetCurrentTime() => ServerTimeLong + (long)(World.Time.WallNow - _timeHaveServerTime);

    private static int Mask(string layer) => 1 << new Layers()[layer];
}
