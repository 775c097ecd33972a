namespace Eightfold;

/// <summary>Response with the id from the request. Also contains the id if the request was refused.</summary>
public abstract class IdResultInBound(Func<ByteBuf, int> readId) : ResultInbound
{
    public int Id { get; private set; }

    protected override void ReadAlways(ByteBuf buffer) => Id = readId(buffer);
}

public sealed class ByteIdResultInBound() : IdResultInBound(buffer => buffer.GetByte());

public sealed class ShortIdResultInBound() : IdResultInBound(buffer => buffer.GetShort());

/// <summary>Response to a purchase, with the id from the request and the package name.</summary>
public sealed class IntIdPurchaseResultInBound() : IdResultInBound(buffer => buffer.GetInt())
{
    public string PackageName { get; private set; } = "";

    /// <summary>Whether the purchase was only a test in the store.</summary>
    public bool IsSandbox { get; private set; }

    protected override void ReadAlways(ByteBuf buffer)
    {
        base.ReadAlways(buffer);
        PackageName = buffer.GetString(isShortString: true);
        IsSandbox = buffer.GetBool();
    }
}

/// <summary>Response with the id from the request and, on success, the reward.</summary>
public abstract class IdAndFullRewardInbound(Func<ByteBuf, int> readId) : IdResultInBound(readId)
{
    public FullReward FullReward { get; private set; } = new();

    protected override void ReadOnSuccess(ByteBuf buffer) => FullReward = buffer.GetJson<FullReward>();
}

public sealed class ByteIdAndFullRewardInbound() : IdAndFullRewardInbound(buffer => buffer.GetByte());

public sealed class ShortIdAndFullRewardInbound() : IdAndFullRewardInbound(buffer => buffer.GetShort());
