namespace Eightfold;

/// <summary>Whether a piece of equipment is safe from being taken apart now.</summary>
public sealed class ItemLockInbound : AbstractLogicCode
{
    public int ItemUid { get; private set; }

    public bool IsLock { get; private set; }

    protected override void ReadOnSuccess(ByteBuf buffer) => (ItemUid, IsLock) = (buffer.GetInt(), buffer.GetBool());
}
