using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Purchasable card that rewards each arena battle, regenerates tickets faster, and unlocks premium rewards for the arena quests.</summary>
public sealed class PlayerEventArenaCard : IEventCounter
{
    [JsonProperty("0")]
    public bool IsBought { get; set; }

    /// <summary>Victories whose reward wasn't claimed yet. Includes those before the purchase of the card.</summary>
    [JsonProperty("1")]
    public int UnclaimedWin { get; set; }

    [JsonProperty("2")]
    public int UnclaimedLose { get; set; }

    public long Reached(EventContext context) => UnclaimedWin + UnclaimedLose;

    public void Count(ScoredAction action, long times)
    {
        if (action.Type == QuestType.ARENA_WIN) UnclaimedWin++;
        else UnclaimedLose++;
    }

    /// <summary>Returns the rewards for the battles since the last claim.</summary>
    public List<Resource> Earned(EventContext context) => context.Get(Loaders.EventArenaCardFights)?.Content is not { } fights ? []
        : Resource.Combine([Of(fights.Win, UnclaimedWin), Of(fights.Lose, UnclaimedLose)]).FindAll(reward => reward.Value > 0);

    private static Resource Of(Resource each, int times) => new(each.Type, each.Id, each.Value * times);
}

/// <summary>Benefits of the arena card.</summary>
public sealed class ArenaCardFights : SheetAsset<ArenaCardFights>
{
    /// <summary>Seconds between two tickets while the card is valid.</summary>
    public int TicketRegenInterval { get; private set; }

    public Resource Win { get; private set; } = Resource.None;

    public Resource Lose { get; private set; } = Resource.None;

    protected override void LoadData(List<SheetRow> rows) =>
        (TicketRegenInterval, Win, Lose) = (rows[0].Int("ticket_regen_interval"), rows[0].Reward("win_")!, rows[0].Reward("lose_")!);
}
