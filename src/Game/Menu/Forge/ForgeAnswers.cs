namespace Eightfold;

/// <summary>What became of fused gear.</summary>
public sealed class ItemFuseInBound : AbstractLogicCode
{
    public List<PlayerEquipment> ResultItems { get; private set; } = [];

    protected override void ReadOnSuccess(ByteBuf buffer) => ResultItems = buffer.GetJson<List<PlayerEquipment>>();
}

/// <summary>Bonuses that were drawn for a piece, and wait to be taken.</summary>
public sealed class ItemOptChangesGenerateInbound : AbstractLogicCode
{
    public List<PlayerItemOpt> ListOpt { get; private set; } = [];

    protected override void ReadOnSuccess(ByteBuf buffer) => ListOpt = buffer.GetJson<List<PlayerItemOpt>>();
}

/// <summary>What many draws would have brought; developers ask for it.</summary>
public sealed class ItemOptChangesFakeGenerateInbound : AbstractLogicCode
{
    public List<PlayerItemOptList> Result { get; private set; } = [];

    protected override void ReadOnSuccess(ByteBuf buffer) => Result = buffer.GetJson<List<PlayerItemOptList>>();
}

/// <inheritdoc cref="ItemOptChangesGenerateInbound"/>
public sealed class AwakenOptChangesGenerateInbound : AbstractLogicCode
{
    public PlayerItemOpt? Option { get; private set; }

    protected override void ReadOnSuccess(ByteBuf buffer) => Option = buffer.GetJson<PlayerItemOpt>();
}
