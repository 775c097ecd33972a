namespace Eightfold;

/// <summary>
/// Piggy bank that fills up with each victory while its event runs. The player gets the content by buying the bank's
/// pack. Each following pack has a higher capacity.
/// </summary>
public sealed class PiggyBank
{
    public static readonly PiggyBank Gem = new("piggy_gem", GameEventType.EVENT_PIGGY_GEM, OpCode.EVENT_PIGGY_GEM_PURCHASE,
        AssetPaths.GemPiggyBankPacks, stage => stage.Gem);
    public static readonly PiggyBank Gold = new("piggy_gold", GameEventType.EVENT_PIGGY_GOLD, OpCode.EVENT_PIGGY_GOLD_PURCHASE,
        AssetPaths.GoldPiggyBankPacks, stage => stage.Gold);
    public static readonly PiggyBank[] All = [Gem, Gold];

    /// <summary>Prefix of the bank's text keys.</summary>
    private readonly string _textKeyPrefix;

    private readonly Func<PiggyBankAmounts, int> _amountOf;

    private PiggyBank(string textKeyPrefix, GameEventType eventType, OpCode request, AssetPath<EventData<PackCollection>> packs,
        Func<PiggyBankAmounts, int> amountOf)
    {
        (_textKeyPrefix, Event, _amountOf) = (textKeyPrefix, eventType, amountOf);
        Shop = new PackFamily(new EventPacks(eventType, packs), request)
        {
            Limits = [new(player => RecordOf(player).PurchaseCounts, _ => 1)],
            // The content is kept until the next run: if the payment completes after the end of the event, the player still gets it.
            VariableRewards = (player, pack) => RecordOf(player).Savings is > 0 and var savings
                ? [new Resource(pack.Rewards[0].Type, pack.Rewards[0].Id, savings), .. pack.GetRewards()[1..]] : pack.GetRewards()[1..],
            OnPurchase = (player, _) => (RecordOf(player).Savings, RecordOf(player).IsFullAnnounced) = (0, false),
        };
    }

    public GameEventType Event { get; }

    public PackFamily Shop { get; }

    public static PiggyBank Of(GameEventType eventType) => Array.Find(All, bank => bank.Event == eventType)!;

    public static long CapacityOf(PurchasePack pack) => pack.Rewards[0].Value;

    public PlayerEventPiggyBank RecordOf(PlayerContext player) => (PlayerEventPiggyBank)player.Account.Get(Event, static () => new PlayerEventPiggyBank());

    /// <summary>
    /// Returns the pack that the player must buy next to get the bank's content. Null if all packs are bought, if the
    /// player hasn't reached the pack's stage, or if the event isn't running.
    /// </summary>
    public PurchasePack? NextPack(PlayerContext player) =>
        Shop.Packs.OnSale(player).FirstOrDefault(pack => Shop.RemainingPurchasesOf(pack, player) > 0) is { } next
        && player.Account.Get<PlayerCampaign>().HasClearedStage(next.Condition.ConditionValue) ? next : null;

    public bool IsFull(PlayerContext player) => NextPack(player) is { } next && RecordOf(player).Savings >= CapacityOf(next);

    /// <summary>Returns the amount that a victory adds: 0 if the bank is full, null if the stage adds nothing or no pack is available.</summary>
    public int? GetGain(PlayerContext player, int stageId) =>
        NextPack(player) is { } next && _amountOf(player.Rules.Get(AssetPaths.PiggyBankStages).GetAmounts(stageId)) is > 0 and var amount
            ? (int)Math.Min(amount, Math.Max(0, CapacityOf(next) - RecordOf(player).Savings)) : null;

    /// <summary>Returns the text that tells the player how much a victory has added to the bank.</summary>
    public string GetGainText(int gain) => gain == 0
        ? $"{_textKeyPrefix}_bank_full".Localize()
        : UtilityGame.Format($"{_textKeyPrefix}_saved".Localize(), UtilityGame.WithColorTag(UtilityGame.AbbreviateWithDecimals(gain), "ECA216"));

    /// <summary>Adds the amounts for a won stage to all banks.</summary>
    public static void AddVictory(PlayerContext player, int stageId)
    {
        foreach (var bank in All) bank.RecordOf(player).Savings += bank.GetGain(player, stageId) ?? 0;
    }
}

/// <summary>Amounts that each stage adds to the piggy banks.</summary>
public sealed class PiggyBankStages : SheetAsset<PiggyBankStages>
{
    private readonly Dictionary<int, PiggyBankAmounts> _stages = [];

    public PiggyBankAmounts GetAmounts(int stageId) => _stages.GetValueOrDefault(stageId);

    protected override void LoadData(List<SheetRow> rows)
    {
        foreach (var row in rows) _stages[row.Int("stage_id")] = new PiggyBankAmounts(row.Int("gem"), row.Int("gold"));
    }
}

public readonly record struct PiggyBankAmounts(int Gem, int Gold);
