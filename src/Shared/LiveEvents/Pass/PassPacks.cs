namespace Eightfold;

/// <summary>What is sold around a pass.</summary>
internal static class PassPacks
{
    public static readonly PurchaseFamily MidAutumnLevels = new(new EventPacks(GameEventType.EVENT_MID_AUTUMN, Loaders.EventMidAutumnLevels),
        OpCode.EVENT_MID_AUTUMN_PURCHASE_LEVEL)
    {
        Limits = [new(buyer => PassOf<PlayerEventBattlePassMidAutumn>(GameEventType.EVENT_MID_AUTUMN, buyer).NumberBoughtLevel, pack => pack.Limit)],
        IsHad = (buyer, _) => IsAtTop(LiveEvents.MidAutumnPass, PassOf<PlayerEventBattlePassMidAutumn>(GameEventType.EVENT_MID_AUTUMN, buyer), buyer),
        Levels = (buyer, pack) =>
            LevelsOf(LiveEvents.MidAutumnPass, PassOf<PlayerEventBattlePassMidAutumn>(GameEventType.EVENT_MID_AUTUMN, buyer), pack, buyer),
        Also = (buyer, pack) => Climb(LiveEvents.MidAutumnPass, PassOf<PlayerEventBattlePassMidAutumn>(GameEventType.EVENT_MID_AUTUMN, buyer), pack, buyer),
    };

    /// <summary>Packs that open the second line, some of them with levels.</summary>
    public static PurchaseFamily Opening<T>(GameEventType live, Loader<EventData<PurchaseData>> packs, OpCode request) where T : class, IPass, new() =>
        new(new EventPacks(live, packs), request)
        {
            IsHad = (buyer, pack) => PassOf<T>(live, buyer).IsPremium && IsOpening(pack) || pack.Rewards.Exists(buyer.Has),
            Levels = (buyer, pack) => LevelsOf(LiveEvents.All[live], PassOf<T>(live, buyer), pack, buyer),
            Also = (buyer, pack) =>
            {
                if (IsOpening(pack)) PassOf<T>(live, buyer).Open(pack.Id);
                Climb(LiveEvents.All[live], PassOf<T>(live, buyer), pack, buyer);
            },
        };

    /// <summary>Who comes for a hero alone gets only him.</summary>
    private static bool IsOpening(PurchasePack pack) => pack.Rewards is not [{ Type: TypeResources.Hero }];

    private static T PassOf<T>(GameEventType live, Buyer buyer) where T : class, new() => (T)buyer.Account.Get(live, static () => new T());

    /// <summary>Who paid as the pass ended gets what he paid for, but there are no levels any more.</summary>
    private static void Climb(LiveEvent live, IPass pass, PurchasePack pack, Buyer buyer)
    {
        if (pack.Levels > 0 && MomentOf(live, buyer) is { } now) live.Ladder!.Climb(pass, pack.Levels, now);
    }

    private static bool IsAtTop(LiveEvent live, IPass pass, Buyer buyer) => MomentOf(live, buyer) is { } now && pass.Level >= live.Ladder!.LastOf(now);

    private static int LevelsOf(LiveEvent live, IPass pass, PurchasePack pack, Buyer buyer) =>
        MomentOf(live, buyer) is { } now ? Math.Min(pack.Levels, live.Ladder!.LastOf(now) - pass.Level) : 0;

    private static EventMoment? MomentOf(LiveEvent live, Buyer buyer) =>
        buyer.Events.Running(live.Type, buyer.Rules.Now) is { } run ? new EventMoment(run, buyer.Rules.Now, buyer.Rules.Content) : null;
}
