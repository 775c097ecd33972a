namespace Eightfold;

/// <summary>Only how it went.</summary>
public sealed class LogicCodeInBound : AbstractLogicCode;

public sealed class LogicCodeAndBoolInBound : AbstractLogicCode
{
    public bool BooleanReceived { get; private set; }

    protected override void ReadOnSuccess(ByteBuf buffer) => BooleanReceived = buffer.GetBool();
}

public sealed class LogicCodeAndLongIdInbound : AbstractLogicCode
{
    public long Id { get; private set; }

    protected override void ReadOnSuccess(ByteBuf buffer) => Id = buffer.GetLong();
}

/// <summary>A long id that a refusal names too.</summary>
public sealed class LongIdResultInBound : AbstractLogicCode
{
    public long Id { get; private set; }

    protected override void ReadAlways(ByteBuf buffer) => Id = buffer.GetLong();
}

public sealed class LogicCodeAndIntListInbound : AbstractLogicCode
{
    public List<int> IdList { get; private set; } = [];

    protected override void ReadOnSuccess(ByteBuf buffer) => IdList = buffer.GetShortList();
}

public sealed class ListLongIdInBound : AbstractLogicCode
{
    public List<long> Ids { get; private set; } = [];

    protected override void ReadAlways(ByteBuf buffer) => Ids = buffer.GetLongList();
}

/// <summary>A battle that the server has just begun.</summary>
public sealed class BattleLogicCodeInBound : AbstractLogicCode
{
    public long BattleId { get; private set; }

    protected override void ReadAlways(ByteBuf buffer) => BattleId = buffer.GetLong();
}

/// <summary>A text without result code: whoever is refused gets an empty one.</summary>
public sealed class StringInbound : AbstractLogicCode
{
    public string Result { get; private set; } = "";

    public override void Deserialize(ByteBuf buffer) => Result = buffer.GetString(isShortString: false);
}
