namespace Eightfold;

/// <summary>What was in the chests, and which and how many they were.</summary>
public sealed class ItemChestOpenInbound : FullRewardInbound
{
    public int ChestItemId { get; private set; }

    public int Number { get; private set; }

    protected override void ReadOnSuccess(ByteBuf buffer)
    {
        base.ReadOnSuccess(buffer);
        (ChestItemId, Number) = (buffer.GetInt(), buffer.GetInt());
    }
}
