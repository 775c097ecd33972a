namespace Eightfold;

/// <summary>Asks the server about the boss trial.</summary>
public static class EventBossTrialHandler
{
    /// <summary>It is known what the season asks for.</summary>
    public static readonly Signal Drawn = new();

    /// <summary>It was counted what is left on the shelf that the whole server shares.</summary>
    public static readonly Signal EventBossTrialShopServerPackGet = new();

    /// <summary>The answer is kept in <see cref="EventTrialBossQuestValue"/>.</summary>
    /// <param name="known">Told once it is there.</param>
    public static void RequestQuestBossTrial(long currentSeason, Action? known = null) => Requests.Ask<QuestBossTrialInBound>(
        OpCode.EVENT_TRIAL_BOSS_QUEST, new UnknownOutbound().PutLong(currentSeason), answer =>
        {
            EventTrialBossQuestValue.Instance.Quests = answer.Quest;
            Drawn.Post();
            known?.Invoke();
        });

    public static void RefreshServerShop() =>
        Requests.AskQuietly<EventBossTrialShopServerGetInbound>(OpCode.EVENT_BOSS_TRIAL_SERVER_SHOP_GET, answered: answer =>
        {
            DataAccountPlayer.BoughtByAll = answer.AllPacks;
            EventBossTrialShopServerPackGet.Post();
        });
}

public sealed class QuestBossTrialInBound : AbstractLogicCode
{
    public QuestBossTrial Quest { get; private set; } = new();

    protected override void ReadOnSuccess(ByteBuf buffer) => Quest = buffer.GetJson<QuestBossTrial>();
}

/// <summary>How often each pack was bought by the whole server. It can't be refused, and carries no code.</summary>
public sealed class EventBossTrialShopServerGetInbound : AbstractLogicCode
{
    public Dictionary<int, int> AllPacks { get; private set; } = [];

    public override void Deserialize(ByteBuf buffer) => AllPacks = buffer.GetJson<Dictionary<int, int>>();
}
