namespace Eightfold;

/// <summary>Response to the request to start a stage.</summary>
public sealed class StartCampaignInBound : ResultInbound
{
    public long BattleId { get; private set; }

    /// <summary>Whether the player has watched an ad to strengthen the heroes.</summary>
    public bool HasWatchedAd { get; private set; }

    protected override void ReadAlways(ByteBuf buffer)
    {
        BattleId = buffer.GetLong();
        HasWatchedAd = buffer.GetBool();
    }
}
