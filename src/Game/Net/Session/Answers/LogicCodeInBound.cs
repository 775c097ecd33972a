namespace Eightfold;

/// <summary>Response with a result code only.</summary>
public sealed class LogicCodeInBound : ResultInbound;

/// <summary>Response with a flag whose meaning depends on the request.</summary>
public sealed class FlagInbound : ResultInbound
{
    public bool Flag { get; private set; }

    protected override void ReadOnSuccess(ByteBuf buffer) => Flag = buffer.GetBool();
}

/// <summary>Response with a 64-bit id, unless the request was refused.</summary>
public sealed class LogicCodeAndLongIdInbound : ResultInbound
{
    public long Id { get; private set; }

    protected override void ReadOnSuccess(ByteBuf buffer) => Id = buffer.GetLong();
}

/// <summary>Response with a 64-bit id, also if the request was refused.</summary>
public sealed class LongIdResultInBound : ResultInbound
{
    public long Id { get; private set; }

    protected override void ReadAlways(ByteBuf buffer) => Id = buffer.GetLong();
}

/// <summary>Response with a list of ids, unless the request was refused.</summary>
public sealed class LogicCodeAndIntListInbound : ResultInbound
{
    public List<int> IdList { get; private set; } = [];

    protected override void ReadOnSuccess(ByteBuf buffer) => IdList = buffer.GetShortList();
}

/// <summary>Response with a list of 64-bit ids, also if the request was refused.</summary>
public sealed class ListLongIdInBound : ResultInbound
{
    public List<long> Ids { get; private set; } = [];

    protected override void ReadAlways(ByteBuf buffer) => Ids = buffer.GetLongList();
}

/// <summary>Response with the id of a battle that the server has started.</summary>
public sealed class BattleLogicCodeInBound : ResultInbound
{
    public long BattleId { get; private set; }

    protected override void ReadAlways(ByteBuf buffer) => BattleId = buffer.GetLong();
}

/// <summary>Response with a text but no result code. If the request was refused, the text is empty.</summary>
public sealed class StringInbound : ResultInbound
{
    public string ReceivedText { get; private set; } = "";

    public override void Deserialize(ByteBuf buffer) => ReceivedText = buffer.GetString(isShortString: false);
}
