namespace Eightfold;

/// <summary>Packs that are sold for a pass.</summary>
internal static class PassPacks
{
    public static readonly PurchaseFamily MidAutumnLevels = new(new EventPacks(GameEventType.EVENT_MID_AUTUMN, Loaders.EventMidAutumnLevels),
        OpCode.EVENT_MID_AUTUMN_PURCHASE_LEVEL)
    {
        Limits = [new(buyer => PassOf<PlayerEventBattlePassMidAutumn>(GameEventType.EVENT_MID_AUTUMN, buyer).NumberBoughtLevel, pack => pack.Limit)],
        IsSoldOut = (buyer, _) => IsAtMaxLevel(LiveEvents.MidAutumnPass, PassOf<PlayerEventBattlePassMidAutumn>(GameEventType.EVENT_MID_AUTUMN, buyer), buyer),
        Levels = (buyer, pack) =>
            LevelsOf(LiveEvents.MidAutumnPass, PassOf<PlayerEventBattlePassMidAutumn>(GameEventType.EVENT_MID_AUTUMN, buyer), pack, buyer),
        OnPurchase = (buyer, pack) =>
            AddLevels(LiveEvents.MidAutumnPass, PassOf<PlayerEventBattlePassMidAutumn>(GameEventType.EVENT_MID_AUTUMN, buyer), pack, buyer),
    };

    /// <summary>Creates the packs that unlock the premium rewards. Some also contain levels.</summary>
    public static PurchaseFamily PremiumPacks<T>(GameEventType live, Loader<EventData<PurchaseData>> packs, OpCode request) where T : class, IPass, new() =>
        new(new EventPacks(live, packs), request)
        {
            IsSoldOut = (buyer, pack) => PassOf<T>(live, buyer).IsPremium && OpensPremium(pack) || pack.Rewards.Exists(buyer.Owns),
            Levels = (buyer, pack) => LevelsOf(LiveEvents.All[live], PassOf<T>(live, buyer), pack, buyer),
            OnPurchase = (buyer, pack) =>
            {
                if (OpensPremium(pack)) PassOf<T>(live, buyer).OpenPremium(pack.Id);
                AddLevels(LiveEvents.All[live], PassOf<T>(live, buyer), pack, buyer);
            },
        };

    /// <summary>Whether the pack unlocks the premium rewards. One that contains only a hero doesn't.</summary>
    private static bool OpensPremium(PurchasePack pack) => pack.Rewards is not [{ Type: TypeResources.Hero }];

    private static T PassOf<T>(GameEventType live, Buyer buyer) where T : class, new() => (T)buyer.Account.Get(live, static () => new T());

    /// <summary>Adds the levels of a pack. A pass that ended while the player was paying has no levels any more.</summary>
    private static void AddLevels(LiveEvent live, IPass pass, PurchasePack pack, Buyer buyer)
    {
        if (pack.Levels > 0 && ContextOf(live, buyer) is { } context) live.Leveling!.AddLevels(pass, pack.Levels, context);
    }

    private static bool IsAtMaxLevel(LiveEvent live, IPass pass, Buyer buyer) =>
        ContextOf(live, buyer) is { } context && pass.Level >= live.Leveling!.MaxLevelOf(context);

    private static int LevelsOf(LiveEvent live, IPass pass, PurchasePack pack, Buyer buyer) =>
        ContextOf(live, buyer) is { } context ? Math.Min(pack.Levels, live.Leveling!.MaxLevelOf(context) - pass.Level) : 0;

    private static EventContext? ContextOf(LiveEvent live, Buyer buyer) =>
        buyer.Events.GetRun(live.Type, buyer.Rules.Now) is { } run ? new EventContext(run, buyer.Rules.Now, buyer.Rules.Content) : null;
}
