namespace Eightfold;

/// <summary>Packs that are sold for a pass.</summary>
internal static class PassPacks
{
    public static readonly PurchaseFamily MidAutumnLevels = new(new EventPacks(GameEventType.EVENT_MID_AUTUMN, Loaders.EventMidAutumnLevels),
        OpCode.EVENT_MID_AUTUMN_PURCHASE_LEVEL)
    {
        Limits = [new(player => PassOf<PlayerEventBattlePassMidAutumn>(GameEventType.EVENT_MID_AUTUMN, player).NumberBoughtLevel, pack => pack.Limit)],
        IsSoldOut = (player, _) =>
            IsAtMaxLevel(LiveEvents.MidAutumnPass, PassOf<PlayerEventBattlePassMidAutumn>(GameEventType.EVENT_MID_AUTUMN, player), player),
        Levels = (player, pack) =>
            LevelsOf(LiveEvents.MidAutumnPass, PassOf<PlayerEventBattlePassMidAutumn>(GameEventType.EVENT_MID_AUTUMN, player), pack, player),
        OnPurchase = (player, pack) =>
            AddLevels(LiveEvents.MidAutumnPass, PassOf<PlayerEventBattlePassMidAutumn>(GameEventType.EVENT_MID_AUTUMN, player), pack, player),
    };

    /// <summary>Creates the packs that unlock the premium rewards. Some also contain levels.</summary>
    public static PurchaseFamily PremiumPacks<T>(GameEventType live, Loader<EventData<PurchaseData>> packs, OpCode request) where T : class, IPass, new() =>
        new(new EventPacks(live, packs), request)
        {
            IsSoldOut = (player, pack) => PassOf<T>(live, player).IsPremium && OpensPremium(pack) || pack.Rewards.Exists(player.Owns),
            Levels = (player, pack) => LevelsOf(LiveEvents.All[live], PassOf<T>(live, player), pack, player),
            OnPurchase = (player, pack) =>
            {
                if (OpensPremium(pack)) PassOf<T>(live, player).OpenPremium(pack.Id);
                AddLevels(LiveEvents.All[live], PassOf<T>(live, player), pack, player);
            },
        };

    /// <summary>Whether the pack unlocks the premium rewards. One that contains only a hero doesn't.</summary>
    private static bool OpensPremium(PurchasePack pack) => pack.Rewards is not [{ Type: TypeResources.Hero }];

    private static T PassOf<T>(GameEventType live, PlayerContext player) where T : class, new() => (T)player.Account.Get(live, static () => new T());

    /// <summary>Adds the levels of a pack. Has no effect if the pass ended before the payment was completed.</summary>
    private static void AddLevels(LiveEvent live, IPass pass, PurchasePack pack, PlayerContext player)
    {
        if (pack.Levels > 0 && ContextOf(live, player) is { } context) live.Leveling!.AddLevels(pass, pack.Levels, context);
    }

    private static bool IsAtMaxLevel(LiveEvent live, IPass pass, PlayerContext player) =>
        ContextOf(live, player) is { } context && pass.Level >= live.Leveling!.MaxLevelOf(context);

    private static int LevelsOf(LiveEvent live, IPass pass, PurchasePack pack, PlayerContext player) =>
        ContextOf(live, player) is { } context ? Math.Min(pack.Levels, live.Leveling!.MaxLevelOf(context) - pass.Level) : 0;

    private static EventContext? ContextOf(LiveEvent live, PlayerContext player) =>
        player.Events.GetRun(live.Type, player.Rules.Now) is { } run ? new EventContext(run, player.Rules.Now, player.Rules.Content) : null;
}
