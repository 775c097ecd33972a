using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Purchasable card that rewards each arena battle, regenerates tickets faster, and unlocks premium rewards for the arena quests.</summary>
public sealed class PlayerEventArenaCard : IEventCounter
{
    [JsonProperty("0")]
    public bool IsBought { get; set; }

    /// <summary>Victories whose reward wasn't claimed yet. Includes those before the purchase of the card.</summary>
    [JsonProperty("1")]
    public int UnclaimedWins { get; set; }

    [JsonProperty("2")]
    public int UnclaimedDefeats { get; set; }

    public long GetProgress(EventContext context) => UnclaimedWins + UnclaimedDefeats;

    public void CountAction(ScoredAction action, long count)
    {
        if (action.Type == QuestType.ARENA_WIN) UnclaimedWins++;
        else UnclaimedDefeats++;
    }

    /// <summary>Returns the rewards for the battles since the last claim.</summary>
    public List<Resource> GetRewards(EventContext context) => context.Get(AssetPaths.ArenaCardBenefits)?.Content is not { } benefits ? []
        : Resource.Combine([Multiply(benefits.VictoryReward, UnclaimedWins), Multiply(benefits.DefeatReward, UnclaimedDefeats)])
            .FindAll(reward => reward.Value > 0);

    private static Resource Multiply(Resource reward, int count) => new(reward.Type, reward.Id, reward.Value * count);
}

/// <summary>Benefits of the arena card.</summary>
public sealed class ArenaCardBenefits : SheetAsset<ArenaCardBenefits>
{
    /// <summary>Seconds between two tickets while the card is valid.</summary>
    public int TicketRegenInterval { get; private set; }

    public Resource VictoryReward { get; private set; } = Resource.None;

    public Resource DefeatReward { get; private set; } = Resource.None;

    protected override void LoadData(List<SheetRow> rows) =>
        (TicketRegenInterval, VictoryReward, DefeatReward) = (rows[0].Int("ticket_regen_interval"), rows[0].Reward("win_")!, rows[0].Reward("lose_")!);
}
