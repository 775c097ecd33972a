namespace Eightfold;

/// <summary>
/// A bank that victories fill while its event runs. What is in it belongs to whoever breaks it with its pack; the next pack
/// breaks a bigger one.
/// </summary>
public sealed class PiggyBank
{
    public static readonly PiggyBank Gem = new("piggy_gem", GameEventType.EVENT_PIGGY_GEM, OpCode.EVENT_PIGGY_GEM_PURCHASE,
        Loaders.PiggyBankGemData, stage => stage.Gem);
    public static readonly PiggyBank Gold = new("piggy_gold", GameEventType.EVENT_PIGGY_GOLD, OpCode.EVENT_PIGGY_GOLD_PURCHASE,
        Loaders.PiggyBankGoldData, stage => stage.Gold);
    public static readonly PiggyBank[] All = [Gem, Gold];

    /// <summary>Its texts begin with it.</summary>
    private readonly string _name;

    private readonly Func<PiggyBankStage, int> _worth;

    private PiggyBank(string name, GameEventType live, OpCode request, Loader<EventData<PurchaseData>> packs, Func<PiggyBankStage, int> worth)
    {
        (_name, Event, _worth) = (name, live, worth);
        Packs = new PurchaseFamily(new EventPacks(live, packs), request)
        {
            Limits = [new(buyer => Of(buyer).NumberBought, _ => 1)],
            // What is saved stays until the next run: whoever had paid when the event ended gets it, too. An empty one holds nothing.
            Holds = (buyer, pack) => Of(buyer).CurrentValue is > 0 and var saved
                ? [new Resource(pack.Rewards[0].Type, pack.Rewards[0].Id, saved), .. pack.GetRewards()[1..]] : pack.GetRewards()[1..],
            Also = (buyer, _) => Of(buyer).CurrentValue = 0,
        };
    }

    public GameEventType Event { get; }

    public PurchaseFamily Packs { get; }

    public static PiggyBank Of(GameEventType live) => Array.Find(All, bank => bank.Event == live)!;

    public static long CapacityOf(PurchasePack pack) => pack.Rewards[0].Value;

    public PlayerEventPiggyBank Of(Buyer buyer) => (PlayerEventPiggyBank)buyer.Account.Get(Event, static () => new PlayerEventPiggyBank());

    /// <summary>What breaks it next; null once all are bought, before the player has come so far, and while it doesn't run.</summary>
    public PurchasePack? Next(Buyer buyer) =>
        Packs.Packs.Sold(buyer).FirstOrDefault(pack => Packs.LeftOf(pack, buyer) > 0) is { } next
        && buyer.Account.Get<PlayerCampaign>().IsPassStage(next.Condition.ConditionValue) ? next : null;

    public bool IsFull(Buyer buyer) => Next(buyer) is { } next && Of(buyer).CurrentValue >= CapacityOf(next);

    /// <summary>What a victory puts into it: 0 when it is full, null where it doesn't save.</summary>
    public int? Gain(Buyer buyer, int stageId) =>
        Next(buyer) is { } next && _worth(buyer.Rules.Get(Loaders.PiggyBankStages).Of(stageId)) is > 0 and var worth
            ? (int)Math.Min(worth, Math.Max(0, CapacityOf(next) - Of(buyer).CurrentValue)) : null;

    /// <summary>What the player is told of a <see cref="Gain"/>.</summary>
    public string Tell(int gain) => gain == 0
        ? $"{_name}_bank_full".Localize()
        : UtilityGame.Format($"{_name}_saved".Localize(), UtilityGame.SetColorString(UtilityGame.ConvertKMT(gain), "ECA216"));

    /// <summary>A stage was won.</summary>
    public static void Save(Buyer buyer, int stageId)
    {
        foreach (var bank in All) bank.Of(buyer).CurrentValue += bank.Gain(buyer, stageId) ?? 0;
    }
}

/// <summary>How much each stage puts into the banks.</summary>
public sealed class PiggyBankStages : SheetAsset<PiggyBankStages>
{
    private readonly Dictionary<int, PiggyBankStage> _stages = [];

    public PiggyBankStage Of(int stageId) => _stages.GetValueOrDefault(stageId);

    protected override void LoadData(List<SheetRow> rows)
    {
        foreach (var row in rows) _stages[row.Int("stage_id")] = new PiggyBankStage(row.Int("gem"), row.Int("gold"));
    }
}

public readonly record struct PiggyBankStage(int Gem, int Gold);
