namespace Eightfold;

/// <summary>Response to claiming a star reward of a map.</summary>
public sealed class ClaimStarRewardInbound : ResultInbound
{
    /// <summary>Equipment in the reward, with the stats that the server has rolled.</summary>
    public List<EquipmentPiece> Items { get; private set; } = [];

    public int FullMapId { get; private set; }

    /// <summary>Index among the star rewards of the map.</summary>
    public int RewardIndex { get; private set; }

    protected override void ReadAlways(ByteBuf buffer)
    {
        Items = IsSuccess ? buffer.GetJson<List<EquipmentPiece>>() : [];
        (FullMapId, RewardIndex) = (buffer.GetShort(), buffer.GetByte());
    }
}
