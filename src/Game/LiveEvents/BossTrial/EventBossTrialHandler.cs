namespace Eightfold;

/// <summary>Requests data about the boss trial from the server.</summary>
public static class EventBossTrialHandler
{
    /// <summary>The season's quests have arrived from the server.</summary>
    public static readonly Signal QuestsReceived = new();

    /// <summary>The number of purchases by all players has arrived, which determines the remaining stock of the packs that they share.</summary>
    public static readonly Signal EventBossTrialShopServerPackGet = new();

    /// <summary>Requests the season's quests and stores them in <see cref="EventTrialBossQuestValue"/>.</summary>
    /// <param name="onReceived">Called when the quests have arrived.</param>
    public static void RequestQuestBossTrial(long currentSeason, Action? onReceived = null) => Requests.Ask<QuestBossTrialInBound>(
        OpCode.EVENT_TRIAL_BOSS_QUEST, new OutboundBuilder().PutLong(currentSeason), answer =>
        {
            EventTrialBossQuestValue.Instance.Quests = answer.Quest;
            QuestsReceived.Post();
            onReceived?.Invoke();
        });

    public static void RefreshServerShop() =>
        Requests.AskInBackground<EventBossTrialShopServerGetInbound>(OpCode.EVENT_BOSS_TRIAL_SERVER_SHOP_GET, onResponse: answer =>
        {
            DataAccountPlayer.ServerWidePurchases = answer.AllPacks;
            EventBossTrialShopServerPackGet.Post();
        });
}

public sealed class QuestBossTrialInBound : ResultInbound
{
    public QuestBossTrial Quest { get; private set; } = new();

    protected override void ReadOnSuccess(ByteBuf buffer) => Quest = buffer.GetJson<QuestBossTrial>();
}

/// <summary>
/// Response with the number of purchases of each pack by all players of the server. It has no result code, because this
/// request is never refused.
/// </summary>
public sealed class EventBossTrialShopServerGetInbound : ResultInbound
{
    public Dictionary<int, int> AllPacks { get; private set; } = [];

    public override void Deserialize(ByteBuf buffer) => AllPacks = buffer.GetJson<Dictionary<int, int>>();
}
