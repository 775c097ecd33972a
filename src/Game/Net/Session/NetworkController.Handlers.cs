/*
 * Keeps one handler per feature in static properties, so that other code can reach them without an
 * instance of the controller. BuildHandlers fills them all in one pass and gives each the same
 * connector, so the handlers form a set that belongs to one connection. Until it has run, the
 * properties are null, which callers must allow for.
 */
namespace Eightfold;

/// <summary>The handlers of all features; a new feature adds its line twice.</summary>
public sealed partial class NetworkController
{
    /// <summary>
    /// Disconnect reads the player's id from this to save unconfirmed requests, and ServerConnector
    /// checks its handshake before it retries; both treat null as not logged in.
    /// </summary>
    public static ConnectionHandler? ConnectionHandler { get; private set; }

    /// <summary>
    /// The type is AccountDataHandler, although the property is named after the player.
    /// </summary>
    public static AccountDataHandler? PlayerDataHandler { get; private set; }

    public static ServerNotificationHandler? ServerNotificationHandler { get; private set; }

    public static RankingHandler? RankingHandler { get; private set; }

    public static ItemInteractsHandler? ItemInteractsHandler { get; private set; }

    public static HeroInteractsHandler? HeroInteractsHandler { get; private set; }

    public static QuestAchievementHandler? QuestAchievementHandler { get; private set; }

    public static MailInteractsHandler? MailInteractsHandler { get; private set; }

    public static ShopHandler? ShopHandler { get; private set; }

    public static EventBossTrialHandler? EventBossTrialHandler { get; private set; }

    public static CampaignHandler? CampaignHandler { get; private set; }

    public static AdsHandler? AdsHandler { get; private set; }

    public static DailyLoginHandler? DailyLoginHandler { get; private set; }

    public static GameEventHandler? GameEventHandler { get; private set; }

    public static ArenaHandler? ArenaHandler { get; private set; }

    /// <summary>
    /// A further call replaces the whole set. A handler that was stored elsewhere before then still
    /// holds the earlier connector, so read the property again after a new connection.
    /// </summary>
    private static void BuildHandlers(Connector connector)
    {
        ConnectionHandler = new ConnectionHandler(connector);
        PlayerDataHandler = new AccountDataHandler(connector);
        ServerNotificationHandler = new ServerNotificationHandler(connector);
        RankingHandler = new RankingHandler(connector);
        ItemInteractsHandler = new ItemInteractsHandler(connector);
        HeroInteractsHandler = new HeroInteractsHandler(connector);
        QuestAchievementHandler = new QuestAchievementHandler(connector);
        MailInteractsHandler = new MailInteractsHandler(connector);
        CampaignHandler = new CampaignHandler(connector);
        ShopHandler = new ShopHandler(connector);
        DailyLoginHandler = new DailyLoginHandler(connector);
        AdsHandler = new AdsHandler(connector);
        EventBossTrialHandler = new EventBossTrialHandler(connector);
        GameEventHandler = new GameEventHandler(connector);
        ArenaHandler = new ArenaHandler(connector);
    }
}
