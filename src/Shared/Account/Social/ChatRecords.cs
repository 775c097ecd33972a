using Newtonsoft.Json;

namespace Eightfold;

/// <summary>A message in the public chat.</summary>
public class PublicChatMessage
{
    [JsonProperty("0")]
    public int ServerId { get; set; }

    [JsonProperty("1")]
    public long SenderId { get; set; }

    /// <summary>Entered by the player, as is <see cref="Message"/>: escape both before they enter rich text.</summary>
    [JsonProperty("2")]
    public string PlayerName { get; set; } = "";

    [JsonProperty("3")]
    public int AvatarId { get; set; }

    [JsonProperty("4")]
    public int PlayerLevel { get; set; }

    [JsonProperty("5")]
    public string Message { get; set; } = "";

    [JsonProperty("6")]
    public ChatMessageType ChatMessageType { get; set; }

    [JsonProperty("7")]
    public long CreatedTime { get; set; }

    /// <summary>Text to show. Messages of bots are text keys, so that bots speak the reader's language.</summary>
    [JsonIgnore]
    public string Text => PlayerFriend.IsBot(SenderId) ? Message.Localize() : Message;
}

public sealed class PrivateChatMessage : PublicChatMessage
{
    [JsonProperty("8")]
    public long RecipientId { get; set; }
}

public enum ChatMessageType { PLAIN_TEXT, ADMIN_MESSAGE }

/// <summary>The public chat, oldest message first.</summary>
public sealed class PlayerChatPublic
{
    private const int MaxMessages = 200;

    [JsonProperty("0")]
    public List<PublicChatMessage> Messages { get; set; } = [];

    /// <summary>Whether there are unread messages.</summary>
    [JsonIgnore]
    public bool HasUnread { get; set; }

    public void Add(PublicChatMessage message)
    {
        Messages.Add(message);
        if (Messages.Count > MaxMessages) Messages.RemoveAt(0);
    }
}
