using System.Buffers;
using System.Buffers.Binary;

namespace Eightfold;

/// <summary>One received frame in a borrowed array: operation code, then body.</summary>
public readonly struct Message(byte[] data, int length)
{
    public const int OpCodeSize = 2;

    public short OpCode => BinaryPrimitives.ReadInt16LittleEndian(data);

    /// <summary>Of the body; 0 when it is empty.</summary>
    public byte FirstByte => length > OpCodeSize ? data[OpCodeSize] : (byte)0;

    /// <summary>What a body of one long number says; 0 for a shorter one.</summary>
    public long ReadLong() => length >= OpCodeSize + sizeof(long) ? BinaryPrimitives.ReadInt64LittleEndian(data.AsSpan(OpCodeSize)) : 0;

    public void ReadBody(ByteBuf buffer) => buffer.Read(data, OpCodeSize, length);

    public static Message Copy(ReadOnlySpan<byte> data)
    {
        var copy = ArrayPool<byte>.Shared.Rent(Math.Max(data.Length, OpCodeSize));
        data.CopyTo(copy);
        return new Message(copy, data.Length);
    }

    /// <summary>Gives the array back; the message is gone.</summary>
    public void Release() => ArrayPool<byte>.Shared.Return(data);
}
