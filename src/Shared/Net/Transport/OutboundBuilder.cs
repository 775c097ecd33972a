namespace Eightfold;

/// <summary>Builder for a request body of individual values. They are sent in the order in which they are added.</summary>
public sealed class OutboundBuilder : Outbound
{
    private readonly List<Action<ByteBuf>> _values = [];

    public OutboundBuilder PutSByte(sbyte value) => Put(buffer => buffer.PutSbyte(value));

    public OutboundBuilder PutByte(int value) => Put(buffer => buffer.PutByte((byte)value));

    public OutboundBuilder PutShort(int value) => Put(buffer => buffer.PutShort((short)value));

    public OutboundBuilder PutUShort(int value) => Put(buffer => buffer.PutUshort((ushort)value));

    public OutboundBuilder PutInt(int value) => Put(buffer => buffer.PutInt(value));

    public OutboundBuilder PutUInt(uint value) => Put(buffer => buffer.PutUint(value));

    public OutboundBuilder PutLong(long value) => Put(buffer => buffer.PutLong(value));

    public OutboundBuilder PutULong(ulong value) => Put(buffer => buffer.PutUlong(value));

    public OutboundBuilder PutId(IdWidth width, int id) => Put(buffer => buffer.PutId(width, id));

    public OutboundBuilder PutFloat(float value) => Put(buffer => buffer.PutFloat(value));

    public OutboundBuilder PutBool(bool value) => Put(buffer => buffer.PutBool(value));

    /// <summary>Adds a string of at most 255 bytes.</summary>
    public OutboundBuilder PutString(string? value) => Put(buffer => buffer.PutString(value, isShortString: true));

    /// <summary>Adds a string of at most 32,767 bytes, for long ids and compressed JSON.</summary>
    public OutboundBuilder PutLongString(string? value) => Put(buffer => buffer.PutString(value, isShortString: false));

    public OutboundBuilder PutJson(object record) => Put(buffer => buffer.PutJson(record));

    /// <summary>Adds the number of values, then each of them.</summary>
    public OutboundBuilder PutByteList(IReadOnlyList<int> values) => Put(buffer => buffer.PutByteList(values));

    /// <inheritdoc cref="PutByteList"/>
    public OutboundBuilder PutIntList(IReadOnlyList<int> values) => Put(buffer => buffer.PutIntList(values));

    /// <inheritdoc cref="PutByteList"/>
    public OutboundBuilder PutLongList(IReadOnlyList<long> values) => Put(buffer => buffer.PutLongList(values));

    /// <summary>Removes all values, for reuse.</summary>
    public void Clear() => _values.Clear();

    public void Serialize(ByteBuf buffer)
    {
        foreach (var write in _values) write(buffer);
    }

    private OutboundBuilder Put(Action<ByteBuf> write)
    {
        _values.Add(write);
        return this;
    }
}
