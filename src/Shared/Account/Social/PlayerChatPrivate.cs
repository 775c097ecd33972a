using System.Text;
using Newtonsoft.Json;

namespace Eightfold;

/// <summary>What the player and his friends have said to each other.</summary>
[StoredAs("PlayerChatPrivate")]
public sealed class PlayerChatPrivate
{
    /// <summary>Of one conversation.</summary>
    private const int Most = 40;

    /// <summary>Of all of them: they travel in one text, and hardly anything can be packed smaller.</summary>
    private const int MostBytes = 24_000;

    /// <summary>Who said it, and when.</summary>
    private const int BytesAround = 40;

    /// <summary>A list for each friend, the oldest message first.</summary>
    [JsonProperty("0")]
    public List<List<PrivateChatMessage>> ChatPrivateList { get; set; } = [];

    /// <summary>When he last read what a friend has written.</summary>
    [JsonProperty("1")]
    public Dictionary<long, long> LastTimeRead { get; set; } = [];

    /// <param name="reader">Whose record this is.</param>
    public static long OtherOf(PrivateChatMessage message, long reader) => message.SenderId == reader ? message.RecipientId : message.SenderId;

    /// <summary>Empty before anything was said.</summary>
    public IReadOnlyList<PrivateChatMessage> With(long friend, long reader) => Find(friend, reader) ?? [];

    public void Add(PrivateChatMessage message, long reader)
    {
        var other = OtherOf(message, reader);
        if (Find(other, reader) is not { } talk) ChatPrivateList.Add(talk = []);
        talk.Add(message);
        if (talk.Count > Most) talk.RemoveAt(0);
        // Who talks most loses most of it, and not what others have said.
        for (var bytes = ChatPrivateList.Sum(SizeOf); bytes > MostBytes;)
        {
            var longest = ChatPrivateList.MaxBy(SizeOf)!;
            bytes -= SizeOf(longest[0]);
            longest.RemoveAt(0);
        }
        if (message.SenderId == reader) Read(other, message.CreatedTime);
    }

    public void Read(long friend, long now) => LastTimeRead[friend] = now;

    public void Forget(long friend, long reader)
    {
        ChatPrivateList.RemoveAll(talk => talk.Count == 0 || OtherOf(talk[0], reader) == friend);
        LastTimeRead.Remove(friend);
    }

    /// <summary>The friend has written since the player last looked.</summary>
    public bool IsNotify(long friend, long reader) =>
        With(friend, reader) is { Count: > 0 } talk && talk[^1].SenderId == friend && talk[^1].CreatedTime > LastTimeRead.GetValueOrDefault(friend);

    public bool IsRead(long reader) => !ChatPrivateList.Exists(talk => talk.Count > 0 && IsNotify(OtherOf(talk[0], reader), reader));

    private static int SizeOf(List<PrivateChatMessage> talk) => talk.Sum(SizeOf);

    private static int SizeOf(PrivateChatMessage message) => BytesAround + Encoding.UTF8.GetByteCount(message.Message);

    private List<PrivateChatMessage>? Find(long friend, long reader) => ChatPrivateList.Find(talk => talk.Count > 0 && OtherOf(talk[0], reader) == friend);
}
