using System.Text;
using Newtonsoft.Json;

namespace Eightfold;

/// <summary>The player's private chats with friends.</summary>
[StoredAs("PlayerChatPrivate")]
public sealed class PlayerChatPrivate
{
    /// <summary>Maximum messages in one conversation.</summary>
    private const int MaxMessages = 40;

    /// <summary>Maximum size of all conversations. They are sent as one text, which compression hardly shrinks.</summary>
    private const int MaxBytes = 24_000;

    /// <summary>Estimated size of a message besides its text: sender, time and so on.</summary>
    private const int MessageOverheadBytes = 40;

    /// <summary>One conversation for each friend, oldest message first.</summary>
    [JsonProperty("0")]
    public List<List<PrivateChatMessage>> Conversations { get; set; } = [];

    /// <summary>Time when the player last read a conversation, by the friend's id.</summary>
    [JsonProperty("1")]
    public Dictionary<long, long> LastReadTimes { get; set; } = [];

    /// <param name="ownerId">Id of the player who owns this record.</param>
    public static long GetPartnerId(PrivateChatMessage message, long ownerId) => message.SenderId == ownerId ? message.RecipientId : message.SenderId;

    /// <summary>Messages exchanged with a friend; empty if there are none.</summary>
    public IReadOnlyList<PrivateChatMessage> GetChat(long friendId, long ownerId) => FindChat(friendId, ownerId) ?? [];

    public void Add(PrivateChatMessage message, long ownerId)
    {
        var partnerId = GetPartnerId(message, ownerId);
        if (FindChat(partnerId, ownerId) is not { } chat) Conversations.Add(chat = []);
        chat.Add(message);
        if (chat.Count > MaxMessages) chat.RemoveAt(0);
        // The largest conversation is trimmed first, so that one friend can't push out the messages of others.
        for (var bytes = Conversations.Sum(SizeOf); bytes > MaxBytes;)
        {
            var longest = Conversations.MaxBy(SizeOf)!;
            bytes -= SizeOf(longest[0]);
            longest.RemoveAt(0);
        }
        if (message.SenderId == ownerId) MarkRead(partnerId, message.CreatedTime);
    }

    public void MarkRead(long friendId, long now) => LastReadTimes[friendId] = now;

    public void RemoveChat(long friendId, long ownerId)
    {
        Conversations.RemoveAll(chat => chat.Count == 0 || GetPartnerId(chat[0], ownerId) == friendId);
        LastReadTimes.Remove(friendId);
    }

    /// <summary>Whether there are unread messages from a friend.</summary>
    public bool HasUnread(long friendId, long ownerId) =>
        GetChat(friendId, ownerId) is { Count: > 0 } chat && chat[^1].SenderId == friendId && chat[^1].CreatedTime > LastReadTimes.GetValueOrDefault(friendId);

    /// <summary>Whether the player has read all messages.</summary>
    public bool IsAllRead(long ownerId) => !Conversations.Exists(chat => chat.Count > 0 && HasUnread(GetPartnerId(chat[0], ownerId), ownerId));

    private static int SizeOf(List<PrivateChatMessage> chat) => chat.Sum(SizeOf);

    private static int SizeOf(PrivateChatMessage message) => MessageOverheadBytes + Encoding.UTF8.GetByteCount(message.Message);

    private List<PrivateChatMessage>? FindChat(long friendId, long ownerId) =>
        Conversations.Find(chat => chat.Count > 0 && GetPartnerId(chat[0], ownerId) == friendId);
}
