namespace Eightfold;

/// <summary>Kinds of news, a bit each over two numbers.</summary>
public sealed class ServerNoticeInbound : Inbound
{
    private const int Width = 64;
    private const int Most = 100;

    private long _first;
    private long _second;

    /// <summary>Ascending; what this client doesn't know is left out.</summary>
    public IEnumerable<NotificationType> Types => Enum.GetValues<NotificationType>()
        .TakeWhile(type => (int)type < Most).Where(type => (((int)type < Width ? _first : _second) >> (int)type & 1) != 0);

    public void Deserialize(ByteBuf buffer) => (_first, _second) = (buffer.GetLong(), buffer.GetLong());
}
