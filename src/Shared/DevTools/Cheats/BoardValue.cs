namespace Eightfold;

/// <summary>Something that a line of the developers' board is told.</summary>
/// <param name="Name">Short: it stands in the field.</param>
/// <param name="Bytes">How broad it is on its way to the server.</param>
/// <param name="Preset">Stands there at first.</param>
public sealed record BoardValue(string Name, int Bytes = 4, long? Preset = null)
{
    /// <summary>What can be chosen, as it is when the line is shown; null for any number.</summary>
    public Func<IBoardLists, IEnumerable<(string Name, long Value)>>? Choices { get; init; }

    /// <summary>As many as one likes. Only the last value of a line can be one.</summary>
    public bool IsList { get; init; }

    /// <summary>Whether it arrives as it was meant.</summary>
    public bool Fits(long value) => Bytes switch
    {
        1 => value is >= 0 and <= byte.MaxValue or -1,
        2 => value is >= short.MinValue and <= short.MaxValue,
        4 => value is >= int.MinValue and <= int.MaxValue,
        _ => true,
    };

    internal void Write(UnknownOutbound body, long value) => _ = Bytes switch
    {
        1 => body.PutByte((int)value),
        2 => body.PutShort((int)value),
        4 => body.PutInt((int)value),
        _ => body.PutLong(value),
    };

    internal long Read(ByteBuf body) => Bytes switch { 1 => body.GetByte(), 2 => body.GetShort(), 4 => body.GetInt(), _ => body.GetLong() };
}
