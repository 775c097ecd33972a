namespace Eightfold;

/// <summary>Requests data about the boss trial from the server.</summary>
public static class EventBossTrialHandler
{
    /// <summary>Posted when the season's quests have arrived from the server.</summary>
    public static readonly Signal QuestsReceived = new();

    /// <summary>
    /// Posted when the number of purchases by all players has arrived. It determines the remaining stock of the packs
    /// that they share.
    /// </summary>
    public static readonly Signal ServerPurchasesReceived = new();

    /// <summary>Requests the season's quests and stores them in <see cref="EventTrialBossQuestValue"/>.</summary>
    /// <param name="onReceived">Called when the quests have arrived.</param>
    public static void RequestQuests(long seasonNumber, Action? onReceived = null) => Requests.Ask<QuestBossTrialInBound>(
        OpCode.EVENT_TRIAL_BOSS_QUEST, new OutboundBuilder().PutLong(seasonNumber), answer =>
        {
            EventTrialBossQuestValue.Instance.Quests = answer.Quests;
            QuestsReceived.Post();
            onReceived?.Invoke();
        });

    /// <summary>Requests how often each pack was bought by all players of the server together.</summary>
    public static void RequestServerPurchases() =>
        Requests.AskInBackground<BossTrialServerPurchasesInbound>(OpCode.EVENT_BOSS_TRIAL_SERVER_SHOP_GET, onResponse: answer =>
        {
            DataAccountPlayer.ServerWidePurchases = answer.PurchasesByPack;
            ServerPurchasesReceived.Post();
        });
}

public sealed class QuestBossTrialInBound : ResultInbound
{
    public BossTrialQuests Quests { get; private set; } = new();

    protected override void ReadOnSuccess(ByteBuf buffer) => Quests = buffer.GetJson<BossTrialQuests>();
}

/// <summary>
/// Response with the number of purchases of each pack by all players of the server. It has no result code, because this
/// request is never refused.
/// </summary>
public sealed class BossTrialServerPurchasesInbound : ResultInbound
{
    public Dictionary<int, int> PurchasesByPack { get; private set; } = [];

    public override void Deserialize(ByteBuf buffer) => PurchasesByPack = buffer.GetJson<Dictionary<int, int>>();
}
