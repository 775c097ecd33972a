namespace Eightfold;

/// <summary>Writes random values to a buffer, reads them back, and reports differences.</summary>
public static class ByteBufferTest
{
    /// <summary>Largest float that is tested. Floats are sent as hundredths, which are exact only up to about this value.</summary>
    private const float MaxFloat = 160_000;

    private static readonly (string Name, Func<Random, object> Draw, Func<ByteBuf, object> Read)[] ValueTypes =
    [
        ("sbyte", static random => (sbyte)random.Next(sbyte.MinValue, sbyte.MaxValue + 1), static buffer => buffer.GetSbyte()),
        ("byte", static random => (byte)random.Next(byte.MaxValue + 1), static buffer => buffer.GetByte()),
        ("short", static random => (short)random.Next(short.MinValue, short.MaxValue + 1), static buffer => buffer.GetShort()),
        ("ushort", static random => (ushort)random.Next(ushort.MaxValue + 1), static buffer => buffer.GetUshort()),
        ("int", static random => (int)random.NextInt64(int.MinValue, int.MaxValue + 1L), static buffer => buffer.GetInt()),
        ("uint", static random => (uint)random.NextInt64(uint.MaxValue + 1L), static buffer => buffer.GetUint()),
        ("long", static random => random.NextInt64(long.MinValue, long.MaxValue), static buffer => buffer.GetLong()),
        ("ulong", static random => (ulong)random.NextInt64(long.MinValue, long.MaxValue), static buffer => buffer.GetUlong()),
        ("float", static random => MathF.Round((random.NextSingle() * 2 - 1) * MaxFloat), static buffer => buffer.GetFloat()),
    ];

    /// <returns>Descriptions of the values that were read differently; empty on success.</returns>
    public static IReadOnlyList<string> Run(int count, Random random)
    {
        var (buffer, errors) = (new ByteBuf(), new List<string>());
        var values = Enumerable.Range(0, count)
            .Select(_ => ValueTypes[random.Next(ValueTypes.Length)]).Select(type => (Kind: type, Value: type.Draw(random))).ToList();
        foreach (var (_, value) in values) buffer.PutObject(value);
        buffer.Rewind();
        foreach (var (type, value) in values)
            if (type.Read(buffer) is var read && !read.Equals(value)) errors.Add($"Wrong {type.Name}: {read} --- {value}");
        return errors;
    }
}
