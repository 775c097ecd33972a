namespace Eightfold;

/// <summary>Response with the contents of the opened chests, the chests' item id and their number.</summary>
public sealed class ItemChestOpenInbound : FullRewardInbound
{
    public int ChestItemId { get; private set; }

    public int ChestCount { get; private set; }

    protected override void ReadOnSuccess(ByteBuf buffer)
    {
        base.ReadOnSuccess(buffer);
        (ChestItemId, ChestCount) = (buffer.GetInt(), buffer.GetInt());
    }
}
