namespace Eightfold;

/// <summary>Builder for a request body of individual values. They are sent in the order in which they are added.</summary>
public sealed class UnknownOutbound : Outbound
{
    private readonly List<Action<ByteBuf>> _values = [];

    public UnknownOutbound PutSByte(sbyte value) => Put(buffer => buffer.PutSbyte(value));

    public UnknownOutbound PutByte(int value) => Put(buffer => buffer.PutByte((byte)value));

    public UnknownOutbound PutShort(int value) => Put(buffer => buffer.PutShort((short)value));

    public UnknownOutbound PutUShort(int value) => Put(buffer => buffer.PutUshort((ushort)value));

    public UnknownOutbound PutInt(int value) => Put(buffer => buffer.PutInt(value));

    public UnknownOutbound PutUInt(uint value) => Put(buffer => buffer.PutUint(value));

    public UnknownOutbound PutLong(long value) => Put(buffer => buffer.PutLong(value));

    public UnknownOutbound PutULong(ulong value) => Put(buffer => buffer.PutUlong(value));

    public UnknownOutbound PutId(IdWidth width, int id) => Put(buffer => buffer.PutId(width, id));

    public UnknownOutbound PutFloat(float value) => Put(buffer => buffer.PutFloat(value));

    public UnknownOutbound PutBool(bool value) => Put(buffer => buffer.PutBool(value));

    /// <summary>Adds a string of at most 255 bytes.</summary>
    public UnknownOutbound PutString(string? value) => Put(buffer => buffer.PutString(value, isShortString: true));

    /// <summary>Adds a string of at most 32,767 bytes, for long ids and compressed JSON.</summary>
    public UnknownOutbound PutLongString(string? value) => Put(buffer => buffer.PutString(value, isShortString: false));

    public UnknownOutbound PutJson(object record) => Put(buffer => buffer.PutJson(record));

    /// <summary>Adds the number of values, then each of them.</summary>
    public UnknownOutbound PutByteList(IReadOnlyList<int> values) => Put(buffer => buffer.PutByteList(values));

    /// <inheritdoc cref="PutByteList"/>
    public UnknownOutbound PutIntList(IReadOnlyList<int> values) => Put(buffer => buffer.PutIntList(values));

    /// <inheritdoc cref="PutByteList"/>
    public UnknownOutbound PutLongList(IReadOnlyList<long> values) => Put(buffer => buffer.PutLongList(values));

    /// <summary>Removes all values, for reuse.</summary>
    public void ClearObject() => _values.Clear();

    public void Serialize(ByteBuf buffer)
    {
        foreach (var write in _values) write(buffer);
    }

    private UnknownOutbound Put(Action<ByteBuf> write)
    {
        _values.Add(write);
        return this;
    }
}
