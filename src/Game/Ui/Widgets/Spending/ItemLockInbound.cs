namespace Eightfold;

/// <summary>Response that tells whether a piece of gear is now protected from being sold.</summary>
public sealed class ItemLockInbound : ResultInbound
{
    public int ItemUid { get; private set; }

    public bool IsLocked { get; private set; }

    protected override void ReadOnSuccess(ByteBuf buffer) => (ItemUid, IsLocked) = (buffer.GetInt(), buffer.GetBool());
}
