namespace Eightfold;

/// <summary>A response with rewards.</summary>
public class FullRewardInbound : ResultInbound
{
    public FullReward FullReward { get; private set; } = new();

    protected override void ReadOnSuccess(ByteBuf buffer) => FullReward = buffer.GetJson<FullReward>();
}

/// <summary>A response with rewards, followed by the id of the pack or reward that they come from.</summary>
public abstract class FullRewardAndIdInbound(Func<ByteBuf, int> readId) : FullRewardInbound
{
    public int Id { get; private set; }

    protected override void ReadOnSuccess(ByteBuf buffer)
    {
        base.ReadOnSuccess(buffer);
        Id = readId(buffer);
    }
}

public class FullRewardAndByteIdInbound() : FullRewardAndIdInbound(buffer => buffer.GetByte());

public sealed class FullRewardAndShortIdInbound() : FullRewardAndIdInbound(buffer => buffer.GetShort());

public class FullRewardAndIntIdInbound() : FullRewardAndIdInbound(buffer => buffer.GetInt());

/// <summary>Unused duplicate of <see cref="FullRewardAndIntIdInbound"/>.</summary>
public sealed class FullRewardAndIntIdCopyInbound : FullRewardAndIntIdInbound;

public sealed class FullRewardAndAdFlagInbound : FullRewardAndByteIdInbound
{
    /// <summary>Whether an ad was watched for the rewards.</summary>
    public bool IsAdWatched { get; private set; }

    protected override void ReadOnSuccess(ByteBuf buffer)
    {
        base.ReadOnSuccess(buffer);
        IsAdWatched = buffer.GetBool();
    }
}

/// <summary>Rewards of a purchase.</summary>
public sealed class PurchaseRewardInbound : FullRewardAndIntIdInbound
{
    public string PackageName { get; private set; } = "";

    public bool IsSandbox { get; private set; }

    protected override void ReadOnSuccess(ByteBuf buffer)
    {
        base.ReadOnSuccess(buffer);
        PackageName = buffer.GetString(isShortString: true);
        IsSandbox = buffer.GetBool();
    }
}
