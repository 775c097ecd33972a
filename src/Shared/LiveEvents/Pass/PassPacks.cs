/*
 * Describes the packs that add levels to a pass or unlock its premium rewards, as families whose
 * callbacks check and apply a purchase. Each callback looks up the player's pass record through
 * PassOf when it runs, so the families hold no player state. The helpers for levels also need the
 * current run of the event, from ContextOf; without one they add no levels and report no maximum.
 */
namespace Eightfold;

/// <summary>Packs that are sold for a pass.</summary>
internal static class PassPacks
{
    public static readonly PackFamily MidAutumnLevelPacks = new(new EventPacks(GameEventType.EVENT_MID_AUTUMN, AssetPaths.MidAutumnLevelPacks),
        OpCode.EVENT_MID_AUTUMN_PURCHASE_LEVEL)
    {
        Limits = [new(player => PassOf<PlayerEventBattlePassMidAutumn>(GameEventType.EVENT_MID_AUTUMN, player).LevelPackPurchaseCounts,
            pack => pack.MaxPurchases)],
        IsPurchaseBlocked = (player, _) =>
            IsAtMaxLevel(LiveEvents.MidAutumnPass, PassOf<PlayerEventBattlePassMidAutumn>(GameEventType.EVENT_MID_AUTUMN, player), player),
        AddedPassLevels = (player, pack) =>
            AddedLevelsOf(LiveEvents.MidAutumnPass, PassOf<PlayerEventBattlePassMidAutumn>(GameEventType.EVENT_MID_AUTUMN, player), pack, player),
        OnPurchase = (player, pack) =>
            AddLevels(LiveEvents.MidAutumnPass, PassOf<PlayerEventBattlePassMidAutumn>(GameEventType.EVENT_MID_AUTUMN, player), pack, player),
    };

    /// <summary>Creates the packs that unlock the premium rewards. Some also contain levels.</summary>
    public static PackFamily PremiumPacks<T>(GameEventType passEvent, AssetPath<EventData<PackCollection>> packs, OpCode request) where T : class, IPass,
        new() =>
        new(new EventPacks(passEvent, packs), request)
        {
            // A pack with just a hero can still be bought after the premium unlock, until the
            // player owns that hero. Other packs are refused once premium is active, even if they
            // contain levels.
            IsPurchaseBlocked = (player, pack) => PassOf<T>(passEvent, player).IsPremium && UnlocksPremium(pack) || pack.Rewards.Exists(player.Owns),
            AddedPassLevels = (player, pack) => AddedLevelsOf(LiveEvents.All[passEvent], PassOf<T>(passEvent, player), pack, player),
            OnPurchase = (player, pack) =>
            {
                if (UnlocksPremium(pack)) PassOf<T>(passEvent, player).UnlockPremium(pack.Id);
                AddLevels(LiveEvents.All[passEvent], PassOf<T>(passEvent, player), pack, player);
            },
        };

    /// <summary>Whether the pack unlocks the premium rewards. One that contains only a hero doesn't.</summary>
    private static bool UnlocksPremium(PurchasePack pack) => pack.Rewards is not [{ Type: ResourceType.Hero }];

    /// <summary>
    /// T must be the record type stored for this event, or the cast throws.
    /// </summary>
    private static T PassOf<T>(GameEventType passEvent, PlayerContext player) where T : class, new() => (T)player.Account.Get(passEvent, static () => new T());

    /// <summary>Adds the levels of a pack. If the pass ended before the payment was completed, their rewards are mailed.</summary>
    private static void AddLevels(LiveEvent passEvent, IPass pass, PurchasePack pack, PlayerContext player)
    {
        // Packs without levels stop at the first test, so Leveling isn't read for them.
        if (pack.AddedPassLevels > 0 && ContextOf(passEvent, player) is { } context) passEvent.Leveling!.AddLevels(pass, pack.AddedPassLevels, context);
    }

    /// <summary>
    /// If the level table isn't available, the maximum is 0, so this returns true during a run.
    /// </summary>
    private static bool IsAtMaxLevel(LiveEvent passEvent, IPass pass, PlayerContext player) =>
        ContextOf(passEvent, player) is { } context && pass.Level >= passEvent.Leveling!.MaxLevelOf(context);

    /// <summary>
    /// Caps the number at what is left: at level 48 of 50, a pack of 5 levels yields 2.
    /// </summary>
    private static int AddedLevelsOf(LiveEvent passEvent, IPass pass, PurchasePack pack, PlayerContext player) =>
        ContextOf(passEvent, player) is { } context ? Math.Min(pack.AddedPassLevels, passEvent.Leveling!.MaxLevelOf(context) - pass.Level) : 0;

    private static EventContext? ContextOf(LiveEvent passEvent, PlayerContext player) =>
        player.Events.GetRun(passEvent.Type) is { } run ? new EventContext(run, player.Rules.Now, player.Rules.Content) : null;
}
