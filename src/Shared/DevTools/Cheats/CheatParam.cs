namespace Eightfold;

/// <summary>Parameter of a cheat.</summary>
/// <param name="Name">Short label, shown inside the input field.</param>
/// <param name="ByteCount">Size in the request to the server.</param>
/// <param name="Default">Initial value of the input field.</param>
public sealed record CheatParam(string Name, int ByteCount = 4, long? Default = null)
{
    /// <summary>Available choices, evaluated when the input field is shown. Null allows any number.</summary>
    public Func<ICheatChoices, IEnumerable<(string Name, long Value)>>? Choices { get; init; }

    /// <summary>Whether the parameter is a list of values. Only the last parameter of a cheat can be one.</summary>
    public bool IsList { get; init; }

    /// <summary>Whether the value can be sent without being truncated.</summary>
    public bool IsInRange(long value) => ByteCount switch
    {
        1 => value is >= 0 and <= byte.MaxValue or -1,
        2 => value is >= short.MinValue and <= short.MaxValue,
        4 => value is >= int.MinValue and <= int.MaxValue,
        _ => true,
    };

    internal void Write(OutboundBuilder body, long value) => _ = ByteCount switch
    {
        1 => body.PutByte((int)value),
        2 => body.PutShort((int)value),
        4 => body.PutInt((int)value),
        _ => body.PutLong(value),
    };

    internal long Read(ByteBuf body) => ByteCount switch { 1 => body.GetByte(), 2 => body.GetShort(), 4 => body.GetInt(), _ => body.GetLong() };
}
