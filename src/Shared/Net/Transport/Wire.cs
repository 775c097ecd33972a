namespace Eightfold;

/// <summary>
/// Passes the values of a message in their order: one side writes by the same lines by which the other one reads, as in
/// <c>Price = wire.Int(Price)</c>.
/// </summary>
public readonly struct Wire
{
    private readonly ByteBuf _buffer;
    private readonly bool _isReading;

    private Wire(ByteBuf buffer, bool isReading) => (_buffer, _isReading) = (buffer, isReading);

    public static Wire From(ByteBuf buffer) => new(buffer, isReading: true);

    public static Wire To(ByteBuf buffer) => new(buffer, isReading: false);

    public bool Bool(bool value) => Pass(value, static buffer => buffer.GetBool(), static (buffer, own) => buffer.PutBool(own));

    /// <summary>How many there are, then each of them as a byte.</summary>
    public List<int> Bytes(List<int> values) => Pass(values, static buffer => buffer.GetByteList(), static (buffer, own) => buffer.PutByteList(own));

    public T Json<T>(T record) where T : class => Pass(record, static buffer => buffer.GetJson<T>(), static (buffer, own) => buffer.PutJson(own));

    private T Pass<T>(T value, Func<ByteBuf, T> read, Action<ByteBuf, T> write)
    {
        if (_isReading) return read(_buffer);
        write(_buffer, value);
        return value;
    }
}
