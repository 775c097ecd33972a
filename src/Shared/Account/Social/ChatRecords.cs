using Newtonsoft.Json;

namespace Eightfold;

/// <summary>What somebody has said.</summary>
public class PublicChatMessage
{
    [JsonProperty("0")]
    public int ServerId { get; set; }

    [JsonProperty("1")]
    public long SenderId { get; set; }

    /// <summary>Typed by its owner: escape it before it enters rich text. So is <see cref="Message"/>.</summary>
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

    /// <summary>Who belongs to the game speaks the reader's language: his message is the key of a text.</summary>
    [JsonIgnore]
    public string Text => PlayerFriend.IsMadeUp(SenderId) ? Message.Localize() : Message;
}

public sealed class PrivateChatMessage : PublicChatMessage
{
    [JsonProperty("8")]
    public long RecipientId { get; set; }
}

public enum ChatMessageType { PLAIN_TEXT, ADMIN_MESSAGE }

/// <summary>What everybody hears, the oldest first.</summary>
public sealed class PlayerChatPublic
{
    private const int Most = 200;

    [JsonProperty("0")]
    public List<PublicChatMessage> ChatMessage { get; set; } = [];

    /// <summary>Something was said that the player hasn't seen.</summary>
    [JsonIgnore]
    public bool IsNofi { get; set; }

    public void Add(PublicChatMessage message)
    {
        ChatMessage.Add(message);
        if (ChatMessage.Count > Most) ChatMessage.RemoveAt(0);
    }
}
