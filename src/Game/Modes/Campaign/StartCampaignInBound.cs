namespace Eightfold;

/// <summary>A stage may begin, or not.</summary>
public sealed class StartCampaignInBound : AbstractLogicCode
{
    public long BattleId { get; private set; }

    /// <summary>An advert was watched for a stronger hero.</summary>
    public bool IsWatchAds { get; private set; }

    protected override void ReadAlways(ByteBuf buffer)
    {
        BattleId = buffer.GetLong();
        IsWatchAds = buffer.GetBool();
    }
}
