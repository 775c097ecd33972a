namespace Eightfold;

/// <summary>Kinds of news, a bit each.</summary>
public sealed class ServerNoticeInbound : Inbound
{
    private const int Most = 100;

    private PlayerDataMask _news;

    /// <summary>Ascending; what this client doesn't know is left out.</summary>
    public IEnumerable<NotificationType> Types => Enum.GetValues<NotificationType>().TakeWhile(type => (int)type < Most).Where(type => _news.Has((int)type));

    public void Deserialize(ByteBuf buffer) => _news = PlayerDataMask.Read(buffer);
}
