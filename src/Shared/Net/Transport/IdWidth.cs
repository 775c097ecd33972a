/*
 * Lets a message format choose at run time how many bytes an id takes; None writes nothing and
 * reads as 0.
 */
namespace Eightfold;

/// <summary>Size of an id in a message.</summary>
public enum IdWidth { None, Byte, Short, Int }

public static class IdWidthExtensions
{
    public static int GetId(this ByteBuf buffer, IdWidth width) => width switch
    {
        IdWidth.None => 0,
        IdWidth.Byte => buffer.GetByte(),
        IdWidth.Short => buffer.GetShort(),
        _ => buffer.GetInt(),
    };

    public static void PutId(this ByteBuf buffer, IdWidth width, int id)
    {
        // The casts keep only the low bits: 300 as Byte is sent as 44.
        if (width == IdWidth.Byte) buffer.PutByte((byte)id);
        else if (width == IdWidth.Short) buffer.PutShort((short)id);
        else if (width == IdWidth.Int) buffer.PutInt(id);
    }
}
