namespace Eightfold;

/// <summary>A new chat message.</summary>
public sealed class ChatInbound : AbstractLogicCode
{
    private const int Public = 0, Private = 1;

    /// <summary>Null if the channel is unknown.</summary>
    public PublicChatMessage? Message { get; private set; }

    public static void Write(ByteBuf push, PublicChatMessage message)
    {
        push.PutShort((short)LogicCode.SUCCESS);
        push.PutByte(message is PrivateChatMessage ? (byte)Private : (byte)Public);
        push.PutString(Json.Write(message), isShortString: false);
    }

    protected override void ReadOnSuccess(ByteBuf buffer)
    {
        var (channel, message) = (buffer.GetByte(), buffer.GetString(isShortString: false));
        Message = channel switch
        {
            Public => Json.Read<PublicChatMessage>(message),
            Private => Json.Read<PrivateChatMessage>(message),
            _ => null,
        };
    }
}
