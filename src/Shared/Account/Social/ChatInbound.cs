/*
 * Carries one chat message as a success code, a channel byte and JSON text, which Write and
 * ReadOnSuccess must handle in the same order.
 */
namespace Eightfold;

/// <summary>A new chat message.</summary>
public sealed class ChatInbound : ResultInbound
{
    private const int Public = 0, Private = 1;

    /// <summary>Null if the channel is unknown.</summary>
    public PublicChatMessage? Message { get; private set; }

    public static void Write(ByteBuf buffer, PublicChatMessage message)
    {
        buffer.PutShort((short)LogicCode.SUCCESS);
        // Tells the reader which type to deserialize: read as a public message, a private one
        // would lose its RecipientId.
        buffer.PutByte(message is PrivateChatMessage ? (byte)Private : (byte)Public);
        buffer.PutString(Json.Write(message), isShortString: false);
    }

    protected override void ReadOnSuccess(ByteBuf buffer)
    {
        // Starts at the channel byte, as the result code is already consumed.
        var (channel, message) = (buffer.GetByte(), buffer.GetString(isShortString: false));
        Message = channel switch
        {
            Public => Json.Read<PublicChatMessage>(message),
            Private => Json.Read<PrivateChatMessage>(message),
            _ => null,
        };
    }
}
