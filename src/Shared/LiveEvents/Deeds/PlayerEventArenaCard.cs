using Newtonsoft.Json;

namespace Eightfold;

/// <summary>A card that pays for each fight in the arena, brings tickets sooner, and opens the second row of the arena's quests.</summary>
public sealed class PlayerEventArenaCard : IEventCounter
{
    [JsonProperty("0")]
    public bool IsBought { get; set; }

    /// <summary>They pile up before the card is bought, too.</summary>
    [JsonProperty("1")]
    public int UnclaimedWin { get; set; }

    [JsonProperty("2")]
    public int UnclaimedLose { get; set; }

    public long Reached(EventMoment now) => UnclaimedWin + UnclaimedLose;

    public void Count(EventDeed deed, long times)
    {
        if (deed.Done == QuestType.ARENA_WIN) UnclaimedWin++;
        else UnclaimedLose++;
    }

    /// <summary>What waits for the fights since the last time.</summary>
    public List<Resource> Earned(EventMoment now) => now.Get(Loaders.EventArenaCardFights)?.Content is not { } fights ? []
        : Resource.Combine([Of(fights.Win, UnclaimedWin), Of(fights.Lose, UnclaimedLose)]).FindAll(reward => reward.Value > 0);

    private static Resource Of(Resource each, int times) => new(each.Type, each.Id, each.Value * times);
}

/// <summary>What the arena's card brings.</summary>
public sealed class ArenaCardFights : SheetAsset<ArenaCardFights>
{
    /// <summary>Seconds until there is another ticket.</summary>
    public int TicketRegenInterval { get; private set; }

    public Resource Win { get; private set; } = Resource.None;

    public Resource Lose { get; private set; } = Resource.None;

    protected override void LoadData(List<SheetRow> rows) =>
        (TicketRegenInterval, Win, Lose) = (rows[0].Int("ticket_regen_interval"), rows[0].Reward("win_")!, rows[0].Reward("lose_")!);
}
