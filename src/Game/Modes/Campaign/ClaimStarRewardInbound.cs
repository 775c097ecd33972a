namespace Eightfold;

/// <summary>Which reward for the stars of a map was taken, or refused.</summary>
public sealed class ClaimStarRewardInbound : AbstractLogicCode
{
    /// <summary>The gear of the reward, as it was made.</summary>
    public List<PlayerEquipment> ListItem { get; private set; } = [];

    public int FullMapId { get; private set; }

    public int IndexReward { get; private set; }

    protected override void ReadAlways(ByteBuf buffer)
    {
        ListItem = IsSuccess ? buffer.GetJson<List<PlayerEquipment>>() : [];
        (FullMapId, IndexReward) = (buffer.GetShort(), buffer.GetByte());
    }
}
