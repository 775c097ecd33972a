namespace Eightfold;

/// <summary>The id that was asked about; a refusal names it too.</summary>
public abstract class IdResultInBound(Func<ByteBuf, int> readId) : AbstractLogicCode
{
    public int Id { get; private set; }

    protected override void ReadAlways(ByteBuf buffer) => Id = readId(buffer);
}

public sealed class ByteIdResultInBound() : IdResultInBound(buffer => buffer.GetByte());

public sealed class ShortIdResultInBound() : IdResultInBound(buffer => buffer.GetShort());

/// <summary>How a purchase went.</summary>
public sealed class IntIdPurchaseResultInBound() : IdResultInBound(buffer => buffer.GetInt())
{
    public string PackageName { get; private set; } = "";

    public bool IsSandbox { get; private set; }

    protected override void ReadAlways(ByteBuf buffer)
    {
        base.ReadAlways(buffer);
        PackageName = buffer.GetString(isShortString: true);
        IsSandbox = buffer.GetBool();
    }
}

/// <summary>The id, then the reward when there is one.</summary>
public abstract class IdAndFullRewardInbound(Func<ByteBuf, int> readId) : IdResultInBound(readId)
{
    public FullReward FullReward { get; private set; } = new();

    protected override void ReadOnSuccess(ByteBuf buffer) => FullReward = buffer.GetJson<FullReward>();
}

public sealed class ByteIdAndFullRewardInbound() : IdAndFullRewardInbound(buffer => buffer.GetByte());

public sealed class ShortIdAndFullRewardInbound() : IdAndFullRewardInbound(buffer => buffer.GetShort());
