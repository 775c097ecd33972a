using System.Buffers;
using System.Buffers.Binary;

namespace Eightfold;

/// <summary>A received message in a pooled array: operation code, then body.</summary>
public readonly struct Message(byte[] data, int length)
{
    public const int OpCodeSize = 2;

    public short OpCode => BinaryPrimitives.ReadInt16LittleEndian(data);

    /// <summary>First byte of the body; 0 if it's empty.</summary>
    public byte FirstByte => length > OpCodeSize ? data[OpCodeSize] : (byte)0;

    /// <summary>Reads the body as a single long; 0 if it's shorter.</summary>
    public long ReadLong() => length >= OpCodeSize + sizeof(long) ? BinaryPrimitives.ReadInt64LittleEndian(data.AsSpan(OpCodeSize)) : 0;

    public void ReadBody(ByteBuf buffer) => buffer.BeginRead(data, OpCodeSize, length);

    public static Message Copy(ReadOnlySpan<byte> data)
    {
        var copy = ArrayPool<byte>.Shared.Rent(Math.Max(data.Length, OpCodeSize));
        data.CopyTo(copy);
        return new Message(copy, data.Length);
    }

    /// <summary>Returns the array to the pool. The message must not be used afterwards.</summary>
    public void Release() => ArrayPool<byte>.Shared.Return(data);
}
